/*
 * Tests the connection to the game server: cutting the byte stream into messages, calling their
 * handlers, trying ports in turn, and keeping the server's time. BaseSocket reports its events
 * through msgCallBack, which the fixture gathers in told, while the handlers gather what they read
 * in Hearer. Bytes are handed straight to socketDataHandler() where no real connection is needed.
 * A manual clock makes timeouts and midnight come at once.
 */
#include <gtest/gtest.h>

#include "Peer.h"
#include "core/net/BaseSocket.h"
#include "core/net/Data.h"
#include "core/net/Stamp.h"
#include "core/ui/panels/PanelView.h"
#include "engine/base/Clock.h"
#include "model/properties.h"

namespace {

struct Hearer : IController {
    void word(const std::string& text) { heard += text; }
    void pairs(const std::vector<KeyValuePairData>& pairs, int32_t last)
    {
        // Lets a well-formed message with a count of 0 reach a handler that fails.
        if (pairs.empty()) throw std::runtime_error("this handler fails");
        heard += std::to_string(pairs.at(0).value) + std::to_string(last);
    }
    std::string heard;
};

struct Hears : ServerMessage {
    Hears()
    {
        hear(MessageType::GC_PING, &Hearer::word);
        hear(MessageType::GC_NOTICE_LIST, &Hearer::pairs, keyValueLayout);
    }
};

struct Socket : testing::Test {
    Socket()
    {
        socket.msgCallBack = [this](const std::string& type, const std::string& text) { told += type + text + ";"; };
        socket.registerDataCallBack(Hears());
        // Core hands out the same Hearer in each test, so the text of the previous one must go.
        hearer.heard.clear();
    }
    engine::Clock::Manual clock;
    BaseSocket socket;
    std::string told;
    Hearer& hearer = Core::createObject<Hearer>();
};

Bytes frame(MessageType id, const Writer& body)
{
    // The length counts itself and the id, two bytes each, as well as the body: an empty body
    // gives 4.
    return Writer().u16(uint16_t(4 + body.size())).s16(int16_t(id)).raw(body.bytes()).take();
}

}  // namespace

// The fixture has already registered these handlers.
TEST_F(Socket, RefusesASecondHandler) { EXPECT_THROW(socket.registerDataCallBack(Hears()), std::logic_error); }

TEST_F(Socket, CutsTheStreamIntoMessages)
{
    using enum MessageType;
    // A bad message must cost only itself: its declared length tells where the next one starts, so
    // "d" is still heard at the end. In the pair message, 1 is the count, 3 and 4 are key and
    // value, and 5 is the last argument, which gives "45".
    struct {
        Bytes bytes;
        const char *heard, *told;
    } rows[] = {
        {frame(GC_PING, Writer().text("a")), "a", "message20067;"},
        {frame(GC_PING, Writer().text("b").s32(1)), "b", "message20067;"},  // longer than what is read
        {frame(GC_PING, Writer().u16(5).raw({})), "", ""},                  // ends early, before the next message
        {frame(GC_NOTICE_LIST, Writer().s16(-1).s32(0)), "", ""},           // a count below 0
        {frame(GC_NOTICE_LIST, Writer().s16(0).s32(0)), "", ""},            // its handler fails
        {frame(GC_NOTICE_LIST, Writer().s16(1).s32(3).s32(4).s32(5)), "45", "message20076;"},
        {frame(GC_SECR_JOB, Writer()), "", "cmdError20011;"},
        {frame(CG_PING, Writer().text("c")), "", ""},  // not from a server
        {frame(GC_PING, Writer().text("d")), "d", "message20067;"},
    };
    Bytes stream;
    std::string heard, toldAll;
    for (const auto& row : rows) {
        stream.insert(stream.end(), row.bytes.begin(), row.bytes.end());
        heard += row.heard;
        toldAll += row.told;
    }
    // The same stream goes in whole, byte by byte and in sevens, so that headers and bodies are
    // split at many places. The results must not differ.
    for (size_t piece : {stream.size(), size_t(1), size_t(7)}) {
        hearer.heard.clear();
        told.clear();
        for (size_t at = 0; at < stream.size(); at += piece)
            socket.socketDataHandler(std::span(stream).subspan(at, std::min(piece, stream.size() - at)));
        EXPECT_EQ(hearer.heard, heard) << piece;
        EXPECT_EQ(told, toldAll) << piece;
    }

    told.clear();
    // A length of 3 is less than the 4 bytes of the header, so the connection is closed.
    socket.socketDataHandler(Writer().u16(3).s16(20067).u32(0).bytes());  // no length: nothing behind it can be trusted
    EXPECT_EQ(told, "close ;");
}

