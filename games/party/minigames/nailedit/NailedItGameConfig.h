#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/core/Time.h"

#include <memory>

namespace Bomblin::NailedIt {

enum class MergingBehaviour {
    Time,       // the big hammer also ends by itself
    Separation, // it lasts until the hands part
};

// Times are seconds.
struct NailedItGameConfig {
    static constexpr float plankTop = 0.42f; // for an adult at the usual place

    int gameDuration = 60;
    int numberOfPlayers = 2;
    int numberOfNails = 3;

    // Nails
    int numberOfHitsToSet = 10; // steps from all out to all in; a nail begins halfway
    float maxYOffset = 0;
    float minYOffset = -0.9f;
    float nailHitCooldown = 0.1f;
    float minimumNegativeYVelocityForHit = -0.1f;
    float hammerDistanceFor2Points = 0.4f; // a swing from so high above the nail counts twice
    int onHitBothHandsMultiplier = 3;

    // The big hammer
    bool enableMergeHammers = false;
    MergingBehaviour mergingBehaviour = MergingBehaviour::Time;
    float superHammerDuration = 3;
    float velocityDifferenceToPreventMerge = 0.35f; // up and down, between the hands
    float timeToStayToBeginHammerMerge = 0.2f;
    float timeSeparatedToEndMerge = 0.1f;

    std::shared_ptr<AudioClip> nailHitSfx;
    std::shared_ptr<AudioClip> nailFullyHammeredSfx;
    std::shared_ptr<AudioClip> backgroundAudio;
    std::shared_ptr<AudioClip> hammerMergeSfx;
    std::shared_ptr<AudioClip> hammerUnmergeSfx;

    float nailTravel() const { return maxYOffset - minYOffset; }
};

} // namespace Bomblin::NailedIt
