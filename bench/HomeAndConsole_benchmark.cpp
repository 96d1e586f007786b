/*
 * Finds the longest main-thread frames of the home screen and of a table of 1000 sessions in the
 * admin console, and times the frames of the profiling overlay. Stage sets up a small screen, a
 * data folder of its own and a world; the world's steps carry on what a benchmark loads or opens
 * in it. Single actions and scrolling go through LongestFrame into counters, while the benchmark
 * loops time the steady frames that follow.
 */
#include "admin/console/AdminTableView.h"
#include "admin/console/AdminUIView.h"
#include "admin/console/AdminUIViewModel.h"
#include "admin/console/SessionThumbnailCell.h"
#include "app/AllScenes.h"
#include "backend/generated/AdminUISessionTableRow.h"
#include "bench/ProcessorTime.h"
#include "engine/core/DataFolder.h"
#include "engine/core/World.h"
#include "engine/render/Image.h"
#include "engine/render/Screen.h"
#include "engine/storage/StoredSettings.h"
#include "engine/testing/TestFolder.h"
#include "engine/ui/Elements.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/GameDataStore.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/startup/InGameProfileDevUI.h"
#include "home/HomeView.h"
#include "media/files/SessionFileManager.h"
#include "media/files/SessionFiles.h"

#include <benchmark/benchmark.h>

#include <thread>

// To reach: no frame of the main thread over 16 ms, and for the overlay 2 % of one. Times are those of the
// processor. The screen is small: drawing it without a graphics card would take most of the time.

namespace {

constexpr float frameSeconds = 1.0f / 60;

// The whole application, without a backend.
struct Stage {
    Stage() {
        Screen::Current().SetSize({480, 270});
        SetDataFolder(folder.path());
        GlobalConfig::instance().parseGraphQLEndpoint = "http://127.0.0.1:9/graphql"; // nobody is there
        Screen::Current().Show(world);
    }
    ~Stage() { Screen::Current().SetSize(screenSize); }

    // In milliseconds. The action belongs to the first frame; workers get the time between the frames.
    double LongestFrame(
        int frameCount, const std::function<void()>& action = [] {}) {
        // Only the action and the step are measured, not the sleep. One slow frame sets the
        // result, however many quick ones surround it.
        double longest = 0;
        for (int frame = 0; frame < frameCount; ++frame) {
            const double start = ThreadMilliseconds();
            if (frame == 0)
                action();
            world.Step(frameSeconds);
            longest = std::max(longest, ThreadMilliseconds() - start);
            std::this_thread::sleep_for(std::chrono::milliseconds(8));
        }
        return longest;
    }

    double LongestFrameOfScrolling(ScrollView& list, int frameCount) {
        // The part of the content's height that does not fit in the list. With content 1270 high
        // in a list of 270 it is 1000, and 120 frames move the position by 8.33 at a time to the
        // very end. The content is moved before LongestFrame starts its clock, so only the step
        // that follows is counted.
        const float way = list.content->size().y - list.rectangle().size().y;
        double longest = 0;
        for (int frame = 1; frame <= frameCount; ++frame) {
            list.content->SetAnchoredPosition({0, way * float(frame) / float(frameCount)});
            longest = std::max(longest, LongestFrame(1));
        }
        return longest;
    }

    // Only starts the load; a caller has to step the world before Find has something of the scene
    // to return.
    void Load(const std::string& scene) {
        RegisterAllScenes(world.scenes);
        Forget(world.scenes.Load(scene, LoadMode::Single));
    }

    template <class T> Ref<T> Find() { return world.scenes.root().FindInChildren<T>(); }

