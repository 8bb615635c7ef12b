#include "PackageTest.h"
#include "core/load/FileList.h"
#include "core/load/LoadManager.h"
#include "engine/system/device.h"

using Load = PackageTest;

TEST_F(Load, TheExtensionDecidesWhatAFileBecomes)
{
    put("a/config.xml", "\xEF\xBB\xBF<root><version>3</version></root>");
    put("a/names.txt", "[]");
    put("pack.amf3", "pack");
    put("raw.xml", "<a/>");
    auto xml = LoadManager::Instance().loadFile("a/config.xml?t=5.xml", arrived);
    auto text = LoadManager::Instance().loadFile("a\\names.txt", arrived);
    auto pack = LoadManager::Instance().loadFile("pack.amf3", arrived);
    auto raw = LoadManager::Instance().loadFile("raw.xml", arrived, {}, {}, 0, LoadConst::RES_BYTEARRAY);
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
    LoadManager::Instance().loadFile("../outside.txt", arrived, {}, failed);
    LoadManager::Instance().loadFile("empty.txt", arrived, {}, failed);
    LoadManager::Instance().loadFile("damaged.png", arrived, {}, failed);
    LoadManager::Instance().loadFile(
        "damaged.xml", arrived, [&] { ++fetches; }, failed);
    turn();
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
    LoadManager::Instance().loadFile("0.txt", arrived);
    turn();
    EXPECT_EQ(seen, std::vector<std::string>{"0"});
}

TEST_F(Load, WaitingFilesKeepTheirOrder)
{
    for (const char* name : {"1", "2", "3", "4", "5", "6", "7"}) put(std::string(name) + ".txt", name);
    for (const char* name : {"1", "2", "3", "4", "5", "6"}) LoadManager::Instance().loadFile(std::string(name) + ".txt", arrived);
    LoadManager::Instance().loadFile("7.txt", arrived, {}, {}, 1);
    LoadManager::Instance().clearLoadBy("5");
    turn();
    EXPECT_EQ(seen, (std::vector<std::string>{"1", "2", "3", "7", "4", "6"}));
}

TEST_F(Load, PhonesPreferTheUpdatedCopy)
{
    put("a.txt", "old");
    put("a.txt", "new", engine::Root::storage);
    auto desktop = LoadManager::Instance().loadFile("a.txt", arrived);
    engine::device::simulate("AND");
    auto phone = LoadManager::Instance().loadFile("a.txt", arrived);
    engine::device::simulate("LNX");
    turn();
    EXPECT_EQ(engine::asText(desktop->bytes), "old");
    EXPECT_EQ(engine::asText(phone->bytes), "new");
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
        if (!next.empty()) load(std::exchange(next, {}));
    }
    void progress(const std::string&, int done, int total, double percent)
    {
        if (done > 0) seen.push_back(std::to_string(done) + "/" + std::to_string(total) + "=" + toText(percent));
    }
    std::string told()
    {
        turn();
        std::string line;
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
    EXPECT_EQ(told(), "1 1/2=50 1/2=50 2 all 2/2=100 ");

    load({});
    EXPECT_EQ(told(), "all ");

    next = {"3.txt"};
    load({"1.txt"});
    EXPECT_EQ(told(), "1 all 3 all 1/1=100 ");
}

TEST_F(Batch, TheFirstFailureEndsIt)
{
    load({"1.txt", "missing.txt", "2.txt"});
    EXPECT_EQ(told(), "1 1/3=34 no missing 1/3=34 2 2/3=67 ");

    // Files of a batch that failed do not count for the next one.
    list.fileList({"missing.txt", "1.txt", "2.txt"});
    list.addCallBack(arrived, {}, {}, [this] { load({"3.txt", "4.txt"}); });
    list.load();
    EXPECT_EQ(told(), "3 1/2=50 1/2=50 4 all 2/2=100 ");
}
