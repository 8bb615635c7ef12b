/*
 * Starts the game server and the content server and joins them through the settings that a client
 * reads. The packaged settings are rewritten with the real ports and published, which puts them
 * before the files in the folder. Console lines that concern content change what the content
 * server gives out; the rest go on to the game server.
 */
#include "devkit/server/OwnServers.h"

#include "core/res/Resource.h"
#include "core/utils/StringUtils.h"

using engine::Root;

namespace {

std::string packaged(const std::string& name)
{
    const engine::Path file(Root::app, name);
    if (auto text = engine::files::readText(file)) return *text;
    throw std::runtime_error("There is no " + file.full() + ".");
}

constexpr const char* usage = R"(update VERSION (of the content: there are newer texts and layouts)
region SETTING TEXT (the region file says so)
lose FILE, hold FILE, find FILE (of the content: it is not there; it never comes; it does again)
)";

}  // namespace

// Both servers are running before the body starts, so their ports are known, even if 0 was asked
// for.
OwnServers::OwnServers(World world, int gamePort, int contentPort)
    : game(std::move(world), gamePort), content(engine::Path(Root::app, "").full(), contentPort)
{
    // The packaged settings name the ports that the servers have when none are asked for.
    for (const std::string name : {"regionconfig.xml", "serverlist.xml"}) {
        std::string text = packaged("assets/config/" + name);
        text = StringUtils::repace(text, "http://127.0.0.1:9180/", content.url());
        // The closing quote is left out on both sides, so whatever follows 9100 in the attribute
        // stays.
        text = StringUtils::repace(text, "port=\"9100", "port=\"" + std::to_string(game.port()));
        content.publish(name, text);
    }
    Resource::regionConfigUrl = content.url();
}

// The list names the usual ports, for the client remembers them, and may have no server of its own the next time.
OwnServers::OwnServers(World world) : OwnServers(std::move(world), 0, 0)
{
    // Takes the place of the rewritten list that the other constructor has just published.
    content.publish("serverlist.xml", packaged("assets/config/serverlist.xml"));
    Resource::ownServerPort = std::to_string(game.port());
}

std::string OwnServers::command(const std::string& line)
{
    // Without a blank, find() gives npos, from which substr() would throw; the line's size gives
    // an empty rest. "region clientversion 7" is cut into "region" and "clientversion 7", and the
    // latter once more below.
    const size_t blank = std::min(line.find(' '), line.size());
    const std::string name = line.substr(0, blank), what = StringUtils::trim(line.substr(blank));
    if (name == "help") return game.command(line) + usage;
    if (name == "update") return update(what), "";
    if (name == "region") {
        const size_t end = std::min(what.find(' '), what.size());
        region(what.substr(0, end), StringUtils::trim(what.substr(end)));
        return "";
    }
    if (name == "lose") return content.lost.insert(what), "";
    if (name == "hold") return content.held.insert(what), "";
    // Undoes both. While a file is lost and held at once, held wins, as answer() looks there
    // first.
    if (name == "find") return content.lost.erase(what), content.held.erase(what), "";
    return game.command(line);
}

void OwnServers::update(const std::string& version)
{
    for (const char* name : {"lang.xml", "langSys.xml", "style.xml", "styleSys.xml"}) {
        const std::string file = std::string("assets/update/zh_CN/") + name;
        // The added comment changes the digest and the size in "modified.xml", but not what the
        // file means. It is added to the packaged text each time, so repeated updates do not pile
        // up.
        content.publish(file, packaged(file) + "<!-- " + version + " -->");
    }
    region("clientversion", version);
}

void OwnServers::region(const std::string& setting, const std::string& text)
{
    // Starts from what is published now, so earlier changes last. There is always a text to read,
    // because the constructor has published one.
    Xml settings = Xml::parse(*content.read("regionconfig.xml"));
    settings.child(setting.c_str()).text(text);
    content.publish("regionconfig.xml", settings.print());
}
