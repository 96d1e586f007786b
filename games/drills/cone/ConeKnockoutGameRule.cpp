/*
 * Runs the cone game as a small state machine driven by poses and timers. Calibrating lasts until
 * the floor's height is known; then TargetAvailable, with one cone on alternating sides, and Idle,
 * a pause, take turns. Each pose updates the distance bonus, the hands and the floor. A hit or the
 * timeout ends the round, and both ways lead through TransitionToIdleState, which drops pending
 * calls before it plans the next cone. Level, distance and remaining time together decide a cone's
 * size, duration and points.
 */
#include "games/drills/cone/ConeKnockoutGameRule.h"

#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/physics/CircleCollider.h"
#include "engine/render/ScreenEffects.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/Logger.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/body/CoordinateConverter.h"
#include "gameframework/kit/hud/LevelController.h"
#include "gameframework/kit/standing/PlayerSize.h"
#include "games/drills/targets/HitBurst.h"
#include "pose/body/PoseDetection.h"
#include "pose/common/OpenCVUtils.h"

namespace ConeKnockout {

using Position = ConeTarget::Position;

// Both limits are exclusive: exactly 1.85 counts as normal and exactly 2.5 as degraded.
constexpr double scoringPixelsPerInchNormalLimit = 1.85; // who is seen smaller gets the bonus
constexpr double scoringPixelsPerInchDegradedLimit = 2.5;
constexpr int distanceBonusPoints = 5;
// Points grow with the square of the time left: 3 seconds give 9 / 1.5 = 6, 1.5 seconds give 1.5,
// rounded to 2.
constexpr float squaredSecondsPerPoint = 1.5f;
constexpr float blinkingShare = 0.33f; // of a cone's time, and a second at most

// ---- The game --------------------------------------------------------------------------------------

void ConeKnockoutGameRule::StartGame() {
    CreateScoreAndClock(config->gameDuration);
    CreateLevel(config->numLevels, config->levelUpSFX, config->levelDownSFX);
    PlayMusic(config->backgroundAudio);
    gameCore->didCapturePose.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseResult(detection); });
    // GenerateTarget changes sides before it places a cone, so the first one appears opposite to
    // the side drawn here.
    conePosition_ = Position(Rng().Below(2));
    currentState_ = State::Calibrating;
}

void ConeKnockoutGameRule::EndGame() {
    StopMusic();
    PlayEffect(config->endGame);
    // Otherwise a waiting timeout or pause could still bring up a cone after the end.
    CancelCalls();
    if (coneTarget_)
        coneTarget_->RemoveTarget(TargetDisappearReason::Dismiss);
}

// ---- The player ------------------------------------------------------------------------------------

void ConeKnockoutGameRule::HandlePoseResult(const PoseDetection& detection) {
    if (!IsPlaying())
        return;
    bool isGroundKnown = config->useDefaultGroundYPos;
    if (const PlayerPose* player = detection.GetPlayerPose(0)) {
        // Comes before the hands move, so that the cone already has its current worth when their
        // new places are tested.
        CheckDistanceBonusWithNewPixelsPerInch(player->pose->pixelsPerInch);
        MoveHands(*player->pose, detection.frameSize);
        // With useDefaultGroundYPos the first cone uses the preset height and the estimate begins
        // once the game has left Calibrating. Without it every pose is measured, and the first
        // shoe seen starts the game.
        if (!isGroundKnown || currentState_ != State::Calibrating)
            isGroundKnown = EstimateGround(*player->pose, detection.frameSize);
    }
    if (isGroundKnown && currentState_ == State::Calibrating)
        TransitionToTargetAvailableState();
}

void ConeKnockoutGameRule::CheckDistanceBonusWithNewPixelsPerInch(double pixelsPerInch) {
    // Readings of zero or less are dropped, so they don't distort the running value. The last
    // bonus then stays in force.
    if (pixelsPerInch <= 0)
        return;
    pixelPerInch_.Add(pixelsPerInch);
    if (pixelPerInch_.value < scoringPixelsPerInchNormalLimit)
        distanceBonus_ = DistanceBonus::Bonus;
    else if (pixelPerInch_.value < scoringPixelsPerInchDegradedLimit)
        distanceBonus_ = DistanceBonus::Normal;
    else
        distanceBonus_ = DistanceBonus::Degraded;
    UpdateConeTarget();
}

glm::vec3 ConeKnockoutGameRule::GetWorldPositionForPoseNode(glm::vec2 point, glm::vec2 frameSize) const {
    return {CoordinateConverter::RectSpaceToWorldSpace(*gameCore->videoFrameTransform, point, frameSize), 0};
}

