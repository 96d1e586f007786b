/*
 * Walks the set-up through its stages and decides from the camera's poses when the players stand
 * right. The constructor starts a chain of tasks in which each stage awaits the next. Unless
 * calibration is skipped, the chain ends there, and HandlePoseIfNeeded starts the rest once each
 * box holds exactly one player. GoTo guards the order, so a stage that was left in another way
 * stops the chain. poseCapture_ limits how long poses are heard. After Countdown, whoever shows it
 * makes the last step to Completed.
 */
#include "gameframework/ingame/setup/GameSetupViewModel.h"

#include "engine/input/Keys.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/Utils.h"
#include "gameframework/ingame/setup/GameSetupBox.h"
#include "gameframework/kit/standing/ApparentDistance.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

#include <algorithm>

GameSetupViewModel::GameSetupViewModel(
    Config ownConfig, std::shared_ptr<ActivityBase> game, Ref<CvDetectionManager> detection)
    : config(std::move(ownConfig)), activity(std::move(game)), cvDetectionManager(std::move(detection)) {
    onTapCloseButton.Subscribe(*this, [this] { poseCapture_.End(); });
    Forget(TransitionToCustomSecondarySetupPreStepStage());
}

bool GameSetupViewModel::End() {
    const CancellationToken token = cancellationSource;
    const bool wasRunning = !token.HasEnded();
    cancellationSource.End();
    return wasRunning;
}

// ---- The stages --------------------------------------------------------------------------------------

void GameSetupViewModel::GoTo(SetupStage next) {
    // Stages move by one. If the set-up was completed during a delay, the waiting task finds a
    // stage other than the one it came from and is ended by the exception.
    if (int(setupStage.value()) != int(next) - 1)
        throw Cancelled();
    setupStage.Set(next);
}

Task<void> GameSetupViewModel::RunCustomStep(SetupStage stage, CustomSetupStep step) {
    GoTo(stage);
    // The stage is entered even without a step, since GoTo would refuse the next one otherwise.
    if (step)
        co_await step();
}

Task<void> GameSetupViewModel::TransitionToCustomSecondarySetupPreStepStage() {
    co_await RunCustomStep(
        SetupStage::CustomSecondarySetupPreStep, config.customSetupSteps.secondarySetupPreStep);
    co_await TransitionToCustomMainSetupPreStepStage();
}

Task<void> GameSetupViewModel::TransitionToCustomMainSetupPreStepStage() {
    co_await RunCustomStep(SetupStage::CustomMainSetupPreStep, config.customSetupSteps.mainSetupPreStep);
    co_await TransitionToCalibratingStage();
}

Task<void> GameSetupViewModel::TransitionToCalibratingStage() {
    GoTo(SetupStage::Calibrating);
    // Unless skipped, the chain ends with this subscription, and poses carry it on.
    if (config.skipCalibratingStage)
        co_await TransitionToStablizingStage();
    else
        cvDetectionManager->capturePoseDetection.Subscribe(
            poseCapture_, [this](const PoseDetection& detection) { HandlePoseIfNeeded(detection); });
}

Task<void> GameSetupViewModel::TransitionToStablizingStage() {
    GoTo(SetupStage::Stablizing);
    // With the flag set, poses still move the frames during the delay; they are cut off after it
    // in either case.
    if (!followsPlayersWhileStablizing)
        poseCapture_.End();
    if (!config.skipStablizingStage)
        co_await Delay(float(config.transitionFromStablizingDelayMs) / 1000);
    poseCapture_.End();
    co_await TransitionToCustomMainSetupPostStepStage();
}

Task<void> GameSetupViewModel::TransitionToCustomMainSetupPostStepStage() {
    co_await RunCustomStep(SetupStage::CustomMainSetupPostStep, config.customSetupSteps.mainSetupPostStep);
    co_await TransitionToCustomSecondarySetupPostStepStage();
}

Task<void> GameSetupViewModel::TransitionToCustomSecondarySetupPostStepStage() {
    co_await RunCustomStep(
        SetupStage::CustomSecondarySetupPostStep, config.customSetupSteps.secondarySetupPostStep);
    co_await TransitionToDisplayRuleStage();
}

Task<void> GameSetupViewModel::TransitionToDisplayRuleStage() {
    GoTo(SetupStage::DisplayRule);
    // The flag is left set here, as TransitionToCountDownStage needs it to know that the intro has
    // been started.
    if (activity->shouldPlayIntroAudio)
        playAudio.Publish(activity->introAudio);
    co_await Delay(float(config.transitionToCountdownStageDelayMs) / 1000);
    co_await TransitionToCountDownStage();
}

