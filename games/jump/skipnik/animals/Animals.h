#pragma once

#include "games/jump/skipnik/JumpRopeGameConfig.h"
#include "games/jump/skipnik/animals/JumpRopeCharacter.h"

#include <optional>
#include <string>

namespace JumpRope {

// What is written down of an animal.
struct JumpRopeCharacterSpec {
    std::string id;
    std::optional<int> unlockCount; // none: a mod unlocks it
    std::string voiceClip;
    float voicePitch = 1;
    EnvironmentEffect effect = EnvironmentEffect::Dust;
};

// The twelve animals. Their templates are 2 units high, and face the camera.
ConfigRef MakeGameConfig();

} // namespace JumpRope
