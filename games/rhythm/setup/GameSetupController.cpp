/*
 * Runs the set-up before a song, driven by pose detections. StartRunning opens the pose stage,
 * CheckPose counts good poses, and enough of them close it. Then either the action stage starts,
 * whose own success event leads to the end, or the end follows after a short pause. The end plays
 * the optional animation and the ready effect before SetupSucceed is raised. ResetAll belongs
 * before a repeated run, because StartRunning keeps the old count of good poses.
 */
#include "games/rhythm/setup/GameSetupController.h"

#include "engine/async/Task.h"
#include "engine/async/Waits.h"
#include "engine/core/Log.h"
#include "engine/core/Rect.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/kit/standing/ApparentDistance.h"
#include "games/rhythm/setup/GameSetupStatus.h"
#include "games/rhythm/ui/AnimationUtils.h"
#include "pose/body/PlayerPose.h"
#include "pose/body/Pose.h"
#include "pose/body/PoseDetection.h"
#include "pose/body/PoseNode.h"
#include "pose/followers/DetectorGameWorldUtils.h"

#include <array>
#include <optional>

namespace Rhythm {

// Arms and legs are left out, so a player may hold them anywhere, even outside the picture.
static constexpr std::array requiredNodeIndexes {Pose::kChestNodeIndex, Pose::kNoseNodeIndex,
    Pose::kLeftEyeNodeIndex, Pose::kRightEyeNodeIndex, Pose::kLeftShoulderNodeIndex,
    Pose::kRightShoulderNodeIndex, Pose::kLeftHipNodeIndex, Pose::kRightHipNodeIndex};
static constexpr float hintSeconds = AnimationUtils::defaultAnimationDuration;
// Seconds of pause after the pose is accepted when no action stage follows.
static constexpr float delayWithoutAction = 1;

// None unless all of the upper body is seen.
static std::optional<Rect> ComputePoseRect(const Pose& pose) {
    // The chest seeds the rectangle before it is known to be detected; that does no harm, as it is
    // also in the list below and an undetected node discards the result.
    Rect rect {pose.Chest().ToVector2(), pose.Chest().ToVector2()};
    for (const int index : requiredNodeIndexes) {
        const PoseNode& node = pose.nodes[index];
        if (!node.isDetected)
            return {};
        rect = rect.Union({node.ToVector2(), node.ToVector2()});
    }
    return rect;
}

void GameSetupController::OnCreated() {
    // Subscribed for the component's whole life, so CheckPose itself must ignore poses outside the
    // pose stage.
    cvDetectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { CheckPose(detection); });
    if (actionSetupController)
        actionSetupController->SetupSucceed.Subscribe(*this, [this] { Forget(AnnounceAllSetupSucceed(0)); });
    ResetAll();
}

void GameSetupController::ResetAll() {
    poseSetupStatus_ = GameSetupStatusValue::NotStarted;
    goodPoseCount_ = 0;
    gameSetupUIRoot->SetActive(false);
    Forget(AnimationUtils::HideHintMessage(
        putDownPhoneMessageText, putDownPhoneMessageBackground, true, hintSeconds));
    if (actionSetupController)
        actionSetupController->ResetAll();
}

void GameSetupController::StartRunning(Context aContext) {
    context_ = aContext;
    poseSetupStatus_ = GameSetupStatusValue::Started;
    gameSetupUIRoot->SetActive(true);
    Forget(AnimationUtils::ShowHintMessage(
        putDownPhoneMessageText, putDownPhoneMessageBackground, false, hintSeconds));
}

GameSetupStatus GameSetupController::GetGameSetupStatus() const {
    return {poseSetupStatus_,
        actionSetupController ? actionSetupController->GetSetupStatus() : GameSetupStatusValue::NoNeed};
}

void GameSetupController::CheckPose(const PoseDetection& detection) {
    // Hidden before the early returns, so a frame from an earlier pose doesn't linger when the
    // player is lost.
    if (poseRectVis)
        poseRectVis->object().SetActive(false);
    const PlayerPose* player = detection.GetPlayerPose(0);
    // Once the status is Succeed, further poses stop here and can't announce success twice.
    if (poseSetupStatus_ != GameSetupStatusValue::Started || !player)
        return;
    const std::optional<Rect> poseRect = ComputePoseRect(*player->pose);
    if (!poseRect)
        return;

    const Rect setupRect = ComputeSetupRectInFrame(detection.frameSize);
    // With both extreme corners inside, the whole rectangle is inside.
    const bool isGood = setupRect.Contains(poseRect->min) && setupRect.Contains(poseRect->max)
        && ApparentDistance(*player->pose, detection.frameSize.y) <= farthest;
    if (shouldVisualizePoseRect && poseRectVis)
        ShowPoseRect(*poseRect, detection.frameSize, isGood);
    // Adds 1 or 0; a bad pose takes nothing away, so good ones may be spread out.
    goodPoseCount_ += isGood;
    if (goodPoseCount_ >= goodPoseCountThreshold)
        AnnouncePoseSetupSuccess();
}

Rect GameSetupController::ComputeSetupRectInFrame(glm::vec2 frameSize) const {
    // With the default ratios a 640 by 480 frame gives a 320 by 480 area around (0, 0).
    return Rect::FromCenter(frameSize * setupRectCenterRatio, frameSize * setupRectSizeRatio);
}

void GameSetupController::ShowPoseRect(const Rect& poseRect, glm::vec2 frameSize, bool isGood) {
    const auto onPicture = [&](glm::vec2 pixel) {
        return glm::vec2(
            DetectorGameWorldUtils::VideoFrameSpaceToWorldSpace(*videoFrameRectTransform, pixel, frameSize));
    };
    poseRectVis->object().SetActive(true);
    poseRectVis->rectangle().SetAnchoredPosition(onPicture(poseRect.center()));
    // The mapping may flip an axis, which would make the difference negative, hence the absolute
    // value.
    poseRectVis->rectangle().SetSize(glm::abs(onPicture(poseRect.max) - onPicture(poseRect.min)));
    // A reference, so the colour lands on the outline if there is one and on the fill otherwise.
    Color& shownColor = poseRectVis->look.outline > 0 ? poseRectVis->look.outlineColor : poseRectVis->color;
    shownColor = isGood ? goodPoseColor : badPoseColor;
}

void GameSetupController::AnnouncePoseSetupSuccess() {
    Log(LogLevel::Line, "Setup is successful.");
    // ForcePoseSetupSuccess also comes here, whatever the count is.
    poseSetupStatus_ = GameSetupStatusValue::Succeed;
    if (poseRectVis) // another pose, which would hide it, may never come
        poseRectVis->object().SetActive(false);
    Forget(AnimationUtils::HideHintMessage(
        putDownPhoneMessageText, putDownPhoneMessageBackground, false, hintSeconds));
    if (actionSetupController && !context_.isTutorial)
        actionSetupController->StartRunning();
    else
        Forget(AnnounceAllSetupSucceed(delayWithoutAction));
}

// The steps run one after another, so listeners hear of the success when the effect is over.
Task<void> GameSetupController::AnnounceAllSetupSucceed(float delay) {
    if (delay > 0)
        co_await Delay(delay);
    if (postSetupAnimationRunner)
        co_await postSetupAnimationRunner->Run();
    co_await setupReadyEffectController->Play();
    SetupSucceed.Raise();
}

} // namespace Rhythm
