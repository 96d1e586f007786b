/*
 * Runs a drill that alternates between rounds of targets and pauses, driven by delayed calls and
 * by hits. A round puts its targets into remainingTargets_ in hitting order and schedules its own
 * expiry. A wrong hit, the last correct hit or the expiry leads through EndRound to the pause,
 * which schedules the next round. Both transitions cancel pending calls first, so that a round cut
 * short leaves no expiry behind. The front of remainingTargets_ decides what counts as a correct
 * hit and whether an expired round was cleared.
 */
#include "games/drills/flow/OrderedReactionDrillRule.h"

#include "engine/core/Random.h"
#include "engine/ui/Look.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/hud/LevelController.h"
#include "gameframework/kit/standing/PlayerSize.h"
#include "games/drills/targets/HitBurst.h"
#include "pose/body/PoseDetection.h"

namespace ReactionFlow {

namespace {

// Has to match the number of TargetPos values: with a larger count PositionOf would throw, with a
// smaller one some spots would stay unused.
constexpr int spotCount = 6;

bool IsBonus(const HittableTarget& target) { return target.state() == HittableTarget::State::Bonus; }

} // namespace

// ---- The game --------------------------------------------------------------------------------------

void OrderedReactionDrillRule::StartGame() {
    GenerateTargetPositions();
    CreateScoreAndClock(config->gameDuration);
    // The first round reads the level for its length and its targets, so this comes before the
    // transition below.
    CreateLevel(config->numLevels, config->levelUpSFXRef, config->levelDownSFXRef);
    PlayMusic(config->backgroundAudio);
    gameCore->didCapturePose.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseResult(detection); });
    TransitionToTargetAvailableState();
}

void OrderedReactionDrillRule::EndGame() {
    StopMusic();
    PlayEffect(config->endGameRef);
    // Otherwise a pending call could still end the round or put up new targets after the game is
    // over.
    CancelCalls();
    RemoveTargets(remainingTargets_, TargetDisappearReason::Dismiss);
}

void OrderedReactionDrillRule::GenerateTargetPositions() {
    targetPosList_.clear();
    for (int spot = 0; spot < spotCount; ++spot)
        targetPosList_.push_back(PositionOf(TargetPos(spot)));
}

// Left and right spots mirror each other around the middle of the picture: a targetCenterX2 of
// 0.33 gives 0.33 and 0.67. The outer rows share targetCenterX2, while the middle row has its own
// targetCenterX1 and lies halfway between them.
glm::vec3 OrderedReactionDrillRule::PositionOf(TargetPos spot) const {
    const float middleY = (config->targetCenterY1 + config->targetCenterY2) / 2;
    switch (spot) {
    case TargetPos::Pos0:
        return InterpolatePos(config->targetCenterX2, config->targetCenterY1);
    case TargetPos::Pos1:
        return InterpolatePos(1 - config->targetCenterX2, config->targetCenterY1);
    case TargetPos::Pos2:
        return InterpolatePos(config->targetCenterX1, middleY);
    case TargetPos::Pos3:
        return InterpolatePos(1 - config->targetCenterX1, middleY);
    case TargetPos::Pos4:
        return InterpolatePos(config->targetCenterX2, config->targetCenterY2);
    case TargetPos::Pos5:
        return InterpolatePos(1 - config->targetCenterX2, config->targetCenterY2);
    }
    throw std::invalid_argument("There is no such spot for a target");
}

// Takes shares of the picture, with y counted downwards from the top, and turns y round for the
// scene. For example, (0.33, 0.3) lies 0.17 of the width left of the middle and 0.2 of the height
// above it.
glm::vec3 OrderedReactionDrillRule::InterpolatePos(float x, float y) const {
    const glm::vec2 middle = gameCore->videoFrameTransform->transform().position();
    return {middle + glm::vec2(x - 0.5f, 0.5f - y) * PictureSize(), 0};
}

void OrderedReactionDrillRule::HandlePoseResult(const PoseDetection& detection) {
    if (const PlayerPose* player = detection.GetPlayerPose(0))
        distance_.Add(*player->pose, detection.frameSize.x);
}

// ---- Rounds ----------------------------------------------------------------------------------------

void OrderedReactionDrillRule::TransitionToTargetAvailableState() {
    CancelCalls();
    // The length shrinks by the same share with each level: 4.5 s with a decay of 0.03 gives 4.5 *
    // 0.97^3, about 4.1 s, at level 3. The lower limit of 0 keeps a decay above 1 from giving a
    // negative base.
    const float shareKept = std::max(0.f, 1 - config->roundDurationDecay);
    const float duration = config->roundDurationBase * std::pow(shareKept, float(levelController_->level));
    GenerateTargets(duration);
    currentState_ = State::TargetAvailable;
    CallAfter(duration, [this] { HandleRoundExpiryAndStateTransition(); });
}

