// `bench-games [SECONDS [SCENE...]]` plays every demo scene offscreen in real time, and prints how fast each
// was. `bench-games play [poses=15] [distance=2.4] [height=1.2] [skill=beginner] [seconds=60] [rounds=5]
// [SCENE...]` prints what was reached there by players of that height and skill, at that distance, with so
// many poses a second: the mean of so many rounds, in each of which chance decides otherwise, and their
// extremes.

#include "app/AllScenes.h"
#include "bench/games/Round.h"
#include "engine/core/DataFolder.h"
#include "engine/core/Log.h"
#include "engine/core/SteadySeconds.h"
#include "engine/core/World.h"
#include "engine/render/Screen.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <numeric>

namespace {

// Measured first in each speed run; the ratios in the table are to its figures.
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
    // The first number in a thread's schedstat is the time it has spent on a processor, in
    // nanoseconds. It counts from the thread's start, so callers take the difference of two
    // readings. Without threads of that name the sum is 0.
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

// The second number of statm is the resident memory in pages. Shifting bytes by 20 gives
// megabytes: 25,600 pages of 4,096 bytes make 100.
long ResidentMegabytes() {
    long pages = 0, residentPages = 0;
    std::ifstream("/proc/self/statm") >> pages >> residentPages;
    return residentPages * sysconf(_SC_PAGESIZE) >> 20;
}

// One scene in a world of its own. The constructor loads it and plays it until it has settled;
// Play then measures it for as long as asked. The screen has to be open before, as MeasureSpeed
// sees to.
class Trial {
public:
    Trial(const std::string& scene, const std::filesystem::path& dataFolder) {
        SetDataFolder(dataFolder);
        world_.random.Seed(1);
        // Subscribed before any scene is loaded, so as to come before those in the scene that
        // draw. Together with drawingEnd_ it brackets the drawing within a step.
        world_.drawing.Subscribe(world_.lifetime(), [this] { drawingStart_ = ThreadMilliseconds(); });
        Screen::Current().Show(world_);
        RegisterAllScenes(world_.scenes);
        // Has to stand before the loading, or the first scene's poses would not be counted.
        world_.scenes.activeSceneChanged.Subscribe(
            world_.lifetime(), [this](const Ref<SceneObject>& newScene) { CountPosesIn(*newScene); });
        Forget(world_.scenes.Load(scene, LoadMode::Single));
        // The figures are dropped: this only lets the time pass in which loading would spoil them.
        Play(secondsToSettle);
    }

