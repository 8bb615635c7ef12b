/*
 * Builds small scenes on the stage and compares single pixels, hit tests, bounds and draw call
 * counts with values worked out by hand. Tests put objects on the stage through show, change them
 * through the reference it returns and then ask pixelAt for the colour at a point. The stage is
 * one instance shared by the tests, so the fixture empties it after each, and a test that changes
 * the stage itself has to undo that.
 */
#include <gtest/gtest.h>

#include "TestWindow.h"
#include "engine/base/guard.h"
#include "engine/display/shapes.h"
#include "engine/gpu/Renderer.h"

using namespace engine;

namespace {

// Everything that a test shows goes away with it.
struct Display : testing::Test {
    Display() { testWindow(); }
    ~Display() override { stage.removeAll(true); }

    // The object is placed before it is added, and the caller gets a reference to the same object,
    // so later changes show on the stage.
    template <class T, class... Args> Ref<T> show(double x, double y, Args&&... args)
    {
        auto object = make<T>(std::forward<Args>(args)...);
        object->place(x, y);
        stage.add(object);
        return object;
    }

    Stage& stage = Stage::instance();
};

// Four pixels in four colours.
Ref<Texture> colours() { return Texture::from({2, 2, {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 255}}); }

constexpr uint32_t red = 0xFF0000, green = 0x00FF00, blue = 0x0000FF, white = 0xFFFFFF, black = 0;

}  // namespace

TEST_F(Display, PlacesScalesMirrorsAndTurns)
{
    auto image = show<Image>(100, 100, colours());
    // The texture measures 2 by 2 pixels, so each becomes a field of 50 by 50 and the image covers
    // 100 to 200 on both axes; 201 lies just outside.
    image->scale(50);
    EXPECT_EQ(pixelAt(110, 110), red);
    EXPECT_EQ(pixelAt(190, 110), green);
    EXPECT_EQ(pixelAt(110, 190), blue);
    EXPECT_EQ(pixelAt(201, 110), black);
    // The pivot counts in unscaled pixels, so 1 is the middle of the image, and it lands on x =
    // 100. With a scale of -50 the right column, local 1 to 2, then covers 100 down to 50, which
    // puts green at 60.
    image->pivotX(1);
    image->scaleX(-50);
    EXPECT_EQ(pixelAt(60, 110), green);
    // The width is turned into a scale, 10 / 2 = 5, and takes over the sign of the old one.
    image->width(10);  // stays mirrored
    EXPECT_EQ(image->scaleX(), -5);
    image->scale(50);
    // The extra full turn is dropped when the angle is read back. The quarter turn sends what was
    // left of the pivot upwards and what was below it to the left, so red covers 50 to 100 on both
    // axes and green lies under it.
    image->rotation(M_PI / 2 + 2 * M_PI);  // clockwise around the pivot, which is the middle of its top
    EXPECT_NEAR(image->rotation(), M_PI / 2, 1e-12);
    EXPECT_EQ(pixelAt(90, 60), red);
    EXPECT_EQ(pixelAt(90, 140), green);
    EXPECT_EQ(pixelAt(10, 60), blue);
    EXPECT_NEAR(image->width(), 100, 1e-4);
    // Half of 255 is 127.5, which comes out as 0x80 on black.
    image->alpha(0.5);
    EXPECT_EQ(pixelAt(90, 60), 0x800000u);
}

TEST_F(Display, AClippedAreaMovesWithItsObjectOrStays)
{
    auto box = show<Container>(100, 100);
    box->add(make<Quad>(300, 300, red));
    Rect window{0, 0, 100, 100};
    // The window counts in the box's own coordinates, so on the stage it covers 100 to 200. The
    // width follows the window and not the quad of 300 inside it.
    box->clip(&window);
    EXPECT_EQ(pixelAt(150, 150), red);
    EXPECT_EQ(pixelAt(250, 150), black);
    EXPECT_EQ(box->width(), 100);
    // The diagonal of the window is about 141, so the diamond reaches down to y = 241 at x = 100.
    // Its upper right edge passes through 150, 150, which leaves 150, 110 outside.
    box->rotation(M_PI / 4);  // now a diamond below its corner
    EXPECT_EQ(pixelAt(100, 230), red);
    EXPECT_EQ(pixelAt(150, 110), black);
    // A hit test respects the clip just as drawing does, and the stage itself answers where no
    // object is hit.
    EXPECT_EQ(stage.hitTest({150, 110}), &stage);
    EXPECT_EQ(stage.hitTest({100, 230}), box->child(size_t(0)));

    box->rotation(0);
    box->clip(nullptr);
    Rect fixed{150, 150, 50, 50};
    box->clipOnStage(&fixed);
    // The quad now covers 20 to 320 and so both points below, but the window stayed at 150 to 200
    // and shows only the first.
    box->place(20, 20);
    EXPECT_EQ(pixelAt(160, 160), red);
    EXPECT_EQ(pixelAt(140, 140), black);
    EXPECT_EQ(stage.hitTest({140, 140}), &stage);

    // A window without width hides everything; having no clip is said with a null pointer instead.
    // The point 160, 160 lies in the fixed window, so that one is not what hides it.
    Rect nothing{0, 0, 0, 10};
    box->clip(&nothing);
    EXPECT_EQ(pixelAt(160, 160), black);
}

