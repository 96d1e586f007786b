/*
 * Plays a flyer by itself for the demo. GetReady hops until the bird leaves its ready position;
 * Play then predicts the fall and jumps when it would end too low, aiming at the gap that
 * NextGapHeight finds. Both act through the player's body, and the bird itself is only read.
 */
#include "games/jump/starbloop/StarbloopDemoPlayer.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "games/jump/starbloop/Bird.h"
#include "games/jump/starbloop/LevelController.h"
#include "games/jump/starbloop/LevelState.h"
#include "games/jump/starbloop/Pipe.h"

#include <cmath>
#include <vector>

namespace FlappyJump {

constexpr float jumpMetres = 0.27f;
constexpr float secondsUntilFlap = 0.3f; // of the crouch and the detector
constexpr float gateReach = 0.32f;       // a flyer is clear of a gate that is this far behind

void StarbloopDemoPlayer::GetReady() {
    // The level may have fewer birds than this player's index, so the count is checked before the
    // lookup.
    if (playerIndex < std::ssize(level->birds())
        && level->birds()[std::size_t(playerIndex)]->state.value() == Bird::State::PlayerPositionReady)
        body().Jump(jumpMetres);
}

float StarbloopDemoPlayer::NextGapHeight(float flyerX) const {
    const std::vector<Pipe>& pipes = level->pipeList();
    // Pipes are stored in pairs, one gate each, with the nearest unpassed gate first. The first
    // pair less than 0.32 behind the flyer still counts; without one, the middle of the picture is
    // the aim.
    for (std::size_t i = 0; i + 1 < pipes.size(); i += 2)
        if (pipes[i].GetXPosition() > flyerX - gateReach)
            return (pipes[i].GapEdge() + pipes[i + 1].GapEdge()) / 2;
    return viewHeight / 2;
}

void StarbloopDemoPlayer::Play() {
    if (level->state.value() != LevelState::Playing || body().isJumping())
        return;
    const Bird& bird = *level->birds().at(std::size_t(playerIndex));
    if (bird.state.value() != Bird::State::Playing)
        return;

    const float gravity = bird.body->gravityScale * Physics::Current().gravity().y;
    // A positive timing error shortens the look-ahead and so delays the jump; a negative one
    // brings it forward.
    const float seconds = secondsUntilFlap - timingError_;
    const glm::vec2 position = bird.transform().position();
    const float flap = std::pow(2 * Bird::jumpAmount, 2.0f) / (-2 * gravity); // the height that one gains
    const float speedThen = bird.body->velocity().y + gravity * seconds;
    // Average speed times time is exact under constant gravity: from rest at -0.6, the speed after
    // 0.3 s is -0.18 and the drop 0.027.
    const float heightThen = position.y + (bird.body->velocity().y + speedThen) / 2 * seconds;
    // Jumping half a flap below the middle lets the flight swing evenly about it. The speed test
    // holds back a second jump while the flyer still rises.
    if (speedThen < -0.05f && heightThen < NextGapHeight(position.x) - flap / 2) {
        body().Jump(jumpMetres);
        timingError_ = 2 * RollTimingError();
    }
}

} // namespace FlappyJump
