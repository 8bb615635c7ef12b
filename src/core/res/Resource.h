#pragma once
#include "core/names.h"

// What the client was told before it started. Names are those of the files' elements; what nobody
// asks for stays in the documents below.
struct Settings {
    // Config.xml
    std::string VERSION;                             // of the resources: three numbers joined by "."
    std::string SERVER_IP, SERVER_PORTS, SERVER_ID;  // the login screen writes the chosen server here; ports are joined by ","
    std::string OPERATION_COM;                       // the login channel: "korrin", "dunvale" or another
    std::string LANGUAGE;                            // a folder's name: "zh_CN"
    std::string REGIONCONFIG;                        // where regionconfig.xml lies, ending in "/"
    std::string ANALYTICS;                           // "analytics" switches it on
    bool DEBUG = false;
    bool isEditMode = false;  // groups show their frames instead of their contents
    bool isATFRes = false;    // compressed textures instead of pictures

    // regionconfig.xml
    std::string CLIENTVERSION;             // the newest resources there are
    std::string SERVERLIST;                // where the server list lies
    std::string MODIFIEDURL, RESOURCEURL;  // where the list of updates and the updates lie, ending in "/"
    int32_t OPENVIP = 0, OPENCHARGE = 0;   // 1 is on

    // skellanSDK.xml
    std::string SKELLAN_SDK_CHANNELID;
};

struct GameServer {
    std::string ip, port, color, serverName, state, serverId;  // ports are joined by ",", the colour has no "#"
};

// What the client reads from its files. Layouts are in Style.h, texts in lang.h, pictures in textures.h.
namespace Resource {

inline Settings settings;
inline std::string regionConfigUrl;         // for development: holds over REGIONCONFIG of Config.xml
inline std::string ownServerPort;           // likewise: of a game server in this process, which holds over the one chosen
inline std::vector<GameServer> serverList;  // the file's last server is the first
inline Xml config, regionConfig, skellanSDKXML, Const, CARDXML, guide;

void setConfig(const Xml& root);
void addRegionconfig(const Xml& root);
void addSkellanSDKXML(const Xml& root);
void addServerList(const Xml& root);  // puts them before those that are there

std::string getValue(const std::string& value, const std::string& def);  // a location ending in "/"; def when it is empty

}  // namespace Resource
