/*
 * Moves the parts of the music menu in and out and plays the flashes for a change of difficulty.
 * Entering and leaving share one table of displacements in MoveElements, run in opposite
 * directions, while the arrows merely fade. The enter and exit tasks wait for a fixed time instead
 * of for the tweens, so that time has to match the longest move in the table.
 */
#include "games/rhythm/songs/MusicMenuAnimationController.h"

#include "engine/async/Task.h"
#include "engine/async/TaskGroups.h"
#include "engine/async/Waits.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"
#include "games/rhythm/ui/AnimationController.h"
#include "games/rhythm/ui/AnimationUtils.h"
#include "games/rhythm/ui/ScreenSizeManager.h"

#include <vector>

namespace Rhythm {

static constexpr float quickSeconds = 0.5f;
static constexpr float wholeSeconds = 0.7f;

// Holds each element that MoveElements moves, since those moves are relative to the initial state.
// An element added to the table there belongs here too.
std::vector<Ref<SceneObject>> MusicMenuAnimationController::GetObjectsForInitPositionRegistration() const {
    return {backButton, pageTitle, musicList, paginationLeftArrow->object(), paginationRightArrow->object(),
        difficultySelector, musicTitle, musicSubtitle, musicDescription, musicScoreSection,
        musicListScrollbar};
}

void MusicMenuAnimationController::MoveElements(AnimationDirection direction, bool instantly) {
    // Most displacements grow with the canvas height: at a height of 1000 the title is displaced
    // by -1000 and the score section by -1250 in y.
    const float height = ScreenSizeManager::GetFixedCanvasHeight();
    const struct {
        Ref<SceneObject> element;
        glm::vec2 displacement;
        float seconds;
    } moves[] {
        {backButton, {0, 100}, quickSeconds},
        {pageTitle, {0, 100}, quickSeconds},
        {musicList, {100, -height}, quickSeconds},
        {difficultySelector, {0, -0.75f * height}, quickSeconds},
        {musicTitle, {0, -height}, 0.55f},
        {musicSubtitle, {0, -1.125f * height}, 0.6f},
        {musicDescription, {0, -1.125f * height}, 0.6f},
        {musicScoreSection, {0, -1.25f * height}, 0.65f},
        {musicListScrollbar, {0, -1.25f * height}, wholeSeconds},
    };
    // No delays are passed, so the moves begin together; the stagger comes from their different
    // lengths, 0.5 to 0.7 seconds.
    for (const auto& [element, displacement, seconds] : moves)
        AnimateLocalMoveWithInitState(*element, direction, {displacement, 0}, {instantly, seconds});
    // The list also turns by 20 degrees about z, in the same 0.5 seconds as its move.
    AnimateEulerAngleFromInitState(*musicList, direction, {0, 0, -20}, {instantly, quickSeconds});
}

Task<void> MusicMenuAnimationController::PlayEnterAnimation(bool instantly) {
    MoveElements(AnimationDirection::From, instantly);
    // The arrows wait 0.5 seconds and then fade for 0.5, so they are fully visible 0.3 seconds
    // after the returned task has ended.
    for (const Ref<GroupOpacity>& arrow : {paginationLeftArrow, paginationRightArrow})
        AnimateAlphaFrom(
            *arrow, 0, 1, {.instantly = instantly, .duration = quickSeconds, .delay = quickSeconds});
    return Delay(wholeSeconds);
}

Task<void> MusicMenuAnimationController::PlayExitAnimation(bool instantly) {
    MoveElements(AnimationDirection::To, instantly);
    for (const Ref<GroupOpacity>& arrow : {paginationLeftArrow, paginationRightArrow})
        AnimateAlphaFrom(*arrow, 1, 0, {instantly, quickSeconds});
    return Delay(wholeSeconds);
}

Task<void> MusicMenuAnimationController::PlayRefreshMusicListAnimation() {
    // The background, the covers and the four text masks animate side by side, and the task ends
    // with the last of them.
    std::vector<Task<void>> parts {FlashBackground(), musicListController->FlashAllItems()};
    for (const Ref<SceneObject>& mask :
        {musicTitleMask, musicSubtitleMask, musicDescriptionMask, musicScoreSectionMask})
        parts.push_back(AnimationUtils::SwipeAnimation(*mask));
    return All(std::move(parts));
}

Task<void> MusicMenuAnimationController::FlashBackground() {
    // Stops a flash that is still running, so that the alpha starts again from 1.
    AnimationUtils::KillTweens(flashBackground->object());
    flashBackground->object().SetActive(true);
    co_await AnimateAlphaFrom(*flashBackground, 1, 0, {.duration = quickSeconds})->Finished();
    // The cover is active just for the length of the fade.
    flashBackground->object().SetActive(false);
}

} // namespace Rhythm
