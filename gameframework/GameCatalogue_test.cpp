/*
 * Checks that a registered scene's developer keys follow isProduction: one timer scene is loaded
 * in both settings, and the T key is tapped.
 */
#include "gameframework/GameCatalogue.h"

#include "engine/scene/Scenes.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "foundation/configuration/Utils.h"
#include "gameframework/kit/hud/TimeController.h"

#include <gtest/gtest.h>

TEST(GameCatalogue, ItsScenesHaveTheDevelopersKeysOutsideOfProductionOnly) {
    TestWorld world;
    TestInput input;
    int remaining = 0;
    GameCatalogue games;
    games.AddScene("Game", [&](SceneObject& scene) {
        TimeController& clock = scene.Add<TimeController>();
        clock.timeUpdated.Subscribe(clock, [&](int seconds) { remaining = seconds; });
        clock.StartTimer(60);
    });
    games.RegisterScenes(world.scenes);
    // The scene is registered once and loaded twice, so the setting must be read at each load.
    // From 60 seconds, T takes off 5 outside of production and nothing in it.
    for (const auto& [isProduction, afterTheKey] : {std::pair(true, 60), std::pair(false, 55)}) {
        Utils::build().isProduction = isProduction;
        Forget(world.scenes.Load("Game", LoadMode::Single));
        world.Step(0);
        input.Tap(Key::T);
        EXPECT_NEAR(remaining, afterTheKey, 1);
    }
}
