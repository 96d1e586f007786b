#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/device/Permissions.h"

// Asks for what a game needs, when it needs it. A refused permission is asked for again the next time.
class PermissionsManager {
public:
    enum class PermissionState { Granted, Denied, Unknown };
    using State = ReactiveProperty<PermissionState>;

    static PermissionsManager& instance();

    State cameraPermission {PermissionState::Unknown};
    State microphonePermission {PermissionState::Unknown};
    State externalStoragePermission {PermissionState::Unknown};

    // Whether it is granted in the end.
    Task<bool> RequestCameraPermissionIfNeeded();
    Task<bool> RequestMicrophonePermissionIfNeeded();

    Task<PermissionState> ResolveCameraPermission();
    Task<PermissionState> ResolveMicrophonePermission();
    Task<PermissionState> ResolveExternalStoragePermission();

    operator const CancellationToken&() const { return lifetime_; }

private:
    Task<PermissionState> Resolve(Permission permission, State* state);

    Lifetime lifetime_;
};
