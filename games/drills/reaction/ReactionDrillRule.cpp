/*
 * Runs the rounds of the drill. During the game each pose updates what is known of the player, and
 * the first one starts the first round. A round puts up one or two targets and ends when its time
 * is over, when nothing is left to hit or when spikes are struck; a pause follows, then the next
 * round. remainingTargets_ holds the targets that still count, and both transitions cancel pending
 * calls first, so an old round's expiry can't end a new one.
 */
#include "games/drills/reaction/ReactionDrillRule.h"

#include "engine/core/Random.h"
#include "engine/physics/CircleCollider.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/common/RandomUtils.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/body/CoordinateConverter.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/kit/hud/LevelController.h"
#include "gameframework/kit/hud/Levelbar.h"
#include "games/drills/targets/HitBurst.h"
#include "games/drills/targets/PositionGenerator.h"
#include "pose/body/PoseDetection.h"

#include <limits>

namespace Reaction {

using Kind = HittableTarget::State;

constexpr float hudHeight = 0.6f; // is kept free of targets, half of it below the picture's upper edge

// ---- The game --------------------------------------------------------------------------------------

void ReactionDrillRule::StartGame() {
    CreateScoreAndClock(config->gameDuration);
    CreateLevel(config->numLevels, config->levelUpSFXRef, config->levelDownSFXRef);
    PlayMusic(config->backgroundAudio);
    // Comes last because the first pose starts a round, which reads the level.
    gameCore->didCapturePose.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseResult(detection); });
}

void ReactionDrillRule::EndGame() {
    StopMusic();
    PlayEffect(config->endGameAudioRef);
    // Otherwise a pending call could still start a round after the end.
    CancelCalls();
    RemoveTargets(remainingTargets_, TargetDisappearReason::Dismiss);
}

// ---- The player ------------------------------------------------------------------------------------

void ReactionDrillRule::HandlePoseResult(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(0);
    if (!player || !IsPlaying())
        return;
    poseFrameSize_ = detection.frameSize;
    distance_.Add(*player->pose, detection.frameSize.x);
    MeasurePlayer(*player->pose);
    if (currentState_ == State::Initialized)
        TransitionToTargetAvailableState();
}

// Each measure keeps its last value while a body part it needs is not detected.
void ReactionDrillRule::MeasurePlayer(const Pose& pose) {
    const auto toWorld = [&](const PoseNode& node) {
        return CoordinateConverter::RectSpaceToWorldSpace(
            *gameCore->videoFrameTransform, node.ToVector2(), poseFrameSize_);
    };
    if (pose.LeftElbow().isDetected && pose.RightElbow().isDetected)
        playerWidth_ = toWorld(pose.LeftElbow()).x - toWorld(pose.RightElbow()).x;
    if (pose.Chest().isDetected)
        chestX_ = toWorld(pose.Chest()).x;
    if (pose.LeftHip().isDetected && pose.RightHip().isDetected)
        hipsY_ = (toWorld(pose.LeftHip()).y + toWorld(pose.RightHip()).y) / 2;
}

float ReactionDrillRule::ReachableWidth() const {
    if (!distance_.IsKnown())
        return std::numeric_limits<float>::infinity();
    return CoordinateConverter::XScaleToWorldSpaceScale(
        *gameCore->videoFrameTransform, distance_.InPixels(config->preferredWidthInMeters), poseFrameSize_);
}

// ---- Rounds ----------------------------------------------------------------------------------------

void ReactionDrillRule::TransitionToTargetAvailableState() {
    CancelCalls();
    currentState_ = State::TargetAvailable;
    // With the standard values a round lasts 5 s at level 0, 5 / 1.65 = 3.03 s at level 1 and 1.84
    // s at level 2.
    GenerateTargets(
        float(config->targetDurationBase * std::pow(1.0 / config->levelSpeedup, levelController_->level)));
    // Read after GenerateTargets, which sets it and makes it longer for two targets to hit.
    CallAfter(currentRoundDuration_, [this] { HandleRoundExpiryAndStateTransition(); });
}

void ReactionDrillRule::TransitionToIdleState() {
    CancelCalls();
    currentState_ = State::Idle;
    const float pause =
        RandomUtils::UniformMeanDelta(config->idleDurationBase, config->idleDurationVariability);
    // The pause shrinks evenly with the level: 0.5 s, 0.33 s, 0.17 s, then none at level 3. The
    // lower bound of 1 prevents a division by zero, and numLevels ends the pause at the top level
    // even if zeroIdleLevel is higher.
    const int levelWithoutPause = std::max(1, std::min(config->numLevels, config->zeroIdleLevel));
    const float share = std::max(0.f, 1 - float(levelController_->level) / float(levelWithoutPause));
    CallAfter(pause * share, [this] { TransitionToTargetAvailableState(); });
}

