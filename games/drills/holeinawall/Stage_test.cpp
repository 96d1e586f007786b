/*
 * Plays the drill with made-up poses and checks what the player gets: points, hearts, pace and a
 * wall that fits. PoseWith turns limb angles into a detected body, Detect hands it to the running
 * game, and the tests follow a round by the wall's nearness, which is 0 while the coach poses and
 * close to 1 when the player is judged. The last two tests need no running game: they hold the
 * table of shapes against the comparison, and check the bounds of the verdicts.
 */
#include "games/drills/holeinawall/Stage.h"

#include "engine/motion/Animator.h"
#include "engine/render/Screen.h"
#include "engine/render/components/ShapeRenderer.h"
#include "gameframework/kit/hud/HealthController.h"
#include "games/drills/holeinawall/PoseGame.h"
#include "games/drills/holeinawall/Wall.h"
#include "games/drills/holeinawall/WallShapes.h"
#include "games/drills/testing/TestDrill.h"
#include "pose/comparison/PoseComparison.h"

namespace Tarn::HoleInAWall {

using virtualplayer::LimbAngles;

// Arms hang 8 degrees off the vertical, legs 3. No shape in the table is like it, so it has to
// miss them.
static constexpr LimbAngles standing = LimbAngles::Symmetric({8, 8}, {3, 3});

// As a camera sees it.
static std::shared_ptr<Pose> PoseWith(const LimbAngles& angles) {
    // Rows count downwards, so y is turned over: an ankle 30 above the ground lands in row 870.
    const auto pose = std::make_shared<Pose>();
    const std::vector<glm::vec2> nodes = NodesOf(angles);
    for (std::size_t i = 0; i < nodes.size(); ++i)
        pose->nodes[i] = {
            .x = int(600 + nodes[i].x), .y = int(900 - nodes[i].y), .confidence = 1, .isDetected = true};
    return pose;
}

struct Walls : TestDrill {
    Walls() { Play(PoseDrill()); }

    // Returns how long the round took, from its first wall to the next one.
    float Face(const std::function<LimbAngles(const LimbAngles& hole)>& answer) {
        // The turn begins at a nearness of 0.88, so beyond 0.95 it is already open. Await sets
        // nearness back to 0, and the next call can start from there.
        const Ref<Wall> wall = Find<Wall>();
        float seconds = StepUntil([&] { return wall->nearness > 0.95f; });
        Detect(PoseWith(answer(*wall->hole())));
        return seconds + StepUntil([&] { return wall->nearness == 0; });
    }

    // Returns what the wall does right after the last heart.
    std::string LoseAllHearts() {
        // A pose goes in at each step, so one is there whenever a turn ends.
        StepUntil([&] {
            Detect(PoseWith(standing));
            return hearts() == 0;
        });
        // Gives the animator time to act on what the last heart set off.
        Step(0.05f);
        return Find<Stage>()->gameElementContainer->Find<Animator>()->currentState();
    }

