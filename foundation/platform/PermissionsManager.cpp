/*
 * Asks the system for permissions and publishes the answers in one observable state for each
 * permission. The Request methods give a plain yes or no and skip the system if the state is
 * already Granted; the Resolve methods go through Resolve, which asks the user only if the system
 * has not granted the permission yet.
 */
#include "foundation/platform/PermissionsManager.h"

#include "engine/core/World.h"
#include "foundation/Logger.h"

PermissionsManager& PermissionsManager::instance() {
    return World::Current().services.Get<PermissionsManager>();
}

Task<bool> PermissionsManager::RequestCameraPermissionIfNeeded() {
    // The right side is awaited only if the left is false. An earlier Denied does not count as
    // final, so the system is asked again.
    co_return cameraPermission.value() == PermissionState::Granted
        || co_await ResolveCameraPermission() == PermissionState::Granted;
}

Task<bool> PermissionsManager::RequestMicrophonePermissionIfNeeded() {
    co_return microphonePermission.value() == PermissionState::Granted
        || co_await ResolveMicrophonePermission() == PermissionState::Granted;
}

auto PermissionsManager::ResolveCameraPermission() -> Task<PermissionState> {
    Logger::Log("ResolveCameraPermission");
    // Resolve writes through this pointer after a wait, so the manager has to outlive the task.
    return Resolve(Permission::Camera, &cameraPermission);
}

auto PermissionsManager::ResolveMicrophonePermission() -> Task<PermissionState> {
    Logger::Log("ResolveMicrophonePermission");
    return Resolve(Permission::Microphone, &microphonePermission);
}

auto PermissionsManager::ResolveExternalStoragePermission() -> Task<PermissionState> {
    Logger::Log("ResolveExternalStoragePermission");
    return Resolve(Permission::Storage, &externalStoragePermission);
}

static std::string SystemName(Permission permission) {
    switch (permission) {
    case Permission::Camera:
        return "android.permission.CAMERA";
    case Permission::Microphone:
        return "android.permission.RECORD_AUDIO";
    case Permission::Storage:
        return "android.permission.WRITE_EXTERNAL_STORAGE";
    }
    // Reached only by a value outside the enum, as the switch returns for each of its names.
    return {};
}

static std::string Describe(PermissionAnswer answer) {
    switch (answer) {
    case PermissionAnswer::Granted:
        return " PermissionCallbacks_PermissionGranted";
    case PermissionAnswer::Denied:
        return " PermissionCallbacks_PermissionDenied";
    case PermissionAnswer::DeniedForGood:
        return " PermissionDeniedAndDontAskAgain";
    }
    return {};
}

auto PermissionsManager::Resolve(Permission permission, State* state) -> Task<PermissionState> {
    Permissions& permissions = World::Current().services.Get<Permissions>();
    // Goes by the system and not by the stored state, which may lag behind it.
    if (permissions.IsGranted(permission)) {
        Logger::Log("UserAuthorizedPermission");
        state->Set(PermissionState::Granted);
        co_return state->value();
    }
    Logger::Log("RequestUserPermission");
    const PermissionAnswer answer = co_await permissions.Request(permission);
    Logger::Log(SystemName(permission) + Describe(answer));
    // Both kinds of denial become Denied; only the log line above tells them apart. The state is
    // set before the task ends, so whoever awaits it finds the two in agreement.
    state->Set(answer == PermissionAnswer::Granted ? PermissionState::Granted : PermissionState::Denied);
    co_return state->value();
}
