/*
 * Sends a ball through a trigger and against a wall, and checks what the animation components and
 * the forwarder pass on from its movement and contacts.
 */
#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Touching.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "games/party/kit/Bodies.h"
#include "games/party/kit/ColliderForwarder.h"
#include "games/party/kit/CollisionBasedAnimationTriggers.h"
#include "games/party/kit/VelocityBasedAnimationTriggers.h"

#include <gtest/gtest.h>

#include <string>

namespace Bomblin {

TEST(PartyBehaviours, PassMovementAndContactsOn) {
    TestWorld world;
    AddWall(ActiveScene(), {{1, -1}, {2, 1}});
    AddWall(ActiveScene(), {{0.4f, -1}, {0.5f, 1}}).isTrigger = true;
    SceneObject& ball = ActiveScene().Add("Ball");
    RigidBody& body = AddBody(ball, 1, 0);
    AddCircle(ball, 0.1f);
    Animator& animator =
        ball.Add<Animator>([](Animator& added) { added.states = {{.clip = {.name = "Idle"}}}; });
    ball.Add<CollisionBasedAnimationTriggers>().animators = {animator};
    ball.Add<VelocityBasedAnimationTriggers>([&](VelocityBasedAnimationTriggers& triggers) {
        triggers.animators = {animator};
        triggers.emitVelocity = triggers.emitDirection = true;
        // Equal to the downward speed below, so the limit itself is tested: -0.25 still counts as
        // idle and gives direction 0, while 1 gives direction 1.
        triggers.maxSpeedConsideredIdle = 0.25f;
    });
    std::string met;
    ball.Add<ColliderForwarder>([&](ColliderForwarder& forwarder) {
        forwarder.onTriggerEnter = [&](const Ref<Collider>&) { met += "trigger "; };
        forwarder.onCollisionEnter = [&](const Contact&) { met += "wall"; };
    });

    body.SetVelocity({1, -0.25f});
    // At speed 1 the centre reaches x = 0.6, which is beyond the trigger's edge at 0.4 but short
    // of the wall at 1.
    world.Step(0.6f);
    EXPECT_EQ(animator.parameter("velocityY"), -0.25f);
    EXPECT_EQ(animator.parameter("directionX"), 1);
    EXPECT_EQ(animator.parameter("directionY"), 0);
    // The trigger was met by now, but listenToTriggers is off by default.
    EXPECT_FALSE(animator.IsSet("onHit"));
    // With a radius of 0.1 the ball touches the wall at a centre of 0.9, within this step.
    world.Step(0.5f);
    EXPECT_TRUE(animator.IsSet("onHit"));
    EXPECT_EQ(met, "trigger wall");
}

} // namespace Bomblin
