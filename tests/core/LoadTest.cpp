/*
 * Loads files from the package, the phone's storage or a server, singly through LoadManager and in
 * batches through FileList. A call to loadFile() queues an item, and the result is told in a later
 * turn of the loop, so the tests first queue, then call turn(), then look. The list seen collects
 * what was told in order: a file's name without its extension on arrival, and "no " before it on
 * failure. LoadConfig, the simulated platform and the server list are shared state, which the
 * tests set back where later loads depend on it.
 */
#include "PackageTest.h"
#include "Peer.h"
#include "core/load/FileList.h"
#include "core/load/LoadManager.h"
#include "core/load/ResourceDecode.h"
#include "core/res/Resource.h"
#include "engine/io/digest.h"
#include "engine/system/device.h"

using Load = PackageTest;

TEST_F(Load, TheExtensionDecidesWhatAFileBecomes)
{
    // The leading three bytes are a UTF-8 byte order mark, which must not disturb the parser.
    put("a/config.xml", "\xEF\xBB\xBF<root><version>3</version></root>");
    put("a/names.txt", "[]");
    put("pack.amf3", "pack");
    put("raw.xml", "<a/>");
    // The query after the question mark is not part of the file's name, and a backslash in the
    // next call separates folders like a slash.
    auto xml = LoadManager::Instance().loadFile("a/config.xml?t=5.xml", arrived);
    auto text = LoadManager::Instance().loadFile("a\\names.txt", arrived);
    auto pack = LoadManager::Instance().loadFile("pack.amf3", arrived);
    // An explicit loadType overrules the extension: the item keeps its bytes and has no parsed
    // XML.
    auto raw = LoadManager::Instance().loadFile("raw.xml", arrived, {}, {}, {.loadType = LoadConst::RES_BYTEARRAY});
    EXPECT_TRUE(seen.empty());  // never inside the call
    turn();
    EXPECT_EQ(seen.size(), 4u);
    EXPECT_EQ(xml->xml.child("version").text(), "3");
    EXPECT_EQ(engine::asText(text->bytes), "[]");
    EXPECT_EQ(engine::asText(pack->bytes), "pack");
    EXPECT_FALSE(raw->xml);
    EXPECT_EQ(engine::asText(raw->bytes), "<a/>");
    EXPECT_EQ(pack->fileFullName(), "pack.amf3");
}

TEST_F(Load, FailuresAreToldOnce)
{
    put("empty.txt", "");
    put("damaged.xml", "<root><a></root>");
    put("damaged.png", "no picture");
    int fetches = 0;
    LoadManager::Instance().loadFile("missing.txt", arrived, {}, failed);
    // A path that leads out of the package fails like a missing file, and so does an empty file.
    LoadManager::Instance().loadFile("../outside.txt", arrived, {}, failed);
    LoadManager::Instance().loadFile("empty.txt", arrived, {}, failed);
    LoadManager::Instance().loadFile("damaged.png", arrived, {}, failed);
    LoadManager::Instance().loadFile(
        "damaged.xml", arrived, [&] { ++fetches; }, failed);
    turn();
    // Sorted because the order in which the files fail does not matter here.
    std::sort(seen.begin(), seen.end());
    EXPECT_EQ(seen, (std::vector<std::string>{"no damaged", "no damaged", "no empty", "no missing", "no outside"}));
    EXPECT_EQ(fetches, 4);
}

TEST_F(Load, AnErrorInACallbackKeepsNoSlot)
{
    for (int i = 0; i < 10; ++i) {
        put(std::to_string(i) + ".txt", "text");
        LoadManager::Instance().loadFile(std::to_string(i) + ".txt", [](FileItem&) { throw std::runtime_error("broken"); });
    }
    // Ten failing callbacks are more than the files loaded at one time. If an error kept its slot,
    // this load would wait forever.
    LoadManager::Instance().loadFile("0.txt", arrived);
    turn();
    EXPECT_EQ(seen, std::vector<std::string>{"0"});
}

TEST_F(Load, WaitingFilesKeepTheirOrder)
{
    for (const char* name : {"1", "2", "3", "4", "5", "6", "7"}) put(std::string(name) + ".txt", name);
    for (const char* name : {"1", "2", "3", "4", "5", "6"}) LoadManager::Instance().loadFile(std::string(name) + ".txt", arrived);
    // Files 1 to 3 are already under way, so priority 1 puts 7 in front of the waiting 4 but not
    // before them. File 5 is still waiting and can be taken out.
    LoadManager::Instance().loadFile("7.txt", arrived, {}, {}, {.priority = 1});
    LoadManager::Instance().clearLoadBy("5");
    turn();
    EXPECT_EQ(seen, (std::vector<std::string>{"1", "2", "3", "7", "4", "6"}));
}

