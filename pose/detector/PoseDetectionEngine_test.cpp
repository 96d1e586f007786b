/*
 * Checks which frames the engine takes, which player it gives each body to, and what it reports
 * when something fails. Most tests add drawn poses to the maps, hand a frame to the engine and
 * step the world until the subscribed callback has put a detection into a list. The maps may
 * change between frames, and the next result follows them. The last test needs no engine and
 * covers the choice of model and processor.
 */
#include "pose/detector/PoseDetectionEngine.h"

#include "engine/testing/TestWorld.h"
#include "pose/detector/PoseDetectionConfig.h"
#include "pose/testing/TestPoseMaps.h"
#include "pose/testing/TestPoses.h"

#include <gmock/gmock.h>

// A network that sees what the test has put into the maps.
class PoseDetectionEngineTest : public testing::Test {
protected:
    PoseDetectionEngineTest() { TestPoseNetwork::Install(maps); }

    // Replaces the engine of before, if there was one. The new one reports to the same list, so
    // results of the two can only be told apart by their frame time.
    void MakeEngine(int numOfPlayers, std::vector<glm::vec2> positions = {}) {
        engine = std::make_unique<PoseDetectionEngine>(
            PoseDetectionEngine::Settings {.poseDetectionConfig = std::make_shared<PoseDetectionConfig>(),
                .numOfPlayers = numOfPlayers,
                .playerPositions = std::move(positions)});
        engine->capturePoseDetection.Subscribe(
            owner, [this](const PoseDetection& detection) { detections.push_back(detection); });
    }

    // Where the chest of each player is; 0 for those who aren't seen.
    std::vector<int> Detect(double frameTime) {
        // Without this the wait below would end at once on a result of an earlier call.
        detections.clear();
        engine->Process(frame, frameTime, true);
        EXPECT_TRUE(world.StepUntil([&] { return !detections.empty(); }));
        std::vector<int> places;
        for (const auto& player : detections.back().playerPoseByPlayerIndex)
            places.push_back(player ? player->pose->Chest().x : 0);
        return places;
    }

    TestPoseMaps maps; // a network may still be at work when the world ends
    TestWorld world;
    // Rows come first, so this is 256 wide and 144 high. The four channels differ so that swapped
    // ones would show.
    cv::Mat frame {144, 256, CV_8UC4, cv::Scalar(1, 2, 3, 4)};
    std::unique_ptr<PoseDetectionEngine> engine;
    std::vector<PoseDetection> detections;
    // Declared last and so destroyed first, ahead of the engine and of the list that the callback
    // appends to.
    Lifetime owner;
};

TEST_F(PoseDetectionEngineTest, AnalysesOneFrameAtATime) {
    maps.Add(*StandingPose({128, 40}, 1.5));
    MakeEngine(1);
    // Nothing steps the world in this loop, so frames 2 to 10 come while frame 1 is unfinished.
    // They are dropped, not queued.
    for (int i = 1; i <= 10; ++i)
        engine->Process(frame, i, i == 10);
    EXPECT_TRUE(world.StepUntil([&] { return !detections.empty(); }));
    // Gives a second result the time to show up, in case a later frame had been kept.
    world.Step(0.1f);
    ASSERT_EQ(detections.size(), 1u);
    const PoseDetection& detection = detections[0];
    EXPECT_EQ(detection.GetPlayerPose(0)->frameTime, 1); // the first one
    EXPECT_EQ(detection.frameSize, glm::vec2(256, 144));
    EXPECT_EQ(detection.frame->at<cv::Vec4b>(5, 5), cv::Vec4b(1, 2, 3, 4));
    // Equal pixels at another address: the detection has a copy, so the caller may reuse its
    // frame.
    EXPECT_NE(detection.frame->data, frame.data);

    Detect(11);
    EXPECT_EQ(detections.back().GetPlayerPose(0)->frameTime, 11);
}

TEST_F(PoseDetectionEngineTest, PlayersKeepTheirSides) {
    maps.Add(*StandingPose({60, 40}, 1.5));
    MakeEngine(2);
    EXPECT_THAT(Detect(1), testing::ElementsAre(testing::AllOf(testing::Gt(55), testing::Lt(65)), 0));
    maps = {};
    maps.Add(*StandingPose({190, 40}, 1.5));
    EXPECT_THAT(Detect(2), testing::ElementsAre(0, testing::Gt(180)));
    maps.Add(*StandingPose({60, 40}, 1.5));
    EXPECT_THAT(Detect(3), testing::ElementsAre(testing::Lt(65), testing::Gt(180)));

    // Unless the game wants them elsewhere.
    MakeEngine(2, {{0.75f, 0.5f}, {0.25f, 0.5f}});
    // The positions are shares of the frame: 0.75 of 256 is 192, next to the figure at 190, which
    // therefore becomes player 0.
    EXPECT_THAT(Detect(4), testing::ElementsAre(testing::Gt(180), testing::Lt(65)));
}

