#pragma once

#include "engine/render/Picture.h"
#include "engine/scene/Template.h"

#include <memory>
#include <optional>
#include <vector>

class AudioClip;
class HitBurst;

namespace Reaction {

// How a reaction drill is played. Times are in seconds, levels count from 0.
struct ReactionDrillConfig {
    bool includesKicks = false; // knees and ankles hit, too
    int gameDuration = 60;

    int numHitsPerLevel = 4;      // to leave the first level,
    int numHitsPerLevelExtra = 2; // and so many more for each further one
    int numLevels = 3;            // the highest one

    float idleDurationBase = 0.5f; // between two rounds
    float idleDurationVariability = 0;
    int zeroIdleLevel = 3; // from here on there is no pause
    float targetDurationBase = 5;
    float levelSpeedup = 1.65f; // of the targets, for each level
    float doubleTargetDurationMultiplier = 1.2f;

    float preferredWidthInMeters = 3.5f; // that the camera sees where the player stands, for the bonus
    int distanceBonusMul = 2;
    int kickMultiplier = 5; // for feet
    int levelBonusMultiplier = 2;
    float maxScoreExtraLevelBonus = 1;

    // One round in every few has a target to avoid, one has two to hit.
    bool avoidEnabled = true;
    int maxAvoidTargetInterval = 4;
    bool doubleEnabled = true;
    int maxDoubleTargetInterval = 5;
    int persistantDoubleTargetLevel = 1; // from here on there is always a second target, of either kind

    float targetRadius = 0.13f;           // in the world, of a template that is one unit wide
    float radiusMultiplier = 1;           // from the template's collider to the room that a target needs
    float spikesAside = 0;                // farther from the player than other targets: hands hang there
    float roomAtEdges = 0;                // of the picture, if whole targets need more than that
    std::optional<float> highestOverHips; // of the middle of a target, in the world; else there is no limit

    Template<HitBurst> burstTemplate; // which plays the sound of a hit; may be missing
    PictureRef distanceBonusEffect;
    std::vector<std::shared_ptr<AudioClip>> positiveSFXRefs; // by the score of a hit
    std::shared_ptr<AudioClip> levelUpSFXRef;
    std::shared_ptr<AudioClip> levelDownSFXRef;
    std::shared_ptr<AudioClip> backgroundAudio;
    std::shared_ptr<AudioClip> endGameAudioRef;

    void UseStandardEffects(); // the burst and all sounds
};

} // namespace Reaction