TEST_F(Load, PhonesPreferTheUpdatedCopy)
{
    put("assets/a.txt", "old");
    put("assets/a.txt", "new", engine::Root::storage);
    put("temp/name", "the player's", engine::Root::storage);
    auto desktop = LoadManager::Instance().loadFile("assets/a.txt", arrived);
    engine::device::simulate("AND");
    auto phone = LoadManager::Instance().loadFile("assets/a.txt", arrived);
    LoadManager::Instance().loadFile("assets/../temp", arrived);  // no copy, and so never dropped as a useless one
    // The place of a file is settled inside loadFile(): the platform changes back before the turn,
    // yet the phone's item still gets the copy from storage.
    engine::device::simulate("LNX");
    turn();
    EXPECT_EQ(engine::asText(desktop->bytes), "old");
    EXPECT_EQ(engine::asText(phone->bytes), "new");
    EXPECT_TRUE(engine::files::exists({engine::Root::storage, "temp/name"}));
}

TEST_F(Load, CookiesGoBackUnlessTheCallerSaysOtherwise)
{
    auto cookieAfter = [this](const std::string& given, bool isSendCookie) {
        Peer peer;
        std::string request;
        auto file = LoadManager::Instance().loadFile("http://127.0.0.1:" + std::to_string(peer.port) + "/a.txt", arrived, {}, {},
                                                     {.isSendCookie = isSendCookie});
        // The request may come in pieces; a blank line ends its header.
        EXPECT_TRUE(turnUntil([&] { return (request += peer.heard()).ends_with("\r\n\r\n"); }));
        peer.answer("HTTP/1.0 200 OK\r\nSet-Cookie: seat=" + given + "\r\n\r\ntext");
        // The answer gives no length, so the end of the connection is what marks the end of the
        // file.
        peer.hangUp();
        EXPECT_TRUE(turnUntil([&] { return file->status == LoadConst::COMPLETE; }));
        // Skips the 8 characters of "Cookie: " and takes the 6 of "seat=1".
        const size_t at = request.find("Cookie: ");
        return at == request.npos ? "none" : request.substr(at + 8, 6);
    };
    EXPECT_EQ(cookieAfter("1", true), "none");
    EXPECT_EQ(cookieAfter("2", false), "none");
    // The second load neither sent a cookie nor kept the one it was given, so the third still
    // sends seat=1 and not seat=2.
    EXPECT_EQ(cookieAfter("3", true), "seat=1");
}

TEST_F(Load, MarkedFilesLieUnderTheirDigestAndAreScrambled)
{
    using namespace LoadConfig;
    // A file lies in a folder named by the first two digits of the MD5 of its name.
    auto digestOf = [](const char* name) {
        const std::string digest = engine::md5(engine::asBytes(name));
        return "/" + digest.substr(0, 2) + "/" + digest;
    };
    // The address is ready once the item is constructed, so nothing needs to be loaded.
    auto placeOf = [](const char* name) { return make<FileItem>(name, LoadOptions{.isDecrypt = true})->loadUrl; };
    RES_ROOT_PATH = "http://a/";
    EXPECT_EQ(placeOf("update/b.png?t=1"), "http://a/update/b.png");
    LOAD_MODE = LoadConst::MD5_LOAD;
    ADD_PATH = "add/";
    RESOURCE_LIST = {{"update/add/b.png", "7"}, {"update/b.png", "8"}};
    // A name with ADD_PATH goes to assets/res and carries its listed version as ?t=7. The next one
    // goes to assets/ without a version, though 8 is listed, and a name outside both keeps its
    // plain form without the root.
    EXPECT_EQ(placeOf("update/add/b.png"), "http://a/assets/res" + digestOf("update/add/b.png") + "?t=7");
    EXPECT_EQ(placeOf("update/b.png"), "http://a/assets/" + digestOf("update/b.png"));
    EXPECT_EQ(placeOf("other/b.png"), "other/b.png");

    RES_ROOT_PATH = "";
    const std::string text = "<a>" + std::string(500, 'x') + "</a>";
    Bytes scrambled(text.begin(), text.end());
    // The same call scrambles and restores, as exclusive or undoes itself: applied to plain text
    // here, it yields what the loader turns back.
    ResourceDecode::decryptResource(scrambled);
    EXPECT_EQ(Reader(std::span(scrambled).subspan(36)).u32(), 0x78787878u ^ 0x5C1E93A7u);  // the table begins anew
    // Only the first 400 bytes are changed, so this is where the plain x's begin.
    EXPECT_EQ(engine::asText(scrambled).find("xxxx"), 400u);
    put("assets/res" + digestOf("add/c.xml"), scrambled);
    auto file = LoadManager::Instance().loadFile("add/c.xml", arrived, {}, failed, {.isDecrypt = true});
    LoadManager::Instance().loadFile("add/nameless", arrived, {}, failed, {.isDecrypt = true});
    // A marked name without an extension fails inside the call, before any turn of the loop.
    EXPECT_EQ(seen, std::vector<std::string>{"no "});
    turn();
    EXPECT_EQ(file->xml.text(), std::string(500, 'x'));
    // Later loads go by plain names and need the normal mode back.
    LOAD_MODE = LoadConst::NORMAL_LOAD;
}

