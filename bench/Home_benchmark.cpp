#include "engine/core/DataFolder.h"
#include "engine/core/World.h"
#include "engine/render/Screen.h"
#include "engine/storage/StoredSettings.h"
#include "engine/testing/TestFolder.h"
#include "engine/ui/GroupOpacity.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/ui/ViewManager.h"
#include "gameframework/GameCatalogue.h"
#include "games/drills/reaction/Reaction.h"
#include "home/HomeScenes.h"
#include "home/HomeUISceneManager.h"
#include "home/HomeView.h"

#include <benchmark/benchmark.h>

#include <thread>

using namespace Reaction;

// To reach: from a tap on a tile to the landing view of its game in less than half a second, of which two
// fades take 0.4 s. The pictures are small: drawing them without a graphics card would take most of the time.

using SteadyClock = std::chrono::steady_clock;

// Frames as in the application, until a view of the scene is there.
static void RunUntilShown(World& world, const std::string& scene) {
    constexpr std::chrono::duration<double> shortestFrame(1 / 60.0);
    const auto isShown = [&] {
        const Ref<ViewManager> manager = ViewManager::GetTopViewManager();
        return world.scenes.activeScene().name == scene && manager && !manager->viewStack.empty()
            && manager->topView()->canvasGroup().alpha == 1;
    };
    SteadyClock::time_point last = SteadyClock::now();
    while (!isShown()) {
        const SteadyClock::time_point now = SteadyClock::now();
        world.Step(std::chrono::duration<float>(now - last).count());
        last = now;
        std::this_thread::sleep_until(now + shortestFrame);
    }
}

static void FromATileToItsGame(benchmark::State& state) {
    const glm::ivec2 screenSize = Screen::Current().size();
    Screen::Current().SetSize({480, 270});
    for (auto _ : state) {
        state.PauseTiming();
        const TestFolder folder;
        World world;
        SetDataFolder(folder.path());
        GlobalConfig::instance().parseGraphQLEndpoint = "http://127.0.0.1:9/graphql"; // nobody is there
        Settings().SetInteger("isOnboarded", 1);
        Screen::Current().Show(world);
        GameCatalogue games;
        AddReaction(games);
        games.RegisterScenes(world.scenes);
        RegisterHomeScenes(world.scenes, {ReactionTile()});
        Forget(world.scenes.Load("HomeUIScene", LoadMode::Single));
        RunUntilShown(world, "HomeUIScene");
        state.ResumeTiming();

        world.scenes.root().FindInChildren<HomeUISceneManager>()->homeView->PressTile("ReactionDrill", false);
        RunUntilShown(world, "ReactionDrill");
    }
    Screen::Current().SetSize(screenSize);
}
BENCHMARK(FromATileToItsGame)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
