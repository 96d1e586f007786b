// `filmmaker FOLDER`: records all films. They are made as fast as the machine can, so time is that of the
// frames.

#include "gameframework/videos/Film.h"
#include "app/films/FilmScenes.h"
#include "engine/core/DataFolder.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/video/CameraRecorder.h"
#include "engine/video/SoundRecorder.h"
#include "engine/video/VideoWriter.h"

#include <cstdio>
#include <thread>

// Serves both as the rate of the file and, inverted, as the step of the world, so a film keeps its
// speed however long a frame takes to draw.
static constexpr float frameRate = 30;

// Gives background work time to finish while the film stands still: the world steps by 0 seconds,
// and the sleep spares the processor.
static void Wait(World& world) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    world.Step(0);
}

static void Record(const std::string& name, const std::filesystem::path& file) {
    World world(ClockSource::Frames);
    RegisterFilmScenes(world.scenes);
    const Task<Ref<SceneObject>> loading = world.scenes.Load(name, LoadMode::Single);
    while (loading.IsRunning())
        Wait(world);
    SceneObject& scene = *loading.result();

    // The loop below does not keep to real time and can outrun the writer, which is therefore told
    // to wait when busy.
    const auto writer = std::make_shared<VideoWriter>(
        file, VideoFormat {.size = {1280, 720}, .frameRate = frameRate, .whenBusy = WhenBusy::Wait});
    const RecordingClock clock;
    // Pictures and sound share one writer and one clock, and both recorders exist before the first
    // step, so nothing of the start is lost.
    const CameraRecorder pictures(writer, clock, {scene.FindInChildren<Camera>()});
    const SoundRecorder sound(writer, clock);
    const Ref<Film> film = scene.FindInChildren<Film>();
    while (!film->HasEnded())
        world.Step(1 / frameRate);

    const Task<std::filesystem::path> finishing = writer->Finish();
    while (finishing.IsRunning())
        Wait(world);
    finishing.result(); // throws if it failed
}

int main(int count, char** words) try {
    Screen::Current().Open({.size = {1280, 720}, .mode = ScreenMode::Offscreen});
    if (count != 2)
        throw std::runtime_error("Usage: filmmaker FOLDER");
    // Each film gets a World of its own. An error ends the program, and the films after it are not
    // recorded.
    for (const std::string name : filmNames)
        Record(name, std::filesystem::path(words[1]) / (name + ".mp4"));
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