void ReactionDrillRule::HandleRoundExpiryAndStateTransition() {
    if (HasTargetsToHit()) {
        streak_ = 0;
        levelController_->UpdateLevel(-1);
    }
    RemoveTargets(remainingTargets_, TargetDisappearReason::Expired);
    TransitionToIdleState();
}

// A first target on either side of the player, and sometimes a second one on the other.
void ReactionDrillRule::GenerateTargets(float duration) {
    const float radius =
        targetTemplate.prototype().object().Find<CircleCollider>()->radius() * config->radiusMultiplier;
    const Rect player = Rect::FromCenter({chestX_, 0}, {2 * radius + playerWidth_, 4});
    const float height = PictureSize().y;
    // The middle half of the picture's height, from a quarter to three quarters.
    Rect reachable = Rect::FromCenter({chestX_, height / 2}, {ReachableWidth(), height / 2});
    if (config->highestOverHips)
        reachable.max.y = std::clamp(hipsY_ + *config->highestOverHips, reachable.min.y, reachable.max.y);
    const Rect area = AreaForTargets(std::max(radius, config->roomAtEdges));
    PositionGenerator places(area, reachable, {chestX_, 0});

    const Kind kind = HasDistanceBonus() ? Kind::Distance : Kind::Normal;
    const glm::vec2 firstPlace = places.GenerateNewTarget(radius, player);
    HittableTarget& first = AddTarget(firstPlace, kind, duration);

    // Both plans must be renewed before KindOfSecondTarget compares them with currentRep_, which
    // moves on only at the end.
    nextAvoidRep_ = RecomputeNextRound(nextAvoidRep_, config->avoidEnabled, config->maxAvoidTargetInterval);
    nextDoubleRep_ =
        RecomputeNextRound(nextDoubleRep_, config->doubleEnabled, config->maxDoubleTargetInterval);
    const glm::vec2 secondPlace = places.GenerateNewTarget(radius, player, firstPlace);
    // Without a fitting place there is no second target, and one that was due is dropped, not put
    // off.
    const std::optional<Kind> secondKind =
        places.lastGeneratedPositonSatisfied ? KindOfSecondTarget(kind) : std::nullopt;
    if (secondKind == Kind::Avoid) {
        // Spikes move away from the chest after placing, possibly out of reach but not out of the
        // area.
        const float aside = secondPlace.x < chestX_ ? -config->spikesAside : config->spikesAside;
        const float x = std::clamp(secondPlace.x + aside, area.min.x, area.max.x);
        AddTarget({x, secondPlace.y}, Kind::Avoid, 0);
    } else if (secondKind) {
        duration *= config->doubleTargetDurationMultiplier;
        // The first target was made with the shorter time, so both get the longer one: 6 s instead
        // of 5 at level 0.
        first.SetTimeAvaliable(duration);
        AddTarget(secondPlace, kind, duration);
    }
    currentRoundDuration_ = duration;
    ++currentRep_;
}

Rect ReactionDrillRule::AreaForTargets(float radius) const {
    const glm::vec2 size = PictureSize();
    return Rect::FromCenter({0, size.y / 2}, size - glm::vec2(radius, radius + hudHeight));
}

// A second target to hit wins when both kinds are due. The level rule doesn't look at
// avoidEnabled: from persistantDoubleTargetLevel on, spikes come even with it off.
std::optional<Kind> ReactionDrillRule::KindOfSecondTarget(Kind first) const {
    if (IsDoubleDue())
        return first;
    if (IsAvoidDue() || levelController_->level >= config->persistantDoubleTargetLevel)
        return Kind::Avoid;
    return {};
}

// Once in every block of so many rounds, but not in its last.
int ReactionDrillRule::RecomputeNextRound(int next, bool isEnabled, int interval) const {
    // Plans change only at the start of a block. A kind that is disabled from the start keeps its
    // initial -1, which matches no round.
    if (interval < 1 || !isEnabled || currentRep_ % interval != 0)
        return next;
    // With an interval of 5, round 10 picks one of the rounds 10 to 13.
    return currentRep_ + int(Rng().Below(std::size_t(std::max(1, interval - 1))));
}

HittableTarget& ReactionDrillRule::AddTarget(glm::vec2 position, Kind kind, float duration) {
    HittableTarget& target = targetTemplate.InstantiateAt(glm::vec3(position, 0), object());
    target.ScaleToRadius(config->targetRadius);
    target.distanceBonusEffect = config->distanceBonusEffect;
    target.targetHitObserver.Subscribe(
        *this, [this](const Ref<SceneObject>& hit, const Ref<Collider>& by) { HandleTargetHit(hit, by); });
    target.SetTimeAvaliable(duration);
    target.SetState(kind);
    remainingTargets_.push_back(target);
    return target;
}