void ConeKnockoutGameRule::MoveHands(const Pose& pose, glm::vec2 frameSize) {
    for (std::size_t i = 0; i < hands.size(); ++i) {
        // A hand missing from this pose keeps its last place and stays active until OnFrame finds
        // it too old.
        if (!pose.handBoxes[i])
            continue;
        const glm::vec2 center = OpenCVUtils::ToVector2(OpenCVUtils::Center(*pose.handBoxes[i]));
        // Moved before it is switched on, so it doesn't touch anything at the place where it was
        // last seen.
        hands[i].collider->transform().SetPosition(GetWorldPositionForPoseNode(center, frameSize));
        hands[i].collider->SetActive(true);
        hands[i].lastValidTime = Now().realSeconds();
    }
    World::Current().time.HurryPhysics(); // so that this very frame shows what was hit
}

void ConeKnockoutGameRule::OnFrame() {
    for (const Hand& hand : hands)
        if (hand.lastValidTime > 0
            && Now().realSeconds() - hand.lastValidTime > config->poseColliderExpiryTime)
            hand.collider->SetActive(false);
}

// The floor is under the lower shoe.
bool ConeKnockoutGameRule::EstimateGround(const Pose& pose, glm::vec2 frameSize) {
    // Rows count downwards in a picture, so the lower shoe has the larger bottom edge: of 600 and
    // 640, 640 is taken. Without shoes the former estimate stays and the result is false.
    std::optional<double> lowestRow;
    for (const std::optional<cv::Rect2d>& shoe : pose.shoeBoxes)
        if (shoe)
            lowestRow = std::max(shoe->br().y, lowestRow.value_or(shoe->br().y));
    if (lowestRow)
        groundEstimationY_ = GetWorldPositionForPoseNode({0, *lowestRow}, frameSize).y;
    return lowestRow.has_value();
}

// ---- Rounds ----------------------------------------------------------------------------------------

float ConeKnockoutGameRule::ShrunkByLevel(float value, float decay) const {
    // The decay compounds with the level: 4 seconds at 0.1 become 3.6, 3.24 and 2.916 for levels 1
    // to 3. The max keeps a decay above 1 from giving a negative base.
    return value * std::pow(std::max(0.f, 1 - decay), float(levelController_->level));
}

float ConeKnockoutGameRule::GetRoundDuration() const {
    return ShrunkByLevel(config->roundDurationBase, config->roundDurationDecay);
}

float ConeKnockoutGameRule::GetIdleDuration() const {
    return PauseAfterRound(config->idleDurationBase, config->idleDurationReduction);
}

void ConeKnockoutGameRule::TransitionToTargetAvailableState() {
    CancelCalls();
    // Has to come before the timer is set, which reads the new cone's timeLeft.
    GenerateTarget();
    currentState_ = State::TargetAvailable;
    // A hit in time cancels this call through TransitionToIdleState, so a round ends in either a
    // hit or a failure.
    CallAfter(coneTarget_->timeLeft, [this] {
        HandleRoundFailure();
        TransitionToIdleState();
    });
}

void ConeKnockoutGameRule::TransitionToIdleState() {
    CancelCalls();
    currentState_ = State::Idle;
    CallAfter(GetIdleDuration(), [this] { TransitionToTargetAvailableState(); });
}

void ConeKnockoutGameRule::GenerateTarget() {
    conePosition_ = conePosition_ == Position::Left ? Position::Right : Position::Left;
    // A template radius of 0.5 gives 0.65 with a multiplier of 1.3. Half of this room is kept from
    // the picture's edge at most, as RunOfPlayer gets (width - room) / 2 for the distance from the
    // middle.
    const float room =
        coneTemplate.prototype().object().Find<CircleCollider>()->radius() * config->radiusMultiplier;
    const float side = conePosition_ == Position::Left ? -1 : 1;
    // A quarter of the room lifts the cone above the floor. Estimates below 0 count as 0.
    const glm::vec3 place(side * RunOfPlayer((PictureSize().x - room) / 2, gameCore->SizeOf(0)),
        room / 4 + std::max(0.f, groundEstimationY_), 0);

    ConeTarget& cone = coneTemplate.InstantiateAt(place, object());
    // The cone is built one unit wide, so the scale is its diameter: 0.52 at level 0, about 0.478
    // at level 1.
    const float size = ShrunkByLevel(2 * config->targetRadius, config->targetRadiusDecay);
    cone.transform().SetLocalScale(cone.transform().localScale() * size);
    cone.position = conePosition_;
    cone.timeLeft = GetRoundDuration();
    // 4 seconds would give 1.32, which is cut to 1; the 2.916 seconds of level 3 give about 0.96.
    cone.blinkThreshold = std::min(1.f, blinkingShare * cone.timeLeft);
    cone.targetHitObserver.Subscribe(
        *this, [this, &cone](const auto&, const auto&) { HandleTargetHit(cone); });
    // Must be set before UpdateConeTarget, which does nothing without a cone and so would leave
    // this one without state and picture.
    coneTarget_ = cone;
    UpdateConeTarget();
    if (config->appearance)
        config->appearance.InstantiateAt(place, object());
}

