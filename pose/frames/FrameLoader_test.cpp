/*
 * Checks the order of turning and flipping by following single numbers of a tiny picture into the
 * corner, and the cut by its exact rectangles.
 */
#include "pose/frames/FrameLoader.h"

#include <gtest/gtest.h>
#include <opencv2/core.hpp>

// The number in the upper left corner of a picture of 4 x 2 that counts from 0, after the change.
static int CornerAfter(int angle, bool shouldMirror = false, bool shouldTurnUpsideDown = false) {
    const cv::Mat raw = (cv::Mat_<uchar>(2, 4) << 0, 1, 2, 3, 4, 5, 6, 7);
    cv::Mat output;
    // A quarter turn swaps the sides. With this size nothing is scaled, so the numbers stay whole
    // and can be compared.
    const cv::Size size = angle % 180 == 0 ? cv::Size(4, 2) : cv::Size(2, 4);
    FrameLoader::EditProcessFrame(raw, output, size, shouldMirror, shouldTurnUpsideDown, angle);
    EXPECT_EQ(output.size(), size);
    return output.at<uchar>(0, 0);
}

TEST(FrameLoader, TurnsAndMirrors) {
    EXPECT_EQ(CornerAfter(0), 0);
    EXPECT_EQ(CornerAfter(90), 4);
    EXPECT_EQ(CornerAfter(450), 4);
    EXPECT_EQ(CornerAfter(180), 7);
    EXPECT_EQ(CornerAfter(270), 3);
    EXPECT_EQ(CornerAfter(-90), 3);
    EXPECT_EQ(CornerAfter(0, true), 3);
    EXPECT_EQ(CornerAfter(0, true, true), 7);
    EXPECT_EQ(CornerAfter(180, true), 4);
    // The turn puts 4 and 0 into the top row, and the mirror then swaps them. Mirroring first
    // would give 7.
    EXPECT_EQ(CornerAfter(90, true), 0);
}

TEST(FrameLoader, TakesTheMiddleOfTheWantedShape) {
    EXPECT_EQ(FrameLoader::AspectFillRoi(9 / 16.0, {1280, 720}), cv::Rect(0, 0, 1280, 720));
    EXPECT_EQ(FrameLoader::AspectFillRoi(9 / 16.0, {640, 480}), cv::Rect(0, 60, 640, 360));
    // cvRound takes halves to the even number, so 80.5 becomes 80.
    EXPECT_EQ(FrameLoader::AspectFillRoi(1, {641, 480}), cv::Rect(80, 0, 480, 480)); // 80.5
}
