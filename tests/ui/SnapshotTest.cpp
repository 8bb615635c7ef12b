/*
 * Checks that Resource::clone turns an object into a picture that keeps its colours when the
 * source changes later, and that a null source gives an empty result.
 */
#include <gtest/gtest.h>

#include "TestWindow.h"
#include "core/res/textures.h"
#include "engine/display/shapes.h"

TEST(Snapshot, ShowsAContainersChildrenAsTheyWere)
{
    testWindow();
    auto box = make<engine::Container>();
    auto back = make<engine::Quad>(20, 20, 0xFF0000), front = make<engine::Quad>(10, 10, 0x00FF00);
    box->add(back);
    box->add(front);
    front->place(10, 10);
    box->alpha(0.5);

    auto ofBox = make<engine::Image>(Resource::clone(box.get(), 20, 20));
    auto ofQuad = make<engine::Image>(Resource::clone(front.get(), 10, 10));
    front->colour(0x0000FF);
    ofQuad->place(30, 0);
    for (const auto& image : {ofBox, ofQuad}) engine::Stage::instance().add(image);
    // Full red although box has an alpha of 0.5: the container's own alpha stays out of its
    // picture.
    EXPECT_EQ(pixelAt(5, 5), 0xFF0000u);
    EXPECT_EQ(pixelAt(15, 15), 0x00FF00u);
    // This is 5 pixels into ofQuad, which stands at x 30. It is still green though front has
    // turned blue, and front's own place of 10, 10 has not shifted the picture.
    EXPECT_EQ(pixelAt(35, 5), 0x00FF00u);
    EXPECT_FALSE(Resource::clone(nullptr, 10, 10));
    for (const auto& image : {ofBox, ofQuad}) image->destroy();
}
