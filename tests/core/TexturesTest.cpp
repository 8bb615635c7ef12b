/*
 * Small texture files and packs are built in memory, damaged in chosen ways and decoded, and the
 * outcome is mostly compared as a "width x height" text in which "none" means no texture. Later
 * tests put textures into the shared Resource store and look them up by name, so they clear the
 * asset manager when done. The last two fixtures write files with put() and ask for them
 * asynchronously; the answers arrive when turn() runs.
 */
#include "core/res/textures.h"
#include "PackageTest.h"
#include "core/figure/CardManager.h"
#include "core/res/DecodeUtil.h"

using engine::Texture;

namespace {

// The picture goes through a temporary file because it is encoded by saving. The process id in the
// name keeps test processes running side by side from overwriting each other's file.
Bytes png(int width, int height)
{
    std::string file = std::filesystem::temp_directory_path() / ("picture" + std::to_string(getpid()) + ".png");
    engine::Picture{width, height, Bytes(size_t(width * height * 4), 255)}.save(file);
    Bytes bytes = *engine::files::read({engine::Root::absolute, file});
    std::filesystem::remove(file);
    return bytes;
}

// A texture of 8 x 6, and what its trailer says.
Bytes atf(int width = 0, int height = 0, int beyond = 0)
{
    static const Bytes picture = png(8, 6);
    Writer out;
    out.raw(engine::asBytes("ATF")).u8(1).u32(uint32_t(picture.size())).raw(picture);
    // Taken before the trailer is written, this is where the trailer starts; beyond pushes the
    // stored value past that place, so that it no longer fits the file.
    auto offset = uint32_t(out.size());
    if (width) return out.s32(width).s32(height).u32(offset + uint32_t(beyond)).take();
    return out.u32(0).take();
}

std::string size(const Ref<Texture>& texture)
{
    return texture ? toText(texture->width()) + "x" + toText(texture->height()) : "none";
}

// An entry is its name, the length of its bytes and the bytes, with no count of entries in front,
// so a reader goes on until the data ends.
Bytes pack(const std::vector<std::pair<std::string, Bytes>>& entries)
{
    Writer out;
    for (auto& [name, bytes] : entries) out.text(name).u32(uint32_t(bytes.size())).raw(bytes);
    return out.take();
}

}  // namespace

TEST(DecodeUtil, ATrailerCutsATexture)
{
    Bytes cut = atf();
    // 60 bytes end inside the picture, whose stated length then reaches past the end of the file.
    cut.resize(60);
    Bytes fine = atf();
    fine[3] = 2;  // pixels a point
    // A trailer that can't be right is passed over and the full 8x6 texture is given, whereas
    // damage to the letters or the picture gives none.
    struct {
        Bytes file;
        const char* size;
    } rows[] = {
        {atf(), "8x6"},
        {fine, "4x3"},
        {atf(5, 4), "5x4"},
        {atf(9, 4), "8x6"},        // larger than the texture
        {atf(-5, 4), "8x6"},       //
        {atf(5, 4, 1000), "8x6"},  // outside the file
        {atf(5, 4, 1 << 30), "8x6"},
        {cut, "none"},
        {Bytes{'A', 'T', 'F'}, "none"},
        {png(8, 6), "none"},
        {{}, "none"},
    };
    for (auto& row : rows) {
        // The deflated form has to give the same result as the plain one, row by row, for the
        // broken files too.
        EXPECT_EQ(size(DecodeUtil::decodeAtf(row.file)), row.size);
        EXPECT_EQ(size(DecodeUtil::decodeAtfc(engine::deflate(row.file))), row.size);
    }
    EXPECT_EQ(size(DecodeUtil::decodeAtfc(atf())), "none");
}

TEST(DecodeUtil, ADamagedPackGivesWhatCameBefore)
{
    // Two entries in the middle are no textures; they are skipped by their lengths and the one
    // after them is still read.
    Bytes whole = pack({{"first", atf()}, {"note", {1, 2, 3, 4}}, {"empty", {}}, {"last", atf(5, 4)}});
    DecodeUtil::decodeAfm3(engine::deflate(whole));
    EXPECT_EQ(size(Resource::getAtfTexture("first")), "8x6");
    EXPECT_EQ(size(Resource::getAtfTexture("last")), "5x4");
    EXPECT_FALSE(Resource::existAtf("note") || Resource::existAtf("empty"));

    // Two kinds of damage: one loses the end of the deflated stream, the other is deflated
    // properly but its last entry is a byte short. Both spoil "last" and leave "first" whole.
    Bytes packed = engine::deflate(whole, 0);
    packed.resize(packed.size() - 40);
    whole.resize(whole.size() - 1);
    for (const Bytes& damaged : {packed, engine::deflate(whole)}) {
        // Without this the textures of the round before would still be found and hide what this
        // pack gave.
        for (const char* name : {"first", "last"}) Resource::removeAtf(name);
        DecodeUtil::decodeAfm3(damaged);
        EXPECT_TRUE(Resource::existAtf("first"));
        EXPECT_FALSE(Resource::existAtf("last"));
    }
    DecodeUtil::decodeAfm3(engine::asBytes("no pack"));
}

TEST(DecodeUtil, ASkeletonHasThreeParts)
{
    Writer out;
    // Each part has its length before it. An empty part is allowed, and what follows the third is
    // ignored.
    out.u32(2).raw(engine::asBytes("{}")).u32(1).raw(engine::asBytes("t")).u32(0).raw(engine::asBytes("more"));
    auto parts = DecodeUtil::decodeSkeleton(engine::deflate(out.bytes()));
    EXPECT_EQ(engine::asText(parts[0]), "{}");
    EXPECT_EQ(engine::asText(parts[1]), "t");
    EXPECT_TRUE(parts[2].empty());
}

