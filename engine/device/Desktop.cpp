#include "engine/device/Desktop.h"

#include "engine/core/DataFolder.h"
#include "engine/core/Environment.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/device/SystemFiles.h"

#include <SDL_video.h>
#include <cstdio>
#include <filesystem>
#include <fmt/format.h>
#include <memory>
#include <spawn.h>
#include <sstream>
#include <sys/wait.h>

static bool IsInstalled(const std::filesystem::path& program) {
    std::istringstream folders(getenv("PATH") ? getenv("PATH") : "");
    for (std::string folder; std::getline(folders, folder, ':');)
        if (std::filesystem::exists(folder / program))
            return true;
    return false;
}

// An argument is never part of a command that a shell reads. False if there is no such program.
static bool Start(const char* program, const char* argument = nullptr) {
    if (!IsInstalled(program))
        return false;
    const char* const command[] = {"setsid", "--fork", program, argument, nullptr};
    pid_t process = 0;
    const int error = posix_spawnp(
        &process, command[0], nullptr, nullptr, const_cast<char**>(command), EnvironmentForOthers());
    int status = error;
    if (error == 0)
        waitpid(process, &status, 0); // it ends as soon as the other one has started
    return status == 0;
}

static void StartBrowser(const std::string& address) {
    if (!Start("xdg-open", address.c_str()))
        Log(LogLevel::Error, "The browser cannot be started");
}

static void StartSettings() {
    for (const char* program : {"gnome-control-center", "systemsettings", "cinnamon-settings",
             "xfce4-settings-manager", "mate-control-center", "lxqt-config"})
        if (Start(program))
            return;
    Log(LogLevel::Error, "This desktop has no settings that can be opened");
}

// xdg-open says whether it found one, but may run for as long as the folder is shown.
static bool HasFileManager() {
    const std::unique_ptr<FILE, int (*)(FILE*)> answer(
        popen("xdg-mime query default inode/directory", "r"), pclose);
    return answer && std::fgetc(answer.get()) != EOF;
}

static bool StartFileManager(const std::filesystem::path& folder) {
    return HasFileManager() && Start("xdg-open", folder.c_str());
}

// The desktop names these folders in the user's language, and the user may have moved them.
static std::filesystem::path UserFolder(const char* entry, const char* usualName) {
    const std::filesystem::path home = getenv("HOME") ? getenv("HOME") : ".";
    const char* const settings = getenv("XDG_CONFIG_HOME");
    const std::string folder =
        ReadEntry((settings ? std::filesystem::path(settings) : home / ".config") / "user-dirs.dirs", entry);
    static constexpr std::string_view belowHome = "$HOME/";
    if (folder.starts_with(belowHome))
        return home / folder.substr(belowHome.size());
    return folder.empty() ? home / usualName : std::filesystem::path(folder);
}

Desktop::Desktop()
    : browser([](const std::string&) {}),
      settings([] {}),
      fileManager([](const std::filesystem::path&) { return false; }),
      videosFolder(DataFolder() / "Videos"),
      picturesFolder(DataFolder() / "Pictures") {
    if (Now().source() == ClockSource::Frames)
        return;
    browser = StartBrowser;
    settings = StartSettings;
    fileManager = StartFileManager;
    videosFolder = UserFolder("XDG_VIDEOS_DIR", "Videos");
    picturesFolder = UserFolder("XDG_PICTURES_DIR", "Pictures");
}

void Desktop::OpenSettings() { settings(); }

void Desktop::OpenAddress(const std::string& address) {
    for (const char* allowed : {"https://", "http://", "mailto:"})
        if (address.starts_with(allowed))
            return browser(address);
    Log(LogLevel::Error, fmt::format("\"{}\" is no web or mail address", address));
}

void Desktop::SetSleepTimeout(int seconds) {
    sleepTimeout_ = seconds;
    if (seconds == never)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}
