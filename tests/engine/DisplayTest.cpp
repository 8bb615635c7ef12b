#include <gtest/gtest.h>

#include "TestWindow.h"
#include "engine/shapes.h"

using namespace engine;

TEST(Window, Shows)
{
    testWindow();
    auto quad = make<Quad>(100, 100, 0xFF8000);
    Stage::instance().add(quad);
    EXPECT_EQ(pixelAt(50, 50), 0xFF8000u);
    EXPECT_EQ(pixelAt(150, 50), 0u);
    EXPECT_EQ(pixelAt(50, 150), 0u);
    quad->destroy();
    EXPECT_EQ(pixelAt(50, 50), 0u);
}