    // The order of these members matters: the old size is read before the constructor's body
    // changes it, and the world, declared last, is destroyed before the folder.
    const glm::ivec2 screenSize = Screen::Current().size();
    const TestFolder folder;
    World world {ClockSource::Frames};
};

SessionRows MakeSessions(int count) {
    SessionFileManager::Initialize();
    SessionRows rows;
    for (int number = 0; number < count; ++number) {
        IAdminUISessionTableRow node;
        node.localId = "local_" + std::to_string(number);
        node.gameId = "reaction";
        node.startAt = node.endAt = DateTime::FromUnixSeconds(number * 1000);
        // 37 and 100 have no common factor, so the scores run 0, 37, 74, 11 and take 100 different
        // values before they repeat. The rows thus start out unsorted by score.
        node.score = number * 37 % 100;
        rows.push_back(std::make_shared<SessionTableRow>(node));
        Image({426, 240})
            .Save(SessionFiles::GetLocalSessionVideoThumbnailPath(
                node.localId, SceneRecorder::Quality::p720, SessionFiles::Location::Cache));
    }
    return rows;
}

} // namespace

// Run it alone to see the first picture of a process, when no icon has been loaded yet.
static void FramesOfTheHomeScreen(benchmark::State& state) {
    Stage stage;
    // Set before the load, so that the scene finds these values from its first frame on.
    Settings().SetInteger("isOnboarded", 1);
    PlayerPrefsStore::canAccessJambooParty.Set(true);
    GameDataStore::instance().isHomeUISceneInitialized = true;
    const double start = ThreadMilliseconds();
    stage.Load("HomeUIScene");
    // Steps without sleeping until the view exists; the count started before the load, so asking
    // for the scene is included.
    while (!stage.Find<HomeView>())
        stage.world.Step(frameSeconds);
    state.counters["first picture in ms"] = ThreadMilliseconds() - start;
    state.counters["tiles"] = double(stage.Find<HomeView>()->tiles.size());
    state.counters["longest frame of scrolling in ms"] =
        stage.LongestFrameOfScrolling(*stage.Find<HomeView>()->scrollRect, 120);
    for (auto _ : state)
        stage.world.Step(frameSeconds);
}
BENCHMARK(FramesOfTheHomeScreen)->Unit(benchmark::kMillisecond)->Iterations(100);

static void FramesOfATableOfSessions(benchmark::State& state) {
    constexpr int scoreColumn = 6;
    Stage stage;
    stage.Load("AdminScene");
    stage.LongestFrame(60); // until the console has faded in
    AdminUIView& view = *stage.Find<AdminUIView>();
    TableView& table = *view.topSessionsTableView->table;
    // Made before the measured action, so that writing 1000 thumbnails does not count as opening
    // the table.
    const SessionRows rows = MakeSessions(1000);

    state.counters["longest frame of opening in ms"] = stage.LongestFrame(40, [&] {
        view.model().topSessionsTableSource = rows;
        view.SetActiveTableView(view.topSessionsTableView, false);
        view.topSessionsTableView->UpdateContent();
    });
    state.counters["of sorting"] = stage.LongestFrame(40, [&] { table.SortBy(scoreColumn, false); });
    state.counters["of scrolling"] = stage.LongestFrameOfScrolling(*table.list, 240);
    // Counts the cells that exist after scrolling, to be compared with the 1000 rows.
    state.counters["thumbnails"] = double(table.object().FindAllInChildren<SessionThumbnailCell>().size());
    for (auto _ : state)
        stage.world.Step(frameSeconds);
}
BENCHMARK(FramesOfATableOfSessions)->Unit(benchmark::kMillisecond)->Iterations(100);

// Of an empty scene, without the overlay (0) and with it (1). Frames vary, so its text changes as in a game.
static void FramesOfTheProfilingOverlay(benchmark::State& state) {
    Stage stage;
    Utils::build().isProduction = false;
    RegisterAllScenes(stage.world.scenes);
    if (state.range(0))
        Forget(stage.Find<InGameProfileDevUI>()->OpenDevUI());
    stage.LongestFrame(20);
    // Gives frames of between 15 and 18.3 ms.
    for (auto _ : state)
        stage.world.Step(frameSeconds * stage.world.random.Between(0.9f, 1.1f));
}
BENCHMARK(FramesOfTheProfilingOverlay)->Unit(benchmark::kMicrosecond)->Arg(0)->Arg(1)->Iterations(600);
