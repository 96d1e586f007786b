/*
 * Checks rounds, points and levels of the reaction drill on a bare game stage. A Drill test
 * adjusts config, calls Play to set up the stage and start the game, then Detect to show a player,
 * since no target appears before the first pose. Hit tells a target directly that it was touched,
 * leaving physics out, while two tests let a hand really reach the target. The last test loads the
 * demo scene instead.
 */
#include "games/drills/reaction/ReactionDrillRule.h"

#include "engine/camera/Cameras.h"
#include "engine/physics/CircleCollider.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestWorld.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/ingame/GameStage.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/kit/body/PlayerTemplate.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/LevelController.h"
#include "gameframework/kit/hud/PopScore.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/TimeController.h"
#include "gameframework/testing/TestGameScene.h"
#include "games/drills/reaction/Reaction.h"
#include "games/drills/targets/HitBurst.h"
#include "games/drills/targets/TargetTemplate.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/testing/TestPoses.h"

#include <gmock/gmock.h>

namespace Reaction {

using GameState = ARGameCore::GameState;
using Part = CustomLabel::Key;
using State = HittableTarget::State;

// A backend that never answers.
struct SilentBackend {
    // Members are built before this body runs, so the server has its address although it is
    // declared below.
    SilentBackend() { GlobalConfig::instance().parseGraphQLEndpoint = server.address(); }

    TestServer server {[](const TestServer::Request&) { return TestServer::Reply {"", true}; }};
};

// Poses come from the test. The frame is 256 pixels wide, and the player stands in its middle.
class Drill : public testing::Test {
protected:
    Drill() {
        world.services.Get<Cameras>().Replace({});
        GameDataStore::instance().enableSceneRecorder = false;
        GameDataStore::instance().enableThumbnailCapturer = false;
        // With the burst but no sounds, hits are silent and the rule's streak stays at 0.
        config->burstTemplate = HitBurstTemplate();
        config->includesKicks = true;
    }

    void Play() {
        core = AddGameStage(ActiveScene(), {.activity = ReactionActivity()});
        core->sessionController = {}; // nothing is to be saved
        ActiveScene().Add("Rule").Add<ReactionDrillRule>([&](ReactionDrillRule& rule) {
            rule.config = config;
            rule.gameCore = core;
            rule.targetTemplate = TargetTemplate(0.5f);
        });
        world.Step(0);
        core->state.Set(GameState::Playing);
        world.Step(0);
        // StartGame creates both, so they can't be found any earlier.
        score = ActiveScene().FindInChildren<ScoreController>();
        level = ActiveScene().FindInChildren<LevelController>();
    }

    void Detect(double pixelsPerInch) {
        PoseDetection detection;
        detection.frameSize = {256, 144};
        detection.playerPoseByPlayerIndex = {PlayerPose {.pose = StandingPose({128, 36}, pixelsPerInch)}};
        Pose& pose = *detection.playerPoseByPlayerIndex[0]->pose;
        pose.pixelsPerInch = pixelsPerInch;
        // 72 pixels are one unit, as the 144 pixels of height show 2 units. Pixels count from the
        // top and units from the bottom, so a hip at pixel 72 is at height 1.
        hipsY = float(144 - pose.LeftHip().y) / 72;
        if (handPlace)
            for (const int node : {Pose::kLeftElbowNodeIndex, Pose::kLeftWristNodeIndex}) {
                // Elbow and wrist go to the same spot; x counts from the middle of the picture.
                // Rounding to whole pixels moves the hand by less than 1/72 unit.
                pose.nodes[std::size_t(node)].x = int(128 + handPlace->x * 72);
                pose.nodes[std::size_t(node)].y = int(144 - handPlace->y * 72);
            }
        core->detectionManager->capturePoseDetection.Raise(detection);
    }

    std::vector<Ref<HittableTarget>> TargetsOf(bool isBad) const {
        std::vector<Ref<HittableTarget>> found;
        // Distance targets count as good ones, and disabled targets as gone.
        for (const Ref<HittableTarget>& target : ActiveScene().FindAllInChildren<HittableTarget>())
            if (target->IsEnabled() && (target->state() == State::Avoid) == isBad)
                found.push_back(target);
        return found;
    }

    // Returns what it was worth.
    int Hit(const Ref<HittableTarget>& target, Part part) {
        // The limb exists only for this call, so it can't touch anything in a later step. The
        // difference in score includes a bonus.
        SceneObject& limb = ActiveScene().Add("Limb");
        limb.Add<CustomLabel>().AddLabel(part);
        const int before = score->score;
        target->targetHitObserver.Raise(target->object(), Ref<Collider>(limb.Add<CircleCollider>()));
        limb.DestroyNow();
        return score->score - before;
    }

