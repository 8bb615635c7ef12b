#include "devkit/server/OwnServers.h"

#include "core/res/Resource.h"
#include "core/utils/StringUtils.h"

using engine::Root;

OwnServers::OwnServers(const std::string& worldFile) : game(World::read(worldFile)), content(engine::Path(Root::app, "").full())
{
    // The packaged settings name the ports of the servers that run by themselves.
    for (const char* name : {"regionconfig.xml", "serverlist.xml"}) {
        std::string text = engine::files::readText({Root::app, std::string("assets/config/") + name}).value();
        text = StringUtils::repace(text, "http://127.0.0.1:9180/", content.url());
        content.publish(name, StringUtils::repace(text, "port=\"9100", "port=\"" + std::to_string(game.port())));
    }
    Resource::regionConfigUrl = content.url();
}
