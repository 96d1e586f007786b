/*
 * Declares the timed events that tutorial scripts are made of and the functions that make them. A
 * controller collects them in a script, and GameTutorialController calls each one's Happen when
 * the play clock reaches its time.
 */
#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Ref.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"
#include "games/rhythm/notes/TouchBar.h"
#include "games/rhythm/stats/GameStatsController.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Rhythm {

// Something that a tutorial does at a time of its song. The functions below make the kinds.
struct InMusicTutorialEvent {
    // On the same clock as currentPlayTime, counted from the song and not from the previous event.
    float happenTimestamp = 0;
    // Does nothing by default, since calling an empty std::function would throw.
    std::function<void()> Happen = [] {};
};

using AudioClips = std::vector<std::shared_ptr<AudioClip>>;

enum class CanvasGroupEventType { FadeIn, FadeOut };
// States come in pairs: a script that turns one on also has to add the event that turns it off.
enum class TouchBarEventType {
    TurnToAlwaysOn,
    TurnToNotAlwaysOn,
    TurnToIgnoreUserInput,
    TurnToNotIgnoreUserInput
};

// Praise or advice, by how many of the latest notes were hit.
struct HitMissFeedback {
    // The clips of a list are alternatives, of which one is played.
    AudioClips goodClips;
    AudioClips badClips;
    int sampleNumber = 1;
    // Counted within sampleNumber, so keep it no higher than that.
    int hitCountThresholdForGoodFeedback = 1;
};

InMusicTutorialEvent VoiceOverTutorialEvent(
    float time, Ref<AudioSource> audioSource, std::shared_ptr<AudioClip> clip);
InMusicTutorialEvent AnimationTutorialEvent(float time, Ref<Animator> animator, std::string triggerName);
InMusicTutorialEvent TextFadeInTutorialEvent(
    float time, std::string text, Ref<Label> label, Ref<GroupOpacity> section);
InMusicTutorialEvent TextFadeOutTutorialEvent(float time, Ref<GroupOpacity> section);
InMusicTutorialEvent CanvasGroupTutorialEvent(float time, CanvasGroupEventType type, Ref<GroupOpacity> group);
InMusicTutorialEvent TouchBarTutorialEvent(
    float time, TouchBarEventType type, std::vector<Ref<TouchBar>> touchBars);
InMusicTutorialEvent HitMissVoiceOverTutorialEvent(
    float time, Ref<AudioSource> audioSource, Ref<GameStatsController> stats, HitMissFeedback feedback);

} // namespace Rhythm
