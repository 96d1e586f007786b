#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/render/Picture.h"
#include "games/party/art/Effects.h"

#include <memory>
#include <vector>

namespace Bomblin::IceBreaker {

struct IceBreakerGameConfig {
    int iceBlockCount = 6; // of each player
    int iceHitPoints = 5;
    int numberOfPlayers = 2; // at most

    // A hit whose impulse is above these takes two hit points, or one.
    float highDamageThreshold = 5;
    float lowDamageThreshold = 0.1f;

    std::vector<PictureRef> iceSprites; // from whole to most cracked
    SprayOptions explosion;
    std::shared_ptr<AudioClip> scoreSfx;
    std::shared_ptr<AudioClip> destroySfx;
    std::shared_ptr<AudioClip> backgroundAudio;

    int DamageOf(float impulse) const {
        if (impulse > highDamageThreshold)
            return 2;
        return impulse > lowDamageThreshold ? 1 : 0;
    }
};

} // namespace Bomblin::IceBreaker
