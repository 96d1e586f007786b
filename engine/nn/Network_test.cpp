#include "engine/nn/Network.h"

#include "engine/core/Assets.h"
#include "engine/testing/TestWorld.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>

static std::vector<std::uint8_t> ReadModel(const char* name) {
    std::ifstream file(AssetFile(name), std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

TEST(Network, RunsATrainedOne) {
    TestWorld world;
    const auto network = MakeNetwork(ReadModel("mlModels/ball_detector.tflite"));
    ASSERT_EQ(network->inputs().size(), 1u);
    EXPECT_EQ(ToString(network->inputs()[0]), "[1, 128, 128, 3] float32 \"picture\"");
    ASSERT_EQ(network->outputs().size(), 6u);

    const std::size_t scoreIndex = 4;
    std::vector<float> picture(network->inputs()[0].elementCount()),
        scores(network->outputs()[scoreIndex].elementCount(), 7.0f);
    network->SetInput(0, picture);
    network->Run();
    network->ReadOutput(scoreIndex, scores);
    EXPECT_LT(*std::max_element(scores.begin(), scores.end()), 0.1f); // no ball in a gray picture

    picture.pop_back();
    EXPECT_THROW(network->SetInput(0, picture), std::runtime_error);
    scores.pop_back();
    EXPECT_THROW(network->ReadOutput(scoreIndex, scores), std::runtime_error);
}

TEST(Network, RefusesWhatIsNone) {
    TestWorld world;
    EXPECT_THROW(MakeNetwork({}), std::runtime_error);
    EXPECT_THROW(MakeNetwork(std::vector<std::uint8_t>(1000, 7)), std::runtime_error);
}
