// `videomaker NAME FILE` records one video; `videomaker` lists them all, each with the folder of its game.
// Videos are made as fast as the machine can, so time is that of the frames.

#include "app/AllScenes.h"
#include "engine/core/DataFolder.h"
#include "engine/core/Threads.h"
#include "engine/core/World.h"
#include "engine/render/Screen.h"
#include "engine/video/SoundRecorder.h"
#include "engine/video/VideoPicture.h"
#include "engine/video/VideoWriter.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/videos/ScriptedVideo.h"
#include "pose/networks/MlProcessorUtils.h"

#include <fmt/format.h>

#include <cstdio>
#include <thread>

static constexpr float frameRate = 30;
static constexpr glm::ivec2 pictureSize(1280, 720);

static void Wait(World& world) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    world.Step(0);
}

// Each frame waits for its pose, so a video is the same on any machine.
static void Record(const std::string& name, const std::filesystem::path& file) {
    World world(ClockSource::Frames);
    world.random.Seed(1);
    SetDataFolder(std::filesystem::absolute(file).replace_extension("data"));
    GameDataStore::instance().enableSceneRecorder = false;
    MlProcessorUtils::settings().networkThreads = 1; // several videos are recorded side by side
    RegisterAllScenes(world.scenes);
    const Task<Ref<SceneObject>> loading = world.scenes.Load(name, LoadMode::Single);
    while (loading.IsRunning())
        Wait(world);
    const Ref<ScriptedVideo> video = loading.result()->FindInChildren<ScriptedVideo>();
    while (video && !video->isRecorded) {
        world.Step(1 / frameRate);
        WaitForWorkers();
    }

    const auto writer = std::make_shared<VideoWriter>(
        file, VideoFormat {.size = pictureSize, .frameRate = frameRate, .whenBusy = WhenBusy::Wait});
    const RecordingClock clock;
    const SoundRecorder sound(writer, clock);
    while (video && !video->HasEnded()) {
        world.Step(1 / frameRate);
        writer->AddPicture(
            std::make_shared<VideoPicture>(Screen::Current().Screenshot()), clock.nanoseconds());
        WaitForWorkers();
    }
    if (!video)
        throw std::runtime_error("The scene " + name + " has no video, or was left before its end");

    const Task<std::filesystem::path> finishing = writer->Finish();
    while (finishing.IsRunning())
        Wait(world);
    finishing.result(); // throws if it failed
}

static void List() {
    const World world(ClockSource::Frames);
    const GameCatalogue games = AllGames();
    for (const GameCatalogue::Video& video : games.videos())
        fmt::print("{} {}\n", video.scene.name, video.Folder().string());
}

int main(int count, char** words) try {
    if (count == 1) {
        List();
        return 0;
    }
    if (count != 3)
        throw std::runtime_error("Usage: videomaker [NAME FILE]");
    Screen::Current().Open({.size = pictureSize, .mode = ScreenMode::Offscreen});
    Record(words[1], words[2]);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
