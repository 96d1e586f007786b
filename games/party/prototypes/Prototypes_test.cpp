/*
 * Tests the linkage, the spawner and the sphere in a bare world that is stepped by hand, and the
 * fish in its loaded scene. The joysticks are switched off and given values directly, so no pose
 * is needed.
 */
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "gameframework/kit/body/JoystickController.h"
#include "gameframework/testing/TestGameScene.h"
#include "games/party/JambooParty.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/kit/Bodies.h"
#include "games/party/prototypes/FlyingSphere.h"
#include "games/party/prototypes/PlayerPoseLinkage.h"
#include "games/party/prototypes/QZMover.h"
#include "games/party/prototypes/QZSpawnManager.h"

#include <gtest/gtest.h>

#include <string>

namespace Bomblin {

// The goal is (1, 2) plus the offset, so (1.5, 2.25). lockX holds y at the offset's 0.25; lockY,
// set while lockX is still on, wins and holds x at 0.5 instead.
TEST(PartyPrototypes, ALinkageMovesAlongTheAxesThatItIsLockedTo) {
    TestWorld world;
    PlayerPoseLinkage& linkage = ActiveScene().Add("Linkage").Add<PlayerPoseLinkage>();
    linkage.targetNode = AddObjectAt(ActiveScene(), "Node", {1, 2});
    linkage.offset = {0.5f, 0.25f, 3};
    const auto settled = [&] {
        // Five seconds are many times the smoothing time of 0.3, and rounding to hundredths lets
        // the comparison be exact.
        for (int second = 0; second < 5; ++second)
            world.Step(1);
        return linkage.transform().position();
    };
    EXPECT_EQ(settled(), glm::vec3(1.5f, 2.25f, 3));
    linkage.lockX = true;
    EXPECT_EQ(settled(), glm::vec3(1.5f, 0.25f, 3));
    linkage.lockY = true;
    EXPECT_EQ(settled(), glm::vec3(0.5f, 2.25f, 3));
}

TEST(PartyPrototypes, EveryWaveHasEachMoverOnce) {
    TestWorld world;
    QZSpawnManager& spawner = ActiveScene().Add("Spawner").Add<QZSpawnManager>([](QZSpawnManager& added) {
        for (int i = 0; i < 2; ++i) {
            added.goList.push_back(added.object().Add("Mover"));
            // From x 0 a mover goes to 2 and 4 and switches itself off in its third frame, before
            // the next wave needs it.
            added.goList.back()->Add<QZMover>().moveSpeed = 2;
        }
        added.minSpawnTime = added.maxSpawnTime = 0.9f;
    });

    std::string shown; // a sign for each second
    for (int second = 0; second < 31; ++second) {
        const std::size_t waiting = spawner.goList.size();
        world.Step(1);
        shown += spawner.goList.size() < waiting ? 'x' : '.';
        ASSERT_LE(spawner.goList.size(), 2u);
    }
    // The 15th step ends the start delay, and the timer of 0.9 runs out in the same step. The
    // second mover follows in the 16th; the 17th finds the list empty and refills it, and the 3
    // seconds of pause end in the 20th.
    EXPECT_EQ(shown, "..............xx...xx...xx...xx");
}

TEST(PartyPrototypes, ASphereFollowsItsJoystick) {
    TestWorld world;
    SceneObject& sphere = ActiveScene().Add("Sphere");
    const RigidBody& body = AddBody(sphere, 1, 0);
    JoystickController& joystick = sphere.Add<JoystickController>();
    joystick.SetEnabled(false);
    joystick.joystickValue = {1, -2};
    sphere.Add<FlyingSphere>().joystickController = joystick;
    world.Step(0.1f);
    EXPECT_EQ(body.velocity(), glm::vec2(1, -2));
}

struct PartyPrototypesScene : TestGameScene {
    PartyPrototypesScene() : TestGameScene(AddJambooParty) {
        LeaveOutDetection();
        Load("PartyPrototypes");
    }
};

TEST_F(PartyPrototypesScene, TheFishLooksWhereItSwimsAndSwellsAtAWall) {
    JoystickController& joystick = *Find<JoystickController>();
    joystick.SetEnabled(false);
    joystick.joystickValue = {2, 0};
    SceneObject& figure = *joystick.object().FindNamed("Figure");
    const SceneObject& sketch = figure.FindInChildren<SketchRenderer>()->object();
    // At speed 2 the fish has covered about 0.6 here and met no wall yet; the check at 1 second
    // must fall while the swelling after the hit still holds.
    person.Wait(0.3f);
    EXPECT_EQ(figure.transform().localScale().x, -1);
    EXPECT_EQ(sketch.transform().localScale().x, 1);
    person.Wait(0.7f);
    EXPECT_GT(sketch.transform().localScale().x, 1.5f);
    joystick.joystickValue = {-2, 0};
    person.Wait(0.5f);
    EXPECT_EQ(figure.transform().localScale().x, 1);
}

} // namespace Bomblin