TEST_F(PoseDetectionEngineTest, WhoChangesSidesKeepsTheNumberOrPlaysForThatSide) {
    // Lives outside the lambda so that frame times go on rising: 1 to 7 in the first crossing, 8
    // to 14 in the second.
    int time = 0;
    const auto placesAfterCrossing = [&](bool goesBySide) {
        MakeEngine(2);
        engine->SetTrackingConfig(
            PlayerTrackingConfig {.consistencyRateForPositionAndScale = 4, .goesBySide = goesBySide});
        std::vector<int> places;
        // One figure goes from 60 to 180, the other from 190 to 70. They pass each other between
        // the steps 60 (at 120 and 130) and 80 (at 140 and 110).
        for (const int way : {0, 20, 40, 60, 80, 100, 120}) {
            maps = {};
            maps.Add(*StandingPose({60 + way, 30}, 1.6));
            maps.Add(*StandingPose({190 - way, 60}, 1));
            places = Detect(++time);
        }
        return places;
    };
    EXPECT_THAT(placesAfterCrossing(false), testing::ElementsAre(testing::Gt(170), testing::Lt(80)));
    EXPECT_THAT(placesAfterCrossing(true), testing::ElementsAre(testing::Lt(80), testing::Gt(170)));
}

TEST_F(PoseDetectionEngineTest, BystandersFarAwayAreNoPlayers) {
    const std::shared_ptr<Pose> small = StandingPose({128, 72}, 0.5);
    const std::shared_ptr<Pose> large = StandingPose({128, 72}, 1);
    // Both stand at the same place, so only their size can decide.
    EXPECT_THAT(
        PoseDetectionEngine::SelectValidPoses({small, large}, {256, 144}), testing::ElementsAre(large));
}

TEST_F(PoseDetectionEngineTest, AReplacedEngineFallsSilent) {
    maps.Add(*StandingPose({128, 40}, 1.5));
    MakeEngine(1);
    // The first engine is replaced right after it got this frame. Its callback would add to the
    // same list, where the count below would show it.
    engine->Process(frame, 1, false);
    MakeEngine(2);
    Detect(2);
    world.Step(0.1f);
    ASSERT_EQ(detections.size(), 1u);
    EXPECT_EQ(detections[0].GetPlayerPose(0)->frameTime, 2);
}

TEST_F(PoseDetectionEngineTest, GoesOnAfterAFailedFrame) {
    MakeEngine(1);
    engine->Process(cv::Mat(), 1, false);
    int frameTime = 1;
    // Offers a frame in each round, since one given to a busy engine is dropped. Should none
    // succeed, the count below catches it.
    world.StepUntil([&] {
        if (detections.empty())
            engine->Process(frame, ++frameTime, false);
        return !detections.empty();
    });
    EXPECT_EQ(detections.size(), 1u);
    EXPECT_EQ(world.TakeErrors().size(), 1u);
}

TEST_F(PoseDetectionEngineTest, ChoosesTheNetworkByTheShapeOfTheFrames) {
    const auto choose = PoseDetectionEngine::ChoosePoseInputSize;
    EXPECT_EQ(choose(256 / 144.0, 144), cv::Size(256, 144));
    // The second argument is the short edge, so a tall picture gets 144 as its width.
    EXPECT_EQ(choose(144 / 256.0, 144), cv::Size(144, 256));
    EXPECT_EQ(choose(4 / 3.0, 144), cv::Size(192, 144));
    // 256 * 16 / 9 is 455.1, and the fraction goes.
    EXPECT_EQ(choose(16 / 9.0, 256), cv::Size(455, 256));
    EXPECT_EQ(choose(0.75, 144), std::nullopt);

    PoseDetectionEngine odd(
        {.frameWidthHeightRatio = 20 / 9.0, .poseDetectionConfig = std::make_shared<PoseDetectionConfig>()});
    EXPECT_THAT(world.TakeErrors(), testing::ElementsAre(testing::HasSubstr("No suitable pose model.")));
    // An engine without a model still has to put up with frames, here of the very shape it was
    // made for.
    odd.Process(cv::Mat(144, 320, CV_8UC4), 1, false);
    EXPECT_EQ(odd.GetPoseDetectorInputSize(), std::nullopt);
}

TEST(PoseDetectionConfig, GoesThroughModelsAndProcessors) {
    LogRecorder log;
    PoseDetectionConfig config;
    config.SetDefaultModel("mnv1_a50_fuse5_256p");
    EXPECT_EQ(config.poseModelIndex, 2);
    config.SetDefaultModelToNext();
    EXPECT_EQ(config.CurrentPoseModelName(), "mnv1_fuse3_256p");
    config.SetDefaultModel("x");
    config.SetDefaultProcessorType(ProcessorType::CPU);
    // There is no such processor: an error is logged and CPU stays chosen.
    config.SetDefaultProcessorType(ProcessorType(7));
    EXPECT_EQ(config.CurrentProcessorlName(), "CPU");
    config.SetProcessorToNext();
    EXPECT_EQ(config.CurrentProcessorType(), ProcessorType::GPU);
    EXPECT_THAT(log.TakeErrors(), testing::ElementsAre("Model not found: x", "processorType not found: "));
}
