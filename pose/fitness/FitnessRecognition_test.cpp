// The real network watches a virtual player who exercises.
#include "pose/fitness/FitnessMoveDetection.h"
#include "pose/testing/TestStage.h"

#include <gmock/gmock.h>

using virtualplayer::Side;

// Collects the types of the detected moves while the player acts. Each test chooses the move to
// watch for, starts an action and lets time play on.
class FitnessRecognition : public TestStage {
protected:
    FitnessRecognition() {
        manager->detectFitnessMove = true;
        manager->fitnessMoveSettings = FitnessMoveSettings::ForPlayers();
        manager->captureFitnessMoveDetection.Subscribe(*manager,
            [this](const FitnessMoveDetection& detection) { detections.push_back(detection.type); });
        Play(0.3f);
    }

    void ExpectOnce(FitnessMoveType type) {
        // Taking the list empties it, so a move counted twice fails here and a late one fails the
        // next check.
        EXPECT_THAT(std::exchange(detections, {}), testing::ElementsAre(type));
    }

    std::vector<FitnessMoveType> detections;
};

TEST_F(FitnessRecognition, ASquatCountsOnceThePlayerStandsAgain) {
    manager->fitnessMoveType = FitnessMoveType::Squat;
    player().Squat(1);
    Play(0.8f);
    player().Squat(0);
    Play(0.3f);
    EXPECT_TRUE(detections.empty());
    Play(0.7f);
    ExpectOnce(FitnessMoveType::Squat);
    Play(0.2f);
    EXPECT_TRUE(detections.empty());
}

TEST_F(FitnessRecognition, AJumpCountsOnceThePlayerHasLanded) {
    manager->fitnessMoveType = FitnessMoveType::Jump;
    player().Jump(); // is back on the floor after 0.75 seconds
    Play(0.7f);
    EXPECT_TRUE(detections.empty());
    Play(0.4f);
    // At 0.7 seconds the player was still in the air; by 1.1 the landing has been noticed.
    ExpectOnce(FitnessMoveType::Jump);
    Play(0.4f);
    EXPECT_TRUE(detections.empty());
}

TEST_F(FitnessRecognition, APunchCountsOnceTheHandIsBack) {
    manager->fitnessMoveType = FitnessMoveType::Punch;
    const auto reach = [&](Side hand, float way) {
        // Mirrors the hands about the middle: a way of 0.2 puts the left one at 0.7 and the right
        // one at 0.3.
        player().Reach(hand, {0.5f + (hand == Side::Left ? way : -way), 0.33f});
    };
    reach(Side::Left, 0.04f);
    reach(Side::Right, 0.04f);
    Play(1);
    // Bringing the hands into place may already have counted as a punch, which is not what is
    // tested.
    detections.clear();
    reach(Side::Right, 0.2f);
    Play(0.4f);
    EXPECT_TRUE(detections.empty());
    reach(Side::Right, 0.04f);
    Play(0.6f);
    ExpectOnce(FitnessMoveType::Punch);
}
