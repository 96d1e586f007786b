/*
 * Runs one player's supply of raccoons. StartSpawn sets a deadline, and OnFrame sends a raccoon
 * whenever it has passed and picks the next one from the config's curve. When the raccoon's
 * wind-up ends, its event destroys it and calls Throw, which launches the junk it was holding. The
 * height is followed in each frame as long as there is a nose, even before StartSpawn and after
 * EndGame.
 */
#include "games/party/minigames/duckthegoose/AttackerSpawnManager.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "foundation/Logger.h"
#include "foundation/common/RandomUtils.h"
#include "games/party/core/Players.h"
#include "games/party/minigames/duckthegoose/NestAttacker.h"

#include <algorithm>

namespace Bomblin::DedoVuva {

constexpr float raccoonX = 1.845f;
constexpr float climbSpeed = 1; // of the thrower, to its player's height

void AttackerSpawnManager::StartSpawn() { nextSpawnDeadline_ = startTime_ = Now().gameSeconds(); }

void AttackerSpawnManager::EndGame() {
    nextSpawnDeadline_.reset();
    for (const Ref<SceneObject>& spawned : spawnedObjects_)
        if (spawned)
            spawned->Destroy();
}

// Moves up or down by at most climbSpeed times the frame time, so a sudden change of the nose's
// height does not make the bin jump. The raccoon that is winding up is moved along.
void AttackerSpawnManager::FollowHeight() const {
    glm::vec3 position = transform().position();
    const float goal = heightForAdults_ + nose->height() - StandingNose::adultHeight;
    const float step = climbSpeed * Now().frameSeconds();
    position.y = std::clamp(goal, position.y - step, position.y + step);
    transform().SetPosition(position);
    if (indicatorSpawned_)
        indicatorSpawned_->transform().SetPosition(
            {indicatorSpawned_->transform().position().x, position.y, 0});
}

void AttackerSpawnManager::OnFrame() {
    if (nose)
        FollowHeight();
    const double now = Now().gameSeconds();
    if (!nextSpawnDeadline_ || now < *nextSpawnDeadline_)
        return;
    // Counted from now, not from the old deadline, so a long frame delays the next raccoon and
    // does not cause a burst.
    nextSpawnDeadline_ =
        now + gameConfig->spawnRateCurve(float(now - startTime_) / float(gameConfig->gameDuration));
    SpawnRaccoon();
}

void AttackerSpawnManager::SpawnRaccoon() {
    std::optional<Junk> junk;
    if (!gameConfig->junk.empty())
        junk = gameConfig->junk[Rng().Below(gameConfig->junk.size())];

    const glm::vec3 position(SideOf(playerIndex) * raccoonX, transform().position().y, 0);
    RaccoonBehaviour& raccoon = RaccoonBehaviour::TemplateHolding(junk).InstantiateAt(position);
    raccoon.transform().SetLocalScale({-SideOf(playerIndex), 1, 1});
    // The junk is copied into the handler, so what flies is what the raccoon showed.
    raccoon.animationDidComplete.Subscribe(*this, [=, this, &raccoon] {
        raccoon.object().Destroy();
        Throw(junk, raccoon.transform().position());
    });
    indicatorSpawned_ = raccoon;
    spawnedObjects_.push_back(raccoon.object());
}

void AttackerSpawnManager::Throw(const std::optional<Junk>& junk, glm::vec2 raccoonPosition) {
    if (!junk) {
        Logger::LogError("No templates are set for what the raccoons throw");
        return;
    }
    // Uses the adult height, not the current one, so the angle is the same for every player. With
    // x at 1.845 and a height of 1.42, the right player's aim is (0.845 - 1.845, 1.89 - 1.42) =
    // (-1, 0.47), and the left one's is mirrored to (1, 0.47).
    glm::vec2 aim = trajectoryApex - glm::vec2(raccoonPosition.x, heightForAdults_);
    if (playerIndex == 0)
        aim.x = -aim.x;
    const float impulse = RandomUtils::UniformMeanDelta(
        gameConfig->initialVelocityMagnitude, gameConfig->initialVelocityRandomRange);

    NestAttacker& thrown = NestAttacker::TemplateOf(*junk).InstantiateAt(transform().position());
    thrown.SetConfig(
        {impulse * glm::normalize(aim), std::copysign(gameConfig->initialTorque, aim.x), playerIndex});
    spawnedObjects_.push_back(thrown.object());
    PlaySoundAt(transform().position(), throwSound);
}

} // namespace Bomblin::DedoVuva
