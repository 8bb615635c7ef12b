#pragma once
#include <string>
#include <string_view>

// Paths as texts. Everywhere "\" becomes "/". What files themselves can do is in engine/io/Files.h.
namespace FileUtil {

std::string escapeUrl(std::string_view url);
std::string escapePath(std::string_view path);  // also takes a "file:" address, unless that is damaged

// Of what lies in the application's folder, unless the path is a full one.
std::string url2Path(std::string_view url);
std::string path2Url(std::string_view path);

// Of "a/b/lang.xml": "a/b/", "xml", "lang". The name of "a/b/" is "b".
std::string getDirectory(std::string_view path);
std::string getExtension(std::string_view path);
std::string getFileName(std::string_view path);

}  // namespace FileUtil
