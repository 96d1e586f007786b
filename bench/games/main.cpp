// `bench-games [SECONDS [SCENE...]]` plays every demo scene offscreen in real time, and prints a row for
// each.

#include "app/AllScenes.h"
#include "engine/core/DataFolder.h"
#include "engine/core/Log.h"
#include "engine/core/SteadySeconds.h"
#include "engine/core/World.h"
#include "engine/render/Screen.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

#include <unistd.h>

#include <fstream>

namespace {

constexpr const char* referenceScene = "ReactionDemo";
constexpr double secondsToSettle = 3; // in which the network is loaded
constexpr double frameSeconds = 1.0 / 60;

struct Figures {
    double framesPerSecond = 0;
    double posesPerSecond = 0;
    double averageMilliseconds = 0; // of the main thread's processor time in a frame, without drawing
    double longestMilliseconds = 0;
    double drawingMilliseconds = 0; // of all cores in a frame, where there is no graphics card
    long megabytes = 0;
};

double ThreadMilliseconds() {
    timespec time {};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// Of the threads on which the software renderer works.
double SoftwareDrawingMilliseconds() {
    double nanoseconds = 0;
    for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task")) {
        std::string name;
        double used = 0;
        std::getline(std::ifstream(thread.path() / "comm"), name);
        std::ifstream(thread.path() / "schedstat") >> used;
        nanoseconds += name.starts_with("llvmpipe") ? used : 0;
    }
    return nanoseconds / 1e6;
}

long ResidentMegabytes() {
    long pages = 0, residentPages = 0;
    std::ifstream("/proc/self/statm") >> pages >> residentPages;
    return residentPages * sysconf(_SC_PAGESIZE) >> 20;
}

class Trial {
public:
    Trial(const std::string& scene, const std::filesystem::path& dataFolder) {
        SetDataFolder(dataFolder);
        world_.random.Seed(1);
        world_.drawing.Subscribe(world_.lifetime(), [this] { drawingStart_ = ThreadMilliseconds(); });
        Screen::Current().Show(world_);
        RegisterAllScenes(world_.scenes);
        world_.scenes.activeSceneChanged.Subscribe(
            world_.lifetime(), [this](const Ref<SceneObject>& newScene) { CountPosesIn(*newScene); });
        Forget(world_.scenes.Load(scene, LoadMode::Single));
        Play(secondsToSettle);
    }

    Figures Play(double seconds) {
        Figures figures;
        int frames = 0;
        poses_ = 0;
        const double drawingBefore = SoftwareDrawingMilliseconds();
        const double start = SteadySeconds();
        for (double last = start, now = start; now < start + seconds; now = SteadySeconds()) {
            const Lifetime frame;
            world_.layingOut.Subscribe(frame, [&] { // so as to come after all who draw, recorders among them
                world_.drawing.Subscribe(frame, [this] { drawingEnd_ = ThreadMilliseconds(); });
            });
            const double frameStart = ThreadMilliseconds();
            world_.Step(float(std::min(now - last, 0.1)));
            const double milliseconds = ThreadMilliseconds() - frameStart - (drawingEnd_ - drawingStart_);
            figures.averageMilliseconds += milliseconds;
            figures.longestMilliseconds = std::max(figures.longestMilliseconds, milliseconds);
            ++frames;
            last = now;
            std::this_thread::sleep_for(std::chrono::duration<double>(now + frameSeconds - SteadySeconds()));
        }
        figures.averageMilliseconds /= frames;
        figures.drawingMilliseconds = (SoftwareDrawingMilliseconds() - drawingBefore) / frames;
        figures.framesPerSecond = frames / seconds;
        figures.posesPerSecond = poses_ / seconds;
        figures.megabytes = ResidentMegabytes();
        return figures;
    }

private:
    // Each minigame of a match has its own detection.
    void CountPosesIn(SceneObject& scene) {
        counting_ = Lifetime();
        if (const auto detection = scene.FindInChildren<CvDetectionManager>(Search::InactiveToo))
            detection->capturePoseDetection.Subscribe(counting_, [this](const PoseDetection&) { ++poses_; });
    }

    double drawingStart_ = 0;
    double drawingEnd_ = 0;
    int poses_ = 0;
    Lifetime counting_;
    World world_;
};

std::vector<std::string> AllDemos() {
    const World world;
    return AllGames().demoNames();
}

} // namespace

int main(int count, char** words) {
    const double seconds = count > 1 ? std::stod(words[1]) : 10;
    std::vector<std::string> scenes =
        count > 2 ? std::vector<std::string>(words + 2, words + count) : AllDemos();
    std::erase(scenes, referenceScene);
    scenes.insert(scenes.begin(), referenceScene);

    const std::filesystem::path data =
        std::filesystem::temp_directory_path() / fmt::format("zumalo-bench-{}", getpid());
    ReplaceLogSink([](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error)
            fmt::print(stderr, "{}\n", text);
    });
    Screen::Current().Open({.size = {1280, 720}, .mode = ScreenMode::Offscreen});
    fmt::print("| Scene | Frames a second (ratio) | Poses a second (ratio) | Main thread, ms | Longest, ms | "
               "Drawing, ms | MB |\n");
    fmt::print("|---|---|---|---|---|---|---|\n");
    Figures reference;
    for (const std::string& scene : scenes) {
        const Figures figures = Trial(scene, data / scene).Play(seconds);
        if (scene == referenceScene)
            reference = figures;
        fmt::print("| {} | {:.0f} ({:.2f}) | {:.0f} ({:.2f}) | {:.1f} | {:.0f} | {:.1f} | {} |\n", scene,
            figures.framesPerSecond, figures.framesPerSecond / reference.framesPerSecond,
            figures.posesPerSecond, figures.posesPerSecond / reference.posesPerSecond,
            figures.averageMilliseconds, figures.longestMilliseconds, figures.drawingMilliseconds,
            figures.megabytes);
        std::fflush(stdout);
    }
    std::filesystem::remove_all(data);
}
