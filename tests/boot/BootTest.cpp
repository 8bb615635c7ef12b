/*
 * Runs PreLoad against a small package and a local content server, and checks what it loads,
 * stores, shows and reports. The Boot fixture writes the package; each test then changes the
 * published version, the files or the storage and starts PreLoad on the shared Stage. A start
 * tells that it is done through a callback, and that it failed through its caption and the
 * reportError call. Package and storage last for the whole test, so several starts in a row act
 * like several launches of one installation.
 */
#include <sys/inotify.h>
#include <unistd.h>

#include "PackageTest.h"
#include "Peer.h"
#include "core/mvc/Core.h"
#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/res/textures.h"
#include "core/sys/LocalStore.h"
#include "devkit/phone/Phone.h"
#include "devkit/server/ContentServer.h"
#include "engine/display/Stage.h"
#include "engine/io/digest.h"
#include "engine/system/device.h"
#include "features/boot/PreLoad.h"
#include "features/platform/extensions.h"

using namespace engine;

namespace {

const std::string lang = "assets/update/zh_CN/lang.xml", langSys = "assets/update/zh_CN/langSys.xml";

// A language file with one entry: "hello" and "old" give <lang><hello text="old"/></lang>.
std::string text(const std::string& key, const std::string& value)
{
    return "<lang><" + key + " text=\"" + value + "\"/></lang>";
}

// A phone with a small package, and its content server. What the analytics service hears is kept.
struct Boot : PackageTest {
    Boot()
    {
        device::simulate("AND");
        use(Phone());
        put("assets/Config.xml", "<root><version>1.0.37</version><language>zh_CN</language><analytics>analytics</analytics>"
                                 "<regionconfig>" +
                                     server.url() + "</regionconfig></root>");
        // The packaged list carries the md5 of the very text that the package holds, so the two
        // agree from the beginning.
        put("assets/config/modified.xml", "<files>" + entry(lang, text("hello", "old")) + "</files>");
        put("assets/config/serverlist.xml", "<list/>");
        put(lang, text("hello", "old"));
        for (const char* name : {"langSys.xml", "style.xml", "styleSys.xml", "txt/names.txt", "guide/guide.xml", "font/font.xml"})
            put(std::string("assets/update/zh_CN/") + name, "<none/>");
        for (const char* name : {"assets/update/Const.xml", "assets/card/card.xml", "skellanSDK.xml"}) put(name, "<none/>");
        // The same version as in Config.xml: a test that wants an update publishes a higher one.
        region("1.0.37");
    }
    // The callback of PreLoad and the extension wrapper both hold this fixture, so both have to go
    // before it does.
    ~Boot() override
    {
        if (preLoad) preLoad->destroy();
        callExtension = nullptr;
        device::simulate("LNX");
    }

    void use(const Phone& phone)
    {
        phone.start();
        // Copies the function that is in place after phone.start(), so the order of the two
        // matters. Each call is still passed on to the phone; the first argument of a reportError
        // is kept on the way.
        callExtension = [this, phone = callExtension](auto& extension, auto& function, auto& values) {
            if (function == "reportError") reports.push_back(values[0].text());
            return phone(extension, function, values);
        };
    }
    // The md5 follows the given content, not what the server holds, so a test can list a file that
    // does not match. The size is a fixed 1.
    static std::string entry(const std::string& url, const std::string& content)
    {
        return "<file url=\"" + url + "\" md5=\"" + md5(asBytes(content)) + "\" size=\"1\"/>";
    }
    // The lists and the resources all come from the one server. A test may call this again between
    // starts to publish another version.
    void region(const std::string& version)
    {
        const std::string url = server.url();
        server.publish("regionconfig.xml", "<config><clientversion>" + version + "</clientversion><server_list>" + url +
                                               "serverlist.xml</server_list><modified_url>" + url +
                                               "</modified_url><resource_url>" + url + "</resource_url></config>");
    }