// Its colour tells what it is worth from where the player stands now.
void ConeKnockoutGameRule::UpdateConeTarget() const {
    if (!coneTarget_)
        return;
    const auto show = [&](ConeTarget::State state, const PictureRef& picture) {
        // Set together with the picture, so ScoreOf pays what the player sees. It is set even if
        // there is no image to change.
        coneTarget_->state = state;
        if (!coneTarget_->coneImage)
            return;
        coneTarget_->coneImage->picture = picture;
        coneTarget_->coneImage->isFlippedSideways = conePosition_ == Position::Left;
    };
    if (distanceBonus_ == DistanceBonus::Bonus)
        show(ConeTarget::State::Bonus, config->coneBonus);
    else if (distanceBonus_ == DistanceBonus::Normal)
        show(ConeTarget::State::Normal, config->coneNormal);
    else
        show(ConeTarget::State::Degraded, config->coneDegraded);
}

void ConeKnockoutGameRule::HandleRoundFailure() {
    coneTarget_->RemoveTarget(TargetDisappearReason::Expired);
    PlayEffect(config->coneDisappearSFX);
    SoloDrillRule::HandleRoundFailure();
    // Comes after the base class has dealt with the failure, in case that changed the level.
    ShowTrailsOfLevel();
}

void ConeKnockoutGameRule::ShowTrailsOfLevel() const {
    // Leaves one orb visible for each hand, the one whose index equals the level.
    for (const Hand& hand : hands)
        for (std::size_t level = 0; level < hand.orbsColorTrail.size(); ++level)
            hand.orbsColorTrail[level]->SetActive(int(level) == levelController_->level);
}

// ---- Hits ------------------------------------------------------------------------------------------

void ConeKnockoutGameRule::HandleTargetHit(ConeTarget& cone) {
    if (!IsPlaying())
        return;
    try {
        // Scoring comes before HandleRoundCompletion, so the cone is paid at the level it was
        // shown at and its share is in levelBonus_ by then.
        HandleCorrectHit(cone);
    } catch (const std::exception& error) { // the round ends in any case
        Logger::LogError(std::string("Target hit exception: ") + error.what());
    }
    HandleRoundCompletion(config->numTargetsPerLevel);
    ShowTrailsOfLevel();
    // Comes last so that the pause is measured at the level after the round; it also cancels this
    // cone's timeout.
    TransitionToIdleState();
}

void ConeKnockoutGameRule::HandleCorrectHit(ConeTarget& cone) {
    // Worked out while the cone still has the state and time it was hit with, before RemoveTarget.
    const int score = ScoreOf(cone);
    AddScore(score, cone.transform().position());
    levelBonus_ += score * config->levelBonusRatio;
    cone.RemoveTarget(TargetDisappearReason::Hit);
    Celebrate(cone.transform().position());
}

int ConeKnockoutGameRule::ScoreOf(const ConeTarget& cone) const {
    // At least one point, even where the rounding gives 0, as for half a second: 0.25 / 1.5 is
    // about 0.17.
    const int base = std::max(1, int(std::nearbyint(cone.timeLeft * cone.timeLeft / squaredSecondsPerPoint)));
    switch (cone.state) {
    case ConeTarget::State::Normal:
        return base * (levelController_->level + 1);
    case ConeTarget::State::Bonus:
        // The distance bonus isn't multiplied by the level: a base of 6 at level 1 pays 12 for a
        // normal cone and 17 here.
        return base * (levelController_->level + 1) + distanceBonusPoints;
    case ConeTarget::State::Degraded:
        // Too close to the camera, neither speed nor level counts.
        return 1;
    case ConeTarget::State::Disabled:
        break;
    }
    return 0;
}

void ConeKnockoutGameRule::Celebrate(const glm::vec3& place) {
    PlayEffect(distanceBonus_ == DistanceBonus::Bonus ? config->bonusSFX : config->positiveSFX);
    if (!config->coneHitSFX.empty())
        PlayEffect(config->coneHitSFX[Rng().Below(config->coneHitSFX.size())]);
    const auto level = std::size_t(levelController_->level);
    // A level beyond the list falls back to the first explosion instead of reading past the end.
    if (!config->explosions.empty())
        config->explosions[level < config->explosions.size() ? level : 0].InstantiateAt(place, object());
    ScreenEffects::Current().Shake(0.6f, 20, 0.3f);
}

} // namespace ConeKnockout
