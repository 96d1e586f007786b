#pragma once

#include <memory>

class AudioClip;

namespace TeamFlow {

// How two players hit numbers in order, on all levels. Times are in seconds.
struct TwoPlayerOrderedReactionGameConfig {
    enum class GameMode {
        Default = 1, // against the clock, round after round
        Survival,    // with hearts; places are refilled as they become free
    };

    GameMode gameMode = GameMode::Default;
    int gameDuration = 60;
    float badHitAdditionalDelay = 0.5f; // before rounds, as long as the level is what a wrong touch made it
    float targetRadius = 0.16f;
    int maxRoundsToSkip = 10; // how often a round may wait a frame for a body to leave a place

    float invincibleTimeAfterBadHit = 1;
    int survivalLevelLastId = 0; // the highest number that is ever placed
    // How long a place stays closed afterwards
    float survivalGoodHitCooldown = 1;
    float survivalBadHitCooldown = 1;
    float survivalExpiryCooldown = 0;

    std::shared_ptr<AudioClip> hitTargetAdjustableSfx; // one note, which is played higher for each number
    std::shared_ptr<AudioClip> bonusTargetSfx;
    bool useBonusTargetSfx = false; // else the notes go on
    std::shared_ptr<AudioClip> negativeSfx;
    std::shared_ptr<AudioClip> levelUpSfx;
    std::shared_ptr<AudioClip> levelDownSfx;
    std::shared_ptr<AudioClip> backgroundAudio;
    std::shared_ptr<AudioClip> endGameSfx;

    float otherTargetRadiusMul = 1;    // of the collider of a number whose turn hasn't come
    bool bonusTargetsWait = false;     // else touching one before the numbers are done is wrong
    bool darkensBonusTargets = false;  // until the numbers are done
    bool keepsForgivenTargets = false; // else a number that was touched too early, and forgiven, is lost

    // For trying it out
    bool onePlayerMode = false; // anybody may hit any number
    bool disableBadHit = false;
};

} // namespace TeamFlow
