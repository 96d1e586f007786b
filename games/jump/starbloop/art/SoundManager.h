#pragma once

#include "engine/audio/AudioClip.h"

#include <memory>

namespace FlappyJump {

// Plays the clips of the scene's GameAssets.
namespace SoundManager {

enum class Sound { BirdJump, Score, Lose, Go, FlyTogether };

std::shared_ptr<AudioClip> GetAudioClip(Sound sound); // none, and an error in the log, if the scene has none
void PlaySound(Sound sound);

} // namespace SoundManager

} // namespace FlappyJump
