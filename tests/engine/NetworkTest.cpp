/*
 * Runs downloads and plain TCP connections against a Peer on the local machine and lets the loop
 * turn until something expected happens. Fetch and Line write the callbacks of Transfer and
 * TcpClient down as text, so that one string shows order, content and outcome. get and connect
 * return before any callback runs, so a test has to turn the loop before it looks at the result.
 */
#include <gtest/gtest.h>

#include <optional>

#include "Peer.h"
#include "engine/base/Clock.h"
#include "engine/base/numbers.h"
#include "engine/io/TcpClient.h"
#include "engine/io/Transfer.h"

using namespace engine;

namespace {

struct Fetch {
    // The handlers capture this, so a Fetch must stay where it was built.
    Fetch()
    {
        transfer.onProgress = [this](double loaded, double total) { progress = toText(loaded) + "/" + toText(total); };
        // The last progress goes before the body, so 3/3 abc checks both at once. Even an empty
        // body leaves a text here, on which ended() relies.
        transfer.onDone = [this](Bytes& bytes) { outcome = progress + " " + std::string(asText(bytes)); };
        transfer.onFail = [this](const std::string&) { outcome = "failed"; };
    }
    std::string ask(Peer& peer, const std::string& name = "file")  // gives the request
    {
        std::string request;
        transfer.get("http://127.0.0.1:" + std::to_string(peer.port) + "/" + name);
        // The request may arrive in pieces, so they are gathered up to the blank line that ends an
        // HTTP head. A fetch that fails early ends the wait as well.
        turnUntil([&] { return ended() || (request += peer.heard()).ends_with("\r\n\r\n"); });
        return request;
    }
    bool ended() const { return !outcome.empty(); }
    Transfer transfer;
    std::string progress, outcome;
};

}  // namespace

TEST(Transfer, AnswersOfAServer)
{
    // Without a Content-Length the hang-up marks the end of the body, so abcd is complete with
    // 4/4. With a length of 9 the same hang-up after three bytes is a failure.
    struct {
        const char* answer;
        const char* outcome;
    } rows[] = {
        {"HTTP/1.1 200 OK\r\nContent-Length: 3\r\n\r\nabc", "3/3 abc"},
        {"HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n", "0/0 "},
        {"HTTP/1.0 200 OK\r\n\r\nabcd", "4/4 abcd"},
        {"HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nabc", "failed"},
        {"HTTP/1.1 404 Not Found\r\nContent-Length: 3\r\n\r\nabc", "failed"},
        {"HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n", "failed"},
        {"", "failed"},
    };
    for (auto& row : rows) {
        Peer peer;
        Fetch fetch;
        fetch.transfer.get("http://127.0.0.1:" + std::to_string(peer.port) + "/file");
        ASSERT_TRUE(turnUntil([&] { return peer.called(); }));
        peer.answer(row.answer);
        peer.hangUp();
        ASSERT_TRUE(turnUntil([&] { return fetch.ended(); })) << row.answer;
        EXPECT_EQ(fetch.outcome, row.outcome) << row.answer;
        EXPECT_FALSE(fetch.transfer.running());
    }
    Fetch local;
    local.transfer.get("file:///etc/passwd");
    // Even an address that is refused fails only in a later turn, so onFail does not run inside
    // get.
    EXPECT_FALSE(local.ended());
    ASSERT_TRUE(turnUntil([&] { return local.ended(); }));
    EXPECT_EQ(local.outcome, "failed");
}

TEST(Transfer, ATrickleIsAFailure)
{
    Clock::Manual clock;
    Peer peer;
    Fetch fetch;
    ASSERT_NE(fetch.ask(peer), "");
    // At 29 s a good part arrives and at 58 s a single byte. That byte is reported as progress but
    // does not buy another full wait, so the transfer has failed at 60 s.
    clock.advance(29000);
    peer.answer("HTTP/1.1 200 OK\r\nContent-Length: 99999\r\n\r\n" + std::string(15000, 'x'));
    ASSERT_TRUE(turnUntil([&] { return fetch.progress == "15000/99999"; }));
    clock.advance(29000);
    peer.answer("x");
    ASSERT_TRUE(turnUntil([&] { return fetch.progress == "15001/99999"; }));
    EXPECT_FALSE(fetch.ended());
    clock.advance(2000);
    Loop::instance().step(0);
    EXPECT_EQ(fetch.outcome, "failed");
}

TEST(Transfer, AnEndlessBodyIsAFailure)
{
    Peer peer;
    Fetch fetch;
    ASSERT_NE(fetch.ask(peer), "");
    // Without a length the fetch cannot tell beforehand how much will come, so it has to give up
    // while it is reading.
    peer.answer("HTTP/1.0 200 OK\r\n\r\n");
    const std::string piece(1 << 20, 'x');
    for (ssize_t sent = 0; sent < 100'000'000 && !fetch.ended(); Loop::instance().step(0))
        sent += std::max<ssize_t>(0, ::send(peer.line, piece.data(), piece.size(), MSG_DONTWAIT | MSG_NOSIGNAL));
    EXPECT_EQ(fetch.outcome, "failed");
}

TEST(Transfer, IsRedirectedToTheWebOnly)
{
    for (const std::string scheme : {"http", "ftp"}) {
        Peer first, second;
        Fetch fetch;
        ASSERT_NE(fetch.ask(first), "");
        first.answer("HTTP/1.0 302 Found\r\nLocation: " + scheme + "://127.0.0.1:" + std::to_string(second.port) + "/a\r\n\r\n");
        first.hangUp();
        // Waiting for either event covers both schemes: with http the second peer is called and
        // needs no answer, with ftp the fetch ends by itself.
        ASSERT_TRUE(turnUntil([&] { return fetch.ended() || second.called(); }));
        EXPECT_EQ(second.called(), scheme == "http");
    }
}

