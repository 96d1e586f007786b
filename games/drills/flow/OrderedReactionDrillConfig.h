#pragma once

#include "engine/scene/Template.h"

#include <memory>

class AudioClip;
class HitBurst;

namespace ReactionFlow {

// How numbers are hit in order by one player. Times are in seconds, levels count from 0.
struct OrderedReactionDrillConfig {
    bool allowMouseClick = false;
    int gameDuration = 60;

    int numRoundsPerLevel = 2; // cleared in a row
    int numLevels = 4;         // the highest one
    int minNumTargets = 2;
    int extraTargetPerLevel = 1;
    int maxNumOrderedTargets = 4; // any more are bonus targets
    int maxNumTargets = 6;        // there are no more spots

    float idleDurationBase = 1;          // between two rounds,
    float idleDurationReduction = 0.05f; // less for each level,
    float idleDurationClearedMul = 0.7f; // and after a cleared round
    float roundDurationBase = 4;
    float roundDurationDecay = 0.1f; // the share that each level takes off

    int normalTargetScoreBase = 1;
    int bonusTargetScoreBase = 2;
    int missPenaltyBase = 1;
    int levelBonusRatio = 1; // of the points of a level, which are paid again at its end
    int distanceBonusMul = 2;
    float preferredWidthInMeters = 3.5f; // that the camera sees where the player stands, for the bonus

    // The ring of spots, as shares of the picture from its upper left corner
    float targetCenterX1 = 0.22f; // of the middle row
    float targetCenterX2 = 0.36f; // of the upper and the lower one
    float targetCenterY1 = 0.11f;
    float targetCenterY2 = 0.72f;

    float targetRadius = 0.1575f;
    float expectedTargetRadiusMul = 1.75f; // the collider of the next number is generous,
    float otherTargetRadiusMul = 0.75f;    // and the others are hard to touch by mistake

    Template<HitBurst> burstTemplate; // which plays these sounds; may be missing
    std::shared_ptr<AudioClip> positiveSFXRef;
    std::shared_ptr<AudioClip> bonusSFXRef;
    std::shared_ptr<AudioClip> negativeSFXRef;
    std::shared_ptr<AudioClip> levelUpSFXRef;
    std::shared_ptr<AudioClip> levelDownSFXRef;
    std::shared_ptr<AudioClip> backgroundAudio;
    std::shared_ptr<AudioClip> endGameRef;
};

} // namespace ReactionFlow
