#pragma once

#include <string>
#include <vector>

// Switches that the developers can set for all installations, or a share of them.
struct RemoteConfig {
    std::vector<std::string> bugfenderWhitelistUserIds;
    std::vector<std::string> bugfenderWhitelistDeviceModels;
    float bugfenderSampleRate = 0.1f;
    bool enableSetupRecording = false;
    bool canAccessJambooParty = false;
};