    void start()
    {
        // The earlier start is destroyed and the flag lowered before the new one is made, so a
        // late end of the old cannot count for the new.
        if (preLoad) preLoad->destroy();
        isReady = false;
        preLoad = make<PreLoad>([this] { isReady = true; });
        Stage::instance().add(preLoad);
    }
    bool boots()
    {
        start();
        return turnUntil([this] { return isReady; });
    }
    // Goes by position: the bar is the second child of PreLoad and the caption the third of the
    // bar. A layout in another order makes the cast throw.
    std::string caption() const { return dynamic_cast<TextField&>(*bar()->child(2)).text(); }
    Container* bar() const { return dynamic_cast<Container*>(preLoad->child(1)); }
    bool says(const std::string& what)
    {
        return turnUntil([=, this] { return caption() == what; });
    }
    void tap(DisplayObject& object)
    {
        const Rect place = object.boundsIn(&Stage::instance());
        Stage::instance().cancelTouchOn(&Stage::instance());  // it does not follow the tap of another start
        for (TouchPhase phase : {TouchPhase::began, TouchPhase::ended})
            Stage::instance().touch(phase, {place.x + place.width / 2, place.y + place.height / 2});
    }
    static bool isStored(const std::string& file) { return files::exists({Root::storage, file}); }
    // Reads the storage alone, not the package: "" means that no update has been completed there.
    static std::string storedVersion()
    {
        return Xml::parse(files::readText({Root::storage, "assets/Config.xml"}).value_or("")).child("version").text();
    }
    std::string failure()  // of a start
    {
        reports.clear();
        start();
        // Ends at the first report, or at once when the start succeeds. The further turns give a
        // second report time to show up, and two reports are no answer either. The failed PreLoad
        // stays on the stage, so goesOnAfterATap can carry on from it.
        turnUntil([this] { return isReady || !reports.empty(); });
        turn();
        return reports.size() == 1 && !isReady ? reports[0] : "not one failure";
    }
    bool goesOnAfterATap()
    {
        // A start that is ready has not failed, so there is nothing that a tap could mend.
        if (isReady) return false;
        tap(*bar());
        return turnUntil([this] { return isReady; });
    }

    // Declared after the base has made the app folder and ready before the constructor body, which
    // needs its address.
    ContentServer server{(folder / "app").string()};
    Ref<PreLoad> preLoad;
    bool isReady = false;
    std::vector<std::string> reports;
};

}  // namespace

TEST_F(Boot, AStepThatFailsIsReportedOnceAndTriedAgainOnATap)
{
    // Two files are missing, so two loads of the same step can fail.
    for (const char* file : {"assets/update/Const.xml", "assets/card/card.xml"}) files::remove({Root::app, file});
    start();
    ASSERT_TRUE(says("Const.xml加载失败，点击重试"));
    turn();  // the others arrive
    // The failure of card.xml neither changes the caption nor adds a report.
    EXPECT_EQ(caption(), "Const.xml加载失败，点击重试");
    EXPECT_EQ(reports, std::vector<std::string>{"Const.xml error"});
    for (const char* file : {"assets/update/Const.xml", "assets/card/card.xml"}) put(file, "<none/>");
    tap(*bar());
    EXPECT_TRUE(turnUntil([this] { return isReady; }));
}

TEST_F(Boot, TheFirstPictureGoesWhenTheRegionIsAskedFor)
{
    int gone = 0;
    const auto owner = make<Container>();
    Core::subscribeNotification(NotificationConst::NOTIFY_ORVIK_BG_REMOVE, {owner.get(), [&] { ++gone; }});
    const std::string config = *files::readText({Root::app, "assets/Config.xml"});
    files::remove({Root::app, "assets/Config.xml"});
    start();
    ASSERT_TRUE(says("Config.xml加载失败，点击重试"));
    // Without Config.xml the start stops before the region, so the picture has to stay.
    EXPECT_EQ(gone, 0);
    put("assets/Config.xml", config);
    EXPECT_TRUE(goesOnAfterATap());
    // The retry gets past that point once, and the notification must not come twice.
    EXPECT_EQ(gone, 1);
}

