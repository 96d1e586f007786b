/*
 * Finds a clip by its enumerator in the scene's asset list, where the first match wins, and plays
 * it. A missing clip is logged and then skipped, so the match goes on without that sound.
 */
#include "games/jump/starbloop/art/SoundManager.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Names.h"
#include "games/jump/starbloop/art/GameAssets.h"

#include <string>

namespace FlappyJump {

std::shared_ptr<AudioClip> SoundManager::GetAudioClip(Sound sound) {
    for (const GameAssets::SoundAudioClip& entry : GameAssets::GetInstance().soundAudioClipArray)
        if (entry.sound == sound)
            return entry.audioClip;
    Log(LogLevel::Error, "Sound " + std::string(NameOf(sound)) + " not found!");
    return nullptr;
}

void SoundManager::PlaySound(Sound sound) {
    // The leading colons choose the global function, which takes a clip.
    if (const std::shared_ptr<AudioClip> clip = GetAudioClip(sound))
        ::PlaySound(clip);
}

} // namespace FlappyJump
