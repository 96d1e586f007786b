/*
 * Turns the steps of a tutorial into events, each a time and a function to run then. The lambdas
 * copy their arguments, so an event outlives the call that made it. Nothing is played, faded or
 * switched until GameTutorialController calls Happen.
 */
#include "games/rhythm/tutorial/TutorialEvents.h"

#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Ref.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"
#include "games/rhythm/notes/NoteEvent.h"
#include "games/rhythm/notes/TouchBar.h"
#include "games/rhythm/stats/GameStatsController.h"
#include "games/rhythm/ui/AnimationUtils.h"
#include "games/rhythm/ui/Extensions.h"

#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

namespace Rhythm {

static constexpr float fadeSeconds = 0.5f;

InMusicTutorialEvent VoiceOverTutorialEvent(
    float time, Ref<AudioSource> audioSource, std::shared_ptr<AudioClip> clip) {
    return {time, [=] { audioSource->PlayOnce(clip); }};
}

InMusicTutorialEvent AnimationTutorialEvent(float time, Ref<Animator> animator, std::string triggerName) {
    return {time, [=] { animator->SetTrigger(triggerName); }};
}

// The label gets its new text before the fade begins, so the old words do not fade in.
InMusicTutorialEvent TextFadeInTutorialEvent(
    float time, std::string text, Ref<Label> label, Ref<GroupOpacity> section) {
    return {time, [=] {
                label->SetText(text);
                Forget(AnimationUtils::FadeIn(*section, fadeSeconds));
            }};
}

// Only the section fades; the label keeps its text until the next one is set.
InMusicTutorialEvent TextFadeOutTutorialEvent(float time, Ref<GroupOpacity> section) {
    return CanvasGroupTutorialEvent(time, CanvasGroupEventType::FadeOut, section);
}

InMusicTutorialEvent CanvasGroupTutorialEvent(
    float time, CanvasGroupEventType type, Ref<GroupOpacity> group) {
    return {time, [=] {
                switch (type) {
                case CanvasGroupEventType::FadeIn:
                    return Forget(AnimationUtils::FadeIn(*group, fadeSeconds));
                case CanvasGroupEventType::FadeOut:
                    // Neither fade is awaited, so other events of the same frame need not wait for
                    // it.
                    return Forget(AnimationUtils::FadeOut(group, fadeSeconds));
                }
                // Reached only by a value outside the enum, and only when the event happens, not
                // when it is made.
                throw std::out_of_range("type");
            }};
}

// Each pair of types sets one flag on or off; the two flags, always on and ignoring touch, are set
// independently.
static void Turn(TouchBar& bar, TouchBarEventType type) {
    switch (type) {
    case TouchBarEventType::TurnToAlwaysOn:
        return bar.SetAlwaysActivated(true);
    case TouchBarEventType::TurnToNotAlwaysOn:
        return bar.SetAlwaysActivated(false);
    case TouchBarEventType::TurnToIgnoreUserInput:
        return bar.SetIgnoreUserTouch(true);
    case TouchBarEventType::TurnToNotIgnoreUserInput:
        return bar.SetIgnoreUserTouch(false);
    }
    throw std::out_of_range("type");
}

InMusicTutorialEvent TouchBarTutorialEvent(
    float time, TouchBarEventType type, std::vector<Ref<TouchBar>> touchBars) {
    return {time, [=] {
                // The list was copied when the event was made; an empty one does nothing.
                for (const Ref<TouchBar>& bar : touchBars)
                    Turn(*bar, type);
            }};
}

InMusicTutorialEvent HitMissVoiceOverTutorialEvent(
    float time, Ref<AudioSource> audioSource, Ref<GameStatsController> stats, HitMissFeedback feedback) {
    return {time, [=] {
                // The notes are read when the event happens, so the time must leave room for the
                // note to be judged.
                int hitCount = 0;
                for (const NoteEvent& event : stats->GetLatestEvents(feedback.sampleNumber))
                    hitCount += event.hit;
                // Compares a count, not a share: with a sample of 3 and a threshold of 2, two hits
                // earn praise and one gets advice. If fewer notes come back, the threshold stays
                // the same.
                const bool isGood = hitCount >= feedback.hitCountThresholdForGoodFeedback;
                // When the pick gives no clip, the comment is silent.
                if (const auto clip =
                        ListExtension::RandomlyPickOne(isGood ? feedback.goodClips : feedback.badClips))
                    audioSource->PlayOnce(*clip);
            }};
}

} // namespace Rhythm
