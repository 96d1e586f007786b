#include "engine/device/Permissions.h"

#include "engine/async/Waits.h"
#include "engine/device/SystemFiles.h"

#include <unistd.h>

// No camera at all is no refusal.
static bool IsCameraRefused() {
    bool isRefused = false;
    for (const std::filesystem::path& device : FilesIn("/dev"))
        if (device.filename().string().starts_with("video")) {
            if (access(device.c_str(), R_OK | W_OK) == 0)
                return false;
            isRefused = true;
        }
    return isRefused;
}

Permissions::Permissions()
    : answers {{Permission::Camera, PermissionAnswer::Granted},
        {Permission::Microphone, PermissionAnswer::Granted},
        {Permission::Storage, PermissionAnswer::Granted}} {
    if (Now().source() == ClockSource::System && IsCameraRefused())
        answers[Permission::Camera] = PermissionAnswer::Denied;
}

Task<PermissionAnswer> Permissions::Request(Permission permission) {
    co_await NextFrame();
    co_return answers.at(permission);
}
