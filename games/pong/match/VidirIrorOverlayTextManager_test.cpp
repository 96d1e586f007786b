/*
 * Steps a test world through the fades in twentieths of a second and checks which caption is left
 * when requests overlap or run out.
 */
#include "games/pong/match/VidirIrorOverlayTextManager.h"

#include "engine/testing/TestWorld.h"

#include <gmock/gmock.h>

namespace VidirIror {
namespace {

TEST(Captions, AreChangedByTheNewestRequestAlone) {
    TestWorld world;
    VidirIrorOverlayTextManager& captions = VidirIrorOverlayTextManager::AddTo(ActiveScene());
    const auto after = [&](float seconds) {
        for (float time = 0; time < seconds; time += 0.05f)
            world.Step(0.05f);
        return captions.shownText();
    };
    const int first = captions.SetText({.text = "first", .duration = 1});
    EXPECT_EQ(after(0.1f), "first");
    const int second = captions.SetText({"second"});
    // The second request has already taken a newer number, so this clears nothing.
    captions.ClearTextForRequestId(first);
    EXPECT_EQ(after(3), "second");
    captions.ClearTextForRequestId(second);
    EXPECT_EQ(after(0.5f), "");

    captions.SetText({.text = "shorter than its fades", .duration = 0.1f});
    // The two fades take 0.5 seconds together, so at 0.3 the caption is still fading out.
    EXPECT_NE(after(0.3f), "");
    EXPECT_EQ(after(0.5f), "");
}

} // namespace
} // namespace VidirIror
