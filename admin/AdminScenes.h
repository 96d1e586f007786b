#pragma once

#include <string>

class Scenes;

// Settings of the build (`--set NAME=VALUE`).
struct AdminSettings {
    // The SHA-256 digest of a password, in hexadecimal. With one, the console lies under a cover that asks
    // for it.
    std::string adminPasswordDigest;

    static AdminSettings& Current();
};

// "AdminScene", the console; "ParseDevScene", which the home scene opens; and "DebugWidgetsScene".
void RegisterAdminScenes(Scenes& scenes);

// Outside production: what opens the profiling overlay over every scene.
void AddProfilingOverlay(Scenes& scenes);
