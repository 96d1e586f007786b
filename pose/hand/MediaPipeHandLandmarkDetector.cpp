/*
 * Runs a network on one picture of a hand and turns its raw numbers into a pose in the picture's
 * pixels. Loading accepts the network only if its outputs look like landmarks plus a score, so
 * Detect can index them without further checks. DecodeLandmark needs no network, so it works on
 * numbers from anywhere.
 */
#include "pose/hand/MediaPipeHandLandmarkDetector.h"

#include "pose/networks/MlProcessorUtils.h"

static std::span<const float> ValuesOf(const cv::Mat& output) {
    // Only a view: the Mat must hold floats in one block and outlive the span.
    return {output.ptr<float>(), output.total() * output.channels()};
}

// Landmarks with or without depth, and how sure they are.
static bool IsHandNetwork(const std::vector<cv::Mat>& outputs) {
    constexpr std::size_t count = MediaPipeHandLandmarkDetector::jointCount;
    return outputs.size() >= 2
        && (ValuesOf(outputs[0]).size() == 2 * count || ValuesOf(outputs[0]).size() == 3 * count);
}

MediaPipeHandLandmarkDetector::MediaPipeHandLandmarkDetector(
    const std::string& modelName, ProcessorType processorType)
    : network_(ImageNetwork::LoadIfPossible(modelName, {mlInputSize, mlInputSize},
        MlProcessorUtils::InitializeInterpreterOptions(processorType), IsHandNetwork)) {}

std::optional<HandPose> MediaPipeHandLandmarkDetector::Detect(const cv::Mat& frame, BenchmarkTimer& timer) {
    // Loading failed or the network was of another kind.
    if (!network_)
        return std::nullopt;
    network_->Run(frame, timer);
    const std::vector<cv::Mat>& outputs = network_->outputs();
    return DecodeLandmark(ValuesOf(outputs[0]), ValuesOf(outputs[1])[0], frame.size());
}

HandPose MediaPipeHandLandmarkDetector::DecodeLandmark(
    std::span<const float> landmarks, float score, cv::Size frameSize) {
    constexpr float share = 1 / 255.0f;
    // 2 or 3, as IsHandNetwork lets through.
    const std::size_t dimensions = landmarks.size() / jointCount;
    HandPose hand;
    hand.score = score;
    for (std::size_t i = 0; i < hand.nodes.size(); ++i) {
        const float* values = &landmarks[dimensions * i];
        PoseNode& node = hand.nodes[i];
        // Cut down to whole pixels: a value of 100 in a frame 640 wide is 250.98, so 250.
        node.x = int(values[0] * share * float(frameSize.width));
        node.y = int(values[1] * share * float(frameSize.height));
        node.z = dimensions == 3 ? values[2] * share : 0;
        // Set however low the score is, so callers have to judge by the score.
        node.isDetected = true;
    }
    return hand;
}
