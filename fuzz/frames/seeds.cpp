/*
 * Plays one account through a fixed round of requests and commands on a DevServer and gathers the
 * distinct messages it sends back, grouped by type. Requests leave through ask, replies come in
 * through send and land in said, from which later errands also take values that only the server
 * knows, such as the login token. The errands share one company, so their order is part of the
 * result. At the end each type that has a survey must have a message, and its survey must read
 * each body exactly to the end.
 */
#include "devkit/server/DevServer.h"
#include "features/pve/PveConst.h"
#include "features/rank/RankTypeInfoData.h"
#include "features/secr/SecrMessage.h"
#include "features/tower/TowerEnemyData.h"
#include "fuzz/frames/Message.h"
#include "model/SecrConst.h"

namespace {

using enum MessageType;

// Plays without a client, and keeps what is said.
struct Errands : Session {
    explicit Errands(DevServer& server) : server(server) {}

    void send(MessageType id, const Bytes& body) override
    {
        // Equal bodies under one id are kept once. After a repeated reply, last therefore gives
        // the newest distinct body, which need not be the latest one sent.
        if (std::ranges::count(said[id], body, &Message::body) == 0) said[id].push_back({id, body});
    }
    // Fields reach encode with their own C++ types, 1.0 as a double and 0 as an int, and must
    // stand in the order in which the server reads them for this id.
    template <class... Fields> void ask(MessageType id, const Fields&... fields)
    {
        const Bytes body = encode(fields...);
        Reader in(body);
        server.hear(*this, id, in);
    }
    void command(const std::string& line)
    {
        // An empty answer means success. Anything else ends the gathering, so a command that stops
        // working can't quietly thin out the seeds.
        if (const std::string wrong = server.command(line); !wrong.empty()) throw std::runtime_error(line + ": " + wrong);
    }
    // Throws std::out_of_range if no message of this id has come.
    Reader last(MessageType id) { return Reader(said.at(id).back().body); }
    const Item& item(const char* key) const { return server.catalogue.item(key); }

    void lookAround();
    void grow();
    void fight();
    void spend();
    void mingle();

