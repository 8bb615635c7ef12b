#include "devkit/server/OwnServers.h"

#include "core/res/Resource.h"
#include "core/utils/StringUtils.h"

using engine::Root;

namespace {

std::string packaged(const std::string& name) { return engine::files::readText({Root::app, name}).value(); }

}  // namespace

OwnServers::OwnServers(World world) : game(std::move(world)), content(engine::Path(Root::app, "").full())
{
    // The packaged settings name the ports of the servers that run by themselves.
    for (const std::string name : {"regionconfig.xml", "serverlist.xml"}) {
        std::string text = packaged("assets/config/" + name);
        text = StringUtils::repace(text, "http://127.0.0.1:9180/", content.url());
        text = StringUtils::repace(text, "port=\"9100", "port=\"" + std::to_string(game.port()));
        content.publish(name, text);
    }
    Resource::regionConfigUrl = content.url();
}

std::string OwnServers::command(const std::string& line)
{
    const size_t blank = std::min(line.find(' '), line.size());
    const std::string name = line.substr(0, blank), what = StringUtils::trim(line.substr(blank));
    if (name == "update") return update(what), "";
    if (name == "region") {
        const size_t end = std::min(what.find(' '), what.size());
        region(what.substr(0, end), StringUtils::trim(what.substr(end)));
        return "";
    }
    if (name == "lose") return content.lost.insert(what), "";
    if (name == "hold") return content.held.insert(what), "";
    if (name == "find") return content.lost.erase(what), content.held.erase(what), "";
    return game.command(line);
}

void OwnServers::update(const std::string& version)
{
    for (const char* name : {"lang.xml", "langSys.xml", "style.xml", "styleSys.xml"}) {
        const std::string file = std::string("assets/update/zh_CN/") + name;
        content.publish(file, packaged(file) + "<!-- " + version + " -->");
    }
    region("clientversion", version);
}

void OwnServers::region(const std::string& setting, const std::string& text)
{
    Xml settings = Xml::parse(*content.read("regionconfig.xml"));
    settings.child(setting.c_str()).text(text);
    content.publish("regionconfig.xml", settings.print());
}
