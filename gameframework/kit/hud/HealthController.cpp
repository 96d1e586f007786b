/*
 * Counts lives, switches the heart animators to match, and ends the game when none are left. A
 * change comes through UpdateHealth or SetHealth, but of the two UpdateHealth alone publishes
 * onHealthUpdated. OnStart has to run before, because it sets the starting health and collects the
 * animators that SetHealth indexes in the order of hearts.
 */
#include "gameframework/kit/hud/HealthController.h"

#include "engine/async/Waits.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "gameframework/ingame/ARGameCore.h"

#include <fmt/format.h>

constexpr float secondsUntilGameOverIsShown = 0.2f;
static const std::string showHash = "Show";

void HealthController::OnStart() {
    gameCore->state.Subscribe(*this, [this](ARGameCore::GameState state) {
        if (state == ARGameCore::GameState::Playing)
            StartGame();
    });
    health = int(hearts.size());
    for (const Ref<SceneObject>& heart : hearts)
        heartAnimators_.push_back(heart->FindInChildren<Animator>(Search::InactiveToo));
}

void HealthController::StartGame() { Forget(EnableHearts()); }

Task<void> HealthController::EnableHearts() {
    // A copy, so that the loop survives a change of hearts during a delay.
    for (const Ref<SceneObject>& heart : std::vector(hearts)) {
        heart->SetActive(true);
        co_await Delay(enableInterval);
    }
}

int HealthController::UpdateHealth(int delta) {
    SetHealth(health + delta);
    // Subscribers get the delta asked for, not the clamped one: -2 with one life left arrives as
    // -2.
    onHealthUpdated.Publish(delta);
    return health;
}

void HealthController::SetHealth(int newValue) {
    Log(LogLevel::Line, fmt::format("Set health to {}", newValue));
    const int target = std::clamp(newValue, 0, int(hearts.size()));
    while (health < target) {
        ++health;
        Log(LogLevel::Line, fmt::format("Showing heart: {}", health));
        heartAnimators_[std::size_t(health - 1)]->SetBool(showHash, true);
    }
    while (health > target) {
        Log(LogLevel::Line, fmt::format("Hiding heart: {}", health));
        heartAnimators_[std::size_t(health - 1)]->SetBool(showHash, false);
        --health;
    }
    // The exchange comes last, so that the flag is set by a real loss and lets LoseGame run once.
    if (target == 0 && endGameDelay >= 0 && !std::exchange(endGameTriggered_, true))
        LoseGame();
}

void HealthController::LoseGame() {
    // Both waits start now: with the defaults the words come after 0.2 s, the end after 3 s.
    Forget(EndGame(endGameDelay));
    CallAfter(secondsUntilGameOverIsShown, [this] {
        if (gameOver)
            gameOver->SetActive(true);
    });
    if (bgm)
        bgm->SetActive(false);
}

Task<void> HealthController::EndGame(float delay) {
    co_await Delay(delay);
    if (gameCore->state.value() < ARGameCore::GameState::Ending) // nobody else has ended it meanwhile
        gameCore->state.Set(ARGameCore::GameState::Ending);
}