TEST(Textures, EveryNameHasATexture)
{
    auto& store = Resource::assetManager();
    store.addAtlas(Texture::ofColour(40, 40, 0),
                   Xml::parse("<TextureAtlas><SubTexture name='icon' x='1' y='1' width='9' height='8'/></TextureAtlas>"));
    Resource::addAtf("card", atf());
    EXPECT_EQ(size(Resource::getTexture("icon")), "9x8");
    // A texture from the atlas is the same object at each call, while one added as a file is made
    // anew, as the lines on "card" show.
    EXPECT_EQ(Resource::getTexture("icon"), Resource::getTexture("icon"));
    EXPECT_EQ(size(Resource::getTexture("card")), "8x6");
    EXPECT_FALSE(Resource::getTexture("card") == Resource::getTexture("card"));
    EXPECT_EQ(size(Resource::getTexture("nowhere")), "100x100");
    EXPECT_EQ(size(Resource::getTexture("", 757, 0, 0)), "757x1");
    EXPECT_TRUE(Resource::existAtf("icon") && Resource::existAtf("card") && !Resource::existAtf("nowhere"));
    store.clear();
}

TEST(Textures, AreListedRemovedAndUnpacked)
{
    // The width repeats the number in the name, so the sizes show the order: added as 3, 1, 2,
    // listed by name, with 2 removed and "wall" outside the prefix.
    for (int width : {3, 1, 2}) Resource::assetManager().add("walk_" + toText(width), Texture::ofColour(width, 1, 0));
    Resource::assetManager().add("wall", Texture::ofColour(9, 9, 0));
    Resource::removeTexture("walk_2");
    std::string sizes;
    for (const auto& texture : Resource::getTextures("walk_")) sizes += size(texture) + " ";
    EXPECT_EQ(sizes, "1x1 3x1 ");
    Resource::assetManager().clear();

    Resource::addAtf("packed", engine::deflate(atf()), true);
    // With true the bytes must be deflated. Plain ones throw, and the texture stored under that
    // name before stays.
    EXPECT_ANY_THROW(Resource::addAtf("packed", atf(), true));
    EXPECT_EQ(size(Resource::getAtfTexture("packed")), "8x6");

    // Without transparency alpha is 255; with it the top byte is taken, 0x80 giving 128. Bytes lie
    // in the order red, green, blue, alpha.
    EXPECT_EQ(Resource::getBitmapData(2, 1, false, 0x010203).rgba, Bytes({1, 2, 3, 255, 1, 2, 3, 255}));
    EXPECT_EQ(Resource::getBitmapData(1, 1, true, 0x80010203).rgba, Bytes({1, 2, 3, 128}));
}

class CardFiles : public PackageTest {};

TEST_F(CardFiles, ANameImageComesBesideTheLayers)
{
    put("ann/name_ann.atf", atf(5, 4));
    put("ann/card.amf3", engine::deflate(pack({{"ann_card_l_1", atf()}})));
    int answers = 0;
    CardManager::loadCard({"ann/name_ann.atf"}, "ann", true, [&] { ++answers; });
    turn();
    EXPECT_FALSE(CardManager::existCard("ann", true));  // a name is no card yet
    // Adding existAtf to the count checks two things at once: a sum of 2 needs both callbacks to
    // have run and the layer to be there by the time of the second.
    CardManager::loadCard({"ann/name_ann.atf", "ann/card.amf3"}, "ann", true,
                          [&] { answers += Resource::existAtf("ann_card_l_1"); });
    turn();
    EXPECT_EQ(answers, 2);
    EXPECT_TRUE(CardManager::existCard("ann", true));
    EXPECT_EQ(size(CardManager::nameImage("ann", true)), "5x4");
    EXPECT_EQ(size(CardManager::nameImage("ann", false)), "none");
}

class UriTexture : public PackageTest {
protected:
    void ask(const std::string& uri)
    {
        Resource::getUriTexture(uri, [this](const Ref<Texture>& texture) { answers.push_back(texture); });
    }
    std::vector<Ref<Texture>> answers;
};

// Two requests made before the file has arrived are both answered in one turn. Once it is there
// the third is answered inside the call itself, with the same texture object.
TEST_F(UriTexture, IsFetchedOnceAndStays)
{
    put("map/town.atf", atf(5, 4));
    ask("map/town.atf");
    ask("map/town.atf");
    EXPECT_TRUE(answers.empty());
    turn();
    ASSERT_EQ(answers.size(), 2u);
    EXPECT_EQ(size(answers[0]), "5x4");
    ask("map/town.atf");
    ASSERT_EQ(answers.size(), 3u);
    EXPECT_TRUE(answers[0] == answers[1] && answers[1] == answers[2]);
}

TEST_F(UriTexture, AFailureNeverAnswersAndIsTriedAgain)
{
    put("sea.atf", std::string_view("no texture"));
    ask("sea.atf");
    ask("gone.atf");
    // Capturing starts before turn(), since the file is read and the complaint written there and
    // not in ask().
    testing::internal::CaptureStderr();
    turn();
    EXPECT_NE(testing::internal::GetCapturedStderr().find("sea.atf is no texture"), std::string::npos);
    put("sea.atf", atf());
    EXPECT_TRUE(answers.empty());
    ask("sea.atf");
    turn();
    // One answer, not two: the request that failed is dropped for good, and the new one reads the
    // file again.
    EXPECT_EQ(answers.size(), 1u);
}
