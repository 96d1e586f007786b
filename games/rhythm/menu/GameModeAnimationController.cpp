/*
 * Computes where the Slash and Catch halves stand on the present canvas and animates them between
 * three layouts. PlaceHalves has to run first, and again when the screen changes, because it
 * registers the side by side layout as the positions to which the moves back return. The way to
 * the music menu stores the chosen mode in curInfo_, from which the way back finds the half to
 * restore. With instantly set, the tasks skip their wait.
 */
#include "games/rhythm/menu/GameModeAnimationController.h"

#include "engine/async/Waits.h"
#include "engine/motion/Easing.h"
#include "engine/ui/UIRectangle.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/ui/Extensions.h"
#include "games/rhythm/ui/ScreenSizeManager.h"

#include <algorithm>
#include <stdexcept>

namespace Rhythm {

using ScreenSizeManager::GetFixedCanvasHeight;
using ScreenSizeManager::GetFixedCanvasWidth;

static constexpr glm::vec3 backButtonAway {0, 100, 0};
static constexpr glm::vec3 centerInfoAway {100, -100, 0};
static constexpr float dimAlpha = 0.2f;
static constexpr float stagger = 0.2f;   // seconds from the first half to the second
static constexpr float slashLead = 0.7f; // screen widths that the second half waits further out
static constexpr float backButtonDelay = 0.5f;

// Very wide screens need more, for the floor within it is narrower by an edge.
float GameModeAnimationController::GetModeMaskWidth() {
    // On a canvas 375 high and 800 wide the reference shape gives 940, which beats 800 / 0.93, or
    // about 860. At a width of 1000 the second term wins with about 1076.
    constexpr float floorShare = 1 - referenceModeMaskEdgeWidth / referenceModeMaskWidth;
    return std::max(GetFixedCanvasHeight() * referenceModeMaskWidth / referenceModeMaskHeight,
        GetFixedCanvasWidth() / floorShare);
}

float GameModeAnimationController::GetModeMaskEdgeWidth() {
    return GetFixedCanvasHeight() * referenceModeMaskEdgeWidth / referenceModeMaskHeight;
}

// One screen width plus the edge of the mask: 866 on a canvas of 800 by 375.
static float OutOfSight() {
    return GameModeAnimationController::GetModeMaskEdgeWidth() + GetFixedCanvasWidth();
}

std::vector<Ref<SceneObject>> GameModeAnimationController::GetObjectsForInitPositionRegistration() const {
    return {backButton, slashHalf.cell, catchHalf.cell, slashHalf.mask, catchHalf.mask};
}

void GameModeAnimationController::PlaceHalves() {
    const float quarter = GetFixedCanvasWidth() / 4;
    const float edge = GetModeMaskEdgeWidth();
    // On a canvas of 800 by 375, quarter is 200, edge is 66 and maskX is 470 - 200 = 270. The
    // Catch mask then goes to 204 and the Slash mask to 237, their cells to -200 and 200.
    const float maskX = GetModeMaskWidth() / 2 - quarter;
    for (const Half* half : {&catchHalf, &slashHalf})
        UIRectangle::On(*half->mask).SetSize(Axis::Horizontal, GetModeMaskWidth());
    // The button goes home before UpdateAllInitTransform, or the place to which a transition had
    // moved it would become its home.
    AnimateToInitLocalPosition(*backButton, {.instantly = true});
    TransformExtension::SetLocalX(catchHalf.cell->transform(), -quarter);
    TransformExtension::SetLocalX(catchHalf.mask->transform(), maskX - edge);
    TransformExtension::SetLocalX(slashHalf.cell->transform(), quarter);
    TransformExtension::SetLocalX(slashHalf.mask->transform(), maskX - edge / 2);
    UpdateAllInitTransform();
}

// Throws when no mode has become a background yet, or for a type that has no half here.
const GameModeAnimationController::Half& GameModeAnimationController::ChosenHalf() const {
    if (!curInfo_)
        throw std::runtime_error("No game mode was chosen");
    switch (curInfo_->type) {
    case GameModeType::Slash:
        return slashHalf;
    case GameModeType::Catch:
        return catchHalf;
    }
    throw std::out_of_range("type");
}

Task<void> GameModeAnimationController::TransitFromModeSelectionToMusicMenuBackground(
    GameModeInfoPtr info, bool instantly) {
    // Stored first, because ChosenHalf reads it below.
    curInfo_ = info;
    const Timing timing {instantly, defaultAnimationDuration};
    AnimateLocalMoveWithInitState(*backButton, AnimationDirection::To, backButtonAway, timing);
    const Half& chosen = ChosenHalf();
    // The half that was not chosen leaves by its own side, Catch to the left and Slash to the
    // right, while the chosen cell and its mask both move to x 0.
    if (info->type == GameModeType::Slash)
        AnimateLocalMoveX(*catchHalf.cell, -OutOfSight(), timing);
    else
        AnimateLocalMoveX(*slashHalf.cell, OutOfSight(), timing);
    AnimateLocalMoveX(*chosen.cell, 0, timing);
    AnimateLocalMoveX(*chosen.mask, 0, timing);
    AnimateAlpha(*chosen.centerInfo, 0, timing);
    AnimateAlpha(*chosen.backgroundDim, dimAlpha, timing);
    if (!instantly)
        co_await Delay(defaultAnimationDuration);
}

Task<void> GameModeAnimationController::TransitFromMusicMenuBackgroundToModeSelection(bool instantly) {
    const Timing timing {instantly, defaultAnimationDuration};
    // Positions are put back for both halves, since both were moved; alphas only for the chosen
    // one, the only one that had them changed.
    for (const Ref<SceneObject>& registered : GetObjectsForInitPositionRegistration())
        AnimateToInitLocalPosition(*registered, timing);
    AnimateAlpha(*ChosenHalf().centerInfo, 1, timing);
    AnimateAlpha(*ChosenHalf().backgroundDim, 0, timing);
    if (!instantly)
        co_await Delay(defaultAnimationDuration);
}

Task<void> GameModeAnimationController::TransitFromModeSelectionToWelcomeStandby(bool instantly) {
    const Timing timing {instantly, defaultAnimationDuration};
    AnimateLocalMove(*catchHalf.cell, {OutOfSight(), 0, 0}, timing);
    // On a canvas of 800 by 375, Catch waits at 866 and Slash at 866 + 560 = 1426, both to the
    // right.
    AnimateLocalMove(*slashHalf.cell, {OutOfSight() + slashLead * GetFixedCanvasWidth(), 0, 0}, timing);
    AnimateLocalMoveWithInitState(
        *backButton, AnimationDirection::To, backButtonAway, {instantly, quickBackButtonAnimationDuration});
    if (!instantly)
        co_await Delay(defaultAnimationDuration + quickBackButtonAnimationDuration);
}

Task<void> GameModeAnimationController::TransitFromWelcomeStandbyToModeSelection(bool instantly) {
    AnimateToInitLocalPosition(
        *catchHalf.cell, {instantly, defaultAnimationDuration, 0, Easing::OutQuadratic});
    AnimateToInitLocalPosition(
        *slashHalf.cell, {instantly, defaultAnimationDuration, stagger, Easing::OutQuadratic});
    AnimateToInitLocalPosition(*backButton, {instantly, quickBackButtonAnimationDuration, backButtonDelay});
    BringInCenterInfo(catchHalf, 0);
    BringInCenterInfo(slashHalf, stagger);
    // Long enough for the center info of Slash, which starts to move after two staggers, at 0.4
    // seconds, and takes the default duration.
    if (!instantly)
        co_await Delay(defaultAnimationDuration + 2 * stagger);
}

void GameModeAnimationController::BringInCenterInfo(const Half& half, float delay) {
    half.centerInfo->transform().SetLocalPosition(centerInfoAway);
    // The info starts to fade one stagger before it moves.
    AnimateAlphaFrom(*half.centerInfo, 0, 1, {false, defaultAnimationDuration, delay, Easing::Linear});
    AnimateLocalMove(
        half.centerInfo->object(), glm::vec3(0), {false, defaultAnimationDuration, delay + stagger});
}

} // namespace Rhythm
