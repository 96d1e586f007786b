#pragma once

#include <any>
#include <glm/vec2.hpp>
#include <map>
#include <string>

// What outlives a scene, but not the process. The developers' tools list the switches by name.
struct GameDataStore {
    // Variants of whack-a-mole
    bool enableMoleIceFistLeft = false;
    bool enableMoleIceFistRight = false;
    bool enableMoleArmor2HP = false;
    bool enableMoleTheme = false;

    bool isHomeUISceneInitialized = false;     // its first start is complete
    glm::vec2 homeUISceneAnchoredPosition {0}; // of its tiles, when a game was opened

    // What was said once is not said again.
    bool showedOfflineWarningPrompt = false;
    bool showedDeviceIncompatibleWarningPrompt = false;
    bool showedDeviceIncompatibleBlockingPrompt = false;

    std::map<std::string, std::any> gameRestartData; // from a game's scene to its next load

    // For the developers
    bool enableSceneRecorder = true;
    bool enableThumbnailCapturer = true;
    bool enableVideoFrame = true;
    bool enableCvDetection = true;

    static GameDataStore& instance();
};