// The intro is heard once. It takes the place of the sound of the countdown.
Task<void> GameSetupViewModel::TransitionToCountDownStage() {
    GoTo(SetupStage::Countdown);
    if (activity->shouldPlayIntroAudio)
        activity->shouldPlayIntroAudio = false;
    else if (countdownAudio)
        playAudio.Publish(countdownAudio);
    co_return;
}

// ---- Who stands in which box -------------------------------------------------------------------------

void GameSetupViewModel::HandlePoseIfNeeded(const PoseDetection& detection) {
    if (setupStage.value() != SetupStage::Calibrating && setupStage.value() != SetupStage::Stablizing)
        return;
    playersInRect_.assign(boxes.size(), 0);
    for (int player = 0; player < int(boxes.size()); ++player)
        FindBoxOf(player, detection);

    // Exactly one: two players in one box don't pass. `boxes` must be filled before poses arrive,
    // because an empty list passes at once.
    const bool isEveryBoxFilled =
        std::ranges::all_of(playersInRect_, [](int playerCount) { return playerCount == 1; });
    // During Stablizing this may hold again; GoTo then throws, and only the newly started task
    // ends.
    if (isEveryBoxFilled || (Utils::isEditor() && WentDown(Key::T)))
        Forget(TransitionToStablizingStage());
}

void GameSetupViewModel::FindBoxOf(int playerIndex, const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    if (!player)
        return bodyInfo.Publish(playerIndex, {0, 0}, {0, 0}, false);

    // Pixels of the picture for each unit of the container: 1080 rows over 720 units give 1.5.
    const float scale = detection.frameSize.y / ContainerHeight();
    const float distance = ApparentDistance(*player->pose, detection.frameSize.y);
    // The first box that fits takes the player, so nobody counts for two. The frame is published
    // for each box tried and the last one stands: a player in the second box is told false, then
    // true.
    for (std::size_t i = 0; i < boxes.size(); ++i) {
        const Rect scaledSetupRect = ScaledSetupRect(*boxes[i], detection.frameSize);
        const bool isInBox =
            distance <= boxes[i]->farthest && CalibratePoseOnBox(*player->pose, *boxes[i], scaledSetupRect);
        ComputeTargetBodyRectInfo(*player->pose, *boxes[i], playerIndex, scale, isInBox);
        playersInRect_[i] += isInBox;
        if (isInBox)
            return;
    }
}

float GameSetupViewModel::ContainerHeight() const { return containerRect->size().y; }

// The container has the shape of the camera's picture.
Rect GameSetupViewModel::ScaledSetupRect(const GameSetupBox& box, glm::vec2 frameSize) const {
    const float scale = frameSize.y / ContainerHeight();
    const Rect place = box.PlaceIn(*containerRect);
    const Rect scaled {place.min * scale, place.max * scale};
    if (!box.useFullBody)
        return scaled;
    // Without needHeadDetection the limit starts at the picture's top; without needClearGround it
    // is as high as the picture. With both, the box counts as placed: one from 0.845 down to -0.06
    // of 1080 rows gives 167 to 1145, beyond the picture's lower edge.
    const float top = box.needHeadDetection ? scaled.min.y : 0;
    const float height = box.needClearGround ? scaled.height() : frameSize.y;
    return {{scaled.min.x, top}, {scaled.max.x, top + height}};
}

static Rect ConvertRect2dToRect(const std::optional<cv::Rect2d>& box) {
    if (!box)
        return {};
    return {{float(box->x), float(box->y)}, {float(box->br().x), float(box->br().y)}};
}

Rect GameSetupViewModel::ComputeBoxForPoseNode(double pixelsPerInch, const PoseNode& node) {
    if (pixelsPerInch == 0 || !node.isDetected)
        return {};
    // A square with sides of one inch, so that a mere point has an area to overlap: 8 pixels per
    // inch give 64 square pixels.
    return Rect::FromCenter(node.ToVector2(), glm::vec2(float(pixelsPerInch)));
}

