/*
 * Writes the timed script of the catch lesson and prepares its screen. TurnOn shows the section
 * with the instruction and the dark cover hidden; StartPlaying in the base class later asks for
 * the script, sorts it and plays it. The helpers in CreateInMusicEvents mostly append pairs, one
 * event that starts a state and one that ends it, with times on the play clock.
 */
#include "games/rhythm/tutorial/CatchTutorialController.h"

#include "games/rhythm/text/TableNameMethods.h"

#include <array>
#include <string>

namespace Rhythm {

void CatchTutorialController::TurnOn() {
    GameTutorialController::TurnOn();
    ResetUI();
    tutorialSection->SetActive(true);
}

void CatchTutorialController::ResetUI() {
    bottomInstruction->SetText("");
    bottomInstructionSection->object().SetActive(false);
    darkFrameCover->object().SetActive(false);
}

std::vector<Ref<TouchBar>> CatchTutorialController::AllTouchBars() const {
    // Copies the left bars first, so that appending the right ones leaves the scene's own list as
    // it is.
    std::vector<Ref<TouchBar>> bars = leftTouchBars;
    bars.insert(bars.end(), rightTouchBars.begin(), rightTouchBars.end());
    return bars;
}

// Stretches may be written in any order, as the base class sorts them. Fewer clips or bars than
// the indexes used here make at() throw before the song starts.
GameTutorialController::Script CatchTutorialController::CreateInMusicEvents() const {
    using enum TouchBarEventType;
    Script script;
    const auto darken = [&](float from, float until) {
        script.push_back(CanvasGroupTutorialEvent(from, CanvasGroupEventType::FadeIn, darkFrameCover));
        script.push_back(CanvasGroupTutorialEvent(until, CanvasGroupEventType::FadeOut, darkFrameCover));
    };
    // Covers the left and right bars. Its stretches, 0 to 9 and 14.5 to 23 among them, do not
    // overlap, so no end event cuts a later stretch short.
    const auto ignorePlayer = [&](float from, float until) {
        script.push_back(TouchBarTutorialEvent(from, TurnToIgnoreUserInput, AllTouchBars()));
        script.push_back(TouchBarTutorialEvent(until, TurnToNotIgnoreUserInput, AllTouchBars()));
    };
    const auto light = [&](float from, float until, const std::vector<Ref<TouchBar>>& bars) {
        script.push_back(TouchBarTutorialEvent(from, TurnToAlwaysOn, bars));
        script.push_back(TouchBarTutorialEvent(until, TurnToNotAlwaysOn, bars));
    };
    // The text is looked up while the script is built, so the event carries finished words and not
    // a key.
    const auto write = [&](float from, float until, const std::string& key) {
        script.push_back(TextFadeInTutorialEvent(
            from, TableNameMethods::GetLocalizedString(key), bottomInstruction, bottomInstructionSection));
        script.push_back(TextFadeOutTutorialEvent(until, bottomInstructionSection));
    };
    const auto moveHands = [&](float time, const std::string& trigger) {
        script.push_back(AnimationTutorialEvent(time, handsAnimator, trigger));
    };

    // Clip i starts at voiceTimes[i], the second one at 14.5 for example; a new time needs a new
    // clip in the scene.
    static constexpr std::array voiceTimes {1.f, 14.5f, 20.5f, 24.f, 34.f, 41.5f, 49.f, 56.f, 67.f, 111.f};
    for (std::size_t i = 0; i < voiceTimes.size(); ++i)
        script.push_back(VoiceOverTutorialEvent(voiceTimes[i], audioSource, voiceOverClips.at(i)));

    // The six rings
    ignorePlayer(0, 9);
    darken(5, 9);
    moveHands(6, "touch6Lanes");
    // The lit pair moves down the rings: at 7.7 the top pair ends as the second begins, and at 8.3
    // the second gives way to the third.
    light(6, 7.7f, {leftTouchBars.at(0), rightTouchBars.at(0)});
    light(7.7f, 8.3f, {leftTouchBars.at(1), rightTouchBars.at(1)});
    light(8.3f, 9, {leftTouchBars.at(2), rightTouchBars.at(2)});
    write(10, 15, "melodrix_catch_tutorial_1");

    // A note, and a row of notes
    ignorePlayer(14.5f, 23);
    darken(14.5f, 23);
    // The hand's trigger comes 0.7 before the ring lights up, 15.3 against 16, and again 19.8
    // against 20.5.
    moveHands(15.3f, "touchLeftTop");
    light(16, 17, {leftTouchBars.at(0)});
    moveHands(19.8f, "touchLeftTopLong");
    light(20.5f, 22.5f, {leftTouchBars.at(0)});
    write(23, 41, "melodrix_catch_tutorial_2");

    // The ring in the centre
    ignorePlayer(57, 63);
    darken(57, 63);
    light(57, 63, {centerTouchBar});
    moveHands(57.9f, "touchCenter");
    moveHands(61.5f, "touchCenter2");
    return script;
}

} // namespace Rhythm