TEST_F(Display, BlendsAndFilters)
{
    show<Quad>(0, 0, 100, 100, 0x804020);
    auto top = show<Quad>(0, 0, 100, 100, 0x408040);
    // The red channels, 0x80 below and 0x40 on top, show the sums: add gives 0xC0, multiply 128 *
    // 64 / 255 = 32 or 0x20, and screen 128 + 64 - 32 = 160 or 0xA0. With none at half alpha the
    // two mix evenly to 0x60.
    struct {
        Blend blend;
        double alpha;
        uint32_t shows;
    } rows[] = {{Blend::normal, 1, 0x408040}, {Blend::add, 1, 0xC0C060},   {Blend::multiply, 1, 0x202008},
                {Blend::screen, 1, 0xA0A058}, {Blend::erase, 1, 0x000000}, {Blend::none, 0.5, 0x606030}};
    for (auto& row : rows) {
        top->blend(row.blend);
        top->alpha(row.alpha);
        uint32_t shown = pixelAt(50, 50);
        // Channels are compared one by one because each may be off by 1 through rounding, which in
        // a whole colour would look like a difference of 256 or 65536.
        for (int shift : {0, 8, 16})
            EXPECT_NEAR(int(shown >> shift & 255), int(row.shows >> shift & 255), 1)
                << int(row.blend) << " " << std::hex << shown;
    }
    top->blend(Blend::normal);
    top->alpha(1);
    // Each row of five makes one channel out of red, green, blue, alpha and a constant on the
    // scale to 255. Here red and green change places, blue is fixed at 255 and alpha stays, so
    // 0x408040 becomes 0x8040FF.
    ColorMatrix swapped{{0, 1, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0, 255, 0, 0, 0, 1, 0}};
    top->filter(&swapped);
    EXPECT_EQ(pixelAt(50, 50), 0x8040FFu);
    ColorMatrix grey = ColorMatrix::grey(), darker = ColorMatrix::adjusted(-0.2, 0, 0);
    top->filter(&grey);
    EXPECT_EQ(pixelAt(50, 50), 0x666666u);
    // The grey 0x66 is 102, and -0.2 takes off a fifth of 255, which is 51; that leaves 51 or
    // 0x33.
    stage.filter(&darker);  // on top of its own
    EXPECT_EQ(pixelAt(50, 50), 0x333333u);
    // The next test gets the same stage, so the filter has to come off here.
    stage.filter(nullptr);
}

TEST_F(Display, DrawsInOneCallWhatItCan)
{
    ColorMatrix grey = ColorMatrix::grey();
    Rect window{0, 0, 20, 20};
    auto glyphs = Texture::sheet(16, 16);
    // One byte for each pixel is enough for a sheet, four for this field of 2 by 2; the colour
    // comes from the tint.
    glyphs->write(0, 0, 2, 2, Bytes(4, 255));
    // Each round mixes image, glyph, filter, blend mode and a turned clip, and asks for its
    // colours anew. None of these changes may split the frame into more than one draw call.
    for (int i = 0; i < 10; ++i) {
        show<Image>(i * 10, 0, colours());
        show<Image>(i * 10, 5, glyphs->region({0, 0, 2, 2}))->tint(red);
        show<Quad>(i * 10, 20, 5, 5, green)->filter(&grey);
        show<Quad>(i * 10, 30, 5, 5, green)->blend(Blend::add);
        auto box = show<Container>(i * 10, 40);
        box->add(make<Quad>(50, 50, blue));
        box->clip(&window);
        box->rotation(i);
    }
    EXPECT_EQ(pixelAt(1, 6), red);
    EXPECT_EQ(Renderer::current()->drawCalls, 1);
    for (int i = 0; i < 20000; ++i) show<Quad>(i % 700, 100, 1, 1, white);  // more than one batch holds
    EXPECT_EQ(pixelAt(699, 100), white);
    EXPECT_EQ(Renderer::current()->drawCalls, 2);
}

