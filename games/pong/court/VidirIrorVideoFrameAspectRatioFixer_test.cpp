/*
 * Checks that a new screen size changes the fitter's ratio, and that an unchanged one leaves it
 * alone.
 */
#include "games/pong/court/VidirIrorVideoFrameAspectRatioFixer.h"

#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Layout.h"

#include <gtest/gtest.h>

namespace VidirIror {
namespace {

TEST(VideoFrame, FollowsTheScreenWhenThatChanges) {
    TestWorld world;
    AspectRatioFitter& fitter = ActiveScene().Add("Frame").Add<AspectRatioFitter>();
    fitter.object().Add<VidirIrorVideoFrameAspectRatioFixer>();
    // At 1280 by 720, 16/9 * 16/9 * 9/16 gives 16/9; at 960 by 720 the last factor is 3/4, which
    // gives 64/27.
    for (const auto& [size, ratio] :
        {std::pair(glm::ivec2(1280, 720), 16.0f / 9), {{960, 720}, 64.0f / 27}}) {
        Screen::Current().SetSize(size);
        world.Step(0.1f);
        EXPECT_FLOAT_EQ(fitter.aspectRatio, ratio);
    }
    // A value that the component would not compute shows whether it writes again without a change
    // of size.
    fitter.aspectRatio = 1;
    world.Step(0.1f);
    EXPECT_EQ(fitter.aspectRatio, 1);
}

} // namespace
} // namespace VidirIror