TEST_F(Boot, VersionsDecideWhatIsThrownAwayAndWhatIsFetched)
{
    // Each row is measured against the packaged 1.0.37. 1.0.9 counts as older, since 9 is less
    // than 37, though as text it would come later. 1.0.38 and 38 are newer and are fetched. With
    // 1.1.38, a start that finds stored updates ends with the packaged text and no stored version;
    // the row after it has none and fetches. The LNX rows stay with the package.
    struct {
        const char *platform, *newest;
        bool hadUpdates;
        const char *hello, *storedVersion;
    } rows[] = {
        {"AND", "1.0.37", false, "old", ""},       {"AND", "1.0.9", false, "old", ""},  // compared as numbers
        {"AND", "1.0.38", false, "new", "1.0.38"}, {"AND", "38", false, "new", "38"},
        {"AND", "1.1.38", true, "old", ""},  // first what is there goes, and the next start fetches
        {"AND", "1.1.38", false, "new", "1.1.38"}, {"LNX", "1.0.38", false, "old", ""},
        {"LNX", "1.1.38", true, "old", ""},
    };
    server.publish(lang, text("hello", "new"));
    for (auto& row : rows) {
        files::remove({Root::storage, "assets"});
        // A third text, so that hello tells which of the three copies was read.
        if (row.hadUpdates) put(lang, text("hello", "between"), Root::storage);
        device::simulate(row.platform);
        region(row.newest);
        ASSERT_TRUE(boots()) << row.newest;
        EXPECT_EQ(getLang("hello"), row.hello) << row.newest;
        EXPECT_EQ(storedVersion(), row.storedVersion) << row.newest;
    }
    // The last row is a LNX one with a stored file, and that file must still be there.
    EXPECT_TRUE(isStored(lang)) << "on a desktop that folder is the player's own";
}

// Were the version deleted first, a start cut short could leave old files with nothing to tell
// which version they belong to.
TEST_F(Boot, WhatIsThrownAwayGoesBeforeItsVersion)
{
    const std::filesystem::path assets = folder / "storage/assets";
    // Config.xml is written in the middle, so deleting in the order of writing or of names would
    // not pass.
    for (const char* name : {"a.xml", "b.xml", "Config.xml", "c.xml", "d.xml"})
        put(std::string("assets/") + name, *files::readText({Root::app, "assets/Config.xml"}), Root::storage);
    // Without IN_NONBLOCK the read below would hang if nothing had been deleted.
    const int watch = inotify_init1(IN_NONBLOCK);
    inotify_add_watch(watch, assets.c_str(), IN_DELETE);
    region("1.1.38");
    ASSERT_TRUE(boots());
    std::string events(4096, 0);
    events.resize(size_t(std::max<ssize_t>(read(watch, events.data(), events.size()), 0)));
    close(watch);
    // The events lie in the buffer in the order of the deletions, so a lower position means an
    // earlier one. A name that was not deleted gives npos, which fails the comparison.
    for (const char* name : {"a.xml", "b.xml", "c.xml", "d.xml"}) EXPECT_LT(events.find(name), events.find("Config.xml"));
}

TEST_F(Boot, AnUpdateThatWasCutIsDoneByTheNextStart)
{
    server.publish(lang, text("hello", "new"));
    server.publish(langSys, text("system", "new"));
    region("1.0.38");
    start();
    // Stops turning as soon as the first file is stored; boots() then destroys this start half way
    // through its update.
    ASSERT_TRUE(turnUntil([] { return isStored(lang); }));
    // No version yet, which is how the next start can tell that the update is not complete.
    EXPECT_FALSE(isStored("assets/Config.xml"));
    ASSERT_TRUE(boots());
    EXPECT_EQ(getLang("hello") + getLang("system"), "newnew");

    // A stored Config.xml that breaks off in the middle of its version.
    put("assets/Config.xml", "<root><version>1.0.3", Root::storage);  // no start may fail for it
    ASSERT_TRUE(boots());
    EXPECT_EQ(Resource::config.child("version").text(), "1.0.38");
    EXPECT_TRUE(reports.empty());
}

