/*
 * Slides the walls along y into and out of the court, and remembers between calls which of them
 * are up. OnCreated has to run while the walls stand in their final places, because it records
 * their heights as the targets. AnimateWalls starts the moves side by side and waits only if
 * something comes in. WaitForAnimation goes by a count of running moves, and so also covers a
 * front wall on its way out.
 */
#include "games/pong/court/VidirIrorWallAnimation.h"

#include "engine/async/Waits.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/ingame/AudioSourceManager.h"

namespace VidirIror {

static constexpr float moveSeconds = 1;
static constexpr float hiddenFrontWallY = -70;

void VidirIrorWallAnimation::OnCreated() {
    for (const Ref<SceneObject>& wall :
        {court.topWall, court.rightWall, court.bottomWall, court.leftWall, court.frontWall})
        targetYById_[wall->id()] = wall->transform().position().y;
}

Task<void> VidirIrorWallAnimation::AnimateWalls(bool shouldShowFrontWall, bool isReset) {
    // A reset brings the four static walls in again, but not a front wall that is already up.
    const bool bringsStaticWalls = isReset || !didShowStaticWalls_;
    const bool bringsFrontWall = shouldShowFrontWall && !didShowFrontWall_;
    if (bringsStaticWalls) {
        // These are starting heights, not offsets: the roof rises from -20 and the floor comes
        // down from 20.
        BringIn(court.topWall, -20);
        BringIn(court.rightWall, 39);
        BringIn(court.bottomWall, 20);
        BringIn(court.leftWall, -39);
        Forget(AnimatePaddlePlanePositionIndicator());
    }
    if (bringsFrontWall)
        BringIn(court.frontWall, hiddenFrontWallY);
    else if (!shouldShowFrontWall && didShowFrontWall_)
        Forget(AnimateWall(court.frontWall, std::nullopt, hiddenFrontWallY));
    else if (!shouldShowFrontWall)
        court.frontWall->SetActive(false);
    // Noted before the first wait, so that a call made during the animation does not start the
    // same walls again.
    didShowStaticWalls_ = true;
    didShowFrontWall_ = shouldShowFrontWall;

    if (!bringsStaticWalls && !bringsFrontWall)
        co_return;
    // Half the time is the middle of the move, where this easing is at its fastest.
    co_await Delay(moveSeconds / 2);
    audioSourceManager->soundEffect->PlayOnce(Sound("wall-appears"));
    co_await Delay(moveSeconds / 2);
}

Task<void> VidirIrorWallAnimation::WaitForAnimation() {
    if (animationCount_ > 0)
        co_await Until([this] { return animationCount_ == 0; });
}

void VidirIrorWallAnimation::BringIn(const Ref<SceneObject>& wall, float fromY) {
    wall->SetActive(true);
    Forget(AnimateWall(wall, fromY, targetYById_.at(wall->id())));
}

Task<void> VidirIrorWallAnimation::AnimateWall(Ref<SceneObject> wall, std::optional<float> fromY, float toY) {
    // Counted around the whole move, so the count returns to zero only when the last wall has
    // arrived.
    ++animationCount_;
    const Property<float> y = PartOf(PositionOf(*wall), 1);
    if (fromY)
        y.set(*fromY);
    co_await Animate(y, toY, {.seconds = moveSeconds, .easing = Easing::InOutQuadratic})->Finished();
    --animationCount_;
}

// The marks stay hidden while the walls move, and return once the walls are due in place.
Task<void> VidirIrorWallAnimation::AnimatePaddlePlanePositionIndicator() {
    court.paddlePlaneMarks->SetActive(false);
    co_await Delay(moveSeconds);
    court.paddlePlaneMarks->SetActive(true);
}

} // namespace VidirIror
