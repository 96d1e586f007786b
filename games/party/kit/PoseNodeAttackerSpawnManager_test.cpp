/*
 * Checks when attackers come, with idle ones sent by a spawner that records the points it was
 * given. The spawner listens to the pose detections of a played minigame, and the tests run time
 * forward and count the attacks.
 */
#include "games/party/kit/PoseNodeAttackerSpawnManager.h"

#include "gameframework/toys/ToyPose.h"
#include "games/party/minigames/slapfish/SlapFish.h"
#include "games/party/testing/MinigameTest.h"

#include <gmock/gmock.h>

namespace Bomblin {

namespace {

class IdleAttacker : public PoseNodeAttacker {
public:
    void PoseDetected(const PoseDetection&) override {}
};

class CountingSpawner : public PoseNodeAttackerSpawnManager<IdleAttacker> {
public:
    using PoseNodeAttackerSpawnManager::ReturnAttackerTemplateIndexToAvailablePool;
    using PoseNodeAttackerSpawnManager::ReturnPoseNodeKeyToAvailablePool;

    std::vector<NodeKey> attacked;

private:
    IdleAttacker& SpawnAttacker(
        int, NodeKey key, SceneObject&, int index, const std::set<NodeKey>&) override {
        attacked.push_back(key);
        // Not counted down when a test returns a point, so it is the number of spawns so far, on
        // which the intervals depend.
        ++currentObjectsOnPlayer;
        return attackerTemplate(index).Instantiate();
    }
};

class AttackerSpawning : public MinigameTest {
protected:
    CountingSpawner& StartSpawner(CountingSpawner::Settings settings) {
        Play(SlapFish::Describe()); // for its players
        CountingSpawner& spawner = ActiveScene().Add("Spawner").Add<CountingSpawner>();
        settings.poseFollower = Find<PoseFollower>();
        settings.attackerTemplates = {
            {"Idle", [](SceneObject& object) -> auto& { return object.Add<IdleAttacker>(); }}};
        spawner.StartSpawn(settings);
        core().didCapturePose.Subscribe(
            spawner, std::bind_front(&CountingSpawner::HandlePoseDetected, &spawner));
        return spawner;
    }
};

} // namespace

// With ten points and the floor of 2.5 seconds, spawns fall due at about 0, 2.5 and 5 seconds. The
// third comes due while the body is gone, waits, and goes off within 0.1 seconds of its return.
TEST_F(AttackerSpawning, KeepsItsPaceWhileThePlayerIsSeen) {
    CountingSpawner& spawner = StartSpawner({});
    Run(2.4f);
    EXPECT_EQ(spawner.attacked.size(), 1u);
    Run(0.3f);
    EXPECT_EQ(spawner.attacked.size(), 2u);

    bodies[0].reset();
    Run(4);
    EXPECT_EQ(spawner.attacked.size(), 2u);
    bodies[0] = Standing(-0.89f);
    Run(0.1f);
    spawner.StopSpawn();
    Run(4);
    EXPECT_EQ(spawner.attacked.size(), 3u);
}

TEST_F(AttackerSpawning, UsesEachNodeAtOnceAfterALackOfThem) {
    CountingSpawner& spawner = StartSpawner(
        {.normalNodeKeys = {CustomLabel::Key::LeftKnee}, .hardNodeKeys = {CustomLabel::Key::Nose}});
    // Two points give a first interval of 4.5 - 0.25 = 4.25 and a second of 4, so the third
    // attempt, at about 8.25, finds no point and sets the flag.
    Run(9);
    ASSERT_EQ(spawner.attacked.size(), 2u);
    spawner.ReturnPoseNodeKeyToAvailablePool(CustomLabel::Key::LeftKnee);
    EXPECT_EQ(spawner.attacked.size(), 3u);
    spawner.ReturnPoseNodeKeyToAvailablePool(CustomLabel::Key::Nose);
    EXPECT_EQ(spawner.attacked.size(), 4u);
}

TEST_F(AttackerSpawning, LosesNoNodeWhileItWaitsForATemplate) {
    CountingSpawner& spawner = StartSpawner({.normalNodeKeys = {CustomLabel::Key::LeftKnee},
        .hardNodeKeys = {CustomLabel::Key::Nose},
        .sampleAttackerWithReplacement = false});
    // The second spawn is due at about 4.25 and finds the one template in use. Returning it must
    // then yield the other point, which shows that the failed attempt took none.
    Run(6);
    ASSERT_EQ(spawner.attacked.size(), 1u);
    spawner.ReturnAttackerTemplateIndexToAvailablePool(0);
    EXPECT_THAT(
        spawner.attacked, testing::UnorderedElementsAre(CustomLabel::Key::LeftKnee, CustomLabel::Key::Nose));
}

} // namespace Bomblin
