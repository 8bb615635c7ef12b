/*
 * Reads intact and damaged picture files, draws textures off the screen and compares the pixels
 * that come back. The fixture opens the test window first, since the GPU is needed for drawing,
 * and counts log lines in a shared counter. Two tests change what the renderer believes its GPU
 * can do in order to force another path, and put it back before they check results. The last one
 * follows who may dispose of an atlas and its views.
 */
#include <gtest/gtest.h>
#include <zlib.h>

#include <fstream>

#include "TestWindow.h"
#include "engine/base/log.h"
#include "engine/display/shapes.h"
#include "engine/gpu/Renderer.h"
#include "engine/io/Xml.h"

using namespace engine;

namespace {

int logged = 0;

struct Textures : testing::Test {
    Textures()
    {
        testWindow();
        setLog([](const std::string&) { ++logged; });
    }
    ~Textures() override { setLog(nullptr); }

    static Bytes sample(const std::string& name)  // 9 x 7 pixels
    {
        // The path is relative to the working directory. A file that cannot be opened gives empty
        // bytes and no error here.
        std::ifstream file("fuzz/corpus/picture/" + name, std::ios::binary);
        return Bytes(std::istreambuf_iterator<char>(file), {});
    }

    // What the GPU shows of it, a point a pixel.
    static Picture drawn(const Ref<Texture>& texture)
    {
        RenderTexture into(texture->width(), texture->height());
        auto image = make<Image>(texture);
        into.draw(*image);
        return into.read();
    }
};

}  // namespace

TEST_F(Textures, PicturesAreReadOrRefused)
{
    Picture picture = Picture::decode(sample("png"));
    EXPECT_EQ(picture.width, 9);
    EXPECT_EQ(picture.height, 7);
    EXPECT_EQ(Bytes(picture.rgba.begin(), picture.rgba.begin() + 5), Bytes({0, 37, 74, 111, 148}));
    EXPECT_EQ(Picture::decode(sample("jpg")).width, 9);
    EXPECT_EQ(logged, 0);

    Bytes huge = sample("png"), many = sample("jpg");
    // In a PNG the width starts at byte 16 and the height at byte 20, highest byte first, so a
    // width of 9 becomes 0x10000009.
    huge[16] = huge[20] = 0x10;
    // The checksum at byte 29 covers the 17 bytes from 12 on. It is made to match again, so that
    // the picture is refused for its size and not for a wrong sum.
    const Bytes sum = Writer().u32(uint32_t(crc32(0, &huge[12], 17))).bytes();
    std::copy(sum.begin(), sum.end(), &huge[29]);
    // The end marker is taken off, 200 starts of a scan follow, and the end marker is put back, so
    // the file is whole but asks for endless work.
    many.resize(many.size() - 2);
    for (int i = 0; i < 200; ++i) many.insert(many.end(), {0xFF, 0xDA});
    many.insert(many.end(), {0xFF, 0xD9});
    std::vector<Bytes> damaged = {{}, {1, 2, 3}, huge, many};
    for (const char* name : {"png", "jpg"}) {
        damaged.push_back(sample(name));
        damaged.back().resize(damaged.back().size() * 3 / 4);
    }
    damaged.push_back(sample("png"));
    // A single flipped bit in the middle has to be noticed as well.
    damaged.back()[damaged.back().size() / 2] ^= 1;
    for (const Bytes& file : damaged) {
        logged = 0;
        EXPECT_TRUE(Picture::decode(file).empty()) << file.size();
        EXPECT_EQ(logged, 1) << file.size();
        EXPECT_FALSE(Texture::fromFile(file)) << file.size();
    }
    EXPECT_EQ(Texture::from({})->width(), 100);  // the placeholder
}

TEST_F(Textures, CompressedOnesLookTheSameWhereTheGpuCannotReadThem)
{
    Bytes file = sample("astc");
    file.insert(file.end(), 8, 0);  // what follows is of no interest
    auto& gpu = Renderer::current()->gpu;
    ASSERT_TRUE(gpu.astc);
    Picture byGpu = drawn(Texture::fromFile(file));
    // Without this ability the same file is unpacked by the program, which gives the second
    // picture to compare.
    gpu.astc = false;
    Picture byHand = drawn(Texture::fromFile(file));
    gpu.astc = true;
    // Has to stop the test on a mismatch, for the loop below indexes both pictures by this size.
    ASSERT_EQ(byGpu.rgba.size(), 9u * 7 * 4);
    for (size_t i = 0; i < byGpu.rgba.size(); ++i)
        EXPECT_NEAR(byGpu.rgba[i], byHand.rgba[i], 10) << i;  // little is left of a colour that is nearly clear

    for (size_t at : {0, 4, 6, 9, 12}) {  // magic, blocks of 255 or of three dimensions, much too wide, much too high
        Bytes wrong = file;
        wrong[at] = 255;
        EXPECT_FALSE(Texture::fromFile(wrong)) << at;
    }
    // An ASTC file has a header of 16 bytes and blocks of 16, so 70 bytes end in the middle of the
    // fourth block.
    file.resize(70);
    EXPECT_FALSE(Texture::fromFile(file));
}

TEST_F(Textures, ShrinkToWhatTheGpuTakes)
{
    auto& side = Renderer::current()->gpu.longestSide;
    // With 4 as the longest side the 16 pixels cannot be stored as they are, yet the texture must
    // go on counting in its own 16.
    int before = std::exchange(side, 4);
    Bytes pixels;
    for (int i = 0; i < 16; ++i) pixels.insert(pixels.end(), {uint8_t(i < 8 ? 255 : 0), 0, 0, 255});
    auto texture = Texture::from({16, 1, pixels});
    // The region covers pixels 4 to 11, four red and four black, so its first pixel must be red
    // and its last black.
    Picture picture = drawn(texture->region({4, 0, 8, 1}));
    side = before;
    EXPECT_EQ(texture->width(), 16);
    EXPECT_EQ(picture.rgba[0], 255);
    EXPECT_EQ(picture.rgba[picture.rgba.size() - 4], 0);
}

TEST_F(Textures, AViewOutlivesItsAtlas)
{
    Assets assets;
    // The four pixels are red, green, blue and grey, so the view at x = 2 must show blue.
    auto atlas = Texture::from({4, 1, {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 9, 9, 9, 255}});
    assets.addAtlas(atlas, Xml::parse(R"(<TextureAtlas><SubTexture name="b2" x="2" y="0" width="1" height="1"/>
        <SubTexture name="b1" x="1" y="0" width="1" height="1"/><SubTexture name="a" x="3" y="0" width="9" height="0"/></TextureAtlas>)"));
    // The names come back sorted, although the atlas lists b2 first.
    EXPECT_EQ(assets.names("b"), (std::vector<std::string>{"b1", "b2"}));
    // The entry asks for 9 pixels from x = 3, where the atlas has one left.
    EXPECT_EQ(assets.texture("a")->width(), 1);
    Ref<Texture> view = assets.texture("b2");
    // Disposing twice must do no harm, nor may it take the pixels from the views that are still in
    // use.
    atlas->dispose();
    atlas->dispose();
    assets.remove("b1");
    EXPECT_FALSE(assets.texture("b1"));
    EXPECT_EQ(drawn(view).rgba, Bytes({0, 0, 255, 255}));
    // Removing the name disposes of the view, even though this test still holds a reference to it.
    assets.remove("b2");
    EXPECT_TRUE(view->disposed());
    EXPECT_EQ(drawn(view).rgba, Bytes({0, 0, 0, 0}));  // nothing to see, and nothing breaks
}
