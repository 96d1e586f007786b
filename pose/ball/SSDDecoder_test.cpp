/*
 * Fills the three maps of one grid by hand and checks which boxes, scores and classes the decoder
 * reads from them. The maps start at zero, below the threshold, so only what SetBox writes can
 * become a box, and it stays there until overwritten within the same test.
 */
#include "pose/ball/SSDDecoder.h"

#include <gmock/gmock.h>
#include <opencv2/core.hpp>

// One grid of 4 x 4 cells over a picture of 64 x 64, with squares of 16 and 32 pixels in each cell.
class SSDDecoderTest : public testing::Test {
protected:
    void SetBox(int column, int row, int anchor, float score, cv::Vec4f box = {}, cv::Vec2f classes = {}) {
        const int mapColumn = 2 * column + anchor;
        maps[0].at<float>(row, mapColumn) = score;
        maps[1].at<cv::Vec2f>(row, mapColumn) = classes;
        maps[2].at<cv::Vec4f>(row, mapColumn) = box;
    }

    std::vector<cv::Rect> Boxes() const {
        std::vector<cv::Rect> boxes;
        for (const SSDPrediction& prediction : decoder.Decode(maps))
            boxes.push_back(prediction.rect);
        return boxes;
    }

    std::array<cv::Mat, 3> maps {
        cv::Mat::zeros(4, 8, CV_32F), cv::Mat::zeros(4, 8, CV_32FC2), cv::Mat::zeros(4, 8, CV_32FC4)};
    // The second scale belongs to no grid: the square root of 0.25 * 1 is 0.5, which makes the
    // square of 32 pixels.
    SSDDecoder decoder {{.imageSize = cv::Size2d(64, 64),
        .classLabels = {"ball", "ballInHand"},
        .scales = {0.25, 1},
        .aspectRatios = {1},
        .twoBoxesForAR1 = true,
        .variances = {0.2, 0.2, 0.4, 0.4},
        .confidenceThreshold = 0.5,
        .iouThreshold = 0.01}};
};

TEST_F(SSDDecoderTest, BoxesLieAroundTheirAnchors) {
    SetBox(0, 3, 0, 0.5f);
    SetBox(1, 1, 1, 0.9f);
    // 0.2 * 5 * 16 moves the centre from 56 to 72, so x is 64, the last value still allowed.
    SetBox(3, 3, 0, 0.8f, {5, 0, 0, float(std::log(2) / 0.4)}); // moved by its width, and twice as high
    SetBox(3, 0, 0, 0.49f);                                     // too unsure
    EXPECT_THAT(Boxes(),
        testing::ElementsAre(cv::Rect(8, 8, 32, 32), cv::Rect(64, 40, 16, 32), cv::Rect(0, 48, 16, 16)));

    // What begins outside is no box.
    SetBox(0, 3, 0, 0.9f, {-0.1f, 0, 0, 0});
    // -0.1 * 0.2 * 16 puts x at -0.32.
    EXPECT_EQ(Boxes().size(), 2u);
}

TEST_F(SSDDecoderTest, TheSurestOfThoseThatOverlapStays) {
    SetBox(1, 1, 0, 0.6f, {}, {-1, 1});
    // The small square lies within this one: 256 shared of 1024 is 0.25, above the 0.01 allowed,
    // and the differing classes do not matter.
    SetBox(1, 1, 1, 0.7f, {}, {1, -1});
    SetBox(3, 3, 0, 0.6f);
    const std::vector<SSDPrediction> predictions = decoder.Decode(maps);
    ASSERT_EQ(predictions.size(), 2u);
    EXPECT_FLOAT_EQ(predictions[0].score, 0.7f);
}

TEST_F(SSDDecoderTest, TheLastNegativeValueNamesTheClass) {
    for (const auto& [values, name] :
        {std::pair(cv::Vec2f(-0.2f, -0.7f), "ballInHand"), std::pair(cv::Vec2f(0.3f, -0.1f), "ballInHand"),
            std::pair(cv::Vec2f(-0.5f, 0.4f), "ball"), std::pair(cv::Vec2f(0.3f, 0.1f), "ball")}) {
        SetBox(2, 2, 0, 1, {}, values);
        EXPECT_EQ(decoder.Decode(maps).at(0).clazz, name) << values;
    }
}