TEST_F(Display, SlicesKeepTheirCorners)
{
    // 3 x 3 fields of 10 pixels: red corners, green edges, a blue middle.
    Picture picture{30, 30, {}};
    for (int i = 0; i < 900; ++i) {
        // Fields count from 0 to 8, row by row: the even ones are corners, the odd ones edges, and
        // 4 is the middle. Pixel 45 lies in row 1, column 15, so its field is 0 * 3 + 1 = 1, a
        // green edge.
        int field = i / 300 * 3 + i % 30 / 10;
        for (int c = 0; c < 4; ++c) picture.rgba.push_back(c == 3 || c == (field == 4 ? 2 : field % 2) ? 255 : 0);
    }
    auto slices = show<NineSlice>(0, 0, Texture::from(picture), Rect{10, 10, 10, 10});
    // Corners keep their 10 pixels while edges and middle stretch, so the lower right corner
    // covers 90 to 100 across and 40 to 50 down.
    slices->width(100);
    slices->height(50);
    EXPECT_EQ(pixelAt(5, 5), red);
    EXPECT_EQ(pixelAt(95, 45), red);
    EXPECT_EQ(pixelAt(50, 2), green);
    EXPECT_EQ(pixelAt(50, 25), blue);
    slices->width(10);  // less than two corners: both shrink
    EXPECT_EQ(pixelAt(2, 2), red);
    EXPECT_EQ(pixelAt(12, 2), black);
}

TEST_F(Display, MeshesShowWhatTheirTrianglesCover)
{
    struct Arrow : DisplayObject {  // a square without the corner that its last point pulls inward
        Rect localBounds() const override { return {0, 0, 100, 100}; }
        void paint(Painter& painter) override
        {
            const MeshPoint tip{0, 0}, right{50, 0}, bottom{0, 50}, notch{15, 15};
            // A facet has four points, and repeating the last one makes it a triangle. The matrix
            // in the mesh doubles all points, so the arms reach 100 and the notch lies at 30, 30.
            const Facet facets[] = {{tip, right, notch, notch}, {notch, bottom, tip, tip}};
            const Mesh doubled{facets, {2, 0, 0, 2, 0, 0}, red, 1};
            painter.meshes(*texture, {&doubled, 1});
        }
        Ref<Texture> texture = Texture::ofColour(1, 1, white);
    };
    auto box = show<Container>(0, 0);
    box->add(make<Arrow>());
    for (double side : {100, 20}) {  // whole, then cut
        // With a side of 20 the window cuts through the triangles: the upper arm at y = 10 stays,
        // the lower one at y = 60 goes.
        Rect window{0, 0, 100, side};
        box->clip(&window);
        EXPECT_EQ(pixelAt(60, 10), red) << side;
        EXPECT_EQ(pixelAt(10, 60), side > 60 ? red : black) << side;
        EXPECT_EQ(pixelAt(40, 40), black) << side;
    }
}

TEST_F(Display, AMaskHasAHole)
{
    show<Quad>(0, 0, 200, 200, green);
    auto mask = show<MaskQuad>(0, 0, 200, 200, black);
    // A corner radius of 50 turns the hole of 100 by 100 into a circle around 100, 100. The point
    // 72, 72 is 39.6 away from its centre and thus open, while 60, 60 is 56.6 away and covered,
    // though both lie in the rectangle.
    mask->hole({50, 50, 100, 100}, 50);
    struct {
        int x, y;
        bool open;
    } rows[] = {{100, 100, true}, {53, 100, true}, {60, 60, false}, {140, 140, false}, {72, 72, true}, {20, 100, false}};
    for (auto& row : rows) {
        EXPECT_EQ(pixelAt(row.x, row.y), row.open ? green : black) << row.x << " " << row.y;
        // Where the hole is open the mask must not catch the hit either, so that what lies below
        // can be reached.
        EXPECT_EQ(stage.hitTest({double(row.x), double(row.y)}) != mask.get(), row.open) << row.x << " " << row.y;
    }
}

