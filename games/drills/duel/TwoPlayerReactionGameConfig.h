#pragma once

#include <memory>

class AudioClip;

namespace ReactionDuel {

// Times are in seconds.
struct TwoPlayerReactionGameConfig {
    int gameDuration = 60;
    float targetExpiryTime = 4; // what is left of it makes the score
    float roundDelay = 0.75f;
    int badHitPenalty = 5;
    float targetRadius = 0.175f;

    std::shared_ptr<AudioClip> hitSfx;
    std::shared_ptr<AudioClip> negativeSfx;
    std::shared_ptr<AudioClip> backgroundAudio;
    std::shared_ptr<AudioClip> endGameSfx;

    // For trying it out
    bool touchScreenHit = false; // any key skips a round
    bool onePlayerMode = false;  // anybody may hit any target
};

} // namespace ReactionDuel
