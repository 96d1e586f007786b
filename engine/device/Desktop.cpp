#include "engine/device/Desktop.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"

#include <SDL_video.h>
#include <fmt/format.h>
#include <spawn.h>
#include <sys/wait.h>

// The address is one argument of a program, and never part of a command that a shell reads.
static void StartBrowser(const std::string& address) {
    const char* const command[] = {"setsid", "--fork", "xdg-open", address.c_str(), nullptr};
    pid_t process = 0;
    const int error =
        posix_spawnp(&process, command[0], nullptr, nullptr, const_cast<char**>(command), environ);
    int status = error;
    if (error == 0)
        waitpid(process, &status, 0); // it ends as soon as the other one has started
    if (status != 0)
        Log(LogLevel::Error, "The browser cannot be started");
}

Desktop::Desktop() : browser([](const std::string&) {}) {
    if (Now().source() == ClockSource::System)
        browser = StartBrowser;
}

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
