/*
 * Writes the script of the slash lesson: a hand animation, four explanations, and spoken comments
 * timed by the beats of the song. The comments are made by GenerateHitMissEvents, which needs the
 * music info to be set, since the tempo comes from there.
 */
#include "games/rhythm/tutorial/SlashTutorialController.h"

#include "games/rhythm/tutorial/GameTutorialController.h"
#include "games/rhythm/tutorial/TutorialEvents.h"

#include <array>
#include <vector>

namespace Rhythm {

// An index may be repeated to use a clip twice; one past the end throws.
static AudioClips Pick(const AudioClips& clips, const std::vector<std::size_t>& indexes) {
    AudioClips picked;
    for (const std::size_t index : indexes)
        picked.push_back(clips.at(index));
    return picked;
}

GameTutorialController::Script SlashTutorialController::CreateInMusicEvents() const {
    Script script {AnimationTutorialEvent(0, handsTargetAnimator, handsTargetAnimatorTriggerName)};
    static constexpr std::array voiceTimes {3.f, 30.2f, 74.4f, 106.5f};
    for (std::size_t i = 0; i < voiceTimes.size(); ++i)
        script.push_back(VoiceOverTutorialEvent(voiceTimes[i], audioSource, voiceOverClips.at(i)));

    const auto comment = [&](float firstBeat, const std::vector<int>& beats,
                             const HitMissFeedback& feedback) {
        const Script events = GenerateHitMissEvents(firstBeat, beats, feedback, true);
        script.insert(script.end(), events.begin(), events.end());
    };
    // On single notes, on three with both arms, and on runs of four
    comment(18.5f, {0, 4, 8, 12, 16, 32, 36, 44, 52},
        {Pick(goodClips, {8, 2, 9, 3, 4, 2, 5, 6, 4}), Pick(badClips, {0, 2, 1, 3}), 1, 1});
    // The last two numbers are the sample and the threshold: here two hits among the latest three
    // earn praise, below it takes three among four.
    comment(18.5f, {60}, {Pick(goodClips, {1}), Pick(badClips, {3}), 3, 2});
    // Three beats share two bad clips, so the third beat goes back to the first.
    comment(47.6f, {16, 30, 48}, {Pick(goodClips, {4, 7, 5}), Pick(badClips, {0, 1}), 4, 3});
    return script;
}

GameTutorialController::Script SlashTutorialController::GenerateHitMissEvents(float firstBeatTimestamp,
    const std::vector<int>& beatIndexes, const HitMissFeedback& feedback, bool useClipsInOrder) const {
    // A list of one leaves the later random pick no choice, which is how the order is kept. An
    // empty list stays empty, which also avoids a modulo by zero.
    const auto inTurn = [](const AudioClips& clips, std::size_t turn) {
        return clips.empty() ? clips : AudioClips {clips[turn % clips.size()]};
    };
    Script events;
    for (std::size_t i = 0; i < beatIndexes.size(); ++i) {
        HitMissFeedback own = feedback;
        if (useClipsInOrder) {
            own.goodClips = inTurn(feedback.goodClips, i);
            own.badClips = inTurn(feedback.badClips, i);
        }
        // At 120 beats a minute a beat lasts 0.5 seconds, so beat 4 after 18.5 with a delay of 1
        // is commented on at 21.5.
        const float time =
            BeatmapInterval() * float(beatIndexes[i]) + firstBeatTimestamp + hitMissCheckingDelay;
        events.push_back(HitMissVoiceOverTutorialEvent(time, audioSource, gameStatsController, own));
    }
    return events;
}

} // namespace Rhythm
