/*
 * Tries the file functions, the store built on them and the MD5 digest on real files in a scratch
 * folder. The fixture creates an app and a storage folder there and points the roots at them, and
 * the tests reach their files through stored. The roots are global, so the fixture resets them
 * when a test ends.
 */
#include <gtest/gtest.h>
#include <sys/stat.h>

#include "devkit/Scratch.h"
#include "engine/io/Files.h"
#include "engine/io/Store.h"
#include "engine/io/digest.h"

using namespace engine;

namespace {

struct Files : testing::Test, Scratch {
    // Scratch is a base class, so folder is set before this body runs.
    Files()
    {
        std::filesystem::create_directories(folder + "/app");
        std::filesystem::create_directories(folder + "/storage");
        files::setRoots(folder + "/app", folder + "/storage");
    }
    ~Files() override { files::setRoots("", ""); }
};

Path stored(std::string_view name) { return Path(Root::storage, name); }

}  // namespace

TEST_F(Files, NamesStayBelowTheirRoot)
{
    // Backslashes separate like slashes, a leading slash is dropped, and dots are worked out on
    // the name alone. So a/../b becomes b, while a/../../x would climb above the root and is
    // refused rather than cut short.
    struct {
        const char* name;
        const char* cleaned;  // null: refused
    } rows[] = {{"a\\b/./c//", "a/b/c"},    {"/etc/passwd", "etc/passwd"}, {"a/../b", "b"},        {"", ""},
                {"../storage2/x", nullptr}, {"a/../../x", nullptr},        {"a\\..\\..", nullptr}, {"a\nb", nullptr}};
    for (auto& row : rows) {
        Path path = stored(row.name);
        EXPECT_EQ(path.valid(), row.cleaned != nullptr) << row.name;
        if (row.cleaned) {
            EXPECT_EQ(path.name(), row.cleaned);
        } else {
            // A refused path can still be passed on: writing, asking and removing just report
            // false.
            EXPECT_FALSE(files::write(path, asBytes("x")) || files::exists(path) || files::remove(path)) << row.name;
        }
    }
    // The added part must stay below the path it is added to, even though storage/Config.xml would
    // still lie under the root. In the next line a refused path stays refused whatever is added.
    EXPECT_FALSE((stored("temp") / "../Config.xml").valid());
    EXPECT_FALSE((stored("../x") / "y").valid());
    EXPECT_EQ((stored("temp") / "key").full(), folder + "/storage/temp/key");
    EXPECT_EQ(Path(Root::absolute, folder).full(), folder);
}

TEST_F(Files, WritesReadsListsAndDeletes)
{
    // Writing creates the folders a and a/b on its way, and a later write to the same name
    // replaces the content.
    EXPECT_TRUE(files::write(stored("a/b/two"), asBytes("2")));
    EXPECT_TRUE(files::write(stored("a/one"), asBytes("1")));
    EXPECT_TRUE(files::write(stored("a/one"), asBytes("eins")));
    EXPECT_EQ(files::readText(stored("a/one")), "eins");
    EXPECT_FALSE(files::read(stored("a")));
    EXPECT_FALSE(files::read(stored("a/none")));
    // The link leads to a folder above itself, so a listing that followed it would go round in
    // circles. listAll leaves it out, while list names it.
    std::filesystem::create_directory_symlink(folder, folder + "/storage/a/link");
    EXPECT_EQ(files::listAll(stored("")), (std::vector<std::string>{"a/b/two", "a/one"}));
    EXPECT_TRUE(files::write(stored("x/style.XML"), {}) && files::write(stored("x/xml"), {}));
    // The ending is compared without regard to case and needs its dot, so the file called just xml
    // is left out.
    EXPECT_EQ(files::listAll(stored("x"), "xml"), (std::vector<std::string>{"style.XML"}));
    const auto isNoB = [](const Path& path) { return path.name() != "a/b"; };
    EXPECT_EQ(files::listAll(stored(""), "xml", isNoB), (std::vector<std::string>{"a/one", "x/style.XML", "x/xml"}));
    EXPECT_EQ(files::list(stored("a")), (std::vector<std::string>{"b", "link", "one"}));

    EXPECT_TRUE(files::copy(stored("a/b"), stored("c/d")));
    EXPECT_TRUE(files::move(stored("a/one"), stored("c/d")));  // takes the folder's place
    EXPECT_EQ(files::readText(stored("c/d")), "eins");
    // None of these three moves may cost a file: a missing source leaves the target alone, a move
    // onto itself counts as done, and one onto the folder around the source is refused.
    EXPECT_FALSE(files::move(stored("none"), stored("c/d")));
    EXPECT_TRUE(files::move(stored("c/d"), stored("c/d")));
    EXPECT_FALSE(files::move(stored("a/b/two"), stored("a/b")));  // would delete what it moves
    EXPECT_TRUE(files::exists(stored("a/b/two")) && files::exists(stored("c/d")));

    // The root itself cannot be removed, and removing what is not there counts as a failure.
    EXPECT_FALSE(files::remove(stored("")));
    EXPECT_FALSE(files::remove(stored("none")));
    EXPECT_TRUE(files::remove(stored("a")));
    EXPECT_TRUE(std::filesystem::exists(folder + "/app"));  // what a link leads to stays
}

TEST_F(Files, StoreKeepsSecrets)
{
    Path key = stored("key");
    Store store(stored("temp"), key);
    EXPECT_FALSE(store.get("pwd"));
    ASSERT_TRUE(store.set("pwd", asBytes("geheim")));
    ASSERT_TRUE(store.set("empty", {}));
    const auto written = files::read(stored("temp/pwd"));
    EXPECT_TRUE(store.set("pwd", asBytes("geheim")));
    EXPECT_EQ(files::read(stored("temp/pwd")), written) << "the disk is spared what has not changed";
    EXPECT_EQ(store.get("pwd"), Bytes({'g', 'e', 'h', 'e', 'i', 'm'}));
    // An empty value is still a value, unlike the missing result for an unknown name.
    EXPECT_EQ(store.get("empty"), Bytes());
    EXPECT_EQ(files::readText(stored("temp/pwd"))->find("geheim"), std::string::npos);
    struct stat about {};
    ASSERT_EQ(::stat(key.full().c_str(), &about), 0);
    // The mask drops the bits for the file type; what remains lets only the owner read and write
    // the key.
    EXPECT_EQ(about.st_mode & 0777, 0600u);

    files::copy(stored("temp/pwd"), stored("temp/other"));  // a value under another name is no value
    EXPECT_FALSE(store.get("other"));
    Bytes damaged = *files::read(stored("temp/pwd"));
    // One flipped bit must make the whole value unreadable instead of giving slightly wrong bytes.
    damaged.back() ^= 1;
    files::write(stored("temp/pwd"), damaged);
    EXPECT_FALSE(store.get("pwd"));
    // With a spoiled key the old values are lost, but set must bring the store back into use, as
    // the new value shows.
    files::write(key, asBytes("cut"));
    EXPECT_FALSE(store.get("empty"));
    EXPECT_TRUE(store.set("pwd", asBytes("new")) && store.get("pwd"));
    store.clear();
    EXPECT_FALSE(store.get("pwd"));
}

TEST(Digest, IsMd5)
{
    EXPECT_EQ(md5({}), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(md5(asBytes("abc")), "900150983cd24fb0d6963f7d28e17f72");
}
