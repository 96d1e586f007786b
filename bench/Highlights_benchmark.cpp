/*
 * Times the main thread while a history view goes from one highlight session to 500, and then
 * while it stays open. The sessions are made up beforehand, with thumbnails on disk, so that only
 * showing them is measured. One session is shown first as a warm-up. The opening is followed over
 * 100 frames to find the longest, and the benchmark's own loop times the frames after that.
 */
#include "backend/generated/GameSessionTileInfo.h"
#include "bench/ProcessorTime.h"
#include "engine/core/DataFolder.h"
#include "engine/core/World.h"
#include "engine/render/Image.h"
#include "engine/render/Screen.h"
#include "engine/testing/TestFolder.h"
#include "foundation/configuration/GlobalConfig.h"
#include "gameframework/views/history/SessionHistoryView.h"
#include "games/drills/reaction/Reaction.h"
#include "media/files/SessionFileManager.h"

#include <benchmark/benchmark.h>

#include <thread>

using namespace Reaction;

// To reach: the highlights of somebody who has played a lot open and scroll within frames of 16 ms. The
// screen is small: drawing it without a graphics card would take most of the time.

static std::vector<SessionHistoryViewModel::SessionRef> MakeSessions(const GameTile& tile, int count) {
    SessionFileManager::Initialize();
    std::vector<SessionHistoryViewModel::SessionRef> sessions;
    for (int i = 0; i < count; ++i) {
        IGameSessionTileInfo info;
        info.localId = "local_" + std::to_string(i);
        info.startAt = DateTime::FromUnixSeconds(i * 1000);
        info.score = i;
        sessions.push_back(
            std::make_shared<SessionHistoryViewModel::Session>(tile.primaryGame(), info, false));
        // The path is built from the local id, which is different for each session, so no two are
        // given the same id to file a picture under.
        Image({426, 240})
            .Save(SessionFileManager::GetLocalSessionVideoThumbnailPath(
                info.localId, SceneRecorder::Quality::p720, SessionFiles::Location::Temp));
    }
    return sessions;
}

static void FramesOfHighlights(benchmark::State& state) {
    const glm::ivec2 screenSize = Screen::Current().size();
    Screen::Current().SetSize({480, 270});
    const TestFolder folder;
    World world(ClockSource::Frames);
    SetDataFolder(folder.path());
    GlobalConfig::instance().parseGraphQLEndpoint = "http://127.0.0.1:9/graphql"; // nobody is there
    Screen::Current().Show(world);
    Template<GameTile> tile = ReactionTile();
    const auto sessions = MakeSessions(tile.prototype(), 500);
    SessionHistoryView& view = SessionHistoryView::StandardTemplate().Instantiate();
    view.SetModel(std::make_shared<SessionHistoryViewModel>(tile.prototype()));
    view.model()->highlightSessions.Set({sessions.front()}); // fonts and signs are there by now
    world.Step(0.016f);

    double longest = 0;
    for (int frame = 0; frame < 100; ++frame) { // in which the pictures come
        const double start = ThreadMilliseconds();
        // Setting the sessions is part of the first frame's time, as it would be when the view
        // opens.
        if (frame == 0)
            view.model()->highlightSessions.Set(sessions);
        world.Step(0.016f);
        longest = std::max(longest, ThreadMilliseconds() - start);
        // Comes after the measurement: other threads get time to work, and the main thread's count
        // is not touched.
        std::this_thread::sleep_for(std::chrono::milliseconds(16));
    }
    state.counters["longest frame of the opening in ms"] = longest;
    for (auto _ : state)
        world.Step(0.016f);
    // The screen outlives this function, so its size is put back for the benchmarks that run after
    // it.
    Screen::Current().SetSize(screenSize);
}
BENCHMARK(FramesOfHighlights)->Unit(benchmark::kMillisecond)->Iterations(100);