TEST_F(Socket, TriesOnePortAfterTheOther)
{
    // Nobody listens at port 1, and there is no port 0.
    socket.connect("127.0.0.1", "1,0");
    ASSERT_TRUE(turnUntil([this] { return told == "link: 1;ioError 1;"; })) << told;
    // The next port is tried after a wait, which the manual clock skips.
    clock.advance(10000);
    ASSERT_TRUE(turnUntil([this] { return told == "link: 1;ioError 1;link: 0;ioError 0;"; })) << told;
    clock.advance(10000);
    ASSERT_TRUE(turnUntil([this] { return told.ends_with("try Port End;"); })) << told;
    told.clear();
    socket.send(MessageType::CG_PING, {});
    EXPECT_EQ(told, "sendError10088;");
    // Once the list is used up, no new attempt follows, even a minute later.
    clock.advance(60000);
    engine::Loop::instance().step(0);
    EXPECT_EQ(told, "sendError10088;");

    Peer silent(0);  // takes one caller; the system lets the others wait
    engine::TcpClient taken;
    // Occupies the one place, so the next attempt is neither accepted nor refused and has to end
    // by the 10 second limit.
    taken.connect("127.0.0.1", silent.port);
    ASSERT_TRUE(turnUntil([&] { return taken.connected(); }));
    told.clear();
    socket.connect("127.0.0.1", std::to_string(silent.port));
    clock.advance(10000);
    engine::Loop::instance().step(0);
    const std::string port = " " + std::to_string(silent.port) + ";";
    EXPECT_EQ(told, "link:" + port + "ioError" + port + "try Port End;");
}

TEST(Stamp, TheServersClock)
{
    struct {
        double device;
        int32_t server, now;
    } rows[] = {{999.6, 1000, 999}, {1090.4, 1000, 1000}, {500, 1000, 1000}};  // never ahead of the server's second
    for (auto& row : rows) {
        engine::Clock::Manual clock(0, row.device * 1000);
        Stamp::updateTimeDelta(row.server);
        EXPECT_EQ(Stamp::getServerNowSec(), row.now) << row.device;
    }
    // At noon in Greenwich the date is the same in zones from 12 hours behind to 11 ahead.
    const double sunday = 1600603200000.0;  // 2020-09-20, at noon in Greenwich
    // Here Monday is day 0 and Sunday 6, whereas the next function counts from 1 to 7.
    EXPECT_EQ(Stamp::getDay(sunday), 6);
    EXPECT_EQ(Stamp::getDayByMilliseconds(sunday), 7);
    EXPECT_EQ(Stamp::getDayByMilliseconds(sunday + 86400000), 1);
    EXPECT_EQ(Stamp::getMonthByMilliseconds(sunday), 9);
}

TEST(Stamp, ANewDayIsAskedForOnceTheServerHasIt)
{
    struct Page : PanelView {
        void request() override { ++asked; }
        Ref<BasePanel> makePanel() override { return {}; }
        int asked = 0;
    };
    double midnight = 1600603200000.0;
    while (Stamp::getHourByMilliseconds(midnight) != 0) midnight += 3600000;
    Data::standIn = [](MessageType, std::span<const uint8_t>) {};
    engine::Clock::Manual clock(0, midnight - 1600);
    const auto page = make<Page>();
    page->show();
    Stamp::updateTimeDelta(int32_t(midnight / 1000) - 3);
    Stamp::start();
    clock.advance(500);
    // This correction comes after start(), so a wait worked out from the earlier server time would
    // no longer fit.
    Stamp::updateTimeDelta(int32_t(midnight / 1000) - 2);  // the device is 900 ms ahead
    const auto askedAfter = [&](double ms) {
        clock.advance(ms);
        engine::Loop::instance().step(0);
        return page->asked;
    };
    // The device is now 400 ms past midnight, but the server is 500 ms short of it. The one
    // request so far came from show().
    EXPECT_EQ(askedAfter(1500), 1) << "half a second to go";
    EXPECT_EQ(askedAfter(3000), 2);
    // The new day is asked for once, not again on later checks.
    EXPECT_EQ(askedAfter(3000), 2);
    Stamp::stop();
    Data::standIn = nullptr;
}