TEST_F(Boot, AfterAFileThatFailsNothingIsStored)
{
    region("1.0.38");
    server.publish(lang, text("hello", "new"));
    const std::string good = entry(lang, text("hello", "new")), code = "assets/OrvikMainGame.swf";
    // One path that leads out of the folder, one md5 that belongs to other bytes, and one file
    // that the server does not have.
    for (const std::string& bad :
         {entry("../" + lang, text("hello", "new")), entry(langSys, "other bytes"), entry("assets/missing.xml", "")}) {
        server.publish("modified.xml", "<files>" + bad + "</files>");
        EXPECT_TRUE(failure().ends_with(".xml error")) << bad;
        // Not even the folder is made, so the next start finds the storage as it was.
        EXPECT_FALSE(files::isFolder({Root::storage, "assets"})) << bad;
    }
    // The .swf is in the list but was not published. The start gets ready all the same, so such an
    // entry is passed over and does not count as a failure.
    server.publish("modified.xml", "<files>" + good + entry(code, "code") + "</files>");
    tap(*bar());
    EXPECT_TRUE(turnUntil([this] { return isReady; }));
    EXPECT_TRUE(isStored(lang));
    EXPECT_FALSE(isStored(code));
}

TEST_F(Boot, AnUpdateWritesResourcesOnly)
{
    LocalStore::setString("name", "Ann");
    region("1.0.38");
    const std::string key(32, 'k');
    // Names outside the assets folder: beside it, back out of it through "..", the bare folder
    // itself, and a folder whose name merely begins alike. One such name fails the whole list, and
    // the stored string has to survive it.
    for (const char* name : {"key", "temp/name", "assets/../key", "assets", "assets2/a"}) {
        server.publish(name, key);
        server.publish("modified.xml", "<files>" + entry(name, key) + "</files>");
        EXPECT_EQ(failure(), "加载cdn上的modified.xml error") << name;
        EXPECT_EQ(LocalStore::getString("name"), "Ann") << name;
    }
    // The space, #, ? and % would change the meaning of an address, yet the file must arrive and
    // be stored under this very name.
    const std::string odd = "assets/a b#1?50%.png";
    for (const std::string& name : {odd, std::string("skellanSDK.xml")}) server.publish(name, "<new/>");
    server.publish("modified.xml", "<files>" + entry(odd, "<new/>") + entry("skellanSDK.xml", "<new/>") + "</files>");
    EXPECT_TRUE(goesOnAfterATap());
    EXPECT_TRUE(isStored(odd));
    EXPECT_EQ(Resource::skellanSDKXML.name(), "new");
}

TEST_F(Boot, OnlyTheEndOfAnUpdateStoresTheListAndThenTheVersion)
{
    region("1.0.38");
    const std::string list = "assets/config/modified.xml", config = "assets/Config.xml";
    for (const std::string& name : {config, list, lang}) server.publish(name, text("hello", "new"));
    for (const std::string& name : {lang, list, config}) {  // each can be written at the second attempt
        const std::filesystem::path place = folder / "storage" / name;
        std::filesystem::create_directories(place.parent_path());
        // The link points into a folder that does not exist, so writing through the .part name
        // fails once for each of the three files.
        std::filesystem::create_symlink("/nowhere/a", place.string() + ".part");
    }
    // Each start uses up one link and gets one file further: the first fails at lang.xml, the
    // second at modified.xml, the third at Config.xml. The list is therefore stored by the third
    // failure and not before, and the version by none of them.
    for (const std::string& name : {lang, list, config}) {
        EXPECT_EQ(failure(), "更新资源" + name.substr(name.rfind('/') + 1) + " error");
        EXPECT_EQ(isStored(list), name == config);
        EXPECT_FALSE(isStored(config));
    }
    EXPECT_TRUE(goesOnAfterATap());
    EXPECT_EQ(storedVersion(), "1.0.38");
}

