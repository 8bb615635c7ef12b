#include "devkit/server/World.h"

#include <filesystem>
#include <stdexcept>

#include "engine/io/Files.h"
#include "engine/io/Xml.h"

using engine::Xml;

namespace {

int32_t number(const Xml& element, const char* attribute) { return engine::textToInt(element[attribute]); }

LoginHumanInfoData company(const Xml& from)
{
    return {.id = Long(uint64_t(number(from, "id"))),
            .name = from["name"],
            .icon = from["icon"],
            .border = from["border"],
            .level = number(from, "level"),
            .exp = number(from, "exp"),
            .levelNeedExp = number(from, "levelNeedExp"),
            .maxPhy = number(from, "maxPhy"),
            .currentPhy = number(from, "currentPhy"),
            .diamond = number(from, "diamond"),
            .gold = number(from, "gold"),
            .maxLevel = number(from, "maxLevel"),
            .fid = number(from, "fid"),
            .fgid = number(from, "fgid"),
            .guildName = from["guildName"]};
}

LoginFunctionInfoData function(const Xml& from)
{
    return {.id = number(from, "id"),
            .name = from["name"],
            .icon = from["icon"],
            .effect = number(from, "effect"),
            .right = number(from, "right"),
            .desc = from["desc"],
            .visable = number(from, "visable"),
            .x = number(from, "x"),
            .y = number(from, "y"),
            .openLevel = number(from, "openLevel")};
}

LoginEnchantInfoData enchant(const Xml& from)
{
    return {number(from, "quality"), number(from, "maxlevel"), number(from, "cost"),   number(from, "value0"),
            number(from, "value1"),  number(from, "value2"),   number(from, "value3"), number(from, "value4")};
}

}  // namespace

World World::read(const std::string& file)
{
    auto text = engine::files::readText(engine::Path(engine::Root::absolute, std::filesystem::absolute(file).string()));
    if (!text) throw std::runtime_error("there is no world in " + file);
    const Xml root = Xml::parse(*text);
    if (!root) throw std::runtime_error(file + " is no XML");

    World world;
    world.login.human = company(root.child("company"));
    const Xml stamina = root.child("stamina");
    world.login.phyBuyCur = number(stamina, "buy");
    world.login.phyBuyMax = number(stamina, "buyMax");
    world.login.phyInterval = number(stamina, "interval");
    world.login.isFirstLogin = root.child("tutorial")["done"];
    const Xml rules = root.child("rules");
    world.login.sweepNeedLevel = number(rules, "sweepNeedLevel");
    world.login.vipLevel = number(rules, "vipLevel");
    world.beatdownLimit = number(rules, "beatdownLimit");

    for (const Xml& one : root.children("account")) world.passwords[one["name"]] = one["password"];
    for (const Xml& one : root.children("function")) world.login.functions.push_back(function(one));
    for (const Xml& one : root.children("power")) world.login.pbpis.push_back({number(one, "key"), toNumber(one["weight"])});
    for (const Xml& one : root.children("secretaryLevel")) world.login.slis.push_back({number(one, "level"), number(one, "exp")});
    for (const Xml& one : root.children("buy"))
        world.buys.push_back({number(one, "key"), number(one, "remain"), number(one, "max")});
    for (const Xml& one : root.children("enchant")) world.enchants.push_back(enchant(one));
    for (const Xml& one : root.children("notice")) world.notices.push_back({number(one, "key"), number(one, "value")});
    return world;
}
