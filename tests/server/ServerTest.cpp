/*
 * Runs the development server in the test's own process and talks to it as a client would,
 * checking which messages come back, in which order and with what content. Player encodes a
 * request, hands it to the server and records what is sent to it during the call; console() does
 * the same with a typed command. The Server fixture logs Ann in over a clock that moves only when
 * told. The last test builds servers of its own from a world with an overlay.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "devkit/paths.h"
#include "devkit/server/Feature.h"
#include "engine/base/Clock.h"
#include "features/missions/TaskInfoData.h"
#include "model/CommonConst.h"
#include "model/NewEventConst.h"

namespace {

// A client without a socket, which keeps what it is told.
struct Player : Session {
    Player(DevServer& server, const std::string& account) : server(server)
    {
        // The login's answer brings the token that CG_START_GAME has to hand back, so the two
        // cannot change places. The lists follow, so that bodies holds them from the start.
        say(MessageType::CG_PLAYER_LOGIN, account, "secret", 0, 0);
        say(MessageType::CG_START_GAME, Reader(bodies[MessageType::GC_GAME_TOKEN]).text());
        for (auto list : {MessageType::CG_ITEM_ENTER, MessageType::CG_SECR_DATA_LIST, MessageType::CG_TASK_ENTER}) say(list);
    }
    void send(MessageType id, const Bytes& body) override
    {
        // Only the latest body of each kind is kept. Names go into told without their "GC_"; those
        // that start with KING stay out of it, though their bodies are kept.
        bodies[id] = body;
        const std::string name = messageName(id) + 3;
        if (!name.starts_with("KING")) told += (told.empty() ? "" : " ") + name;
    }
    // Answers the names of the messages that came.
    template <class... Fields> std::string say(MessageType id, const Fields&... fields)
    {
        told.clear();
        const Bytes body = encode(fields...);
        Reader in(body);
        server.hear(*this, id, in);
        return told;
    }
    std::string console(const std::string& line)
    {
        told.clear();
        const std::string wrong = server.command(line);
        return wrong + told;
    }
    std::string reply(int32_t button)
    {
        // The fourth field of the last dialog names the question, so the three before it are read
        // in order and dropped. The dialog stays in bodies, which lets a test answer the same
        // question twice.
        Reader question(bodies[MessageType::GC_DIALOG_MESSAGE]);
        question.s32();
        question.text();
        question.s32();
        return say(MessageType::CG_DIALOG_MESSAGE, button, question.text());
    }
    std::vector<SecrInfoData> secretaries()
    {
        Reader in(bodies[MessageType::GC_SECR_DATA_LIST]);
        in.id();
        return WireReader(in).list<SecrInfoData>(secretaryLayout);
    }

    DevServer& server;
    std::string told;
    std::map<MessageType, Bytes> bodies;
};

// The order of the members matters: the clock is in place before the server starts, the server
// before Ann logs in. errors collects what reaches the error handler, and the destructor demands
// that it is empty, so a test that expects an error has to take it out.
struct Server : testing::Test {
    using enum MessageType;
    Server()
    {
        engine::setErrorHandler([this](const std::string&, const std::string& text) { errors += text; });
    }
    ~Server() override
    {
        EXPECT_EQ(errors, "");
        // The handler refers to this fixture, so it has to go before the fixture does.
        engine::setErrorHandler(nullptr);
    }

    std::string errors;
    engine::Clock::Manual clock;
    DevServer server{World(paths::world())};
    Player ann{server, "ann"};
    Company& company = *server.find("ann");
};

TEST_F(Server, WhatFollowsAClaimComesInTheOrderThatTheScreensNeed)
{
    const int32_t notes = company.owned(server.catalogue.good("manual_2"));
    EXPECT_EQ(ann.say(CG_TASK_REWARD, 122),
              "PROPERTY_INT ITEM_DATA_LIST REF_MESSAGE REWARD_MESSAGE LOGIN_UPDATE COMPANY_LEVELUP TASK_DATA_LIST");
    EXPECT_EQ(company.owned(server.catalogue.good("manual_2")), notes + 3);
    // Compares the encoded bytes, so a change in the order or the width of a field shows as well.
    EXPECT_EQ(ann.bodies[GC_COMPANY_LEVELUP], Listener::encode(19, 60, 92, 24, 20, 90, 93, 25, std::vector{5}));
    EXPECT_EQ(ann.say(CG_TASK_REWARD, 122), "DIALOG_MESSAGE");  // not twice
    EXPECT_EQ(ann.say(CG_TASK_REWARD, 123), "DIALOG_MESSAGE");  // nor before it is done

    EXPECT_EQ(ann.console("grant ingrid"), "SECR_DATA_LIST PROPERTY_INT REWARD_MESSAGE TASK_UPDATE");
    EXPECT_EQ(ann.secretaries().at(0).name, "英格丽");
    // She is there already, so the second grant turns into 50 badges.
    ann.console("grant ingrid");
    EXPECT_EQ(company.owned(server.catalogue.good("badge_ingrid")), 50);

    ann.say(CG_TODO_ENTER);
    EXPECT_TRUE(ann.say(CG_TODO_REWARD, 1).ends_with("REWARD_MESSAGE TODO_DATA_LIST NOTICE_LIST"));
    EXPECT_FALSE(company.dots[NewEventConst::TODO]);
    EXPECT_EQ(ann.console("did skillUp"), "TODO_UPDATE NOTICE_LIST");
    EXPECT_EQ(ann.console("notice 4321 1"), "NOTICE_LIST");  // a dot that no feature has yet
}

TEST_F(Server, AMissionLeadsToTheNextStageThatIsOpen)
{
    // Reads where mission 103 leads from the last list that came, so the server has to send the
    // list again after a victory for the target to move.
    const auto target = [this] {
        Reader in(ann.bodies[GC_TASK_DATA_LIST]);
        in.s32();
        const auto missions = WireReader(in).list<TaskInfoData>(missionLayout);
        return std::ranges::find(missions, 103, &TaskInfoData::id)->forward.val;
    };
    EXPECT_EQ(target(), 12);
    ann.console("won 12");
    EXPECT_EQ(target(), 13);
    ann.console("won 14");
    EXPECT_EQ(target(), 13) << "the mission's own, which can be fought again";
}

TEST_F(Server, TwoPlayersTalkUntilOneBlocksTheOther)
{
    Player bob(server, "bob");
    Company& other = *server.find("bob");
    // What Bob hears of a line of Ann's.
    const auto heard = [&](int32_t channel, Long to) {
        // Erased first, so that a line that Bob does not get reads as empty bytes and not as the
        // one before.
        bob.bodies.erase(GC_CHAT_MESSAGE);
        ann.say(CG_CHAT_MESSAGE, channel, "hello", to);
        return bob.bodies[GC_CHAT_MESSAGE];
    };
    const auto line = [&](int32_t channel, Long to, const std::string& toName) {
        // The time can be compared exactly because the clock stands still.
        return Listener::encode(channel, to, toName, company.id, company.icon, company.border, company.level, company.name,
                                company.guildName, "hello", Long(uint64_t(server.now())));
    };
    // Only Ann gets a guild here, so channel 2 stays silent for Bob until he is given the same
    // one. Channel 1 reaches him without it, and channel 3 only when he is the one addressed.
    company.guildName = "灯塔";
    EXPECT_EQ(heard(1, {}), line(1, {}, ""));
    EXPECT_EQ(heard(3, other.id), line(3, other.id, "bob"));
    EXPECT_EQ(ann.bodies[GC_CHAT_MESSAGE], line(3, other.id, "bob"));
    EXPECT_EQ(heard(3, server.find("@tiger")->id), Bytes());
    EXPECT_EQ(heard(2, {}), Bytes());
    other.guildName = company.guildName;
    EXPECT_EQ(heard(2, {}), line(2, {}, ""));
    EXPECT_EQ(bob.say(CG_CHAT_PANEL), "CHAT_PANEL");  // no earlier lines on top of these

    EXPECT_EQ(bob.say(CG_CHAT_BLACK, company.id), "DIALOG_MESSAGE");  // no list, which would open its screen
    EXPECT_EQ(heard(1, {}), Bytes());
    EXPECT_EQ(bob.say(CG_CHAT_BLACK_REMOVE, company.id), "CHAT_BLACK_LIST");
    EXPECT_EQ(heard(1, {}), line(1, {}, ""));
}

TEST_F(Server, ALetterIsCollectedOnceAndInTime)
{
    const int32_t before = company.diamond;
    const auto receive = [&] {
        ann.console("mail title text diamond:7");
        // The letter just sent is expected first in the list, behind a 16-bit field.
        Reader list(ann.bodies[GC_MAIL_DATA_LIST]);
        list.s16();
        return list.id();
    };
    const Long first = receive(), second = receive();
    ann.say(CG_MAIL_ITEM_REWARD, first);
    ann.say(CG_MAIL_FLAG_UPDATE, first);
    EXPECT_EQ(ann.say(CG_MAIL_ITEM_REWARD, first), "DIALOG_MESSAGE");
    // Eight days in milliseconds. By then the second letter has run out, so the diamonds grow by 7
    // and not by 14.
    clock.advance(8 * 24 * 3600'000.0);
    ann.say(CG_MAIL_ITEM_REWARD, second);
    EXPECT_EQ(company.diamond, before + 7);
    EXPECT_FALSE(company.dots[NewEventConst::MAIL]);
}

TEST_F(Server, APriceIsTakenWholeOrNotAtAll)
{
    // Ann has three vases: either portion of two could be paid, but not both. The portions have to
    // be added up before anything is taken, or the coins would be gone.
    EXPECT_EQ(ann.console("take coin:100 vase:2 vase:2"), "青花瓷瓶不足\n");
    EXPECT_THROW(company.take({coins(-5)}), Refusal);
    EXPECT_EQ(company.gold, 246800);
    EXPECT_EQ(ann.console("take coin:100 vase:3"), "PROPERTY_INT ITEM_REMOVE");
    EXPECT_EQ(company.gold, 246700);
}

TEST_F(Server, AShopIsNamedOnlyForWhatNoStageDrops)
{
    const auto record = [this](const char* item) { return company.itemRecord(server.catalogue.good(item).id); };
    EXPECT_EQ(record("laptop").shopSis, "远洋行有售");
    EXPECT_FALSE(record("badge_victor").stageSis.empty());
    EXPECT_EQ(record("badge_victor").shopSis, "");  // though the arena's shop has it
}

TEST_F(Server, PurchasesAskFirstAndTimeBringsThingsBack)
{
    const int32_t key = CommonConst::ARENA_BUY_RESULT;
    ann.say(CG_BUY, key, 0);
    EXPECT_EQ(ann.reply(2), "");
    for (int bought = 0; bought < 2; ++bought) {
        ann.say(CG_BUY, key, 0);
        EXPECT_EQ(ann.reply(1), "PROPERTY_INT BUY_DATA REF_MESSAGE");
        EXPECT_EQ(ann.reply(1), "");  // a question is answered once
    }
    // The first purchase costs 50 and the second 100, which leaves 1430. A third is refused until
    // the next day.
    EXPECT_EQ(company.diamond, 1580 - 50 - 100);
    EXPECT_THROW(company.purchase(key), Refusal);

    // One point comes every six minutes. From 60, nine minutes give 61 and leave three over; nine
    // more make two further points, so 63. Dropping the rest at each visit would give 62.
    for (int32_t expected : {61, 63}) {
        clock.advance(540'000);  // a point and a half
        ann.say(CG_BUY_DATA);
        EXPECT_EQ(company.currentPhy, expected);
    }
    clock.advance(24 * 3600'000);
    ann.say(CG_BUY_DATA);
    EXPECT_EQ(company.currentPhy, company.maxPhy);
    EXPECT_EQ(company.purchases(key).remain, 2);
    EXPECT_EQ(ann.say(CG_TODO_REWARD, 1), "DIALOG_MESSAGE");  // yesterday's deeds
}

TEST_F(Server, EachAccountHasItsOwnCompany)
{
    Player bob(server, "bob");
    EXPECT_EQ(bob.company()->level, 1);
    EXPECT_EQ(ann.console("as bob give coin:1"), "");
    // Only the end is compared, as bob.told is emptied by his own calls and still holds the answer
    // to his last request.
    EXPECT_TRUE(bob.told.ends_with("PROPERTY_INT"));
    EXPECT_EQ(bob.say(CG_COMPANY_RENNAME, company.name), "DIALOG_MESSAGE");
    EXPECT_EQ(bob.say(CG_COMPANY_BORDER, 3), "DIALOG_MESSAGE");
    EXPECT_EQ(bob.say(CG_COMPANY_RENNAME, "新公司"), "PROPERTY_STR TASK_UPDATE");

    Player again(server, "ann");
    EXPECT_EQ(again.company(), &company);
    EXPECT_EQ(ann.say(CG_TASK_ENTER), "DIALOG_MESSAGE");
}

TEST_F(Server, TroubleShows)
{
    ann.console("decline 1");
    // A ping gets through and does not use up the one refusal, which hits the next request.
    EXPECT_EQ(ann.say(CG_PING), "PING");
    EXPECT_EQ(ann.say(CG_TASK_ENTER), "DIALOG_MESSAGE");
    EXPECT_EQ(ann.say(CG_TASK_ENTER), "TASK_DATA_LIST");

    ann.say(GC_PING);
    // A GC_ message is the server's to send, so hearing one from a client is reported as an error.
    // Taking the text out leaves errors empty for the destructor.
    EXPECT_NE(std::exchange(errors, "").find("GC_PING"), errors.npos);

    struct Second : Feature {
        explicit Second(DevServer& server) : Feature(server)
        {
            on(CG_PING, [](Session&) {});
        }
    };
    EXPECT_THROW(Second{server}, std::logic_error);
}

TEST_F(Server, HasTheMannersThatItIsTold)
{
    const std::string four = " SECR_DATA_LIST SECR_DATA_LIST SECR_DATA_LIST SECR_DATA_LIST";  // the wearers, one by one
    // The words arrange the same news differently: "after" sends the dialog first, "single" sends
    // the records one by one, and "late" holds the news back until the next change of manners lets
    // it out.
    const std::pair<const char*, std::string> rows[] = {
        {"", "PROPERTY_INT ITEM_DATA_LIST SECR_DATA_LIST DIALOG_MESSAGE REF_MESSAGE"},
        {"after", "DIALOG_MESSAGE REF_MESSAGE PROPERTY_INT ITEM_DATA_LIST SECR_DATA_LIST"},
        {"after single", "DIALOG_MESSAGE REF_MESSAGE PROPERTY_INT ITEM_DATA_LIST ITEM_DATA_LIST" + four},
        {"late replace", "DIALOG_MESSAGE REF_MESSAGE"},
    };
    const int32_t phone = server.catalogue.good("phone_1").id;
    ann.console("give piece_phone:99 coin:99999");
    ann.say(CG_ITEM_COMBINE, phone);
    for (const auto& [manners, told] : rows) {
        ann.console(std::string("manners ") + manners);
        EXPECT_EQ(ann.say(CG_ITEM_COMBINE, phone), told) << manners;
    }
    EXPECT_EQ(ann.console("manners replace"), "PROPERTY_INT ITEM_DATA_LIST" + four);
    EXPECT_TRUE(ann.console("manners good").starts_with("manners [after|late]"));
}

TEST_F(Server, TheCatalogueAddsUp)
{
    const Catalogue& catalogue = server.catalogue;
    // An item without parts has depth 0, one made of such items has 1. The recursion needs recipes
    // that do not lead back to themselves.
    const std::function<int(const Item&)> depth = [&](const Item& item) {
        int deepest = 0;
        for (const Good& part : item.parts) deepest = std::max(deepest, 1 + depth(catalogue.item(part.id)));
        return deepest;
    };
    EXPECT_EQ(depth(catalogue.item("seal")), 6);
    for (const auto& [id, item] : catalogue.items) {
        // What the item costs to make, with its parts counted at what they would sell for. With a
        // cost of 10 and two parts at 5, a price above 20 would let a player earn by making and
        // selling.
        int32_t outlay = item.cost;
        for (const Good& part : item.parts) outlay += part.count * catalogue.item(part.id).sellPrice;
        EXPECT_TRUE(item.parts.empty() || item.sellPrice <= outlay) << item.key << " makes gold out of nothing";
        EXPECT_TRUE(item.stats.empty() || !item.secrSis.empty()) << "nobody wears " << item.key;
        EXPECT_LE(item.unlockLevel, catalogue.levels.back().secretaryCap) << item.key;
    }

    std::set<int32_t> jobs, slots;
    for (const SecrInfoData& secretary : ann.secretaries()) {
        jobs.insert(secretary.jobStatus);
        for (const ItemInfoData& item : secretary.items) slots.insert(item.sctype);
        EXPECT_EQ(catalogue.person(secretary.tmpId).skills.size(), 4u);
    }
    EXPECT_EQ(ann.secretaries().size(), 12u);
    EXPECT_EQ(jobs, (std::set{1, 2, 3}));
    EXPECT_EQ(slots, (std::set{0, 1, 2, 3, 4}));
}

TEST(World, OverlaysChangeItAndMistakesAreNamedWithTheirLine)
{
    // The process number keeps test processes that run side by side from writing to the same file.
    const std::string file = testing::TempDir() + "overlay" + std::to_string(getpid()) + ".xml";
    const auto outcome = [&](const std::string& change) -> std::string {
        std::ofstream(file) << "<world>\n" << change << "</world>";
        try {
            DevServer server(World(paths::world(), {file}));
            server.found("bob");
            return fmt::format("level {}, {} buildings", server.find("ann")->level, server.catalogue.buildings.size());
        } catch (const std::runtime_error& error) {
            // Cuts off the path, which differs from run to run, and keeps the rest from the colon
            // on.
            return std::string(error.what()).starts_with(file) ? error.what() + file.size() : error.what();
        }
    };
    const std::pair<const char*, const char*> rows[] = {
        {"<accounts><company account='ann' level='30'/></accounts>", "level 30, 14 buildings"},
        {"<rules><building overlay='add' id='15'/></rules>", "level 19, 15 buildings"},
        {"<rules><building overlay='remove' openLevel='6'/></rules>", "level 19, 12 buildings"},
        {"<rules><building id='1'\nopenlevel='3'/></rules>", ":3: nobody reads \"openlevel\" of <building>"},
        {"<rules><bilding overlay='add'/></rules>", ":2: nobody reads <bilding>"},
        {"<accounts><company account='*' lvl='3'/></accounts>", ":2: nobody reads \"lvl\" of <company>"},
        {"<rules><building id='1' x='1O'/></rules>", ":2: \"1O\" is no number for \"x\""},
        {"<rules><building id='77' x='1'/></rules>", ":2: the world has no such <building>; overlay=\"add\" adds one"},
        {"<items><item overlay='add' id='9' key='a' kind='wear' parts='pencil'/></items>", ":2: 没有“pencil”"},
        {"\n<rules>", ":3: Start-end tags mismatch"},
    };
    for (const auto& [change, expected] : rows) EXPECT_EQ(outcome(change), expected) << change;
    std::filesystem::remove(file);
}

}  // namespace
