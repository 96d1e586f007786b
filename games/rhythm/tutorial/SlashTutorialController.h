#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/stats/GameStatsController.h"
#include "games/rhythm/tutorial/GameTutorialController.h"
#include "games/rhythm/tutorial/TutorialEvents.h"

#include <string>
#include <vector>

namespace Rhythm {

// A voice explains the strokes, and comments on how they went.
class SlashTutorialController : public GameTutorialController {
public:
    // Set by the scene
    AudioClips voiceOverClips; // four
    AudioClips goodClips;      // ten
    AudioClips badClips;       // four
    Ref<AudioSource> audioSource;
    Ref<GameStatsController> gameStatsController;
    Ref<Animator> handsTargetAnimator;
    std::string handsTargetAnimatorTriggerName;
    float hitMissCheckingDelay = 1; // from a note to the comment on it

    float BeatmapInterval() const { return 60.0f / float(musicInfo().musicBpm); }

    // A comment for each of these beats. In order, each has its own clips; else they are drawn by chance.
    Script GenerateHitMissEvents(float firstBeatTimestamp, const std::vector<int>& beatIndexes,
        const HitMissFeedback& feedback, bool useClipsInOrder) const;

protected:
    Script CreateInMusicEvents() const override;
};

} // namespace Rhythm