    // Needs more than zero seconds. The first pass then takes place in any case, as now equals
    // start, and there is at least one frame to divide by.
    Figures Play(double seconds) {
        Figures figures;
        int frames = 0;
        // Poses from the time of settling, or from an earlier call, must not count.
        poses_ = 0;
        const double drawingBefore = SoftwareDrawingMilliseconds();
        const double start = SteadySeconds();
        for (double last = start, now = start; now < start + seconds; now = SteadySeconds()) {
            const Lifetime frame;
            // Subscribed anew in each frame, at the laying out that precedes the drawing, and so
            // behind those that subscribed earlier. Both subscriptions end with the frame's
            // Lifetime; otherwise they would pile up.
            world_.layingOut.Subscribe(frame, [&] { // so as to come after all who draw, recorders among them
                world_.drawing.Subscribe(frame, [this] { drawingEnd_ = ThreadMilliseconds(); });
            });
            const double frameStart = ThreadMilliseconds();
            world_.Step(float(std::min(now - last, 0.1)));
            // A step of 20 ms with 12 ms of drawing in it counts as 8. All four readings come from
            // the same thread's clock.
            const double milliseconds = ThreadMilliseconds() - frameStart - (drawingEnd_ - drawingStart_);
            figures.averageMilliseconds += milliseconds;
            figures.longestMilliseconds = std::max(figures.longestMilliseconds, milliseconds);
            ++frames;
            last = now;
            // If the frame took longer than a sixtieth of a second, the duration is negative and
            // the thread doesn't sleep.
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
        // Replacing the Lifetime ends the subscription to the former scene's detection, so that no
        // pose is counted for a scene that has been left.
        counting_ = Lifetime();
        if (const auto detection = scene.FindInChildren<CvDetectionManager>(Search::InactiveToo))
            detection->capturePoseDetection.Subscribe(counting_, [this](const PoseDetection&) { ++poses_; });
    }

    double drawingStart_ = 0;
    double drawingEnd_ = 0;
    int poses_ = 0;
    Lifetime counting_;
    // Declared last and so destroyed first, while the numbers and the Lifetime that its
    // subscribers use still exist.
    World world_;
};

std::vector<std::string> AllDemos() {
    const World world;
    return AllGames().demoNames();
}

const std::map<std::string, DemoSkill> skills {
    {"beginner", DemoSkill::Beginner()}, {"usual", {}}, {"good", DemoSkill::Good()}};

// Words with an equals sign are options, all others are scenes. The options are read to the end
// before the first round, so they hold for all scenes wherever they stand. An unknown skill or
// option, or a value that is no number, ends in an exception.
void MeasureResults(const std::vector<std::string>& words, const std::filesystem::path& data) {
    Round round;
    int roundCount = 1;
    std::vector<std::string> scenes;
    for (const std::string& word : words) {
        const std::size_t equals = word.find('=');
        const std::string name = word.substr(0, equals);
        if (equals == std::string::npos) {
            scenes.push_back(word);
            continue;
        }
        if (name == "skill") {
            round.skill = skills.at(word.substr(equals + 1));
            continue;
        }
        const double value = std::stod(word.substr(equals + 1));
        if (name == "poses")
            round.posesPerSecond = value;
        else if (name == "distance")
            round.players.distance = float(value);
        else if (name == "height")
            round.players.height = float(value);
        else if (name == "seconds")
            round.mostSeconds = value;
        else if (name == "rounds")
            roundCount = int(value);
        else
            throw std::invalid_argument("There is no option " + name);
    }
    fmt::print("| Scene | Points | Lowest | Highest | Seconds |\n|---|---|---|---|---|\n");
    for (const std::string& scene : scenes.empty() ? AllDemos() : scenes) {
        round.demo = scene;
        std::vector<double> points;
        double seconds = 0;
        for (int i = 0; i < roundCount; ++i) {
            // Seeds run from 1 in each scene, so a repeated call with the same options plays the
            // same rounds, and more rounds only add to them.
            round.seed = std::uint64_t(i) + 1;
            const Round::Result result = round.Play(data / scene);
            points.push_back(result.points);
            // Each round adds its share of the mean: rounds of 60 and 30 seconds give 30 + 15 =
            // 45.
            seconds += result.seconds / roundCount;
        }
        // Needs at least one round, as there is no lowest of nothing.
        const auto [lowest, highest] = std::ranges::minmax(points);
        const double mean = std::accumulate(points.begin(), points.end(), 0.0) / roundCount;
        fmt::print("| {} | {:.0f} | {:.0f} | {:.0f} | {:.0f} |\n", scene, mean, lowest, highest, seconds);
        // Shows the row at once even when the output goes to a file or a pipe, as a scene can take
        // minutes.
        std::fflush(stdout);
    }
}

void MeasureSpeed(const std::vector<std::string>& words, const std::filesystem::path& data) {
    const double seconds = words.empty() ? 10 : std::stod(words[0]);
    std::vector<std::string> scenes =
        words.size() > 1 ? std::vector(words.begin() + 1, words.end()) : AllDemos();
    // Taken out wherever it was named and put in front, so that it is played exactly once and its
    // figures are there before another row divides by them. Its own ratios are 1.00.
    std::erase(scenes, referenceScene);
    scenes.insert(scenes.begin(), referenceScene);

    Screen::Current().Open({.size = {1280, 720}, .mode = ScreenMode::Offscreen});
    fmt::print("| Scene | Frames a second (ratio) | Poses a second (ratio) | Main thread, ms | Longest, ms | "
               "Drawing, ms | MB |\n");
    fmt::print("|---|---|---|---|---|---|---|\n");
    Figures reference;
    for (const std::string& scene : scenes) {
        // The Trial is a temporary: its world is gone at the end of this statement, before the
        // next scene's is made.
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
}

} // namespace

// The process number in the folder's name keeps runs at the same time apart, and within it each
// scene has a folder of its own.
int main(int count, char** words) {
    const std::filesystem::path data =
        std::filesystem::temp_directory_path() / fmt::format("zumalo-bench-{}", getpid());
    // Errors go to stderr and the rest of the log is dropped, so that stdout holds the table
    // alone.
    ReplaceLogSink([](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error)
            fmt::print(stderr, "{}\n", text);
    });
    const std::vector<std::string> arguments(words + 1, words + count);
    if (!arguments.empty() && arguments.front() == "play")
        MeasureResults({arguments.begin() + 1, arguments.end()}, data);
    else
        MeasureSpeed(arguments, data);
    std::filesystem::remove_all(data);
}
