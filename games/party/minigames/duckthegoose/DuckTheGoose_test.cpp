/*
 * Plays whole games with bodies placed by hand and checks lives, health bar and ending. Two more
 * tests cover Attacker and ReflectingBoundary, which the minigame's own scene does not use. Time
 * limits are generous where throws are random, and tight where a delay is itself under test.
 */
#include "games/party/minigames/duckthegoose/DuckTheGoose.h"

#include "engine/audio/AudioClip.h"
#include "engine/motion/Animator.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "games/party/kit/Bodies.h"
#include "games/party/minigames/duckthegoose/Attacker.h"
#include "games/party/minigames/duckthegoose/DuckTheGooseGameRule.h"
#include "games/party/minigames/duckthegoose/NestBehaviour.h"
#include "games/party/minigames/duckthegoose/RaccoonBehaviour.h"
#include "games/party/minigames/duckthegoose/ReflectingBoundary.h"
#include "games/party/testing/MinigameTest.h"

#include <gtest/gtest.h>

#include <array>

namespace Bomblin::DedoVuva {

class DuckTheGooseTest : public MinigameTest {};

TEST_F(DuckTheGooseTest, WhoStandsLosesTheGooseAndWhoDucksKeepsIt) {
    Play(Describe());
    Run(0.5f);
    EXPECT_EQ(Find<NestBehaviour>()->animators[0]->parameter("percentageHealth"), 1);
    // Only the right player ducks; the left one stays up and takes the hits.
    PutNose(1, {0.89f, 0.75f});
    ASSERT_TRUE(RunUntil([&] { return Scores()[0] == 4; }, 8));
    // Long enough for the same piece of junk to touch the nest again, which must not cost another
    // life.
    Run(1.5f);
    EXPECT_EQ(Scores()[0], 4) << "a throw costs one life";
    EXPECT_FLOAT_EQ(Find<DuckTheGooseGameRule>()->playerHealthBars[0]->progressBar->fillAmount, 0.8f);

    ASSERT_TRUE(RunUntil([&] { return Scores()[0] == 0; }, 20));
    // The ending comes 3 seconds after the last life, so the game still runs at 2.9 and is over at
    // 3.1.
    Run(2.9f);
    EXPECT_TRUE(core().IsPlaying());
    Run(0.2f);
    EXPECT_FALSE(core().IsPlaying());
    EXPECT_EQ(Scores(), (std::array {0, 5}));
}

// Both noses start at 1, so the throwers come down to that height. The one who stays there is hit
// three times, while the one who then goes down to 0.65 keeps all five lives.
TEST_F(DuckTheGooseTest, AChildHasToDuckAsWell) {
    PutNose(0, {-0.89f, 1});
    PutNose(1, {0.89f, 1});
    Play(Describe());
    Run(0.5f);
    PutNose(1, {0.89f, 0.65f});
    ASSERT_TRUE(RunUntil([&] { return Scores()[0] == 2; }, 12));
    EXPECT_EQ(Scores()[1], 5);
}

// Raccoons come for both sides, but without a body there is no nest to hit.
TEST_F(DuckTheGooseTest, AnUnseenPlayerHasNoNestToLose) {
    bodies[0].reset();
    Play(Describe());
    ASSERT_TRUE(RunUntil([&] { return Scores()[1] == 3; }, 12));
    EXPECT_EQ(Scores()[0], 5);
    EXPECT_EQ(FindAll<NestBehaviour>().size(), 1u);

    core().EnterEnding();
    Run(0.1f);
    // Five seconds is more than the longest wait between raccoons, 3 seconds, so one would show up
    // if the throwers had not been stopped.
    EXPECT_FALSE(RunUntil([] { return !FindAll<RaccoonBehaviour>().empty(); }, 5)) << "in the summary";
}

TEST_F(DuckTheGooseTest, ABirdFliesAtItsTargetAndLeaves) {
    SceneObject& bird = ActiveScene().Add("Bird");
    AddBody(bird, 1, 0);
    AddCircle(bird, 0.1f);
    const Ref attacker = bird.Add<Attacker>();
    attacker->animator = bird.Add("Figure").Add<Animator>(
        [](Animator& added) { added.states = {{.clip = {.name = "Idle"}}}; });
    attacker->trajectoryLineTemplate = {
        "Line", [](SceneObject& line) -> auto& { return line.Add<LineRenderer>(); }};
    attacker->initiateAttackAudioClip = Sound("duck");
    SceneObject& target = AddObjectAt(ActiveScene(), "Target", {0, 3});
    attacker->SetConfig({.targetNode = target, .speed = 2, .updateTrajectoryInFlight = true});

    Run(1.2f);
    EXPECT_EQ(bird.transform().position().y, 0);
    ASSERT_TRUE(RunUntil([&] { return attacker->animator->IsSet("InitiateAttack"); }, 1));
    EXPECT_EQ(Find<LineRenderer>()->pictureLength, 0.125f);
    // Moved after the attack has begun: the bird can only arrive here if it corrects its course in
    // flight.
    target.transform().SetPosition({2, 3, 1});
    ASSERT_TRUE(RunUntil([&] { return attacker->animator->IsSet("ArrivedAtTarget"); }, 3));
    EXPECT_LE(glm::distance(bird.transform().position(), target.transform().position()), 0.31f);
    Run(2.1f);
    EXPECT_FALSE(attacker);
}

// The ball touches the wall at x = 0.9, after 0.45 seconds. A plain bounce would turn (2, 1) into
// (-2, 1); here both parts of the velocity have to change sign. There is no gravity, so the
// numbers stay exact.
TEST_F(DuckTheGooseTest, AReflectingBoundaryReversesABody) {
    AddWall(ActiveScene(), {{1, -5}, {2, 5}}).object().Add<ReflectingBoundary>();
    SceneObject& ball = ActiveScene().Add("Ball");
    RigidBody& body = AddBody(ball, 1, 0);
    AddCircle(ball, 0.1f);
    body.SetVelocity({2, 1});
    Run(1);
    EXPECT_EQ(body.velocity(), glm::vec2(-2, -1));
}

} // namespace Bomblin::DedoVuva
