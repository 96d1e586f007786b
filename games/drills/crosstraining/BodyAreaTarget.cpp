/*
 * Watches the player for one box and tells when it is hit. SetDetectorConfig must come first, as
 * it makes the detector and starts the age; from then on each pose from the game core passes
 * through the detector, which leads either to targetHitObserver or to a possible reminder. The box
 * stays until RemoveTarget is called, so whoever listens has to do that.
 */
#include "games/drills/crosstraining/BodyAreaTarget.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "engine/input/Pointer.h"
#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"
#include "gameframework/ingame/ARGameCore.h"
#include "games/drills/crosstraining/BoxFigure.h"
#include "pose/body/PoseDetection.h"

namespace Game::ActivityRules {

constexpr Color distanceBonusColor {1, 0.89411765f, 0, 1};

void BodyAreaTarget::SetDetectorConfig(const BodyAreaHitDetector::Config& config) {
    hitDetector_.emplace(config);
    timeSpawned_ = Now().gameSeconds();
    if (figure)
        SetUpFigure();

    // Without a core in the scene nothing is subscribed, and poses arrive by direct calls of
    // HandlePoseDetected.
    gameCore_ = World::Current().scenes.root().FindInChildren<ARGameCore>();
    if (gameCore_)
        gameCore_->didCapturePose.Subscribe(
            *this, [this](const PoseDetection& detection) { HandlePoseDetected(detection); });
}

void BodyAreaTarget::SetUpFigure() {
    const BodyAreaHitDetector::Config& config = hitDetector_->config;
    figure->posture = config.posture;
    figure->hasBorder = config.drawBoxBorder;
    if (config.distanceBonusActive)
        figure->borderColor = distanceBonusColor;
    // Made paused; FollowAlignment plays it when the player enters the column and rewinds it when
    // they leave.
    colorAligned_ =
        Animate(PropertyOf(*figure, &BoxFigure::alignment), 1, {.seconds = 0.15f, .isPlaying = false});
}

float BodyAreaTarget::Age() const { return float(Now().gameSeconds() - timeSpawned_); }

// Nearly high enough is enough for a jump.
void BodyAreaTarget::HandlePoseDetected(const PoseDetection& detection) {
    // Frames without a player leave the detector and the reminders alone, but the age runs on, so
    // a reminder may be due as soon as the player is back.
    if (!detection.GetPlayerPose(0))
        return;
    hitDetector_->Update(detection);
    FollowAlignment();
    const std::optional<BodyAreaHitDetector::HitResult> result = hitDetector_->LatestHitResult();
    // Squats and push-ups need the perfect height. A jump passes without it, and the result still
    // says so, which the score takes into account.
    if (result && (result->perfectHeight || hitDetector_->config.posture == TargetBodyPosture::Jump))
        targetHitObserver.Raise(object(), result, Age());
    else
        Remind();
}

void BodyAreaTarget::FollowAlignment() {
    // Goes on only when the player has just entered or left the column. Either way the patience
    // starts afresh, also if a reminder had pushed it into the future.
    if (aligned_ == hitDetector_->HasLateralAlignmentQuality())
        return;
    aligned_ = !aligned_;
    expectingSince_ = Age();
    if (colorAligned_)
        colorAligned_->Do(aligned_ ? TweenCommand::Restart : TweenCommand::Rewind);
}

void BodyAreaTarget::Remind() {
    if (Age() - expectingSince_ <= (aligned_ ? hitReminderPatience : alignmentReminderPatience))
        return;
    // Set ahead of the present age, so the pause and the patience add up. With a patience of 1.5
    // and a pause of 3, a player who is in the column from age 2 is reminded after 3.5, and then
    // again after 8.
    expectingSince_ = Age() + audioReminderQuiescence;
    if (figure)
        figure->showsHint = true;
    const std::shared_ptr<AudioClip>& clip = aligned_ ? GetAudioClipForPosture() : audioHintMoveReference;
    if (audioSource && clip)
        audioSource->PlayOnce(clip);
}

const std::shared_ptr<AudioClip>& BodyAreaTarget::GetAudioClipForPosture() const {
    const TargetBodyPosture posture = hitDetector_->config.posture;
    if (posture == TargetBodyPosture::Jump)
        return audioHintJumpReference;
    return posture == TargetBodyPosture::Squat ? audioHintSquatReference : audioHintPushupReference;
}

void BodyAreaTarget::OnFrame() {
    const Rect box = Rect::FromCenter(transform().position(), transform().localScale());
    if (allowMouseClick && WentDown(PointerButton::Left)
        && box.Contains(Camera::Main()->ToWorld(PointerPosition())))
        HandleTargetHitByClick();
}

// The empty result marks a click, which has no form to judge.
void BodyAreaTarget::HandleTargetHitByClick() { targetHitObserver.Raise(object(), {}, Age()); }

void BodyAreaTarget::RemoveTarget(bool fromHit) {
    SetEnabled(false);
    // After a hit the object lives on for the length of its dismissal, and poses in that time must
    // not hit it again.
    if (gameCore_)
        gameCore_->didCapturePose.Unsubscribe(*this);
    if (!fromHit) {
        object().Destroy();
        return;
    }
    if (figure) {
        // Anything above 0 also makes BoxFigure drop the edge and the hint, and the demo player
        // look for another box.
        figure->dismissal = 0.01f; // this very frame shows the hit
        Animate(PropertyOf(*figure, &BoxFigure::dismissal), 1,
            {.seconds = dismissAnimationDuration, .easing = Easing::InQuadratic});
    }
    object().DestroyAfter(dismissAnimationDuration);
}

} // namespace Game::ActivityRules
