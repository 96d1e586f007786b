#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/motion/Curve.h"

#include <memory>
#include <string>
#include <vector>

namespace Bomblin::DedoVuva {

struct Junk {
    std::string figure;
    float mass = 1; // all kinds get the same impulse, so heavy ones fly lower
};

// Times are seconds.
struct DuckTheGooseGameConfig {
    int gameDuration = 45;
    int numberOfPlayers = 2; // at most
    int startingLives = 5;
    float nestDestructionDuration = 3; // from the last life to the end

    Curve spawnRateCurve; // the time to the next raccoon, by the share of the game that is over
    std::vector<Junk> junk;
    float initialVelocityMagnitude = 2;      // the impulse of a throw
    float initialVelocityRandomRange = 0.5f; // more or less
    float initialTorque = 0.1f;

    std::shared_ptr<AudioClip> nestHitSound;
    std::shared_ptr<AudioClip> nestDestroyedSound;
};

} // namespace Bomblin::DedoVuva
