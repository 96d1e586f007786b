#pragma once

#include "engine/async/Task.h"

#include <map>

enum class Permission { Camera, Microphone, Storage };

enum class PermissionAnswer { Granted, Denied, DeniedForGood };

// What the player lets the application use. A desktop asks nobody: all is granted but a camera that belongs
// to other accounts. Tests set the answers.
class Permissions {
public:
    Permissions();

    std::map<Permission, PermissionAnswer> answers;

    bool IsGranted(Permission permission) const {
        return answers.at(permission) == PermissionAnswer::Granted;
    }
    Task<PermissionAnswer> Request(Permission permission); // never answers in the same frame

    operator const CancellationToken&() const { return lifetime_; }

private:
    Lifetime lifetime_;
};
