/*
 * Drives a button that steps through the difficulties of a song. A click plays its feedback, moves
 * to the next difficulty, redraws the text and stars, and then raises DifficultyChanged. The level
 * shown by the stars is kept apart from the difficulty and changes through SetDifficultyLevel.
 * Showing and hiding are tasks that ignore a repeated call while the same one is running.
 */
#include "games/rhythm/songs/DifficultySelector.h"

#include "engine/async/Lifetime.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/render/Color.h"
#include "games/rhythm/text/TableNameMethods.h"
#include "games/rhythm/ui/AnimationUtils.h"
#include "games/rhythm/ui/Extensions.h"
#include "games/rhythm/ui/VibrationManager.h"

#include <stdexcept>

namespace Rhythm {

static constexpr float spinSeconds = 0.5f;
static constexpr float buttonFlashSeconds = 0.4f;

// Levels up to 3 are yellow-green, 4 to 6 amber, and 7 upwards red.
static Color StarColor(int level) {
    if (level <= 3)
        return ColorUtils::Color255(216, 255, 0, 255);
    return level <= 6 ? ColorUtils::Color255(255, 176, 0, 255) : ColorUtils::Color255(255, 47, 0, 255);
}

void DifficultySelector::OnCreated() {
    button->clicked.Subscribe(*this, [this] { HandleClick(); });
}

void DifficultySelector::HandleClick() {
    VibrationManager::OnButtonClick();
    sfxAudioSource->PlayOnce(clickSound);
    SpinIcon();
    FlashButton();
    SlideContent();
    AdvanceToNextDifficulty();
    // Raised after the step, so listeners receive the new difficulty. SetDifficulty itself raises
    // nothing, so setting it from code doesn't notify them.
    DifficultyChanged.Raise(selectedDifficulty_);
}

void DifficultySelector::AdvanceToNextDifficulty() {
    SetDifficulty(EnumExtension::EnumNext(selectedDifficulty_));
}

void DifficultySelector::SetDifficulty(BeatmapDifficulty difficulty) {
    selectedDifficulty_ = difficulty;
    RefreshAll();
}

void DifficultySelector::SetDifficultyLevel(int aDifficultyLevel) {
    difficultyLevel_ = aDifficultyLevel;
    RefreshAll();
}

std::string DifficultySelector::GetButtonString(BeatmapDifficulty difficulty) {
    switch (difficulty) {
    case BeatmapDifficulty::Easy:
        return TableNameMethods::GetLocalizedString(easyDiffKey);
    case BeatmapDifficulty::Hard:
        return TableNameMethods::GetLocalizedString(hardDiffKey);
    }
    // Reached by a value that is neither Easy nor Hard.
    throw std::out_of_range("difficulty");
}

void DifficultySelector::RefreshAll() {
    difficultyText->SetText(GetButtonString(selectedDifficulty_));
    LightenStars(difficultyLevel_);
}

void DifficultySelector::LightenStars(int level) {
    // Lit stars share the colour of the whole level: at level 4 the first four are amber and the
    // rest transparent. A level above the number of stars lights them all.
    for (int i = 0; i < int(stars.size()); ++i)
        stars[i]->color = i < level ? StarColor(level) : white.WithAlpha(0);
}

void DifficultySelector::SpinIcon() {
    // A quick second click would otherwise start from a half-turned icon with two tweens at work
    // on it.
    AnimationUtils::KillTweens(*buttonIcon);
    buttonIcon->transform().SetLocalAngle(0);
    // Returning to 0 at the end lets the next spin cover the full spinDegrees again.
    Animate(LocalAngleOf(*buttonIcon), spinDegrees,
        {.seconds = spinSeconds, .whenDone = [icon = buttonIcon] { icon->transform().SetLocalAngle(0); }});
}

void DifficultySelector::FlashButton() {
    Forget(AnimationUtils::FlashCover(*buttonFlashCover, buttonFlashSeconds));
}

void DifficultySelector::SlideContent() { Forget(AnimationUtils::SwipeAnimation(*contentMask)); }

Task<void> DifficultySelector::HideIfNeeded(bool animate) {
    if (hiding_.IsSet())
        co_return;
    // Held until the coroutine ends, which keeps the flag set through the whole fade.
    const Lifetime running = hiding_.Set();
    button->isInteractable = false; // keys would press it unseen
    co_await AnimationUtils::FadeOut(rootCanvasGroup, animate ? showHideAnimationDuration : 0);
}

Task<void> DifficultySelector::ShowIfNeeded(bool animate) {
    if (showing_.IsSet())
        co_return;
    const Lifetime running = showing_.Set();
    // Clicks are accepted from the start of the fade, not just at its end.
    button->isInteractable = true;
    rootCanvasGroup->object().SetActive(true);
    co_await AnimationUtils::Fade(*rootCanvasGroup, 1, animate ? showHideAnimationDuration : 0);
}

} // namespace Rhythm
