// The real networks watch a virtual player with a ball.
#include "pose/ball/BallDetectionConfig.h"
#include "pose/ball/BallFlowDetection.h"
#include "pose/ball/Dribble.h"
#include "pose/common/OpenCVUtils.h"
#include "pose/testing/TestStage.h"

#include <gmock/gmock.h>

using virtualplayer::Side;

// Records what the manager reports while the virtual player moves: Check compares each ball
// detection with the true position, and finished dribbles are collected in order.
class BallRecognition : public TestStage {
protected:
    BallRecognition() {
        manager->detectBall = manager->detectDribble = true;
        manager->captureBallFlowDetection.Subscribe(
            *manager, [this](const BallFlowDetection& detection) { Check(detection); });
        manager->captureDribbleDetection.Subscribe(
            *manager, [this](const Dribble& dribble) { dribbles.push_back(dribble); });
    }

    // Whether the ball was found where it is. Players see themselves as in a mirror.
    void Check(const BallFlowDetection& detection) {
        const std::optional<virtualplayer::Ball> ball = player().figure().ball;
        const ObjectFlowItem* seen =
            detection.majorBallFlow ? detection.majorBallFlow->LatestItem() : nullptr;
        // The major flow outlives its sightings, so its latest item may be from an earlier frame.
        // Comparing that with the ball's present place would be wrong.
        if (!ball || !seen || seen->frameTime != detection.frameTime)
            return;
        const glm::vec2 position = virtualplayer::CameraView().PicturePoint(ball->center);
        // Picture points run from 0 to 1 and x is mirrored: (0.25, 0.5) in a frame of 256x144 is
        // expected at (192, 72).
        const glm::vec2 way = OpenCVUtils::ToVector2(OpenCVUtils::Center(seen->detection.rect))
            - glm::vec2(1 - position.x, position.y) * detection.frameSize;
        // Found means less than a quarter of the box's width off the true centre.
        foundCount += glm::length(way) < 0.25 * seen->detection.rect.width;
    }

    int foundCount = 0;
    std::vector<Dribble> dribbles;
};

TEST_F(BallRecognition, EveryBounceIsOneDribbleOfThatHand) {
    Play(0.2f);
    for (const auto& [hand, type] :
        {std::pair(Side::Right, DribbleType::Right), std::pair(Side::Left, DribbleType::Left)}) {
        // Both hands play in the same world, so the counters start afresh for each.
        dribbles.clear();
        foundCount = 0;
        const double start = world.time.realSeconds();
        player().Dribble(hand);
        Play(1.6f);
        EXPECT_GE(foundCount, 44) << "of 48";

        // The ball is on the floor after 0.32 and 0.96 seconds.
        ASSERT_EQ(dribbles.size(), 2u);
        // The second bounce, at 0.96, is over by 1.46 at the latest, as a rise is cut off after
        // 0.5 seconds. Both are therefore reported within the 1.6 played.
        for (int i = 0; i < 2; ++i) {
            EXPECT_EQ(dribbles[i].type, type);
            EXPECT_NEAR(dribbles[i].startGoingUpTime - start, 0.32 + 0.64 * i, 0.05);
        }
        player().StopDribbling();
        // Longer than that half second, so a dribble wrongly begun at the end would have time to
        // show up.
        Play(0.6f);
        EXPECT_EQ(dribbles.size(), 2u);
    }
}

TEST_F(BallRecognition, GamesGoOnWithoutTheNetwork) {
    // Set before the first Play, because the configuration counts only for detectors built
    // afterwards.
    manager->ballDetectionConfig = std::make_shared<BallDetectionConfig>();
    manager->ballDetectionConfig->modelName = "nothing";
    std::vector<BallFlowDetection> detections;
    manager->captureBallFlowDetection.Subscribe(
        *manager, [&](const BallFlowDetection& detection) { detections.push_back(detection); });
    Play(0.1f);
    ASSERT_EQ(detections.size(), 3u);
    EXPECT_FALSE(detections[2].majorBallFlow);
    EXPECT_EQ(detections[2].frameSize, glm::vec2(256, 144));
    // Exactly one error for three frames: a missing network must not be reported again with each
    // frame.
    EXPECT_THAT(world.TakeErrors(), testing::ElementsAre(testing::EndsWith("nothing.tflite doesn't exist")));
}