static Rect RequiredPose(const Pose& pose, GameSetupBox::PoseOption option) {
    using PoseOption = GameSetupBox::PoseOption;
    switch (option) {
    case PoseOption::RightHand:
        return ConvertRect2dToRect(pose.handBoxes[Pose::kRightIndex]);
    case PoseOption::LeftHand:
        return ConvertRect2dToRect(pose.handBoxes[Pose::kLeftIndex]);
    case PoseOption::RightShoe:
        return ConvertRect2dToRect(pose.shoeBoxes[Pose::kRightIndex]);
    case PoseOption::LeftShoe:
        return ConvertRect2dToRect(pose.shoeBoxes[Pose::kLeftIndex]);
    case PoseOption::Head:
        return ConvertRect2dToRect(pose.headBox);
    case PoseOption::RightKnee:
        return GameSetupViewModel::ComputeBoxForPoseNode(pose.pixelsPerInch, pose.RightKnee());
    case PoseOption::LeftKnee:
        return GameSetupViewModel::ComputeBoxForPoseNode(pose.pixelsPerInch, pose.LeftKnee());
    case PoseOption::RightAnkle:
        return GameSetupViewModel::ComputeBoxForPoseNode(pose.pixelsPerInch, pose.RightAnkle());
    case PoseOption::LeftAnkle:
        return GameSetupViewModel::ComputeBoxForPoseNode(pose.pixelsPerInch, pose.LeftAnkle());
    }
    return {};
}

std::vector<Rect> GameSetupViewModel::GetRequiredPosesForSetupBox(const Pose& pose, const GameSetupBox& box) {
    using PoseOption = GameSetupBox::PoseOption;
    static const std::vector<PoseOption> fullBody {PoseOption::Head, PoseOption::LeftHand,
        PoseOption::RightHand, PoseOption::LeftShoe, PoseOption::RightShoe};
    std::vector<Rect> required;
    // Parts that aren't seen stay in the list as empty rectangles, so callers must test for them.
    for (const PoseOption option : box.useFullBody ? fullBody : box.requiredPoses)
        required.push_back(RequiredPose(pose, option));
    return required;
}

static float AreaOf(const Rect& rect) { return rect.IsEmpty() ? 0 : rect.width() * rect.height(); }

float GameSetupViewModel::GetOverlapSize(const Rect& main, const Rect& other) {
    return AreaOf(main.Intersection(other));
}

bool GameSetupViewModel::CalibratePoseOnBox(
    const Pose& pose, const GameSetupBox& box, const Rect& scaledSetupRect) const {
    const float ankleConfidence = std::min(pose.LeftAnkle().confidence, pose.RightAnkle().confidence);
    if (box.useFullBody && ankleConfidence < box.leastAnkleConfidence)
        return false;
    for (const Rect& required : GetRequiredPosesForSetupBox(pose, box)) {
        // The share is used as a factor, not as a percentage: with 0.8, a hand of 2000 square
        // pixels needs 1600 inside the box.
        const float wanted = AreaOf(required) * config.goodPoseMinimalOverlapPercent;
        // An empty part needs its own test: its wanted area is 0, and an overlap of 0 would
        // satisfy that.
        if (required.IsEmpty() || GetOverlapSize(scaledSetupRect, required) < wanted)
            return false;
    }
    // A full body must also end above the box's lower edge by the margin: with an edge at 1145 and
    // a margin of 20, at 1125 or higher up.
    const float lowestBottom = scaledSetupRect.max.y - config.goodPoseMinimalBottomMargin;
    return !box.useFullBody || ConvertRect2dToRect(pose.rawBox).max.y <= lowestBottom;
}

void GameSetupViewModel::ComputeTargetBodyRectInfo(
    const Pose& pose, const GameSetupBox& box, int poseIndex, float scale, bool passCalibration) {
    Rect body = ConvertRect2dToRect(pose.estBox);
    if (!box.useFullBody) {
        const std::vector<Rect> required = GetRequiredPosesForSetupBox(pose, box);
        // Nothing is published when a part is missing, so the frame stays where it was.
        if (std::ranges::any_of(required, &Rect::IsEmpty))
            return;
        body = required.empty() ? Rect() : required.front();
        for (const Rect& part : required)
            body = body.Union(part);
    }
    // Back from pixels to units: a centre at 450 with a scale of 1.5 goes to 300. In Stablizing
    // the frame shows a pass even if the player moves out.
    if (!body.IsEmpty())
        bodyInfo.Publish(poseIndex, body.center() / scale, body.size() / scale,
            passCalibration || setupStage.value() == SetupStage::Stablizing);
}
