#include "games/drills/reaction/ReactionDrillRule.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/physics/CircleCollider.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/common/RandomUtils.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/kit/body/CoordinateConverter.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/kit/hud/LevelController.h"
#include "gameframework/kit/hud/Levelbar.h"
#include "gameframework/kit/hud/PopScore.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/TimeController.h"
#include "games/drills/targets/HitBurst.h"
#include "games/drills/targets/PositionGenerator.h"
#include "pose/body/PoseDetection.h"

namespace Reaction {

using GameState = ARGameCore::GameState;

namespace {

constexpr float inchesPerMeter = 39.37f;
constexpr float hudHeight = 0.6f; // is kept free of targets, half of it below the picture's upper edge

glm::vec2 WorldSize(const UIRectangle& frame) {
    return frame.size() * glm::vec2(frame.transform().localScale());
}

// Every hit in a row sounds a step higher, on the scale of all our music.
float PitchOf(int streak) {
    static constexpr std::array semitones {0, 2, 4, 7, 9, 12, 14, 16};
    const std::size_t step = std::min<std::size_t>(std::size_t(streak), semitones.size() - 1);
    return std::exp2(float(semitones[step]) / 12);
}

} // namespace

// ---- The game --------------------------------------------------------------------------------------

void ReactionDrillRule::OnStart() {
    gameCore->state.Subscribe(*this, [this](GameState state) {
        if (state == GameState::Playing)
            StartGame();
        else if (state == GameState::Ending)
            EndGame();
    });
}

bool ReactionDrillRule::IsPlaying() const { return gameCore->state.value() == GameState::Playing; }

void ReactionDrillRule::StartGame() {
    scoreController_ = scoreControllerTemplate.Instantiate(object());

    levelController_ = levelControllerTemplate.Instantiate(object());
    levelController_->SetMaxLevel(config->numLevels);
    levelController_->SetLevel(0, false, false);
    levelController_->SetLevelProgress(0);
    levelController_->SetLevelUpSound(config->levelUpSFXRef);
    levelController_->SetLevelDownSound(config->levelDownSFXRef);

    const Ref<AudioSource>& music = gameCore->audioSourceManager->backgroundAudio;
    if (music && config->backgroundAudio) {
        music->SetClip(config->backgroundAudio);
        music->SetLooping(true);
        music->Play();
    }
    gameCore->didCapturePose.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseResult(detection); });

    timeController_ = timeControllerTemplate.Instantiate(object());
    timeController_->timeDidUpdate.Subscribe(
        *this, [this](const TimeController& timer, int) { HandleTimerUpdate(timer); });
    timeController_->StartTimer(config->gameDuration);
}

void ReactionDrillRule::HandleTimerUpdate(const TimeController& timer) {
    if (timer.state == TimeController::TimeState::Ended && IsPlaying())
        gameCore->state.Set(GameState::Ending);
}

void ReactionDrillRule::EndGame() {
    const AudioSourceManager& audio = *gameCore->audioSourceManager;
    if (audio.backgroundAudio)
        audio.backgroundAudio->Stop();
    if (audio.soundEffect && config->endGameAudioRef)
        audio.soundEffect->PlayOnce(config->endGameAudioRef);
    CancelCalls();
    DismissRemainingTargets(TargetDisappearReason::Dismiss);
}

// ---- The player ------------------------------------------------------------------------------------

void ReactionDrillRule::HandlePoseResult(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(0);
    if (!player || !player->pose || !IsPlaying())
        return;
    poseFrameSize_ = detection.frameSize;
    MeasureDistance(*player->pose);
    MeasurePlayer(*player->pose);
    if (!std::exchange(startedTargetGeneration_, true))
        TransitionToTargetAvailableState();
}

// How much the camera sees where the player stands says how far away that is.
void ReactionDrillRule::MeasureDistance(const Pose& pose) {
    if (pose.pixelsPerInch <= 0)
        return;
    pixelPerInch_.Add(pose.pixelsPerInch);
    widthNeededForBonus_ = config->preferredWidthInMeters * inchesPerMeter * float(pixelPerInch_.value);
    widthInRegion_ = CoordinateConverter::XScaleToWorldSpaceScale(
        *gameCore->videoFrameTransform, widthNeededForBonus_, poseFrameSize_);
}

void ReactionDrillRule::MeasurePlayer(const Pose& pose) {
    const auto worldX = [&](const PoseNode& node) {
        return CoordinateConverter::RectSpaceToWorldSpace(
            *gameCore->videoFrameTransform, node.ToVector2(), poseFrameSize_)
            .x;
    };
    if (pose.LeftElbow().isDetected && pose.RightElbow().isDetected)
        playerWidth_ = worldX(pose.LeftElbow()) - worldX(pose.RightElbow());
    if (pose.Chest().isDetected)
        chestX_ = worldX(pose.Chest());
}