// Processor time, which other programs do not stretch.
TEST_F(Load, LongListsTakeTimeByTheirLength)
{
    auto timeFor = [this](int count) {
        std::string servers;
        for (int i = 0; i < count; ++i) servers += "<game_server ip='1'/>";
        const std::clock_t start = std::clock();
        Resource::addServerList(Xml::parse("<list>" + servers + "</list>"));
        for (int i = 0; i < count; ++i) LoadManager::Instance().loadFile("a.txt", arrived);
        // Read before the cleanup, so only adding servers and queueing files is measured.
        const std::clock_t taken = std::clock() - start;
        LoadManager::Instance().cancelAllLoad();
        Resource::serverList.clear();
        turn();
        return taken;
    };
    // Linear growth gives a ratio near 20; the limit of 60 leaves room for noise and still catches
    // quadratic growth.
    EXPECT_LT(timeFor(20000), 60 * timeFor(1000));  // 20 times as many; by the square it would be 400
}

// What a batch tells, as one line: files, "all", and after each file how far the batch is.
class Batch : public Load {
protected:
    Batch()
    {
        for (const char* name : {"1.txt", "2.txt", "3.txt", "4.txt"}) put(name, "text");
    }
    void load(const std::vector<std::string>& names)
    {
        list.fileList(names);
        list.addCallBack(arrived, {this, &Batch::all}, {this, &Batch::progress}, failed);
        list.load();
    }
    void all()
    {
        seen.push_back("all");
        // Empties next before loading, or the end of the second batch would start it again. The
        // new batch begins inside the callback of the old one.
        if (!next.empty()) load(std::exchange(next, {}));
    }
    void progress(const std::string&, int done, int total, double percent)
    {
        // Reports with nothing done yet are left out of the line.
        if (done > 0) seen.push_back(std::to_string(done) + "/" + std::to_string(total) + "=" + toText(percent));
    }
    std::string told()
    {
        turn();
        std::string line;
        // Takes the entries out, so the next call tells just what came after this one.
        for (auto& one : std::exchange(seen, {})) line += one + " ";
        return line;
    }

    FileList list;
    std::vector<std::string> next;
};

TEST_F(Batch, ReportsInOrder)
{
    load({"1.txt", "2.txt"});
    load({"3.txt"});  // refused while the first is loading
    // Progress is told twice after the first file, and "all" comes before the final 2/2.
    EXPECT_EQ(told(), "1 1/2=50 1/2=50 2 all 2/2=100 ");

    // An empty batch is complete at once, without any progress.
    load({});
    EXPECT_EQ(told(), "all ");

    next = {"3.txt"};
    load({"1.txt"});
    // The 1/1 appears once, after the second batch, since that one was started from the "all" of
    // the first.
    EXPECT_EQ(told(), "1 all 3 all 1/1=100 ");
}

TEST_F(Batch, TheFirstFailureEndsIt)
{
    load({"1.txt", "missing.txt", "2.txt"});
    // Percentages are rounded up: 33.3 becomes 34 and 66.7 becomes 67. File 2 still arrives after
    // the failure, but "all" is not told.
    EXPECT_EQ(told(), "1 1/3=34 no missing 1/3=34 2 2/3=67 ");

    // Files of a batch that failed do not count for the next one.
    list.fileList({"missing.txt", "1.txt", "2.txt"});
    // The failure starts a new batch. From then on 1.txt and 2.txt of the old one are neither told
    // nor counted, so the new batch goes from 1/2 to 2/2.
    list.addCallBack(arrived, {}, {}, [this] { load({"3.txt", "4.txt"}); });
    list.load();
    EXPECT_EQ(told(), "3 1/2=50 1/2=50 4 all 2/2=100 ");
}
