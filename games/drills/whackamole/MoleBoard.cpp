/*
 * Keeps a row of holes supplied with moles while the game is played, and ends the game when the
 * hearts run out. At the start each place gets a slot, and the Playing state gives each slot a
 * first countdown. From then on a frame shifts the holes, compares the score with the current
 * level, and moves slots between waiting and holding a mole. Moles are drawn by weight from the
 * current level. They change score and hearts themselves, and the board reacts to the new values.
 */
#include "games/drills/whackamole/MoleBoard.h"

#include "engine/async/Waits.h"
#include "foundation/common/RandomUtils.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/hud/DynamicHeartsHealthBarController.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/TimeController.h"
#include "gameframework/kit/standing/PlayerSize.h"
#include "games/drills/whackamole/MoleCharacter.h"
#include "games/drills/whackamole/MoleMods.h"

#include <fmt/format.h>

namespace WhackAMole {

using GameState = ARGameCore::GameState;
using RandomUtils::UniformMeanFractionalDelta;

constexpr int heartCount = 3;
constexpr float heartsRightEnd = 1.679f;
constexpr float halfHeartWidth = 0.15f;
constexpr float secondsUntilMolesGo = 1;
constexpr float secondsUntilGameOver = 0.2f;
constexpr float gameOverSeconds = 2.8f;

// ---- The game --------------------------------------------------------------------------------------

void MoleBoard::OnStart() {
    // Slots are made in the order of holePlaces, because MoveHolesIntoReach looks up a hole's
    // place by its slot index.
    for (const glm::vec3& place : holePlaces) {
        SceneObject& added = hole.Instantiate(object());
        added.transform().SetLocalPosition(place);
        slots_.push_back({.hole = added});
    }
    if (isMainMoleBoard)
        SetupHearts();
    gameCore->state.Subscribe(*this, [this](GameState state) {
        if (state == GameState::Playing)
            StartGame();
        else if (state == GameState::Ending)
            ClearBoard();
    });
}

void MoleBoard::SetupHearts() {
    // The usual count goes in before the mods, so that they can raise it, and the bar is placed
    // only after them, from the final count.
    if (dynamicHeartsHealthBar)
        dynamicHeartsHealthBar->maxHealth = heartCount;
    if (mods)
        mods->ApplyMods(); // which may add hearts
    if (!dynamicHeartsHealthBar)
        return;
    DynamicHeartsHealthBarController& hearts = *dynamicHeartsHealthBar;
    glm::vec3 place = hearts.transform().position();
    // The right end stays where it is and the bar shifts left as hearts are added: three give
    // 1.679 - 0.45 = 1.229, five give 0.929.
    place.x = heartsRightEnd - float(hearts.maxHealth) * halfHeartWidth;
    hearts.transform().SetPosition(place);
    hearts.Reset();
}

bool MoleBoard::IsPlaying() const { return gameCore->state.value() == GameState::Playing; }

void MoleBoard::StartGame() {
    if (isMainMoleBoard && dynamicHeartsHealthBar)
        Forget(dynamicHeartsHealthBar->StartGame());
    // Not just the main board listens, since each one has to clear its own holes when the hearts
    // are gone.
    if (dynamicHeartsHealthBar)
        dynamicHeartsHealthBar->currentHealth.Subscribe(*this, [this](int health) { HandleHealth(health); });
    for (int i = 0; i < int(slots_.size()); ++i) {
        Slot& slot = slots_[std::size_t(i)];
        slot.spawning = true;
        slot.spawnTimeout = UniformMeanFractionalDelta(
            spawnInterval, spawnIntervalFractionalDelta, RandomUtils::Clip::BelowZero);
        Log(LogLevel::Line, fmt::format("Slot {}: Spawning in {:.1f} secs", i, slot.spawnTimeout));
    }
}

// Those that are up can no longer change the score or the hearts.
void MoleBoard::ClearBoard() {
    for (const Slot& slot : slots_)
        if (slot.mole) {
            slot.mole->SetEnabled(false);
            slot.mole->object().DestroyAfter(secondsUntilMolesGo);
        }
}

void MoleBoard::HandleHealth(int health) {
    // Only the step from some hearts to none counts. A zero before any positive value is ignored,
    // and after 3, 1, 0 a second zero finds hasHearts_ already false.
    const bool hadHearts = std::exchange(hasHearts_, health > 0);
    if (health > 0 || !hadHearts || !IsPlaying())
        return;
    ClearBoard();
    // The state is still Playing while LoseGame waits, so the check in OnFrame would not keep new
    // moles from coming.
    SetEnabled(false);
    if (isMainMoleBoard)
        Forget(LoseGame());
}

Task<void> MoleBoard::LoseGame() {
    if (bgm)
        bgm->SetActive(false);
    if (clock)
        clock->state = TimeController::TimeState::Frozen;
    // With a gameOver object the state changes 0.2 + 2.8 = 3 seconds after the loss, without one
    // after 2.8.
    if (gameOver) {
        co_await Delay(secondsUntilGameOver);
        gameOver->SetActive(true);
    }
    co_await Delay(gameOverSeconds);
    if (IsPlaying()) // else the clock or the stop button was quicker
        gameCore->state.Set(GameState::Ending);
}

// ---- The holes -------------------------------------------------------------------------------------

void MoleBoard::OnFrame() {
    if (!IsPlaying())
        return;
    MoveHolesIntoReach();
    AdvanceLevel();
    // Counted once, before the slots are updated, so two holes that are due in the same frame both
    // get a mole. A slot whose mole was dismissed counts until UpdateSlot has seen it.
    const int molesUp =
        int(std::count_if(slots_.begin(), slots_.end(), [](const Slot& slot) { return !slot.spawning; }));
    for (int i = 0; i < int(slots_.size()); ++i)
        UpdateSlot(i, molesUp);
}

// Slowly, so that nobody misses a mole.
void MoleBoard::MoveHolesIntoReach() {
    if (smallestSize <= 0)
        return;
    // A frame of 0.02 seconds covers 2% of the way that is left. The cap keeps a frame longer than
    // a second from overshooting the goal.
    const float share = std::min(1.f, Now().frameSeconds());
    for (std::size_t i = 0; i < slots_.size(); ++i) {
        // The goal is worked out from the original place each time. Starting from the current one
        // would narrow the row further with every frame.
        glm::vec3 goal = holePlaces[i];
        goal.x = RunOfPlayer(goal.x, gameCore->SizeOf(playerIndex) / smallestSize);
        Transform& hole = slots_[i].hole->transform();
        hole.SetLocalPosition(glm::mix(hole.localPosition(), goal, share));
    }
}

void MoleBoard::AdvanceLevel() {
    const bool hasNextLevel = currentLevelIdx_ + 1 < int(levels.size());
    // Scores are totals for the whole game, not points within a level. The index only grows, by
    // one a frame at most, so losing points does not bring an earlier level back.
    if (!hasNextLevel || !scoreController || scoreController->score < level().completionScore)
        return;
    ++currentLevelIdx_;
    Log(LogLevel::Line, fmt::format("Advanced to level {}", currentLevelIdx_ + 1));
}

void MoleBoard::UpdateSlot(int index, int molesUp) {
    Slot& slot = slots_[std::size_t(index)];
    if (slot.spawning && molesUp >= level().numMolesMax) {
        // While the board is full, countdowns stand still and short ones are raised to the
        // minimum, so that a waiting hole does not fill the moment another mole leaves.
        slot.spawnTimeout = std::max(slot.spawnTimeout, respawnIntervalMin);
    } else if (slot.spawning) {
        slot.spawnTimeout -= Now().frameSeconds();
        if (slot.spawnTimeout <= 0)
            NewMole(index);
    } else if (!slot.mole || slot.mole->dismissed()) {
        // The hole is given free as soon as its mole is dismissed, though the object is still
        // there for a while. A slot for which NewMole found no candidate also gets here, and tries
        // again after a new pause.
        const float pause = UniformMeanFractionalDelta(
            level().respawnInterval, respawnIntervalFractionalDelta, RandomUtils::Clip::BelowZero);
        slot.spawning = true;
        // At speed 2 a pause of 3 seconds becomes 1.5, while one of 0.8 would become 0.4 and is
        // raised to the default minimum of 0.5. A speed of 0 leaves the pause undivided.
        slot.spawnTimeout = std::max(respawnIntervalMin, level().speed > 0 ? pause / level().speed : pause);
        Log(LogLevel::Line, fmt::format("Slot {}: Respawning in {:.1f} secs", index, slot.spawnTimeout));
    }
}

void MoleBoard::NewMole(int index) {
    Slot& slot = slots_[std::size_t(index)];
    slot.spawning = false;
    const Template<MoleCharacter>* chosen = RandomMole();
    if (!chosen)
        return;
    MoleCharacter& mole = chosen->Instantiate(*slot.hole);
    mole.slotIdx = index;
    mole.speed = level().speed;
    mole.scoreController = scoreController;
    mole.dynamicHeartsHealthBar = dynamicHeartsHealthBar;
    mole.onKill.Subscribe(*this, [this] { onMoleKilled.Raise(); });
    slot.mole = mole;
}

// By their weights. None if all are punitive, and there are enough of those.
const Template<MoleCharacter>* MoleBoard::RandomMole() {
    const auto punitiveCount = std::count_if(
        slots_.begin(), slots_.end(), [](const Slot& slot) { return slot.mole && slot.mole->IsPunitive(); });
    std::vector<Template<MoleCharacter>*> candidates;
    float total = 0;
    for (Template<MoleCharacter>& mole : level().moles)
        if (punitiveCount <= level().maxPunitiveMoles || !mole.prototype().IsPunitive()) {
            candidates.push_back(&mole);
            total += mole.prototype().weight;
        }
    // Walks along the weights until the drawn number is used up. With weights 3 and 1 a draw of
    // 3.5 leaves 0.5 after the first and falls below zero at the second.
    float left = Rng().Between(0, total);
    for (Template<MoleCharacter>* mole : candidates) {
        left -= mole->prototype().weight;
        if (left < 0)
            return mole;
    }
    // A draw equal to the total, or weights that are all 0, never gets below zero; then the first
    // candidate is taken.
    return candidates.empty() ? nullptr : candidates.front();
}

} // namespace WhackAMole