TEST_F(Boot, AfterABadUpdateAnHonestOneIsWhole)
{
    const std::string good = entry(lang, text("hello", "new"));
    server.publish(lang, text("hello", "new"));
    // True when the start gets ready, the version is stored and the new text is read: all three
    // make an update whole.
    const auto update = [&](const std::string& version, const std::string& list) {
        server.publish("modified.xml", "<files>" + list + "</files>");
        region(version);
        return boots() && storedVersion() == version && getLang("hello") == "new";
    };
    // Files where folders belong, and the reverse.
    for (const std::string& bad : {std::string("assets/config"), std::string("assets/update"), std::string("assets/update/zh_CN"),
                                   std::string("assets/Config.xml.part/x"), std::string("assets/Config.xml/x"), lang + "/x"}) {
        // "assets/config" as a file stands where the folder of modified.xml belongs;
        // "assets/Config.xml/x" makes a folder of what has to be a file.
        server.publish(bad, "x");
        files::remove({Root::storage, "assets"});
        EXPECT_TRUE(update("1.0.38", good)) << bad;
        // The result is left unchecked, since this update may fail or not. What counts is that the
        // next one comes through.
        update("1.0.39", good + entry(bad, "x"));
        EXPECT_TRUE(update("1.0.40", good)) << bad;

        files::remove({Root::storage, "assets"});
        put(bad, "x", Root::storage);  // as older clients have stored it
        EXPECT_TRUE(update("1.0.38", good)) << bad;
    }
    EXPECT_TRUE(reports.empty());
}

TEST_F(Boot, AStoredCopyThatIsOfNoUseIsFetchedAgain)
{
    const std::string textures = "assets/update/zh_CN/texture/1x/", config = "assets/Config.xml";
    // Four white pixels of four bytes each.
    Picture{2, 2, Bytes(16, 255)}.save(folder / "sky.png");
    const Bytes png = *files::read({Root::absolute, (folder / "sky.png").string()});
    put(textures + "sky.png", png);
    // The png goes in with its length before it, as the content of the texture.
    const Bytes atf = Writer().raw(asBytes("ATF")).u8(1).u32(uint32_t(png.size())).raw(png).u32(0).bytes();
    put(textures + "sky.atf", atf);
    std::string damaged(asText(atf));
    // One flipped bit in the middle leaves every length right, so the damage shows in the content
    // alone.
    damaged[damaged.size() / 2] ^= 1;
    const std::string packaged = *files::readText({Root::app, config});
    put(textures + "ui.xml", "<TextureAtlas/>");
    const std::string fonts = "assets/update/zh_CN/font/";
    put(fonts + "font.xml", "<fonts><font name=\"digits\"/></fonts>");
    server.publish(lang, text("hello", "new"));
    region("1.0.38");
    // The third value goes into Config.xml as atf, and is 1 for the two rows that spoil the .atf
    // file.
    struct {
        std::string name, content, atf = "0";
    } rows[] = {
        {lang + "/a", "in a folder"},
        {lang, "<lang"},
        {config, "<root/>"},
        {textures + "sky.png", "no picture"},
        {textures + "sky.atf", "no texture", "1"},
        {textures + "sky.atf", damaged, "1"},
        {textures + "ui.xml", "<root><other/></root>"},
        {"assets/update/zh_CN/style.xml", "<root><ui><Group name=\"other\"/></ui></root>"},
        {"assets/update/zh_CN/txt/names.txt", "[\"cut"},
        {fonts + "font.xml", "<fonts/>"},
        {fonts + "digits/digits.fnt", "<font/>"},
        {URLConst::getSkeletonBonesList("UI_Effect").front(), "no pack"},
    };
    for (auto& row : rows) {
        files::remove({Root::storage, "assets"});
        // substr(6) cuts off the leading "<root>", which is written again with the atf element
        // behind it.
        put(config, "<root><atf>" + row.atf + "</atf>" + packaged.substr(6));
        // A full update first, so that the bad copy below takes the place of one that had been
        // stored properly.
        ASSERT_TRUE(boots());
        // "lang.xml/a" needs a folder where the update has just put a file, so that file has to go
        // first.
        if (row.name.starts_with(lang)) files::remove({Root::storage, lang});
        put(row.name, row.content, Root::storage);
        // Otherwise the sky of the start before would still be in memory, and existAtf would prove
        // nothing.
        Resource::assetManager().clear();
        // This start meets the bad copy and must get ready in spite of it; the one after it has to
        // show the new text and the full version.
        ASSERT_TRUE(boots()) << row.name;
        EXPECT_TRUE(Resource::existAtf("sky")) << row.name;
        ASSERT_TRUE(boots());
        EXPECT_EQ(getLang("hello") + storedVersion(), "new1.0.38") << row.name;
        // Holds when the bad copy has been replaced and also when it is simply gone.
        EXPECT_NE(files::readText({Root::storage, row.name}), row.content);
    }
    EXPECT_TRUE(reports.empty());
}