bool ReactionDrillRule::HasTargetsToHit() const {
    return std::any_of(remainingTargets_.begin(), remainingTargets_.end(),
        [](const Ref<HittableTarget>& target) { return target->state() != Kind::Avoid; });
}

// ---- Hits ------------------------------------------------------------------------------------------

void ReactionDrillRule::HandleTargetHit(const Ref<SceneObject>& object, const Ref<Collider>& collider) {
    const std::optional<HitPart> part = HitPartOf(collider);
    const Ref<HittableTarget> target = object->Find<HittableTarget>();
    if (!part)
        HandleIgnoredHit(*target);
    // A target that has already left the round is not found again, so touching it twice scores
    // once. Erasing comes before HasTargetsToHit below, which must not count the struck one.
    if (!part || std::erase(remainingTargets_, target) == 0)
        return;
    const bool isWrong = target->state() == Kind::Avoid;
    if (isWrong)
        HandleIncorrectHit(*target);
    else
        HandleCorrectHit(*target, *part);
    if (isWrong || !HasTargetsToHit()) {
        RemoveTargets(remainingTargets_, TargetDisappearReason::Dismiss);
        TransitionToIdleState();
    }
}

std::optional<ReactionDrillRule::HitPart> ReactionDrillRule::HitPartOf(const Ref<Collider>& collider) const {
    using Key = CustomLabel::Key;
    // A missing collider or label leads to no part at all.
    const Ref<CustomLabel> label = collider ? collider->object().Find<CustomLabel>() : Ref<CustomLabel>();
    const auto isOne = [&](Key left, Key right) {
        return label && (label->HasLabel(left) || label->HasLabel(right));
    };
    if (isOne(Key::LeftHand, Key::RightHand))
        return HitPart::Hand;
    if (config->includesKicks && isOne(Key::LeftKnee, Key::RightKnee))
        return HitPart::Knee;
    if (config->includesKicks && isOne(Key::LeftAnkle, Key::RightAnkle))
        return HitPart::Foot;
    return {};
}

void ReactionDrillRule::HandleCorrectHit(HittableTarget& target, HitPart part) {
    // Kept from before the progress below, which may raise the level; points and bonus go by the
    // old one.
    const int level = levelController_->level;
    // A foot at level 2 from far away gives 2 * 3 * 5 = 30.
    const int score = (HasDistanceBonus() ? config->distanceBonusMul : 1) * (level + 1)
        * (part == HitPart::Foot ? config->kickMultiplier : 1);
    target.RemoveTarget(TargetDisappearReason::Hit);
    Celebrate(target.transform().position(), score);

    const int hitsForLevel = config->numHitsPerLevel + level * config->numHitsPerLevelExtra;
    levelController_->UpdateLevelProgress(1 / float(hitsForLevel));
    int bonus = 0;
    // The fourth hit at level 0, worth 1, completes the level and earns 1 * 4 * 2 = 8 more. At the
    // top level each hit from afar earns twice its score on top.
    if (levelController_->level > level)
        bonus = score * hitsForLevel * config->levelBonusMultiplier;
    else if (levelController_->IsMaxLevel() && HasDistanceBonus())
        bonus = int(config->maxScoreExtraLevelBonus * float(config->levelBonusMultiplier) * float(score));
    if (bonus != 0)
        AddScore(bonus, levelController_->levelboard->PopScorePlace());
}

void ReactionDrillRule::Celebrate(const glm::vec3& position, int score) {
    AddScore(score, position);
    if (!config->burstTemplate)
        return;
    HitBurst& burst = config->burstTemplate.InstantiateAt(position, object());
    if (const int count = int(config->positiveSFXRefs.size()); count > 0)
        PlayHitSound(burst, config->positiveSFXRefs[std::size_t(std::clamp(score - 1, 0, count - 1))]);
}

void ReactionDrillRule::PlayHitSound(HitBurst& burst, const std::shared_ptr<AudioClip>& clip) {
    // The streak grows only when a sound is played, so not without a burst or clips.
    burst.PlaySound(clip, HitBurst::PitchOfStreak(streak_++));
}

void ReactionDrillRule::HandleIncorrectHit(HittableTarget& target) {
    // Taken before the level drops, so spikes at level 2 cost 3 points.
    const int loss = levelController_->level + 1;
    streak_ = 0;
    levelController_->UpdateLevel(-1);
    target.RemoveTarget(TargetDisappearReason::Dismiss);
    AddScore(-loss, target.transform().position());
}

} // namespace Reaction
