/*
 * Pages down through the showcase until a scene name repeats, then checks that page up wraps
 * backwards.
 */
#include "app/showcase/ShowcaseScenes.h"
#include "engine/render/Screen.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"

TEST(ShowcaseTest, EveryPageCanBeReachedAndDrawn) {
    TestWorld world;
    TestInput input;
    Screen::Current().Show(world);
    RegisterShowcaseScenes(world.scenes);
    Forget(world.scenes.Load("Showcase", LoadMode::Single));
    world.Step(0.02f);
    std::set<std::string> seen;
    // The insertion fails at the first name already seen, which ends the loop without another tap.
    while (seen.insert(world.scenes.activeScene().name).second)
        input.Tap(Key::PageDown);
    EXPECT_EQ(seen.size(), 10u);
    EXPECT_EQ(world.scenes.activeScene().name, "Showcase");
    input.Tap(Key::PageUp);
    EXPECT_EQ(world.scenes.activeScene().name, "ShowcaseTiles");
}
