/*
 * Starts the program from its options, prepares what the world needs, loads the chosen scene and
 * steps the world until it may end. The order of the set-up matters: the data folder and build
 * settings come first, the lock and the log depend on the folder, and the device's server address
 * depends on the chosen backend. An exception on the way is printed and gives the exit code 1.
 */
#include "app/AllScenes.h"
#include "app/BuildSettings.h"
#include "app/DataFolderLock.h"
#include "app/Options.h"
#include "backend/OwnBackend.h"
#include "engine/audio/AudioMixer.h"
#include "engine/camera/Cameras.h"
#include "engine/core/DataFolder.h"
#include "engine/core/FrameRate.h"
#include "engine/core/LogFile.h"
#include "engine/core/SteadySeconds.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/input/Keys.h"
#include "engine/render/FramePacing.h"
#include "engine/render/Screen.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/configuration/Utils.h"
#include "foundation/services/DeepLinkService.h"
#include "games/pong/network/rooms/RoomService.h"

#include <sys/stat.h>

#include <cstdio>
#include <thread>

// In seconds. If the machine stalls for two seconds, the world still advances by 0.1 only.
constexpr double longestFrame = 0.1; // after a hiccup the game goes on where it was

// The window may have come to another display.
static double SecondsPerPicture() {
    Screen& screen = Screen::Current();
    const float refreshRate = screen.refreshRate();
    const int refreshes = RefreshesPerPicture(refreshRate, FrameRate::Current().target);
    screen.SetRefreshesPerPicture(refreshes);
    // With two refreshes per picture at 120 Hz this is 2 / 120, about 0.0167 seconds.
    return refreshes / double(refreshRate);
}

static void Run(World& world, const Options& options) {
    const double start = SteadySeconds();
    double lastFrame = start;
    FramePacer pacer;
    while (!world.application.MayEnd()) {
        const double now = SteadySeconds();
        // Quit does not leave the loop: the step below still runs, and MayEnd decides when it is
        // over.
        if (options.seconds && now - start >= *options.seconds)
            world.application.Quit();
        world.Step(float(std::min(now - lastFrame, longestFrame)));
        lastFrame = now;
        if (WentDown(Key::F11))
            Screen::Current().SetFullScreen(!Screen::Current().IsFullScreen());
        // Taken after the step, so that the work on this frame shortens the wait. The time per
        // picture is asked anew in each frame, as display and target may change. If the pacer's
        // moment has passed, sleep_for returns at once.
        const double end = SteadySeconds();
        const double wait = pacer.NextFrame(end, SecondsPerPicture()) - end;
        std::this_thread::sleep_for(std::chrono::duration<double>(wait));
    }
}

// An empty address stands for our own backend.
static void UseServer(GlobalConfig& config, const std::string& address, const OwnBackend* own) {
    config.name = address;
    config.isOwn = address.empty();
    const std::string server = config.isOwn ? own->address() : address;
    config.parseGraphQLEndpoint = server + "/graphql";
    config.parseEndpoint = server + "/parse";
}

// A backend of our own runs until the end, if no other is wanted.
static std::unique_ptr<OwnBackend> ChooseBackend(const Options& options) {
    std::unique_ptr<OwnBackend> own;
    if (options.backend.empty())
        own = std::make_unique<OwnBackend>(DataFolder() / "backend");
    // Staging follows the main choice unless it has its own. It is thus empty only if
    // options.backend is empty too, and then own exists, as UseServer needs.
    const std::string& staging = options.stagingBackend.empty() ? options.backend : options.stagingBackend;
    UseServer(GlobalConfig::production(), options.backend, own.get());
    UseServer(GlobalConfig::staging(), staging, own.get());
    return own;
}

static void ChooseRooms(const Options& options) {
    VidirIror::RoomService& rooms = VidirIror::RoomService::Current();
    rooms.otherAddress = options.rooms;
    rooms.ownPort = VidirIror::RoomService::usualPort;
    if (options.hostsRooms) {
        std::fputs(rooms.HostForOthers().c_str(), stdout);
        // Output to a pipe is buffered, so without this a waiting reader would not see the text
        // yet.
        std::fflush(stdout);
    }
}

// Recordings and scores are for their owner alone. Only a folder that the user has named keeps its rights.
static void OpenDataFolder(const std::string& chosen) {
    // Takes all rights from the group and others for what is created from here on, so it has to
    // come before the lock, the log and the backend's folder.
    umask(S_IRWXG | S_IRWXO);
    if (!chosen.empty())
        return SetDataFolder(chosen);
    std::error_code isNotOurs;
    // This overload reports through the error code instead of throwing, so a folder whose rights
    // cannot be changed does not stop the program.
    std::filesystem::permissions(DataFolder(), std::filesystem::perms::owner_all, isNotOurs);
}

static void ListDemos() {
    const World world;
    const GameCatalogue games = AllGames();
    for (const std::string& name : games.demoNames())
        std::puts(name.c_str());
}

int main(int count, char** words) try {
    const Options options = Options::Read(count, words);
    // Answered before the lock, the log and the screen are opened, so the list needs none of them.
    if (options.listsDemos) {
        ListDemos();
        return 0;
    }
    std::optional<DataFolderLock> lock; // these outlive the world, which logs and stores as it ends
    std::optional<LogFile> log;
    World world;
    OpenDataFolder(options.dataFolder);
    Utils::build().isAndroid = false;
    for (const std::string& setting : options.buildSettings)
        ChangeBuildSetting(setting);
    lock.emplace(DataFolder());
    // Follows the build settings, since isEditor decides how much is logged.
    log.emplace(DataFolder() / "log.txt", Utils::isEditor() ? LogLevel::Line : LogLevel::Warning);
    Screen::Current().Open({.mode = options.isOffscreen ? ScreenMode::Offscreen : ScreenMode::FullScreen});
    // Must be held here, or our own backend would end at once. Declared after world, it is
    // destroyed before it.
    const std::unique_ptr<OwnBackend> ownBackend = ChooseBackend(options);
    ChooseRooms(options);
    ThisDevice().serverAddress = GlobalConfig::instance().parseEndpoint;
    if (!options.camera.empty())
        world.services.Get<Cameras>().Choose(options.camera);
    if (!options.isOffscreen) // otherwise the frames bring the sound
        Mixer().OpenDevice();
    Screen::Current().Show(world);
    Input::Current().ReadWindow();
    if (!options.link.empty())
        DeepLinkService::instance().Open(options.link);
    RegisterAllScenes(world.scenes);
    // Makes sense only after the registration; a mistyped name ends with a readable message.
    if (!world.scenes.Has(options.scene))
        throw std::runtime_error("There is no scene " + options.scene);
    Forget(world.scenes.Load(options.scene, LoadMode::Single));

    Run(world, options);
    if (!options.screenshot.empty())
        Screen::Current().Screenshot().Save(options.screenshot);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
