#pragma once

#include "engine/render/Picture.h"
#include "engine/scene/Template.h"

class AudioClip;
class HitBurst;

namespace ConeKnockout {

// Times are in seconds, levels count from 0.
struct ConeKnockoutGameConfig {
    int gameDuration = 60;
    int numLevels = 3; // the highest one
    int numTargetsPerLevel = 4;
    int numTargetsPerLevelExtra = 2; // not used by this game, nor is idleDurationClearedMul
    int levelBonusRatio = 1;         // of the points of a level, which are paid again at its end

    float idleDurationBase = 1;          // between two cones,
    float idleDurationReduction = 0.05f; // less for each level
    float idleDurationClearedMul = 0.7f;
    float roundDurationBase = 4;
    float roundDurationDecay = 0.1f; // the share that each level takes off

    float radiusMultiplier = 1; // from the template's collider to the room that a cone needs
    float targetRadius = 0.13f;
    float targetRadiusDecay = 0.1f;

    float poseColliderExpiryTime = 0.5f; // a hand that isn't seen for so long hits nothing
    bool useDefaultGroundYPos = false;   // rather than wait until a shoe is seen

    std::vector<Template<HitBurst>> explosions; // by level
    Template<SceneObject> appearance;
    PictureRef coneNormal; // those at the left are mirrored
    PictureRef coneBonus;
    PictureRef coneDegraded;

    std::vector<std::shared_ptr<AudioClip>> coneHitSFX; // any of them
    std::shared_ptr<AudioClip> positiveSFX;
    std::shared_ptr<AudioClip> bonusSFX;
    std::shared_ptr<AudioClip> coneDisappearSFX;
    std::shared_ptr<AudioClip> levelUpSFX;
    std::shared_ptr<AudioClip> levelDownSFX;
    std::shared_ptr<AudioClip> backgroundAudio;
    std::shared_ptr<AudioClip> endGame;
};

} // namespace ConeKnockout
