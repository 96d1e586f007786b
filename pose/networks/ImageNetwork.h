#pragma once

#include <opencv2/core/mat.hpp>

class BenchmarkTimer;
class Network;
struct NetworkOptions;

// A neural network that looks at a picture, and the memory it needs, made once. For one thread at a time.
class ImageNetwork {
public:
    // Reads mlModels/NAME.tflite. Throws if that is missing or no network.
    ImageNetwork(const std::string& modelName, cv::Size inputSize, const NetworkOptions& options);
    ~ImageNetwork();

    // For detectors that others can do without: none if it is missing or unsuitable, which is logged.
    static std::unique_ptr<ImageNetwork> LoadIfPossible(const std::string& modelName, cv::Size inputSize,
        const NetworkOptions& options, bool (*isSuitable)(const std::vector<cv::Mat>& outputs));

    // An RGBA frame of any size. Marks the sections "Preprocess" and "ML Prediction".
    void Run(const cv::Mat& frame, BenchmarkTimer& timer);

    // What the last run gave, in the network's order: 32-bit floats, as many channels as the tensor has.
    const std::vector<cv::Mat>& outputs() const { return outputs_; }

private:
    void SetInput();
    void ReadOutput(std::size_t index);

    cv::Size inputSize_;
    std::unique_ptr<Network> network_;
    cv::Mat input_;
    std::vector<cv::Mat> outputs_;
};