    void Step(float seconds) {
        for (; seconds > 0; seconds -= 0.1f)
            world.Step(0.1f);
    }

    // Declared first, so the world outlives the references below.
    TestWorld world;
    SilentBackend backend;
    std::shared_ptr<ReactionDrillConfig> config = std::make_shared<ReactionDrillConfig>();
    Ref<ARGameCore> core;
    Ref<ScoreController> score;
    Ref<LevelController> level;
    float hipsY = 0;
    std::optional<glm::vec2> handPlace; // of the left one; otherwise it hangs down
};

// At 3 pixels to the inch the frame shows 256 / 3 = 85 inches, about 2.2 m; at 1.5 it shows 171
// inches, about 4.3 m. The 3.5 m that earn the distance bonus lie between the two.
constexpr double near = 3; // pixels to the inch
constexpr double far = 1.5;
constexpr double unknown = 0;

TEST_F(Drill, CountsHitsByLevelDistanceAndPartOfTheBody) {
    // No case gets to level 9, so spikes stay away even at levels 2 and 3, and each round has
    // exactly one target.
    config->persistantDoubleTargetLevel = 9;
    config->avoidEnabled = config->doubleEnabled = false;
    // Keeps progress from changing the level that a case has set.
    config->numHitsPerLevel = 1000;
    Play();
    const std::tuple<int, double, Part, int> cases[] = {
        {0, near, Part::LeftHand, 1}, {0, near, Part::RightKnee, 1}, {0, near, Part::LeftAnkle, 5},
        {0, near, Part::Nose, 0}, {0, far, Part::RightHand, 2},
        {0, unknown, Part::RightHand, 2}, // as far as it was before
        {2, near, Part::RightHand, 3}, {2, far, Part::RightAnkle, 30},
        {3, far, Part::RightHand, 8 + 16}, // a bonus for each hit at the top
    };
    for (const auto& [levelNumber, distance, part, points] : cases) {
        level->SetLevel(levelNumber, false, false);
        // The target may have appeared at the previous distance, but points go by the distance at
        // the moment of the hit.
        for (int i = 0; i < 16; ++i)
            Detect(distance);
        ASSERT_EQ(TargetsOf(false).size(), 1u);
        EXPECT_EQ(Hit(TargetsOf(false)[0], part), points) << levelNumber << ' ' << distance;
        Step(0.7f);
    }
}

TEST_F(Drill, KeepsLargeTargetsWithinThePictureAndAsLowAsWanted) {
    config->targetRadius = 0.3f;
    config->radiusMultiplier = 0.5f;
    config->roomAtEdges = 0.6f;
    config->spikesAside = 0.4f;
    config->highestOverHips = 0.3f;
    Play();
    Detect(near);
    for (int round = 0; round < 40; ++round) {
        // Spikes come first, as hitting the good targets ends the round and removes them.
        for (const bool isBad : {true, false})
            for (const Ref<HittableTarget>& target : TargetsOf(isBad)) {
                // The 0.6 of roomAtEdges takes 0.3 from each side, just the radius of the targets.
                EXPECT_LE(std::abs(target->transform().position().x), 16.0f / 9 - config->targetRadius);
                EXPECT_LT(target->transform().position().y, hipsY + 0.31f);
                if (!isBad)
                    Hit(target, Part::LeftHand);
            }
        Step(0.6f);
    }
}

TEST_F(Drill, RewardsANewLevel) {
    config->persistantDoubleTargetLevel = 9;
    config->avoidEnabled = config->doubleEnabled = false;
    Play();
    Detect(near);
    std::vector<int> gains;
    for (int i = 0; i < 4; ++i) {
        gains.push_back(Hit(TargetsOf(false)[0], Part::LeftHand));
        Step(0.7f);
    }
    // The fourth hit completes level 0: its own point, then score * hits needed *
    // levelBonusMultiplier.
    EXPECT_THAT(gains, testing::ElementsAre(1, 1, 1, 1 + 1 * 4 * 2));
    EXPECT_EQ(level->level, 1);
}

TEST_F(Drill, PunishesSpikesAndMissedTargets) {
    Play();
    // Must precede the first pose, so that the first round is already one of level 2, with a
    // second target.
    level->SetLevel(2, false, false);
    Detect(near);
    while (TargetsOf(true).empty()) { // two to hit: that round costs a level when it is over
        Hit(TargetsOf(false)[0], Part::LeftHand);
        Hit(TargetsOf(false)[0], Part::LeftHand);
        Step(0.5f);
    }
    EXPECT_EQ(Hit(TargetsOf(true)[0], Part::LeftHand), -3);
    EXPECT_EQ(level->level, 1);
    EXPECT_TRUE(TargetsOf(false).empty());
    // Outlasts the pause, which is 0.5 * 2 / 3 = 0.33 s at level 1.
    Step(0.5f);
    EXPECT_FALSE(TargetsOf(false).empty());
    // A round at level 1 lasts 3.03 s, or 3.64 s with two to hit, so 45 steps suffice.
    for (int i = 0; i < 45 && level->level == 1; ++i)
        Step(0.1f);
    EXPECT_EQ(level->level, 0); // its time is over
    Step(0.6f);
    EXPECT_FALSE(TargetsOf(false).empty());
}

TEST_F(Drill, ForgivesAHandThatWasOnItsWayWhenSpikesCame) {
    config->persistantDoubleTargetLevel = 0;
    config->doubleEnabled = false;
    Play();
    Detect(far);
    SceneObject& hand = ActiveScene().Add("Hand");
    hand.Add<CustomLabel>().AddLabel(Part::LeftHand);
    hand.Add<CircleCollider>([](CircleCollider& collider) {
        collider.isTrigger = true;
        collider.SetRadius(0.01f);
    });
    const glm::vec3 spikes = TargetsOf(true).at(0)->transform().position();
    // The same spikes are touched twice within one round of 5 s: soon after they came it is free,
    // later it costs the 1 point of level 0.
    for (const int expectedScore : {0, -1}) {
        hand.transform().SetPosition({0, -9, 0});
        Step(0.1f);
        hand.transform().SetPosition(spikes);
        Step(0.45f); // the next round's target might appear right at the hand
        EXPECT_EQ(score->score, expectedScore);
    }
}

TEST_F(Drill, LeavesNothingBehind) {
    config->gameDuration = 2;
    Play();
    Step(1);
    EXPECT_TRUE(TargetsOf(false).empty()); // before somebody is there
    Detect(near);
    EXPECT_FALSE(TargetsOf(false).empty());
    // Together with the second above this passes the 2 s of the game.
    Step(1.1f);
    EXPECT_NE(core->state.value(), GameState::Playing);
    // Poses no longer count, so this must not begin another round.
    Detect(near);
    Step(3);
    EXPECT_EQ(core->state.value(), GameState::Ended);
    EXPECT_FALSE(ActiveScene().FindInChildren<HittableTarget>());

    core->state.Set(GameState::Ending); // it was not played at all
    Detect(near);
    EXPECT_TRUE(TargetsOf(false).empty());
}

// From the pose that brings a hand to a target, whatever the physics has just done.
TEST_F(Drill, AnswersAHitInTheNextFrame) {
    Play();
    PoseFollower& player = PlayerTemplate().Instantiate();
    player.cvDetectionManager = core->detectionManager;
    player.videoFrameTransform = core->videoFrameTransform;
    for (const float y : {0.2f, 0.3f}) { // somebody moves
        handPlace = {0, y};
        Detect(far);
        world.Step(0.02f);
    }
    for (int i = 0; i < 6; ++i) {
        // The hand hangs down while waiting, so that it isn't left where the last target was.
        handPlace.reset();
        while (TargetsOf(false).empty()) {
            Detect(far);
            world.Step(1 / 30.0f); // as often as a camera takes pictures
        }
        const int before = score->score;
        handPlace = TargetsOf(false)[0]->transform().position();
        Detect(far);
        world.Step(0.001f); // far too short for a step of the physics
        EXPECT_GT(score->score, before);
        EXPECT_TRUE(ActiveScene().FindInChildren<HitBurst>());
        Step(0.2f);
    }
}

struct ReactionDemo : TestGameScene {
    ReactionDemo() : TestGameScene(AddReaction) {}
};

// The real scene with the real network: a drawn player strikes what appears.
TEST_F(ReactionDemo, IsPlayedBeforeTheCamera) {
    Load("ReactionDemo");
    // Before the drill has made its score, Find gives nothing, which counts as not yet.
    EXPECT_TRUE(person.WaitAtMost(10, [] {
        const Ref<ScoreController> score = Find<ScoreController>();
        return score && score->score > 0;
    }));
}

} // namespace Reaction