TEST_F(Display, DrawsIntoTexturesAndFlattens)
{
    auto box = show<Container>(0, 0);
    auto left = make<Image>(colours());
    left->place(10, 10);
    left->scale(10);
    box->add(left);
    box->alpha(0.5);
    RenderTexture snapshot(40, 40);
    snapshot.draw(*box);
    Picture picture = snapshot.read();
    EXPECT_EQ(picture.width, 40);
    // Row 12, column 12, with four bytes for each pixel. Colour and alpha come back apart: the red
    // is still 255 although the box is half transparent.
    EXPECT_EQ(Bytes(&picture.rgba[(12 * 40 + 12) * 4], &picture.rgba[(12 * 40 + 12) * 4 + 4]), Bytes({255, 0, 0, 128}));
    EXPECT_EQ(picture.rgba[3], 0);
    show<Image>(100, 100, snapshot.texture());
    EXPECT_EQ(pixelAt(112, 112), 0x800000u);
    EXPECT_EQ(pixelAt(112, 128), 0x000080u);  // the right way up

    auto before = make<Quad>(5, 5, green);
    stage.addAt(before, 0);  // drawn into the same frame before the texture is made
    box->alpha(1);
    box->flatten(true);
    EXPECT_EQ(pixelAt(12, 12), red);
    EXPECT_EQ(pixelAt(2, 2), green);
    // The flattened picture does not follow its children, so the image still seems to reach to 30.
    left->scale(1);
    EXPECT_EQ(pixelAt(28, 12), green);  // as it was
    // Flattening again renews the picture. The image now covers only 10 to 12, which leaves 28, 12
    // bare.
    box->flatten(true);
    EXPECT_EQ(pixelAt(28, 12), black);
}

TEST_F(Display, AStillScreenIsNotDrawnAgain)
{
    auto quad = show<Quad>(0, 0, 10, 10, red);
    runFrames(1);
    Renderer::current()->drawCalls = 0;
    // Setting a value that is already there counts as no change, so three frames pass without a
    // draw call; the real move below costs one.
    quad->x(0);
    runFrames(3);
    EXPECT_EQ(Renderer::current()->drawCalls, 0);
    quad->x(1);
    runFrames(1);
    EXPECT_EQ(Renderer::current()->drawCalls, 1);
}

TEST_F(Display, ChildrenHaveOneParentAndAnOrder)
{
    auto a = show<Quad>(0, 0, 1, 1, red), b = show<Quad>(0, 0, 1, 1, red);
    auto box = show<Container>(0, 0), other = show<Container>(0, 0);
    // An index beyond the end is accepted. Adding b to other afterwards also takes it out of box,
    // so an object is never in two lists.
    box->addAt(a, 99);
    box->addAt(b, 0);
    other->add(b);
    EXPECT_EQ(box->childCount(), 1u);
    EXPECT_EQ(b->parent(), other.get());
    // An object contains itself, and the stage contains b although other stands between them.
    EXPECT_TRUE(stage.contains(b.get()) && other->contains(other.get()) && !box->contains(b.get()));
    // A container inside itself or inside its own descendant would make a circle of parents, so
    // both attempts throw.
    EXPECT_THROW(box->add(box), std::logic_error);
    box->add(other);
    EXPECT_THROW(other->add(box), std::logic_error);

    box->index(other.get(), 0);
    EXPECT_EQ(box->indexOf(a.get()), 1);
    a->y(1);
    // The function tells whether the first goes before the second, so the larger y leads: a with 1
    // comes before other with 0.
    box->sort([](auto& one, auto& two) { return one.y() > two.y(); });
    EXPECT_EQ(box->indexOf(a.get()), 0);

    WeakRef<Container> gone(box);
    // Destroying reaches b through other, and a second call does no harm. The weak reference is
    // empty afterwards although the variable box still refers to the object.
    box->destroy();
    box->destroy();
    EXPECT_TRUE(b->destroyed() && !b->parent() && !gone);
    EXPECT_EQ(stage.childCount(), 0u);
}

TEST_F(Display, BoundsAreMeasuredInTheParent)
{
    auto box = show<Container>(100, 50);
    auto quad = make<Quad>(40, 20, red);
    quad->place(-10, 5);
    box->add(quad);
    box->add(make<Container>());  // nothing in it: no part of the bounds
    EXPECT_EQ(box->boundsIn(&stage), (Rect{90, 55, 40, 20}));
    box->width(80);
    EXPECT_EQ(box->scaleX(), 2);
    // At width 0 the scale is 0 and the present width no longer tells the natural one. The next
    // call must still find 40 / 40 = 1.
    box->width(0);
    box->width(40);
    EXPECT_EQ(box->scaleX(), 1);
    box->rotation(M_PI / 2);
    Point back = quad->toLocal(quad->toStage({7, 8}));
    EXPECT_NEAR(back.x, 7, 1e-9);
    EXPECT_NEAR(back.y, 8, 1e-9);
    // Through its name, too, alpha is limited to 1, and an unknown name gives NaN instead of an
    // error.
    box->property("alpha", 2);
    EXPECT_EQ(box->property("alpha"), 1);
    EXPECT_TRUE(std::isnan(box->property("weight")));
}
