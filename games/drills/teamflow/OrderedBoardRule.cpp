/*
 * Runs a board of numbers that the players touch in rising order, together with bonus targets.
 * StartGame makes the slots once, and HandleRoundStart then fills them; the round controller holds
 * the number that is due and the phase. Touches, bonus results and expired times come in as events
 * and end in HandleGoodHit, HandleBadHit or HandleTimeExpired, which score, change the level and
 * clear slots. In survival a mistake clears one slot and the board goes on, while in the other
 * mode it clears the whole board.
 */
#include "games/drills/teamflow/OrderedBoardRule.h"

#include "engine/core/Names.h"
#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Look.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/DeveloperKeys.h"
#include "gameframework/kit/hud/HealthController.h"
#include "gameframework/kit/hud/LevelController.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/TimeController.h"
#include "gameframework/kit/standing/PlayerSize.h"
#include "games/drills/targets/AvoidPoseController.h"
#include "games/drills/targets/FixedTargetLocationController.h"
#include "games/drills/targets/HitBurst.h"
#include "games/drills/teamflow/TwoPlayerOrderedBonusTarget.h"
#include "games/drills/teamflow/TwoPlayerOrderedReactionTarget.h"

#include <fmt/format.h>

#include <numeric>

namespace TeamFlow {

namespace {

using Entrance = TwoPlayerOrderedReactionLevel::BonusTargetEntrance;
using Kind = HittableTarget::State;
using Marker = TwoPlayerOrderedReactionTarget;
using TargetType = Marker::TargetType;

constexpr float firstRoundDelay = 0.2f;
// The names let ScheduleRoundStart and HandleBadHit drop just these calls. The end of the
// invincible time is a call too and must not be lost with them.
const std::string roundStartCall = "HandleRoundStart";
const std::string bonusEntranceCall = "SetupBonusTargetSlots";

TwoPlayerOrderedTargetSlot& SlotOf(const SceneObject& target) {
    // Works only for targets from PlaceTarget, which adds the reference. Any other target would
    // lead to a null dereference.
    return *target.Find<TwoPlayerOrderedTargetSlotRef>()->slotRef;
}

Kind KindFor(const std::string& tagName) {
    if (tagName == "Player1")
        return Kind::TwoPlayer1P;
    return tagName == "Player2" ? Kind::TwoPlayer2P : Kind::Normal;
}

std::string Description(const TwoPlayerOrderedTargetSlot& slot) {
    return fmt::format("slot id = {}, slot state = {}, slot target null = {}", slot.currentId(),
        NameOf(slot.state()), slot.target() ? "False" : "True");
}

} // namespace

// ---- The game --------------------------------------------------------------------------------------

void OrderedBoardRule::OnStart() {
    hitTone_.AddSourcesTo(object());
    skipRoundController_.maxCount = config->maxRoundsToSkip;
    DrillRule::OnStart();
}

bool OrderedBoardRule::IsSurvival() const {
    return config->gameMode == TwoPlayerOrderedReactionGameConfig::GameMode::Survival;
}

// Asks anew at each call, so after a level change the same expression gives the values of the new
// level. Callers have to mind the order.
const TwoPlayerOrderedReactionLevel& OrderedBoardRule::level() const {
    const Ref<TwoPlayerOrderedReactionLevel> current = levelSet->GetCurrentLevel();
    if (!current)
        throw std::logic_error("Level is null");
    return *current;
}

// Each player gets slots under their own tag, and these tags later decide whose touch counts.
// Bonus slots have an empty tag, as they belong to nobody.
void OrderedBoardRule::StartGame() {
    InitGameComponents();
    for (const Ref<SceneObject>& player : players)
        CreateSlots(orderedTargetLocationController, player->tag, orderedTargetSlots_);
    CreateSlots(bonusTargetLocationController, "", bonusTargetSlots_);
    ScheduleRoundStart(firstRoundDelay);
}

void OrderedBoardRule::InitGameComponents() {
    if (levelController) {
        levelController->object().SetActive(true);
        levelController->SetMaxLevel(levelSet->maxLevel());
        levelController->SetLevelProgress(0);
        levelSet->SetCurrentLevel(0);
    }
    if (scoreController)
        scoreController->object().SetActive(true);
    // Survival is limited by health, the other mode by the clock, so only one of the two is
    // started.
    if (IsSurvival() && healthController)
        healthController->object().SetActive(true);
    if (!IsSurvival() && timeController)
        StartClock(*timeController, config->gameDuration);
}

void OrderedBoardRule::EndGame() {
    PlayEffect(config->endGameSfx);
    // Drops all that is still pending, such as a round start or late bonus targets, which would
    // otherwise fill the board after the end.
    CancelCalls();
    // Comes before the dismissal, which takes only slots that are still Occupied.
    FreezeNumbers();
    DismissRemainingTargets(TargetDisappearReason::Dismiss);
}

// They stay on the screen, and show how far the players have come.
void OrderedBoardRule::FreezeNumbers() {
    for (const Ref<Slot>& slot : orderedTargetSlots_)
        slot->EndGame();
}

// For developers, the space bar makes the players' next correct touch.
void OrderedBoardRule::OnFrame() {
    // The due number changes with each hit, so the colliders are fitted anew in each frame.
    SizeColliders();
    if (DeveloperKeyWentDown(Key::Space))
        HitExpectedTarget();
}

// ---- The board -------------------------------------------------------------------------------------

void OrderedBoardRule::CreateSlots(
    const Ref<FixedTargetLocationController>& markers, const std::string& tagName, Slots& slots) {
    if (!markers)
        return;
    for (const Ref<SceneObject>& marker : markers->Get(tagName)) {
        Slot& slot = object().Add("Slot").Add<Slot>();
        slot.object().tag = tagName;
        // Kept apart from the slot's position, which MoveIntoReach changes with the player's
        // distance.
        slot.usualPlace = marker->transform().position();
        slot.transform().SetPosition(slot.usualPlace);
        slot.timeExpired.Subscribe(*this, [this](const Ref<Slot>& expired) { HandleTimeExpired(*expired); });
        slot.slotAvailable.Subscribe(*this, [this](const Ref<Slot>& freed) {
            // Slots also become free while the game ends. Without this check they would be dealt
            // with as if it still went on.
            if (IsPlaying())
                HandleSlotAvailable(*freed);
        });
        slots.push_back(slot);
    }
}

OrderedBoardRule::Slots OrderedBoardRule::SlotsIn(const Slots& slots, Slot::State state) {
    // Works on a copy, so a caller may remove targets while it goes through the list.
    Slots found = slots;
    std::erase_if(found, [&](const Ref<Slot>& slot) { return slot->state() != state; });
    return found;
}

OrderedBoardRule::Slots OrderedBoardRule::SlotsOf(const SceneObject& player) const {
    Slots found = orderedTargetSlots_;
    std::erase_if(found, [&](const Ref<Slot>& slot) { return slot->object().tag != player.tag; });
    return found;
}

// Bonus targets that the last round still owed must not come into the next one.
void OrderedBoardRule::ScheduleRoundStart(float seconds) {
    // Cancels an earlier round start too, so that two calls in a row start just one round.
    CancelCalls(bonusEntranceCall);
    CancelCalls(roundStartCall);
    CallAfter(
        seconds, [this] { HandleRoundStart(); }, roundStartCall);
}

void OrderedBoardRule::HandleRoundStart() {
    const TwoPlayerOrderedReactionLevel& present = level();
    // Puts the round off while somebody stands in the way, and looks again right away. The skip
    // controller is asked only when the pose is bad; once it refuses, the round starts all the
    // same.
    if (!IsGoodPose() && skipRoundController_.TrySkipRound()) {
        ScheduleRoundStart(0);
        return;
    }
    // The reset comes before the set-up, because placing the numbers writes the expected ids into
    // the controller and raises highestNumber_ from 0.
    roundController_->ResetRound(present);
    highestNumber_ = 0;
    SetupOrderedTargetSlots();
    Log(LogLevel::Line,
        fmt::format("HandleRoundStart: expectedOrderedTargetId = {}; roundEndTargetId = {}",
            roundController_->expectedOrderedTargetId, roundController_->roundEndTargetId));
    // The remaining mode, RemainingTargets, is served after good hits by
    // HandleRemainingOrderedTarget.
    if (present.bonusTargetEntranceMode == Entrance::RoundStart)
        SetupBonusTargetSlots();
    else if (present.bonusTargetEntranceMode == Entrance::TimeDelay)
        CallAfter(
            present.bonusTargetStartDelay, [this] { SetupBonusTargetSlots(); }, bonusEntranceCall);
}

// Nobody covers one of their own places.
bool OrderedBoardRule::IsGoodPose() const {
    for (const Ref<SceneObject>& player : players) {
        std::vector<Rect> places;
        for (const Ref<Slot>& slot : SlotsOf(*player))
            places.push_back(
                Rect::FromCenter(slot->transform().position(), glm::vec2(2 * config->targetRadius)));
        const Ref<AvoidPoseController> body = player->Find<AvoidPoseController>();
        if (player->IsActive() && body && body->OverLapWithTargets(places))
            return false;
    }
    return true;
}

void OrderedBoardRule::SetupOrderedTargetSlots() {
    if (!orderedTargetLocationController || level().numOfOrderedTargetsPerPlayer <= 0)
        return;
    const auto countPerPlayer = std::size_t(level().numOfOrderedTargetsPerPlayer);
    // The numbers run through all players: two players with three targets each share 1 to 6, and
    // no number comes twice. Shuffling both numbers and slots makes the places vary as well.
    std::vector<int> numbers(countPerPlayer * players.size());
    std::iota(numbers.begin(), numbers.end(), 1);
    Rng().Shuffle(numbers);
    auto number = numbers.begin();
    for (const Ref<SceneObject>& player : players) {
        Slots slots = SlotsOf(*player);
        Rng().Shuffle(slots);
        for (std::size_t i = 0; i < countPerPlayer; ++i)
            PlaceNumber(*slots.at(i), *number++);
    }
    ExpectNumbersOnBoard();
}

// Goes on from the highest number on the board: 4, 5 and 7 are followed by 8, even if an 8 was
// there before and got lost. An empty board goes on from the highest number ever placed in the
// round. Returns false and places nothing beyond the last id.
bool OrderedBoardRule::PlaceNextNumber(Slot& slot) {
    const std::vector<int> numbers = Slot::GetTargetIdList(orderedTargetSlots_);
    const int next =
        (numbers.empty() ? highestNumber_ : *std::max_element(numbers.begin(), numbers.end())) + 1;
    if (next > config->survivalLevelLastId)
        return false;
    PlaceNumber(slot, next);
    ExpectNumbersOnBoard();
    return true;
}

void OrderedBoardRule::ExpectNumbersOnBoard() {
    const std::vector<int> numbers = Slot::GetTargetIdList(orderedTargetSlots_);
    // With no number left, the controller keeps its last values, as there is no lowest or highest
    // to take.
    if (numbers.empty())
        return;
    const auto [lowest, highest] = std::minmax_element(numbers.begin(), numbers.end());
    // The lowest is due next and the highest ends the round, so gaps between the numbers don't
    // matter.
    roundController_->expectedOrderedTargetId = *lowest;
    roundController_->roundEndTargetId = *highest;
}

// Players may have come nearer since the set-up.
void OrderedBoardRule::MoveIntoReach(Slot& slot) const {
    for (std::size_t i = 0; i < players.size(); ++i) {
        if (players[i]->tag != slot.object().tag)
            continue;
        const Slots own = SlotsOf(*players[i]);
        float middle = 0;
        // The middle is the mean of the usual places: -1.2, -0.8 and -0.4 give -0.8. Taking the
        // present positions instead would let the slots drift a bit further with every number.
        for (const Ref<Slot>& each : own)
            middle += each->usualPlace.x / float(own.size());
        // The player's index in the list also picks the size from the game core, so both must have
        // the same order.
        slot.transform().SetPosition(PlaceAroundPlayer(slot.usualPlace, middle, gameCore->SizeOf(int(i))));
    }
}

void OrderedBoardRule::PlaceNumber(Slot& slot, int number) {
    // Has to come first, because PlaceTarget puts the target where the slot is at that moment.
    MoveIntoReach(slot);
    HittableTarget& target = PlaceTarget(slot, KindFor(slot.object().tag), level().targetExpiryTime);
    target.SetTextLabel(number);
    Marker::AddType(target.object(), TargetType::OrderedTarget);
    highestNumber_ = std::max(highestNumber_, number);
}

// Hands that come back from one number often brush another.
void OrderedBoardRule::SizeColliders() const {
    // At a factor of 1 all colliders already have the right size.
    if (config->otherTargetRadiusMul == 1)
        return;
    for (const Ref<Slot>& slot : SlotsIn(orderedTargetSlots_, Slot::State::Occupied)) {
        const bool isDue = roundController_->IsExpectedTarget(*slot->target());
        // The factor counts from the radius that the target came with, so setting it in every
        // frame doesn't add up. A number that becomes due gets its full size back with 1.
        slot->target()->Find<HittableTarget>()->ScaleCollider(isDue ? 1 : config->otherTargetRadiusMul);
    }
}

void OrderedBoardRule::SetupBonusTargetSlots() {
    if (!bonusTargetLocationController)
        return;
    // Shuffles a copy, so the bonus targets take different slots each time. As with the numbers,
    // at() throws if the level wants more of them than there are slots.
    Slots slots = bonusTargetSlots_;
    Rng().Shuffle(slots);
    for (int i = 0; i < level().numOfBonusTargets; ++i) {
        SceneObject& target =
            PlaceTarget(*slots.at(std::size_t(i)), Kind::TwoPlayerBonus, level().bonusTargetTimeExpiry)
                .object();
        TwoPlayerOrderedBonusTarget& bonus = target.Add<TwoPlayerOrderedBonusTarget>();
        bonus.roundController = roundController_;
        bonus.isDarkUntilDue = config->darkensBonusTargets;
        // A bonus target reports in two ways: a plain touch goes to HandleTargetHit, like that of
        // a number, but whether it is won or lost comes from here.
        bonus.targetHitObserver.Subscribe(
            *this, std::bind_front(&OrderedBoardRule::HandleBonusTargetHit, this));
        Marker::AddType(target, TargetType::BonusTarget);
    }
}

HittableTarget& OrderedBoardRule::PlaceTarget(Slot& slot, Kind kind, float expiryTime) {
    HittableTarget& target = targetPrefab.InstantiateAt(slot.transform().position(), object());
    // HandleTargetHit compares this tag with that of the hand to tell whose target it is.
    target.object().tag = slot.object().tag;
    target.ScaleToRadius(config->targetRadius);
    target.SetState(kind);
    target.SetTimeAvaliable(expiryTime);
    target.targetHitObserver.Subscribe(*this, std::bind_front(&OrderedBoardRule::HandleTargetHit, this));
    target.object().Add<TwoPlayerOrderedTargetSlotRef>().slotRef = slot;
    // The slot gets the same time as the target's ring, so that what the players see agrees with
    // when the time is up.
    slot.SetTarget(target.object(), expiryTime);
    return target;
}

void OrderedBoardRule::DismissRemainingTargets(TargetDisappearReason reason) {
    for (const Slots* slots : {&orderedTargetSlots_, &bonusTargetSlots_})
        for (const Ref<Slot>& slot : *slots)
            if (slot->state() == Slot::State::Occupied)
                slot->RemoveTarget(reason, 0);
}

// ---- Touches ---------------------------------------------------------------------------------------

bool OrderedBoardRule::AreNumbersDue() const {
    return roundController_->phase() == TwoPlayerOrderedReactionRoundController::Phase::OrderedTarget;
}

// Sorts a touch into good, bad or none. A target is no longer active once it is hit, so each
// branch that lets it stay has to arm it again, or it could not be touched any more. With 3 due,
// player 1 touching their own 5 makes a bad hit, but touching player 2's 5 does nothing.
void OrderedBoardRule::HandleTargetHit(const Ref<SceneObject>& target, const Ref<Collider>& hitCollider) {
    Slot& slot = SlotOf(*target);
    Log(LogLevel::Line, fmt::format("target hit: slot = {}", slot.currentId()));
    // Clicks come without a collider and don't count here, nor do touches on a target that its
    // slot has already given up.
    if (!hitCollider || slot.state() != Slot::State::Occupied)
        return;
    HittableTarget& hittable = *target->Find<HittableTarget>();
    const bool isBonus = Marker::IsType(*target, TargetType::BonusTarget);
    // Bonus targets are open to everybody, and with onePlayerMode one player may touch all
    // numbers.
    const bool isByValidPlayer = config->onePlayerMode || isBonus || target->tag == hitCollider->object().tag;
    const bool isExpected = roundController_->IsExpectedTarget(*target);
    // Covers bonus targets that are touched too early, if the configuration lets them wait, and
    // hands that were there before the target or are just coming back.
    const bool isHarmless = (isBonus && config->bonusTargetsWait) || hittable.IsResting(hitCollider);

    if (isByValidPlayer && isExpected && AreNumbersDue()) {
        Log(LogLevel::Line, "target good hit: " + Description(slot));
        HandleGoodHit(slot);
    } else if (!isByValidPlayer || isExpected || isHarmless) { // a bonus target decides by itself
        // This comes before all that concerns bad hits, so a wrong player, or a due target outside
        // the number phase, never costs anything.
        hittable.SetIsActive(true);
    } else if (isInvincibleAfterBadHit_) {
        // For a while after a mistake further ones are free. The configuration decides whether
        // such a target can be touched again or stays inert.
        hittable.SetIsActive(config->keepsForgivenTargets);
    } else if (config->disableBadHit) {
        Log(LogLevel::Line, fmt::format("target bad hit: slot id = {} ignored", slot.currentId()));
        hittable.SetIsActive(true);
    } else {
        Log(LogLevel::Line, "target bad hit: " + Description(slot));
        HandleBadHit(slot);
    }
}

// A bonus result goes the same way as that of a number, so score, sound and removal are shared.
// The check keeps a late result from counting for a target that has since taken the slot.
void OrderedBoardRule::HandleBonusTargetHit(const Ref<SceneObject>& target, bool isWon) {
    Slot& slot = SlotOf(*target);
    if (slot.target() != target) // it is on its way out
        return;
    Log(LogLevel::Line, std::string("bonus target result = ") + (isWon ? "True" : "False"));
    if (isWon)
        HandleGoodHit(slot);
    else
        HandleBadHit(slot);
}

void OrderedBoardRule::HitExpectedTarget() {
    for (const Ref<Slot>& slot :
        SlotsIn(AreNumbersDue() ? orderedTargetSlots_ : bonusTargetSlots_, Slot::State::Occupied))
        if (roundController_->IsExpectedTarget(*slot->target())) {
            HandleGoodHit(*slot);
            // One press stands for one touch. The hit may also have changed the board, so the
            // search must not go on.
            return;
        }
}

void OrderedBoardRule::HandleGoodHit(Slot& slot) {
    // Effect and sound read the slot's target and number, so they come before the removal.
    TargetGoodHitEffect(slot);
    // Chosen before the round controller hears of the hit, because that may end the number phase
    // and the points would then be those of a bonus target.
    const int points = AreNumbersDue() ? level().orderedTargetScore : level().bonusTargetScore;
    ScoreUpdate(points, slot.transform().position());
    HandlePointsWon(points);
    roundController_->HandleGoodHit();
    slot.RemoveTarget(TargetDisappearReason::Hit, IsSurvival() ? config->survivalGoodHitCooldown : 0);
    if (IsSurvival()) // a number that was lost before its turn is not waited for
        ExpectNumbersOnBoard();
    // Comes last, as it counts what is left after the removal.
    HandleRemainingOrderedTarget();
}

void OrderedBoardRule::HandleRemainingOrderedTarget() {
    const int remaining = int(Slot::GetTargetIdList(orderedTargetSlots_).size());
    if (AreNumbersDue() && level().bonusTargetEntranceMode == Entrance::RemainingTargets
        && remaining == level().bonusTargetOnRemainingTargets)
        SetupBonusTargetSlots();
}

void OrderedBoardRule::TargetGoodHitEffect(const Slot& slot) {
    const bool isNumber = Marker::IsType(*slot.target(), TargetType::OrderedTarget);
    if (targetHitExplosionPrefab) {
        HitBurst& burst = targetHitExplosionPrefab.InstantiateAt(slot.transform().position(), object());
        const Color& numberColor = slot.object().tag == "Player2" ? Look::magenta : Look::sun;
        burst.color = isNumber ? numberColor : Look::lime;
    }
    // The tone rises with the number, so hits in the right order make a climbing scale.
    if (isNumber)
        hitTone_.Play(config->hitTargetAdjustableSfx, slot.currentId());
    else if (config->useBonusTargetSfx && config->bonusTargetSfx)
        PlayEffect(config->bonusTargetSfx);
    else
        for (const int step : {1, 2})
            hitTone_.Play(config->hitTargetAdjustableSfx, roundController_->roundEndTargetId + step);
}

void OrderedBoardRule::HandleBadHit(Slot& slot) {
    // Bonus targets that are still to come after a delay belong to the round that the mistake has
    // disturbed.
    CancelCalls(bonusEntranceCall);
    PlayEffect(config->negativeSfx);
    if (IsSurvival()) {
        if (healthController)
            healthController->UpdateHealth(-1);
        // Set before the removal and taken back by a delayed call, so that a hand brushing several
        // targets loses only one health for the numbers.
        isInvincibleAfterBadHit_ = true;
        CallAfter(config->invincibleTimeAfterBadHit, [this] { isInvincibleAfterBadHit_ = false; });
        slot.RemoveTarget(TargetDisappearReason::Hit, config->survivalBadHitCooldown);
        // The lost number may have been the last one: if 6 goes from 3, 5 and 6, the round has to
        // end with 5.
        ExpectNumbersOnBoard();
        if (healthController && healthController->health == 0) // the game ends a little later
            FreezeNumbers();
    } else {
        // The penalty is that of the level in which the mistake was made, so it must be taken
        // before HandleLevelDown.
        ScoreUpdate(level().penaltyScore, slot.transform().position());
        HandleLevelDown(LevelChangeReason::BadHit);
        DismissRemainingTargets(TargetDisappearReason::Dismiss);
    }
}

void OrderedBoardRule::HandleTimeExpired(Slot& slot) {
    Log(LogLevel::Line, fmt::format("HandleTimeExpired: slot = {}", slot.currentId()));
    // A bonus target that runs out after the numbers costs no level. It is just cleared away.
    if (AreNumbersDue())
        HandleLevelDown(LevelChangeReason::Expired);
    if (IsSurvival()) {
        // Only this slot is cleared, and after its cooldown it can take a new number. The expected
        // ids follow, as the expired number may have been the due one.
        slot.RemoveTarget(TargetDisappearReason::Expired, config->survivalExpiryCooldown);
        ExpectNumbersOnBoard();
    } else {
        DismissRemainingTargets(TargetDisappearReason::Expired);
    }
}

void OrderedBoardRule::HandleLevelDown(LevelChangeReason reason) {
    const bool isMistake = reason == LevelChangeReason::BadHit;
    Log(LogLevel::Line,
        std::string("HandleLevelDown: caller = ") + (isMistake ? "HandleBadHit" : "HandleTimeExpired"));
    // Rounds already won don't count towards the next level any more, and the shown progress goes
    // back to 0 with them.
    roundController_->numOfRounds = 0;
    if (levelController) {
        levelController->SetLevelProgress(0);
        levelController->UpdateLevel(-1);
    }
    // The controller shows the level and the set supplies its values, so both have to go down
    // together. The set does so even if no controller is there.
    levelSet->GoToPrevLevel();
    lastLevelChangeReason_ = reason;
}

void OrderedBoardRule::ScoreUpdate(int delta, const glm::vec3& place) const {
    if (scoreController)
        scoreController->UpdateScore(
            delta, ScoreController::PopScoreConfig {popScorePrefab, delta, place, {}});
}

} // namespace TeamFlow
