/*
 * Runs the rounds of the duel. HandleRoundStart deals one card and one set of places to both
 * players and sets a timer; the round ends when the timer runs out or when neither player has a
 * target left, and EndRound schedules the next. Targets of both sides share the list targets_ and
 * are told apart by the player's tag. A hit passes IsValidHit first, then changes the score and
 * may clear that player's side while the other plays on.
 */
#include "games/drills/duel/TwoPlayerReactionGameRule.h"

#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/physics/Collider.h"
#include "gameframework/kit/body/StrikingHand.h"
#include "gameframework/kit/hud/PopScore.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/TimeController.h"
#include "games/drills/duel/TwoPlayerScoreController.h"
#include "games/drills/targets/HitBurst.h"
#include "games/drills/targets/RandomLocationTargetGenerator.h"
#include "games/drills/targets/TargetTypeConfig.h"
#include "games/drills/targets/TargetTypePoolController.h"
#include "games/drills/targets/TwoPlayerAreaTransform.h"

namespace ReactionDuel {

using Kind = HittableTarget::State;

constexpr float firstRoundDelay = 0.2f;
// The limit itself still belongs to the conflict.
constexpr std::int64_t conflictMilliseconds = 99; // a good and a bad hit so close together are one movement
constexpr float squaredSecondsPerPoint = 1.5f;

// ---- The game --------------------------------------------------------------------------------------

void TwoPlayerReactionGameRule::StartGame() {
    InitComponents();
    CallAfter(firstRoundDelay, [this] { HandleRoundStart(); });
    PlayMusic(config->backgroundAudio);
}

// The score display, the line and the clock are optional; whichever is missing is passed over.
void TwoPlayerReactionGameRule::InitComponents() {
    if (twoPlayerScoreController) {
        twoPlayerScoreController->object().SetActive(true);
        if (twoPlayerScoreController->canvas)
            twoPlayerScoreController->canvas->SetActive(true);
    }
    if (gameUi)
        gameUi->SetActive(true);
    if (timeController)
        StartClock(*timeController, config->gameDuration);
}

void TwoPlayerReactionGameRule::EndGame() {
    StopMusic();
    PlayEffect(config->endGameSfx);
    // Without this a pending round or expiry would still fire after the game and bring new
    // targets.
    CancelCalls();
    RemoveTargets(targets_, TargetDisappearReason::Dismiss);
}

void TwoPlayerReactionGameRule::OnFrame() {
    if (config->touchScreenHit && IsPlaying() && AnyKeyWentDown())
        EndRound(TargetDisappearReason::Dismiss);
}

// ---- Rounds ----------------------------------------------------------------------------------------

void TwoPlayerReactionGameRule::HandleRoundStart() {
    const std::vector<Kind>& kinds = poolController->GetNext()->list;
    const std::vector<glm::vec3> positions =
        targetGenerator->GenerateTargetLocations(config->targetRadius, int(kinds.size()));
    // Both players get the same places and kinds, so neither has the easier round.
    for (const Ref<SceneObject>& player : players)
        GenerateTargets(*player, positions, kinds);
    CallAfter(config->targetExpiryTime, [this] { EndRound(TargetDisappearReason::Expired); });
}

void TwoPlayerReactionGameRule::GenerateTargets(
    const SceneObject& player, const std::vector<glm::vec3>& positions, const std::vector<Kind>& kinds) {
    const Ref<TwoPlayerAreaTransform> area = player.Find<TwoPlayerAreaTransform>();
    if (!area)
        return;
    // Goes by the places: if fewer were found than the card has kinds, the last kinds are left
    // out. There must not be more places than kinds.
    for (std::size_t i = 0; i < positions.size(); ++i) {
        const glm::vec3 place = area->TransformTargetPosition(positions[i], PictureSize().x);
        HittableTarget& target = targetPrefab.InstantiateAt(place, object());
        // The tag says whose target it is. Hits, scores and the clearing of a side all rely on it.
        target.object().tag = player.tag;
        target.ScaleToRadius(config->targetRadius);
        target.SetState(kinds[i]);
        target.targetHitObserver.Subscribe(
            *this, std::bind_front(&TwoPlayerReactionGameRule::HandleTargetHit, this));
        target.SetTimeAvaliable(config->targetExpiryTime);
        targets_.push_back(target);
    }
}

void TwoPlayerReactionGameRule::EndRound(TargetDisappearReason reason) {
    // Drops the expiry timer when a round ends early, or it would cut the next round short. It
    // also drops a next round already scheduled, so that ending twice leaves just one to come.
    CancelCalls();
    RemoveTargets(targets_, reason);
    CallAfter(config->roundDelay, [this] { HandleRoundStart(); });
}

void TwoPlayerReactionGameRule::DismissTargetsOf(const std::string& tagName) {
    // Walks over a copy, because targets are erased from the list on the way.
    for (const Ref<HittableTarget>& target : std::vector(targets_))
        if (target->object().tag == tagName) {
            target->RemoveTarget(TargetDisappearReason::Dismiss);
            std::erase(targets_, target);
        }
}

// ---- Hits ------------------------------------------------------------------------------------------

void TwoPlayerReactionGameRule::HandleTargetHit(
    const Ref<SceneObject>& object, const Ref<Collider>& hitCollider) {
    HittableTarget& target = *object->Find<HittableTarget>();
    if (!hitCollider || !IsValidHit(target, *hitCollider))
        return;
    if (target.state() == Kind::Avoid)
        HandleBadHit(target);
    else if (target.state() == Kind::Normal)
        HandleGoodHit(target);
    // Hits of both players lead here, so the round goes on until the slower side is cleared too.
    if (targets_.empty())
        EndRound(TargetDisappearReason::Dismiss);
}

bool TwoPlayerReactionGameRule::IsValidHit(HittableTarget& target, const Collider& hitCollider) {
    const HitEvent hit {target.state(), Now().unixMilliseconds(), target.object().tag};
    // In one-player mode the owner doesn't matter, but the hand still has to be striking.
    const bool isOwn = config->onePlayerMode || hit.tagName == hitCollider.object().tag;
    if (!isOwn || !IsStriking(hitCollider.object())) {
        target.SetIsActive(true); // it goes on waiting for its own player's blow
        return false;
    }
    // Compares with the last accepted hit: same player, other kind, at most 99 ms apart. After a
    // bad hit at 1000 ms, a good one at 1099 ms is dropped and one at 1100 ms counts. Two good
    // hits close together both count, as with a pair struck at once. Dropped hits aren't recorded,
    // so they don't prolong the time.
    const bool isConflict = !hitEvents.empty()
        && std::abs(hit.ms - hitEvents.back().ms) <= conflictMilliseconds
        && hitEvents.back().state != hit.state && hitEvents.back().tagName == hit.tagName;
    if (!isConflict)
        hitEvents.push_back(hit);
    return !isConflict;
}

void TwoPlayerReactionGameRule::HandleGoodHit(HittableTarget& target) {
    if (targetHitExplosionPrefab)
        targetHitExplosionPrefab.InstantiateAt(target.transform().position(), object());
    PlayEffect(config->hitSfx);
    ScoreUpdateWithTag(CalculateScore(target), target);
    // Taken off the list before the search below, or the target just hit would count as one still
    // to hit.
    std::erase(targets_, Ref(target));
    target.RemoveTarget(TargetDisappearReason::Hit);

    const std::string& tagName = target.object().tag;
    const bool hasMoreToHit =
        std::any_of(targets_.begin(), targets_.end(), [&](const Ref<HittableTarget>& other) {
            return other->object().tag == tagName && other->state() == Kind::Normal;
        });
    // With "NNA" the first N leaves the rest standing; the second one takes the A away too, as
    // there is nothing left to win.
    if (!hasMoreToHit)
        DismissTargetsOf(tagName);
}

void TwoPlayerReactionGameRule::HandleBadHit(HittableTarget& target) {
    PlayEffect(config->negativeSfx);
    ScoreUpdateWithTag(-config->badHitPenalty, target);
    // The struck target is still in the list and goes with the others, so a bad hit ends the round
    // for this player.
    DismissTargetsOf(target.object().tag);
}

// After a stall, more real time has passed than the target had.
int TwoPlayerReactionGameRule::CalculateScore(const HittableTarget& target) const {
    // The lower limit is needed because of the square: 2 s too late would otherwise bring points
    // as if 2 s were left.
    const float left =
        std::max(0.f, config->targetExpiryTime - float(Now().realSeconds() - target.timeStart()));
    // Quick hits pay far more: 4 s left give 10 points (16 / 1.5, cut off), 3 s give 6, and 1 s
    // would give 0 but is raised to 1.
    return std::max(1, int(left * left / squaredSecondsPerPoint));
}

void TwoPlayerReactionGameRule::ScoreUpdateWithTag(int delta, const HittableTarget& target) const {
    const std::string& tagName = target.object().tag;
    // Targets with another tag, or a game without a score display, are played without points.
    if (!twoPlayerScoreController || (tagName != "Player1" && tagName != "Player2"))
        return;
    const std::size_t index = tagName == "Player1" ? 0 : 1;
    const std::vector<Ref<ScoreController>>& scores = twoPlayerScoreController->scoreControllers;
    if (index < scores.size())
        scores[index]->UpdateScore(delta,
            ScoreController::PopScoreConfig {popScorePrefab, delta, target.transform().position(), {}});
}

} // namespace ReactionDuel