TEST_F(Boot, ACopyThatNoListKnowsIsReplaced)
{
    // A text that is neither the package's nor listed anywhere, with no stored version beside it.
    put(lang, text("hello", "between"), Root::storage);
    // The file is the same in the package and in the update, so comparing the two lists would find
    // nothing to fetch and "between" would go on being shown.
    server.publish(lang, text("hello", "old"));  // as in the package
    region("1.0.38");
    ASSERT_TRUE(boots());
    EXPECT_EQ(getLang("hello"), "old");
}

TEST_F(Boot, AForeignPageFailsItsOwnStep)
{
    region("1.0.38");
    struct {
        const char *name, *title;
    } rows[] = {{"regionconfig.xml", "regionconfig error"},
                {"modified.xml", "加载cdn上的modified.xml error"},
                {"serverlist.xml", "serverlist error"}};
    for (auto& row : rows) {
        // Kept before the foreign page is published over it, for the retry at the end of the row.
        const std::string right = *server.read(row.name);
        files::remove({Root::storage, "assets"});
        // Both pages are well-formed XML, so parsing alone does not give them away.
        for (const char* page : {"<html/>", "<Error><Code>Sign in</Code></Error>"}) {
            server.publish(row.name, page);
            EXPECT_EQ(failure(), row.title) << page;
            // The first two rows fail before the update is finished. The server list is asked for
            // after it, so by then the version is stored.
            EXPECT_EQ(storedVersion() == "1.0.38", &row == &rows[2]);
        }
        server.publish(row.name, right);
        EXPECT_TRUE(goesOnAfterATap()) << row.name;
    }
}

TEST_F(Boot, AsksBeforeItFetchesMuchWithoutWifi)
{
    use({.wifi = false});
    region("1.0.38");
    server.publish(lang, text("hello", "new"));
    // 5242880 / 1024 / 1024 is the 5.00M of the question. The file itself is tiny, so the figure
    // comes from the size in the list.
    server.publish("modified.xml", "<files><file url=\"" + lang + "\" md5=\"" + md5(asBytes(text("hello", "new"))) +
                                       "\" size=\"5242880\"/></files>");
    start();
    auto question = [] { return dynamic_cast<Container*>(Stage::instance().child("phone_question")); };
    ASSERT_TRUE(turnUntil([=] { return question(); }));
    EXPECT_EQ(dynamic_cast<TextField&>(*question()->child(1)).text(),
              "您现在不是在wifi状态下，有5.00M资源需要更新，您确定更新吗？");
    // While the question is open, forty more turns must not fetch anything.
    turn();
    EXPECT_FALSE(isStored(lang));
    tap(*question()->child("yes"));
    EXPECT_TRUE(turnUntil([this] { return isReady; }));
    EXPECT_TRUE(isStored(lang));
}
