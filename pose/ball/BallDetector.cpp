/*
 * Wraps the ball network: it is checked when loaded, run on a picture, and its six output maps are
 * decoded into square boxes with scores. The decoder's settings also serve the check, so the
 * expected number of classes is kept in one place. Without a network, Predict returns an empty
 * result before it touches the timer.
 */
#include "pose/ball/BallDetector.h"

#include "pose/common/BasicUtils.h"
#include "pose/common/OpenCVUtils.h"
#include "pose/networks/MlProcessorUtils.h"

static const SSDDecoder::Settings decoderSettings {
    .imageSize = cv::Size2d(BallDetector::mlInputSize, BallDetector::mlInputSize),
    .classLabels = {"ball", "ballInHand"},
    .scales = {0.125, 0.25, 0.5},
    .aspectRatios = {1},
    .twoBoxesForAR1 = true,
    .variances = {0.2, 0.2, 0.4, 0.4},
    .confidenceThreshold = 0.1,
    .iouThreshold = 0.01,
};

// Boxes, classes and scores, each of a fine and a coarse grid.
static bool IsBallNetwork(const std::vector<cv::Mat>& outputs) {
    const auto isGrid = [&](const cv::Mat& boxes, const cv::Mat& classes, const cv::Mat& scores) {
        return boxes.channels() == SSDDecoder::kBoxesMapChannelNumber
            && classes.channels() == int(decoderSettings.classLabels.size()) && boxes.size() == scores.size()
            && classes.size() == scores.size();
    };
    // The count is tested first, since the grids are read by index. Even indices belong to one
    // grid, odd ones to the other, and within a grid all three maps must have the same size.
    return outputs.size() == 6 && isGrid(outputs[0], outputs[2], outputs[4])
        && isGrid(outputs[1], outputs[3], outputs[5]);
}

// The main thread waits for this small network. A second thread would save it a fraction of a millisecond,
// and cost it up to 200 whenever the machine is busy.
static NetworkOptions OptionsFor(ProcessorType processorType) {
    NetworkOptions options = MlProcessorUtils::InitializeInterpreterOptions(processorType);
    options.threads = 1;
    return options;
}

BallDetector::BallDetector(
    ProcessorType processorType, const std::string& modelName, bool enablePerformanceLogs)
    : network_(ImageNetwork::LoadIfPossible(
        modelName, {mlInputSize, mlInputSize}, OptionsFor(processorType), IsBallNetwork)),
      decoder_(decoderSettings),
      benchmarkTimer_("Ball", enablePerformanceLogs) {}

ObjectDetectionResult BallDetector::Predict(const cv::Mat& frame) {
    if (!network_)
        return {};
    network_->Run(frame, benchmarkTimer_);
    benchmarkTimer_.Record("Decode");
    const std::vector<cv::Mat>& outputs = network_->outputs();
    // The network gives boxes, classes, scores; the decoder is handed scores, classes, boxes, one
    // grid after the other. Copying a cv::Mat shares its data, so this is cheap.
    const std::array maps {outputs[4], outputs[2], outputs[0], outputs[5], outputs[3], outputs[1]};
    ObjectDetectionResult result;
    // Only box and score are passed on, so "ball" and "ballInHand" both count as a ball.
    for (const SSDPrediction& prediction : decoder_.Decode(maps)) {
        // The centre stays: a box of 10x14 at (20, 20) becomes 10x10 at (20, 22).
        const double side = prediction.rect.width; // balls are round
        result.push_back(
            {BasicUtils::CreateRect(OpenCVUtils::Center(prediction.rect), {side, side}), prediction.score});
    }
    benchmarkTimer_.Finalize(200);
    return result;
}