TEST(Transfer, AddressesAreEncoded)
{
    // An address given whole keeps its query and its existing escape %20, while spaces, # and
    // letters beyond ASCII are encoded. encode takes its text for a plain name, so %, ? and + are
    // escaped too and the slashes stay.
    struct {
        std::string asked, sent;
    } rows[] = {
        {"a b/#1/中.xml?t=5&x=%20", "a%20b/%231/%E4%B8%AD.xml?t=5&x=%20"},
        {Transfer::encode("a/50%?+ b.png"), "a/50%25%3F%2B%20b.png"},
    };
    for (auto& row : rows) {
        Peer peer;
        // The Fetch is a temporary that goes at the end of this statement while its request is
        // still unanswered.
        const std::string request = Fetch().ask(peer, row.asked);
        EXPECT_EQ(request.substr(0, request.find(" HTTP")), "GET /" + row.sent);
    }
}

TEST(Transfer, FilesAnswerFromTheLoopAndMayAskForMore)
{
    // The process number keeps test runs at the same time from sharing one file.
    Path path(Root::absolute, "/tmp/transfer." + std::to_string(getpid()));
    files::write(path, asBytes("hello"));
    Fetch first, second, missing;
    // Within its own callback one transfer starts another and cancels a third. The new one must
    // not answer before get returns, and the cancelled one must stay silent.
    first.transfer.onDone = [&](Bytes& bytes) {
        first.outcome = asText(bytes);
        second.transfer.get(path);
        EXPECT_FALSE(second.ended());
        missing.transfer.cancel();
    };
    first.transfer.get(path);
    missing.transfer.get(path / "none");
    EXPECT_FALSE(first.ended());
    ASSERT_TRUE(turnUntil([&] { return second.ended(); }));
    EXPECT_EQ(first.outcome, "hello");
    EXPECT_EQ(second.outcome, "5/5 hello");
    EXPECT_FALSE(missing.ended());
    // A cancelled transfer can be used again, and this time its failure is told.
    missing.transfer.get(path / "none");
    ASSERT_TRUE(turnUntil([&] { return missing.ended(); }));
    EXPECT_EQ(missing.outcome, "failed");
    files::remove(path);
}

namespace {

struct Line {
    Line()
    {
        client.onOpen = [this] { events += "open "; };
        client.onData = [this](std::span<const uint8_t> bytes) { events += asText(bytes); };
        client.onClose = [this] { events += " close"; };
        client.onError = [this](const std::string&) { events += "error"; };
    }
    TcpClient client;
    std::string events;
};

}  // namespace

TEST(TcpClient, DeliversAllBeforeTheEnd)
{
    Peer peer;
    Line line;
    // Before the connection stands, write refuses its bytes instead of keeping them for later.
    EXPECT_FALSE(line.client.write(asBytes("early")));
    line.client.connect("127.0.0.1", peer.port);
    EXPECT_EQ(line.events, "");
    ASSERT_TRUE(turnUntil([&] { return line.client.connected(); }));
    // Both pieces and the end may be waiting in the same turn; the close must be told only after
    // all the data.
    peer.answer("abc");
    peer.answer("def");
    peer.hangUp();
    ASSERT_TRUE(turnUntil([&] { return !line.client.connected(); }));
    EXPECT_EQ(line.events, "open abcdef close");
}

TEST(TcpClient, KeepsWhatTheSystemDoesNotTakeAtOnce)
{
    Peer peer;
    Line line;
    line.client.connect("127.0.0.1", peer.port);
    ASSERT_TRUE(turnUntil([&] { return line.client.connected(); }));
    peer.answer("!");
    // This is meant to be more than the sockets take at once, so the client has to keep the rest
    // and line up the next write behind it.
    const Bytes sent(20'000'000, 'x');
    EXPECT_TRUE(line.client.write(sent));
    EXPECT_TRUE(line.client.write(asBytes("end")));
    std::string taken;
    std::string piece(1 << 20, ' ');
    ASSERT_TRUE(turnUntil([&] {
        // With nothing to read, recv returns -1 at once, and the loop gets another turn to send
        // more.
        ssize_t count = ::recv(peer.line, piece.data(), piece.size(), MSG_DONTWAIT);
        if (count > 0) taken.append(piece, 0, size_t(count));
        return taken.size() >= sent.size() + 3;
    }));
    // The text from the last x onwards shows that the short write came directly after the long
    // one.
    EXPECT_EQ(taken.substr(sent.size() - 1), "xend");
    line.client.close();
    for (int i = 0; i < 3; ++i) Loop::instance().step(0);  // one's own end is no news
    EXPECT_EQ(line.events, "open !");
}

TEST(TcpClient, AttemptsThatFail)
{
    Line refused;
    int port = Peer().port;  // closed again
    refused.client.connect("127.0.0.1", port);
    ASSERT_TRUE(turnUntil([&] { return !refused.events.empty(); }));
    EXPECT_EQ(refused.events, "error");

    Clock::Manual clock;
    Peer full(0);  // takes one caller; the system lets the others wait
    Line taken, waiting;
    taken.client.connect("127.0.0.1", full.port);
    ASSERT_TRUE(turnUntil([&] { return taken.client.connected(); }));
    waiting.client.connect("127.0.0.1", full.port, 5000);
    // The attempt has 5000 ms: after 4999 it is still waiting without a word, and one more brings
    // the error.
    clock.advance(4999);
    Loop::instance().step(0);
    EXPECT_EQ(waiting.events, "");
    clock.advance(1);
    Loop::instance().step(0);
    EXPECT_EQ(waiting.events, "error");
}
