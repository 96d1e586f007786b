#include "pose/networks/ImageNetwork.h"

#include "engine/testing/TestWorld.h"
#include "pose/common/BenchmarkTimer.h"
#include "pose/networks/MlBufferProcessUtils.h"
#include "pose/testing/TestPoseMaps.h"

#include <gmock/gmock.h>

#include <numeric>

TEST(MlBufferProcessUtils, TurnsPixelsIntoNumbersAroundZero) {
    cv::Mat frame(720, 1280, CV_8UC4, cv::Scalar(255, 0, 128, 255));
    cv::Mat input;
    MlBufferProcessUtils::ConvertRgbaFrameToMobileNetInputFormat(frame, input, {256, 144});
    ASSERT_EQ(input.size(), cv::Size(256, 144));
    // The last pixel of the last row shows that the whole picture was filled.
    const cv::Vec3f pixel = input.at<cv::Vec3f>(143, 255);
    EXPECT_FLOAT_EQ(pixel[0], 1);
    EXPECT_FLOAT_EQ(pixel[1], -1);
    // 128 / 127.5 - 1 is about 0.0039, so a middle value comes out just above zero.
    EXPECT_NEAR(pixel[2], 0.0039, 1e-4);
}

TEST(MlBufferProcessUtils, FillsAnImageOfTheSameSizeOnly) {
    std::vector<float> values = MlBufferProcessUtils::CreateBuffer({.shape = {1, 2, 2, 3}});
    ASSERT_EQ(values.size(), 12u);
    std::iota(values.begin(), values.end(), 0.0f);
    cv::Mat image(2, 2, CV_32FC3, cv::Scalar::all(-1));
    // Ten numbers for 2 x 2 x 3 = 12 places are refused before anything is copied.
    EXPECT_FALSE(MlBufferProcessUtils::LoadFloatArrayToMat(std::span(values).first(10), image));
    EXPECT_EQ(image.at<cv::Vec3f>(0, 0)[0], -1);
    EXPECT_TRUE(MlBufferProcessUtils::LoadFloatArrayToMat(values, image));
    // Row 1 starts at number 2 x 3 = 6, and its third channel is 8.
    EXPECT_EQ(image.at<cv::Vec3f>(1, 0)[2], 8);
}

TEST(ImageNetwork, SaysWhatIsWrongWithAFile) {
    TestWorld world;
    const auto load = [] { ImageNetwork("nothing", {256, 144}, NetworkOptions()); };
    EXPECT_THAT(
        load, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("nothing.tflite doesn't exist")));
}

TEST(ImageNetwork, RunsOnWithoutANewPictureIfItsSizeIsWrong) {
    TestWorld world;
    TestPoseMaps maps;
    maps.nodeMaps.ptr<float>(3, 4)[5] = 0.5f;
    TestPoseNetwork::Install(maps);
    // The network's picture is 256 wide, so 192 x 144 x 3 numbers can't match its tensor.
    ImageNetwork network("mnv1_fuse3_256p_w256xh144", {192, 144}, NetworkOptions());
    BenchmarkTimer timer("Test", false);
    network.Run(cv::Mat(144, 192, CV_8UC4), timer);
    EXPECT_EQ(world.TakeErrors(), std::vector<std::string> {"Mat and buffer dimension doesn't match."});
    EXPECT_EQ(network.outputs().at(0).ptr<float>(3, 4)[5], 0.5f);
}