    DevServer& server;
    // send adds a message right after it makes a list, so during the errands no list in here is
    // empty.
    std::map<MessageType, std::vector<Message>> said;
};

void Errands::lookAround()
{
    for (MessageType request :
         {CG_PING, CG_ITEM_ENTER, CG_SECR_DATA_LIST, CG_MAIL_ENTER, CG_TASK_ENTER, CG_TODO_ENTER, CG_SHOP_LIST, CG_SIGN_DATA,
          CG_ACTIVITY_LIST, CG_BONUS_ENTER, CG_CHARGE_ENTER, CG_GOLD_VIEW, CG_PHY_VIEW, CG_COMPANY_ICON_LIST,
          CG_COMPANY_BORDER_LIST, CG_ARENA_ENTER, CG_ARENA_RULE, CG_RANK_TYPE_LIST, CG_TOWER_DEPLOY})
        ask(request);
    for (int32_t id : {1, 2}) {
        for (MessageType request : {CG_ACTIVITY_ENTER, CG_PRIVILEGE_LIST}) ask(request, id);
        ask(CG_SHOP_DATA, 0, id);
        ask(CG_RAIDWEEK_ENTER, 0, id);
    }
    for (int32_t board : {RankConst::ID_101, RankConst::ID_201}) ask(CG_RANK_DATA_LIST, board);
    ask(CG_ITEM_COMBINE_LIST, item("recipe_1").id);
    for (const char* line : {"templates", "building 9 0", "dialog 2 2 tag 继续吗？", "dialog 0 0 - 好的", "broadcast"})
        command(line);
}

void Errands::grow()
{
    // The projection compares addresses: the secretary must point to the catalogue's own entry,
    // not to an equal copy.
    const Secretary& her = *std::ranges::find(company()->secretaries, &server.catalogue.person("lan"), &Secretary::person);
    const Long id = her.id;
    command("give coin:2000000 diamond:9000 badge_lan:200");
    for (MessageType request : {CG_SECR_DESC, CG_SECR_NEXT_QUALITY_ITEMS, CG_SECR_EQUIP, CG_SECR_SKILL}) ask(request, id);
    ask(CG_SECR_SKILL_UP, id, her.person->skills.front().id);
    for (int32_t slot = 0; slot < 6; ++slot)
        ask(CG_SECR_ENCHANT, id, slot,
            with(std::vector<EnchantMaterial>{{item("piece_headset").uuid, 1}}, enchantMaterialLayout));
    ask(CG_SECR_QUALITY_UPGRADE, id);
    ask(CG_SECR_STAR_UP, id);
    // The slot's state is read anew before each request, so whatever the server did for the slot
    // before already counts.
    for (const Secretary& one : company()->secretaries)
        for (int32_t slot = 0; slot < 6; ++slot)
            if (one.hired && company()->slotState(one, size_t(slot)) == SecrConst::SCTYPE_1)
                ask(CG_SECR_EQUIP_ITEM, one.id, slot);
    ask(CG_ITEM_COMBINE, item("recipe_1").id);
    ask(CG_ITEM_SELL, item("painting").uuid, 1);
    ask(CG_COMPANY_RENNAME, "新的名字");
}

void Errands::fight()
{
    const int32_t stage = 5, firstEvent = 11;
    const std::vector<Long> party = {company()->strongest().front()->id};
    for (int32_t difficulty : {PveConst::NORMAL, PveConst::ELITE, PveConst::TOWER}) ask(CG_CHAPTER_ENTER, 0, 1, difficulty, 0);
    for (MessageType request : {CG_STAGE_ENTER, CG_STAGE_SECR, CG_STAGE_SWEEP_VIEW}) ask(request, 0, stage);
    ask(CG_STAGE_SWEEP, 0, stage, PveConst::SWEEP_MANY);
    ask(CG_RAIDWEEK_DIFFCULTY, 0, firstEvent);

    command("battle easy");
    ask(CG_STAGE_BATTLE_END, 0, 1, 3, 0, std::vector<int32_t>(), std::vector<int32_t>());
    command("battle parade");
    ask(CG_TOWER_START, party);
    ask(CG_TOWER_ENEMY, TowerConst::FLOOR_ID_BASE + 4);
    command("floor 4 1");
    ask(CG_TOWER_REWARD);

    // The id of a report is known only to the server: ask for the list, read past the 16-bit value
    // in front, and send back the first id. The list must hold at least one record.
    ask(CG_ARENA_REPORT_LIST, Long());
    Reader records = last(GC_ARENA_REPORT_LIST);
    records.s16();
    ask(CG_ARENA_REPORT, records.id());
}

void Errands::spend()
{
    ask(CG_SIGN);
    ask(CG_SHOP_ITEM_BUY, 0, 1, 0);
    ask(CG_GOLD_EXEC, 1.0);
    ask(CG_EXCHANGE, "VIP980");
    for (int32_t pool : {1, 2, 4, 5}) ask(CG_BONUS_BUY, pool);
    ask(CG_ACTIVITY_REWARD, 1, 1);
    command("give exp:2000");
}

void Errands::mingle()
{
    command("say @tiger 1 大家好");
    command("say @tiger 3 你好");
    command("guildApply @cat");
    ask(CG_CHAT_BLACK, server.find("@tiger")->id);
    for (MessageType request :
         {CG_CHAT_PANEL, CG_CHAT_BLACK_LIST, CG_GUILD_ENTER, CG_GUILD_LOG, CG_GUILD_VISIT_VIEW, CG_GUILD_VISIT_REWARD_VIEW,
          CG_GUILD_JOIN_VIEW, CG_GUILD_MEMBER_MANAGER, CG_GUILD_SETTING_DEFAULT})
        ask(request);
    // The company's fgid is read before CG_GUILD_FREE is heard. Further down, the search would use
    // whatever that request left there.
    ask(CG_GUILD_FIND, company()->fgid);
    ask(CG_GUILD_FREE);
    ask(CG_GUILD_CREATE_VIEW);
}

}  // namespace

std::map<MessageType, std::vector<Message>> gatherSeeds(DevServer& server)
{
    Errands ann(server);
    ann.ask(CG_PLAYER_LOGIN, "ann", "secret", 0, 0);
    // The login's reply carries the token that starts the game. Without that reply, last throws
    // and no errand runs.
    ann.ask(CG_START_GAME, ann.last(GC_GAME_TOKEN).text());
    ann.lookAround();
    ann.grow();
    ann.fight();
    ann.spend();
    ann.mingle();

    // Faults are collected over all surveys and thrown together, so one run names each type that
    // needs work.
    std::string faults;
    for (const auto& [id, survey] : surveys()) {
        // Looking up a silent id adds an empty list, but also a fault, so a map with such a list
        // is never returned. Types without a survey are returned unchecked.
        if (ann.said[id].empty()) faults += std::string("No errand in fuzz/frames/seeds.cpp brings ") + messageName(id) + ".\n";
        for (const Message& seed : ann.said[id]) {
            Reader in(seed.body);
            survey(in);
            // A survey must use up the body: if it takes 8 bytes of 10, left() is 2 and that is a
            // fault, as is a read beyond the end.
            if (in.failed() || in.left() > 0) faults += std::string(messageName(id)) + " is not read as it is written.\n";
        }
    }
    if (!faults.empty()) throw std::runtime_error(faults);
    return ann.said;
}