bool ReactionDrillRule::HasDistanceBonus() const {
    return widthNeededForBonus_ > 0 && poseFrameSize_.x >= widthNeededForBonus_;
}

// ---- Rounds ----------------------------------------------------------------------------------------

void ReactionDrillRule::TransitionToTargetAvailableState() {
    CancelCalls();
    GenerateTargets(
        float(config->targetDurationBase * std::pow(1.0 / config->levelSpeedup, levelController_->level)));
    CallAfter(currentRoundDuration_, [this] { HandleRoundExpiryAndStateTransition(); });
}

void ReactionDrillRule::TransitionToIdleState() {
    CancelCalls();
    const float pause =
        RandomUtils::UniformMeanDelta(config->idleDurationBase, config->idleDurationVariability);
    const int levelWithoutPause = std::max(1, std::min(config->numLevels, config->zeroIdleLevel));
    const float share = std::max(0.f, 1 - float(levelController_->level) / float(levelWithoutPause));
    CallAfter(pause * share, [this] { TransitionToTargetAvailableState(); });
}

void ReactionDrillRule::HandleRoundExpiryAndStateTransition() {
    if (HasTargetsToHit()) {
        streak_ = 0;
        levelController_->UpdateLevel(-1);
    }
    DismissRemainingTargets(TargetDisappearReason::Expired);
    TransitionToIdleState();
}

// A first target on either side of the player, and sometimes a second one on the other.
void ReactionDrillRule::GenerateTargets(float duration) {
    using State = HittableTarget::State;
    const glm::vec2 size = WorldSize(*gameCore->videoFrameTransform);
    const float radius =
        targetTemplate.prototype().object().Find<CircleCollider>()->radius() * config->radiusMultiplier;
    const Rect player = Rect::FromCenter({chestX_, 0}, {2 * radius + playerWidth_, 4});
    const Rect picture = Rect::FromCenter({0, size.y / 2}, size - glm::vec2(radius, radius + hudHeight));
    const Rect reachable = Rect::FromCenter({chestX_, size.y / 2}, {widthInRegion_, size.y / 2});
    PositionGenerator places(picture, reachable, {chestX_, 0});

    const State kind = HasDistanceBonus() ? State::Distance : State::Normal;
    const glm::vec2 firstPlace = places.GenerateNewTarget(radius, player);
    HittableTarget& first = AddTarget(firstPlace, kind, duration);

    nextAvoidRep_ = RecomputeNextRound(nextAvoidRep_, config->avoidEnabled, config->maxAvoidTargetInterval);
    nextDoubleRep_ =
        RecomputeNextRound(nextDoubleRep_, config->doubleEnabled, config->maxDoubleTargetInterval);
    const bool alwaysHasSecond = levelController_->level >= config->persistantDoubleTargetLevel;
    const glm::vec2 secondPlace = places.GenerateNewTarget(radius, player, firstPlace);
    if (places.lastGeneratedPositonSatisfied && currentRep_ == nextDoubleRep_) {
        duration *= config->doubleTargetDurationMultiplier;
        first.SetTimeAvaliable(duration);
        AddTarget(secondPlace, kind, duration);
    } else if (places.lastGeneratedPositonSatisfied && (currentRep_ == nextAvoidRep_ || alwaysHasSecond)) {
        AddTargetToAvoid(secondPlace);
    }
    currentRoundDuration_ = duration;
    ++currentRep_;
}

// Once in every block of so many rounds, but not in its last.
int ReactionDrillRule::RecomputeNextRound(int next, bool isEnabled, int interval) const {
    if (interval < 1 || !isEnabled || currentRep_ % interval != 0)
        return next;
    return currentRep_ + int(Rng().Below(std::size_t(std::max(1, interval - 1))));
}

HittableTarget& ReactionDrillRule::AddTarget(glm::vec2 place, HittableTarget::State kind, float duration) {
    HittableTarget& target = targetTemplate.InstantiateAt(glm::vec3(place, 0), object());
    target.transform().SetLocalScale(target.transform().localScale() * 2.0f * config->targetRadius);
    target.distanceBonusEffect = config->distanceBonusEffect;
    target.targetHitObserver.Subscribe(
        *this, [this](const Ref<SceneObject>& hit, const Ref<Collider>& by) { HandleTargetHit(hit, by); });
    target.SetTimeAvaliable(duration);
    target.SetState(kind);
    remainingTargets_.push_back(target);
    return target;
}

