/*
 * Copies values from parsed XML documents into settings and serverList, and keeps the documents
 * themselves, except server lists, for other readers. The config has to come first, since the
 * address of the region config is built from its REGIONCONFIG. A document replaces the earlier one
 * of its kind, but server lists add up.
 */
#include "core/res/Resource.h"

#include "core/log/Log.h"

void Resource::setConfig(const Xml& root)
{
    config = root;
    settings.VERSION = root.child("version").text();
    settings.SERVER_IP = root.child("server_ip").text();
    settings.SERVER_PORTS = root.child("server_port").text();
    settings.OPERATION_COM = root.child("operation_com").text();
    settings.LANGUAGE = root.child("language").text();
    settings.REGIONCONFIG = regionConfigUrl.empty() ? root.child("regionconfig").text() : regionConfigUrl;
    settings.ANALYTICS = root.child("analytics").text();
    settings.DEBUG = toNumber(root.child("debug").text()) == 1;
    settings.isEditMode = root.child("editmode").text() == "1";
    settings.isATFRes = root.child("atf").text() == "1";
    // Only "1" has an effect; any other text leaves the log as it was.
    if (root.child("log").text() == "1") Log::isDebug(true);
}

// "a" gives "a/", "a/" stays as it is, and an empty value gives def with no slash added.
std::string Resource::getValue(const std::string& value, const std::string& def)
{
    if (value.empty()) return def;
    return value.ends_with('/') ? value : value + "/";
}

void Resource::addRegionconfig(const Xml& root)
{
    regionConfig = root;
    settings.CLIENTVERSION = root.child("clientversion").text();
    settings.SERVERLIST = root.child("server_list").text();
    settings.MODIFIEDURL = root.child("modified_url").text();
    settings.RESOURCEURL = root.child("resource_url").text();
    settings.OPENVIP = engine::textToInt(root.child("open_vip").text());
    settings.OPENCHARGE = engine::textToInt(root.child("open_charge").text());
}

void Resource::addSkellanSDKXML(const Xml& root)
{
    skellanSDKXML = root;
    settings.SKELLAN_SDK_CHANNELID = root.child("RunConfig")["channelId"];
}

void Resource::addServerList(const Xml& root)
{
    std::vector<GameServer> servers;
    for (const Xml& one : root.children())
        servers.push_back({one["ip"], one["port"], one["color"], one["name"], one["state"], one["serverId"]});
    // Reverse iterators turn the file's A, B, C into C, B, A, which go before what the list
    // already held.
    serverList.insert(serverList.begin(), std::move_iterator(servers.rbegin()), std::move_iterator(servers.rend()));
}
