// `videomaker NAME FILE` records one video; `videomaker` lists them all, each with the folder of its game.
// Videos are made as fast as the machine can, so time is that of the frames.

#include "app/AllScenes.h"
#include "engine/core/DataFolder.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/video/CameraRecorder.h"
#include "engine/video/SoundRecorder.h"
#include "engine/video/VideoWriter.h"
#include "gameframework/videos/ScriptedVideo.h"

#include <cstdio>
#include <thread>

static constexpr float frameRate = 30;

static void Wait(World& world) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    world.Step(0);
}

static void Record(const std::string& name, const std::filesystem::path& file) {
    World world(ClockSource::Frames);
    RegisterAllScenes(world.scenes);
    const Task<Ref<SceneObject>> loading = world.scenes.Load(name, LoadMode::Single);
    while (loading.IsRunning())
        Wait(world);
    SceneObject& scene = *loading.result();

    const auto writer = std::make_shared<VideoWriter>(
        file, VideoFormat {.size = {1280, 720}, .frameRate = frameRate, .whenBusy = WhenBusy::Wait});
    const RecordingClock clock;
    const CameraRecorder pictures(writer, clock, {scene.FindInChildren<Camera>()});
    const SoundRecorder sound(writer, clock);
    const Ref<ScriptedVideo> video = scene.FindInChildren<ScriptedVideo>();
    while (!video->HasEnded())
        world.Step(1 / frameRate);

    const Task<std::filesystem::path> finishing = writer->Finish();
    while (finishing.IsRunning())
        Wait(world);
    finishing.result(); // throws if it failed
}

static void List() {
    const World world(ClockSource::Frames);
    const GameCatalogue games = AllGames();
    for (const GameCatalogue::Video& video : games.videos())
        fmt::print("{} {}\n", video.scene.name, video.folder.string());
}

int main(int count, char** words) try {
    if (count == 1) {
        List();
        return 0;
    }
    if (count != 3)
        throw std::runtime_error("Usage: videomaker [NAME FILE]");
    Screen::Current().Open({.size = {1280, 720}, .mode = ScreenMode::Offscreen});
    Record(words[1], words[2]);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