    static int hearts() { return Find<HealthController>()->health; }
};

TEST_F(Walls, PayForTheRightShapeAndComeEverFaster) {
    const auto copy = [](const LimbAngles& hole) { return hole; };
    // 0.6 s of waiting, 4 of approach and 1.4 of verdict.
    EXPECT_NEAR(Face(copy), 6, 0.2f);
    // One percent of similarity is worth 8 points, which is what rounding to whole pixels may
    // cost.
    EXPECT_NEAR(score(), 200, 8);
    for (int round = 2; round < 5; ++round)
        Face(copy);
    // The fifth round runs at 1 + 4 * 0.05 = 1.2 times the first speed, and 6 / 1.2 = 5.
    EXPECT_NEAR(Face(copy), 5, 0.2f);
    EXPECT_EQ(hearts(), 3);
}

TEST_F(Walls, EndTheGameOfWhoJustStands) {
    for (const int left : {2, 1, 0}) {
        Face([](const LimbAngles&) { return standing; });
        EXPECT_EQ(hearts(), left);
    }
    StepUntil([&] { return !IsPlaying(); });
    EXPECT_EQ(Find<Wall>()->nearness, 0);
    EXPECT_EQ(score(), 0);
}

TEST_F(Walls, TumbleOnceMoreAfterTheLastHeart) {
    EXPECT_EQ(LoseAllHearts(), Stage::PlayerComment::HashFor(Stage::PlayerVerdict::Bad));
}

TEST_F(Walls, GoWithTheLastHeartUnlessTheirSceneShowsTheVerdict) {
    Find<Stage>()->showsLastVerdict = false;
    EXPECT_EQ(LoseAllHearts(), "Await");
    EXPECT_FALSE(Find<Stage>()->coach->IsActive());
    StepUntil([] { return Find<Wall>()->nearness > 0; }); // the next one
}

TEST_F(Walls, AreAsLargeAsThePlayerAndStandOnTheSameFloor) {
    int rounds = 0;
    Find<Stage>()->roundStarted.Subscribe(*core, [&](const CoachPoseConfig&) { ++rounds; });
    const Transform& wall = Find<Wall>()->transform();
    std::vector<float> scales;
    for (const double pixelsPerInch : {1.0, 1.2}) {
        const std::shared_ptr<Pose> player = StandingPose({128, 50}, pixelsPerInch);
        // More than the 32 that WallFitter gives its moving average, so that the size before
        // hardly counts.
        for (int i = 0; i < 40; ++i)
            Detect(player);
        const int before = rounds;
        StepUntil([&] { return rounds > before; });

        scales.push_back(wall.localScale().x);
        const float ankleOfHole = wall.ToWorld({0, 30 / Look::pixelsPerUnit, 0}).y;
        // World height falls from 2 by one unit for each 72 rows.
        EXPECT_NEAR(ankleOfHole, 2 - float(player->LeftAnkle().y) / 72, 0.01f);
    }
    // Holds only while neither scale meets WallFitter's limits of 0.75 and 1.2.
    EXPECT_NEAR(scales[1] / scales[0], 1.2f, 0.03f);
}

TEST_F(Walls, StayWithinTheCamerasPictureOnAHighScreen) {
    const glm::ivec2 size = Screen::Current().size();
    Screen::Current().SetSize({160, 120}); // the picture leaves 15 at the top, and at the foot
    ShapeRenderer& rushingWall = ActiveScene().Add("Wall").Add<ShapeRenderer>();
    rushingWall.size = glm::vec2(9);
    rushingWall.look.color = white;
    Step(0.1f);
    const Image picture = Screen::Current().Screenshot();
    Screen::Current().SetSize(size);
    // Row 107 mirrors row 12 (119 - 12). Both lie in the strips of 15 rows, while row 100 is still
    // in the picture.
    EXPECT_EQ(picture.Pixel(80, 12).r, picture.Pixel(80, 107).r);
    EXPECT_LT(picture.Pixel(80, 12).r, 50);
    EXPECT_EQ(picture.Pixel(80, 100).r, 255);
}

TEST(WallShapes, CannotBePassedByStandingOrWithArmsThatSag) {
    for (int index = 1; index <= int(WallShapes().size()); ++index) {
        const CoachPoseConfig config = CoachPoseConfigOf(index);
        PoseComparison comparison(config.weights);
        comparison.RegisterTarget(config.matchingNodePositions());
        const auto scoreWithArmsLower = [&](float degrees) {
            LimbAngles angles = WallShapeOf(index).angles;
            for (LimbAngles::Limb* arm : {&angles.leftArm, &angles.rightArm})
                *arm = {arm->upper - degrees, arm->lower - degrees};
            return comparison.SetCandidate(*PoseWith(angles)).overallScore();
        };
        EXPECT_LT(comparison.SetCandidate(*PoseWith(standing)).overallScore(), 60) << index;
        // Cool begins at 75: arms 20 degrees too low must still pass, 35 must not.
        EXPECT_GT(scoreWithArmsLower(20), 80) << index;
        EXPECT_LT(scoreWithArmsLower(35), 73) << index;
    }
}

TEST(Stage, JudgesBySimilarity) {
    using enum Stage::PlayerVerdict;
    // From 75 on, each percent gives 8 points, rounded down: 90.99 gives 127.92, so 127.
    const std::tuple<double, Stage::PlayerVerdict, int> cases[] = {{74.9, Bad, 0}, {75, Cool, 0},
        {83, Great, 64}, {90.99, Great, 127}, {91, Perfect, 128}, {100, Perfect, 200}};
    for (const auto& [similarity, verdict, points] : cases) {
        EXPECT_EQ(Stage::VerdictOf(similarity), verdict) << similarity;
        EXPECT_EQ(Stage::PointsOf(similarity), points) << similarity;
    }
}

} // namespace Tarn::HoleInAWall
