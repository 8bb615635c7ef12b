#pragma once
#include <map>
#include <string>

namespace LoadConst {
enum Type { RES_TEXT = 1, RES_DISPLAY, RES_UNKNOWN, RES_BYTEARRAY };
enum Status { LOAD = 0, COMPLETE = 2, ERROR, CANCEL };
enum Mode { NORMAL_LOAD, MD5_LOAD };
}  // namespace LoadConst

// Where the files lie that are asked for with `isDecrypt`. With MD5_LOAD they are scrambled, and those whose name
// holds one of the two markers are called by the digest of that name, in the marker's folder.
namespace LoadConfig {

inline LoadConst::Mode LOAD_MODE = LoadConst::NORMAL_LOAD;
inline std::string RES_ROOT_PATH;
inline std::string ADD_PATH = "update/", MD5_ADD_PATH = "assets/res";  // asked first
inline std::string UPDATE_PATH = "update/", MD5_UPDATE_PATH = "assets/";
inline std::map<std::string, std::string> RESOURCE_LIST;  // versions of those in MD5_ADD_PATH, by name

}  // namespace LoadConfig