void ReactionDrillRule::AddTargetToAvoid(glm::vec2 place) {
    HittableTarget& target = AddTarget(place, HittableTarget::State::Avoid, 0);
    target.SetIsActive(config->avoidHarmlessDuration <= 0);
    CallAfter(config->avoidHarmlessDuration, [target = Ref(target)] {
        if (target)
            target->SetIsActive(true);
    });
}

bool ReactionDrillRule::HasTargetsToHit() const {
    return std::any_of(remainingTargets_.begin(), remainingTargets_.end(),
        [](const Ref<HittableTarget>& target) { return target->state() != HittableTarget::State::Avoid; });
}

void ReactionDrillRule::DismissRemainingTargets(TargetDisappearReason reason) {
    for (const Ref<HittableTarget>& target : std::exchange(remainingTargets_, {}))
        target->RemoveTarget(reason);
}

// ---- Hits ------------------------------------------------------------------------------------------

void ReactionDrillRule::HandleTargetHit(const Ref<SceneObject>& object, const Ref<Collider>& collider) {
    const std::optional<BodyPart> part = BodyPartOf(collider);
    const Ref<HittableTarget> target = object->Find<HittableTarget>();
    if (!part || std::erase(remainingTargets_, target) == 0)
        return;
    const bool isWrong = target->state() == HittableTarget::State::Avoid;
    if (isWrong)
        HandleIncorrectHit(*target);
    else
        HandleCorrectHit(*target, *part);
    if (isWrong || !HasTargetsToHit()) {
        DismissRemainingTargets(TargetDisappearReason::Dismiss);
        TransitionToIdleState();
    }
}

// Nothing for what doesn't count.
std::optional<ReactionDrillRule::BodyPart> ReactionDrillRule::BodyPartOf(
    const Ref<Collider>& collider) const {
    using Key = CustomLabel::Key;
    const Ref<CustomLabel> label = collider ? collider->object().Find<CustomLabel>() : Ref<CustomLabel>();
    const auto isOne = [&](Key left, Key right) {
        return label && (label->HasLabel(left) || label->HasLabel(right));
    };
    if (isOne(Key::LeftHand, Key::RightHand))
        return BodyPart::Hand;
    if (config->includesKicks && isOne(Key::LeftKnee, Key::RightKnee))
        return BodyPart::Knee;
    if (config->includesKicks && isOne(Key::LeftAnkle, Key::RightAnkle))
        return BodyPart::Foot;
    return {};
}

void ReactionDrillRule::HandleCorrectHit(HittableTarget& target, BodyPart part) {
    const int level = levelController_->level;
    const int score = (HasDistanceBonus() ? config->distanceBonusMul : 1) * (level + 1)
        * (part == BodyPart::Foot ? config->kickMultiplier : 1);
    scoreController_->UpdateScore(score);
    target.RemoveTarget(TargetDisappearReason::Hit);
    Celebrate(target.transform().position(), score);

    const int hitsForLevel = config->numHitsPerLevel + level * config->numHitsPerLevelExtra;
    levelController_->UpdateLevelProgress(1 / float(hitsForLevel));
    if (levelController_->level > level)
        GiveLevelBonus(score * hitsForLevel * config->levelBonusMultiplier);
    else if (levelController_->IsMaxLevel() && HasDistanceBonus())
        GiveLevelBonus(
            int(config->maxScoreExtraLevelBonus * float(config->levelBonusMultiplier) * float(score)));
}

void ReactionDrillRule::Celebrate(const glm::vec3& place, int score) {
    Pop(place, score);
    HitBurst& burst = config->burstTemplate.InstantiateAt(place, object());
    if (const int count = int(config->positiveSFXRefs.size()); count > 0)
        burst.PlaySound(
            config->positiveSFXRefs[std::size_t(std::clamp(score - 1, 0, count - 1))], PitchOf(streak_++));
}

void ReactionDrillRule::GiveLevelBonus(int bonus) {
    scoreController_->UpdateScore(bonus);
    Pop(levelController_->levelboard->PopScorePlace(), bonus);
}

void ReactionDrillRule::HandleIncorrectHit(HittableTarget& target) {
    const int loss = levelController_->level + 1;
    streak_ = 0;
    scoreController_->UpdateScore(-loss);
    levelController_->UpdateLevel(-1);
    target.RemoveTarget(TargetDisappearReason::Dismiss);
    Pop(target.transform().position(), -loss);
}

void ReactionDrillRule::Pop(const glm::vec3& place, int score) const {
    popScoreTemplate.InstantiateAt(glm::vec3(place.x, place.y, 0), object()).score = score;
}

} // namespace Reaction
