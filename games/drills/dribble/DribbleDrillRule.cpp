/*
 * Lets rounds of the reaction drill come while the ball bounces and keeps a box on the ball in the
 * camera's picture. A round that is due passes through TransitionToTargetAvailableState, which
 * parks in WaitForDribble when nobody dribbles; the next change of the bounce count tries again.
 * Ball detections take another way: they find the container of the open view, move the box into it
 * and place it there. Both ways depend on subscriptions that EndGame takes back.
 */
#include "games/drills/dribble/DribbleDrillRule.h"

#include "engine/physics/Collider.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/GameControlView.h"
#include "gameframework/ingame/GameUIManager.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/kit/hud/LevelController.h"
#include "games/drills/dribble/DribbleController.h"
#include "pose/CvDetectionManager.h"
#include "pose/ball/BallFlowDetection.h"
#include "pose/ball/ObjectFlow.h"

namespace DribbleDrill {

using CounterState = DribbleController::DribbleCounterState;

constexpr float lowestBallTarget = 0.3f; // over the foot of the picture

// Both pointers share one configuration: `config` serves the base rule, `dribbleConfig_` gives
// access to the dribble settings. The copy has to come first, as the move empties the parameter.
void DribbleDrillRule::SetConfig(std::shared_ptr<const DribbleDrillConfig> dribbleConfig) {
    config = dribbleConfig;
    dribbleConfig_ = std::move(dribbleConfig);
}

void DribbleDrillRule::OnStart() {
    ReactionDrillRule::OnStart();
    // Kept before FollowViews can replace containerRect, so that the box has somewhere to return
    // to when no view is open.
    ownContainer_ = containerRect;
    gameCore->state.Subscribe(*this, [this](const auto&) { FollowViews(); });
    // Subscribed here and not in StartGame, because the box is also shown in the setup view before
    // play begins.
    gameCore->detectionManager->captureBallFlowDetection.Subscribe(
        *this, [this](const BallFlowDetection& detection) { HandleBallFlowResult(detection); });
    dribbleController->state.Subscribe(*this, [this](CounterState state) {
        if (state != CounterState::Running)
            return;
        for (const Ref<SceneObject>& effect : effects)
            effect->SetActive(true);
    });
}

void DribbleDrillRule::StartGame() {
    ReactionDrillRule::StartGame();
    dribbleController->dribbleCountDidUpdate.Subscribe(
        *this, [this](const DribbleController&, int) { HandleDribbleCountUpdate(); });
}

void DribbleDrillRule::EndGame() {
    // Detections stop before the box is hidden, or the next one could switch it on again.
    gameCore->detectionManager->captureBallFlowDetection.Unsubscribe(*this);
    dribbleController->dribbleCountDidUpdate.Unsubscribe(*this);
    if (ballHintBox) // else it has gone with its view
        ballHintBox->object().SetActive(false);
    ReactionDrillRule::EndGame();
}

// ---- Rounds ----------------------------------------------------------------------------------------

void DribbleDrillRule::TransitionToTargetAvailableState() {
    // Without a dribble the round is put off, not dropped: the state is remembered until
    // HandleDribbleCountUpdate calls this again.
    if (dribbleController->isDribbling())
        ReactionDrillRule::TransitionToTargetAvailableState();
    else
        currentState_ = State::WaitForDribble;
}

void DribbleDrillRule::HandleDribbleCountUpdate() {
    // Bounces during a running round change nothing here, so a round isn't started on top of
    // another.
    if (currentState_ == State::WaitForDribble)
        TransitionToTargetAvailableState();
}

// A ball only gets into the lower half of the picture.
Rect DribbleDrillRule::AreaForTargets(float radius) const {
    if (!dribbleConfig_->hitByBall)
        return ReactionDrillRule::AreaForTargets(radius);
    const glm::vec2 size = PictureSize();
    // With a picture 2 high the band is 1 high around y = 0.8, so from 0.3 to 1.3. A radius of 0.2
    // then narrows it to 0.4 to 1.2.
    return Rect::FromCenter({0, size.y / 4 + lowestBallTarget}, glm::vec2(size.x, size.y / 2) - radius);
}

// A double goes before a target to avoid when both are due. From its persistent level on, a kind
// comes in each round that reaches its test; below that it has to be due. An empty result means a
// single target.
std::optional<HittableTarget::State> DribbleDrillRule::KindOfSecondTarget(HittableTarget::State first) const {
    const int level = levelController_->level;
    if (config->doubleEnabled && (IsDoubleDue() || level >= config->persistantDoubleTargetLevel))
        return first;
    if (config->avoidEnabled && (IsAvoidDue() || level >= dribbleConfig_->persistantAvoidTargetLevel))
        return HittableTarget::State::Avoid;
    return {};
}

std::optional<DribbleDrillRule::HitPart> DribbleDrillRule::HitPartOf(const Ref<Collider>& collider) const {
    if (!dribbleConfig_->hitByBall)
        return ReactionDrillRule::HitPartOf(collider);
    // A missing collider gives an empty label and so no hit, just like a hand or another part of
    // the body.
    const Ref<CustomLabel> label = collider ? collider->object().Find<CustomLabel>() : Ref<CustomLabel>();
    if (label && label->HasLabel(CustomLabel::Key::Ball))
        return HitPart::Ball;
    return {};
}

void DribbleDrillRule::PlayHitSound(HitBurst&, const std::shared_ptr<AudioClip>& clip) { PlayEffect(clip); }

// ---- The box around the ball -----------------------------------------------------------------------

// They open a little after the game's state has changed, and take with them what they hold when they close.
void DribbleDrillRule::FollowViews() {
    if (gameUIManager && IsPlaying())
        SetupBallHintBox(gameUIManager->FindTopViewOfType<GameControlView>());
    else if (gameUIManager)
        SetupBallHintBox(gameUIManager->FindTopViewOfType<GameSetupView>());
}

void DribbleDrillRule::SetupBallHintBox(const Ref<View>& view) {
    const Ref<SceneObject> container =
        view ? view->object().FindNamed("AspectFitContainer", Search::InactiveToo) : Ref<SceneObject>();
    containerRect = container ? Ref(UIRectangle::On(*container)) : ownContainer_;
    // This runs with each detection while the box is in use, so nothing is done when the box
    // already hangs in the right container.
    if (!containerRect || ballHintBox->object().parent() == &containerRect->object())
        return;
    ballHintBox->object().SetParent(containerRect->object());
    ballHintBox->transform().SetLocalScale(glm::vec3(1));
}

void DribbleDrillRule::HandleBallFlowResult(const BallFlowDetection& detection) {
    if (!dribbleConfig_->showBallHintBox || dribbleController->state.value() == CounterState::Initializing)
        return;
    FollowViews();
    const ObjectFlowItem* ball =
        containerRect && detection.majorBallFlow ? detection.majorBallFlow->LatestItem() : nullptr;
    ballHintBox->object().SetActive(ball != nullptr);
    if (!ball)
        return;
    const auto& box = ball->detection.rect;
    const glm::vec2 size(box.width, box.height);
    const glm::vec2 center = glm::vec2(box.x, box.y) + size / 2.0f;
    // Detections are in pixels of the frame with y running down, the box is placed with y running
    // up. In a frame of 256 x 144, a ball at (191, 99) sized 18 has its centre at (200, 108), or
    // 36 from below. A container of 1920 x 1080 scales by 7.5, which gives a box of 135 at (1500,
    // 270).
    const glm::vec2 scale = containerRect->size() / detection.frameSize;
    ballHintBox->SetSize(size * scale);
    ballHintBox->SetAnchoredPosition(glm::vec2(center.x, detection.frameSize.y - center.y) * scale);
}

} // namespace DribbleDrill
