/*
 * Holds the level and progress of a game and passes them to the bar that shows them. Changes of
 * level go through SetLevel, which clamps and picks between the maximum state and a numbered
 * level; UpdateLevelProgress calls UpdateLevel when a level is full. Without a bar the level is
 * still kept, but nothing is shown or heard.
 */
#include "gameframework/kit/hud/LevelController.h"

#include "foundation/Logger.h"
#include "gameframework/kit/hud/Levelbar.h"

#include <fmt/format.h>

void LevelController::OnStart() {
    if (levelboardTemplate)
        levelboard = levelboardTemplate.Instantiate(object());
    SetLevel(level, false, false);
    SetLevelProgress(progress);
}

void LevelController::SetLevel(int newLevel, bool positiveAnimation, bool negativeAnimation) {
    // maxLevel has to be set before: while it is 0, the level is held at 0 and counts as the
    // highest.
    level = std::clamp(newLevel, 0, maxLevel);
    if (!levelboard)
        return;
    if (IsMaxLevel()) {
        progress = 1;
        levelboard->SetMaxLevelState();
        levelboard->SetLevelProgress(1, positiveAnimation, false);
    } else {
        progress = 0;
        levelboard->SetLevel(level + 1, FillColor());
        levelboard->SetLevelProgress(0, positiveAnimation, negativeAnimation);
    }
}

Color LevelController::FillColor() const {
    const int count = int(fillColors.size());
    if (level >= count)
        Logger::LogError(
            fmt::format("Attempt to use inexistent fill color. fillColors has {} colors, but level is {}.",
                count, level));
    // With four colours, level 6 logs an error and gets the fourth.
    return count > 0 ? fillColors[std::size_t(std::min(level, count - 1))] : white;
}

void LevelController::SetLevelProgress(float levelProgress) {
    progress = levelProgress;
    if (levelboard)
        levelboard->SetLevelProgress(progress, false, false);
}

void LevelController::UpdateLevel(int levelDelta) {
    const std::shared_ptr<AudioClip>& clip = levelDelta < 0 ? levelDownSoundClip : levelUpSoundClip;
    // Judged by the delta asked for: the sound also plays when the clamp leaves the level as it
    // is.
    if (levelDelta != 0 && clip && levelboard)
        levelboard->PlaySound(clip);
    SetLevel(level + levelDelta, levelDelta > 0, levelDelta < 0);
}

void LevelController::UpdateLevelProgress(float levelProgressDelta) {
    progress += levelProgressDelta;
    if (std::abs(progress - 1) < 1e-4f) // twelve twelfths add up to a little less
        progress = 1;
    // The fraction is cut off: 2.5 asks for two levels in one call.
    if (progress >= 1)
        UpdateLevel(int(progress));
    progress -= std::trunc(progress);
    if (IsMaxLevel())
        progress = 1;
    if (levelboard)
        levelboard->SetLevelProgress(progress, IsMaxLevel(), !IsMaxLevel() && levelProgressDelta < 0);
}