void OrderedReactionDrillRule::GenerateTargets(float duration) {
    using Kind = HittableTarget::State;
    // Shuffling the whole list and taking its first entries gives each target of the round a spot
    // of its own.
    Rng().Shuffle(targetPosList_);
    const int wanted = config->minNumTargets + config->extraTargetPerLevel * levelController_->level;
    // The limit of spotCount keeps the index below inside targetPosList_, even if the config asks
    // for more targets.
    const int count = std::min({wanted, config->maxNumTargets, spotCount});
    for (int i = 0; i < count; ++i) {
        const glm::vec3 place = PlaceAroundPlayer(targetPosList_[std::size_t(i)], 0, gameCore->SizeOf(0));
        HittableTarget& target = targetTemplate.InstantiateAt(place, object());
        target.ScaleToRadius(config->targetRadius);
        // The first target starts out as the expected one; HandleTargetHit passes this collider
        // size on as the numbers are hit.
        target.ScaleCollider(i == 0 ? config->expectedTargetRadiusMul : config->otherTargetRadiusMul);
        target.targetHitObserver.Subscribe(
            *this, std::bind_front(&OrderedReactionDrillRule::HandleTargetHit, this));
        // Numbers are added before bonus targets, and AreNumbersDone relies on that order.
        if (i < config->maxNumOrderedTargets) {
            target.SetTextLabel(i + 1);
            target.SetState(HasDistanceBonus() ? Kind::Distance : Kind::Normal);
        } else {
            target.SetState(Kind::Bonus);
        }
        target.SetTimeAvaliable(duration);
        remainingTargets_.push_back(target);
    }
}

// Looking at the front is enough, since bonus targets stand behind the numbers and erasing keeps
// the order. An empty list counts as done too.
bool OrderedReactionDrillRule::AreNumbersDone() const {
    return remainingTargets_.empty() || IsBonus(*remainingTargets_.front());
}

// Bonus targets that are left over don't spoil the round; a single number that is left does.
void OrderedReactionDrillRule::HandleRoundExpiryAndStateTransition() {
    EndRound(AreNumbersDone() ? Outcome::Cleared : Outcome::Failed, TargetDisappearReason::Expired);
}

void OrderedReactionDrillRule::EndRound(Outcome outcome, TargetDisappearReason reason) {
    RemoveTargets(remainingTargets_, reason);
    if (outcome == Outcome::Cleared)
        HandleRoundCompletion(config->numRoundsPerLevel);
    else
        HandleRoundFailure();
    TransitionToIdleState(outcome);
}

void OrderedReactionDrillRule::TransitionToIdleState(Outcome outcome) {
    // After an early end the round's expiry is still pending and would otherwise fire during the
    // pause.
    CancelCalls();
    currentState_ = State::Idle;
    const float pause = PauseAfterRound(config->idleDurationBase, config->idleDurationReduction);
    const float factor = outcome == Outcome::Cleared ? config->idleDurationClearedMul : 1;
    CallAfter(pause * factor, [this] { TransitionToTargetAvailableState(); });
}

// ---- Hits ------------------------------------------------------------------------------------------

void OrderedReactionDrillRule::HandleTargetHit(
    const Ref<SceneObject>& object, const Ref<Collider>& collider) {
    // A hit without a collider is a mouse click, which the config has to allow. With no targets
    // left there is no front to compare with, so such a hit is ignored.
    if ((!collider && !config->allowMouseClick) || remainingTargets_.empty())
        return;
    const Ref<HittableTarget> target = object->Find<HittableTarget>();
    const bool isNext = target == remainingTargets_.front();
    // Once the numbers are done, bonus targets may be taken in whatever order the player likes.
    const bool isCorrect = isNext || AreNumbersDone();
    // A collider that was merely resting on a wrong target costs nothing, and the target stays in
    // play.
    if (!isCorrect && target->IsResting(collider)) {
        target->SetIsActive(true);
        return;
    }
    // Erased before scoring, because HandleCorrectHit recognises the end of the round by an empty
    // list, and so that EndRound doesn't remove this target a second time.
    std::erase(remainingTargets_, target);
    // The new front becomes the expected target. If a bonus target further back was hit, the front
    // hasn't changed and needs no scaling.
    if (isNext && !remainingTargets_.empty())
        remainingTargets_.front()->ScaleCollider(config->expectedTargetRadiusMul);
    if (isCorrect) {
        HandleCorrectHit(*target);
        return;
    }
    // The penalty grows with the level: a base of 1 costs 4 points at level 3. It is taken before
    // EndRound handles the failure, so the level in which the mistake was made counts.
    Burst(*target, -config->missPenaltyBase * (levelController_->level + 1), config->negativeSFXRef, 1);
    EndRound(Outcome::Failed, TargetDisappearReason::Dismiss);
}

void OrderedReactionDrillRule::HandleCorrectHit(HittableTarget& target) {
    const int base = IsBonus(target) ? config->bonusTargetScoreBase : config->normalTargetScoreBase;
    // The distance is judged again at the moment of the hit. A base of 1 at level 0 gives 1 point,
    // or 2 with a distanceBonusMul of 2.
    const int points =
        base * (levelController_->level + 1) * (HasDistanceBonus() ? config->distanceBonusMul : 1);
    levelBonus_ += points * config->levelBonusRatio;
    if (IsBonus(target))
        Burst(target, points, config->bonusSFXRef, 1);
    else
        Burst(target, points, config->positiveSFXRef, HitBurst::PitchOfStreak(target.TargetId() - 1));

    // The round ends at once instead of waiting for its expiry.
    if (remainingTargets_.empty())
        EndRound(Outcome::Cleared, TargetDisappearReason::Dismiss);
}

void OrderedReactionDrillRule::Burst(
    HittableTarget& target, int points, const std::shared_ptr<AudioClip>& sound, float pitch) {
    // Kept as a copy, as the burst is placed here after the target has been removed.
    const glm::vec3 place = target.transform().position();
    AddScore(points, place);
    target.RemoveTarget(TargetDisappearReason::Hit);
    // The burst also plays the sound, so without a template the hit is silent, though its points
    // have been added.
    if (!config->burstTemplate)
        return;
    HitBurst& burst = config->burstTemplate.InstantiateAt(place, object());
    burst.color = points < 0 ? Look::red : burst.color;
    burst.PlaySound(sound, pitch);
}

} // namespace ReactionFlow
