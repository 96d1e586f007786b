/*
 * Loads an image network by name and runs it on frames, with results in mats that are made once
 * and filled again by each run. LoadIfPossible turns failures into a logged error and null, so
 * callers can go on without the network. Run prepares the frame, hands it over, computes and
 * copies each output, in this order.
 */
#include "pose/networks/ImageNetwork.h"

#include "engine/core/Log.h"
#include "engine/nn/Network.h"
#include "pose/common/BenchmarkTimer.h"
#include "pose/networks/FileUtils.h"
#include "pose/networks/InterpreterUtils.h"
#include "pose/networks/MlBufferProcessUtils.h"

static std::unique_ptr<Network> LoadNetwork(const std::string& modelName, const NetworkOptions& options) {
    const std::string path = FileUtils::FullPath("mlModels/" + modelName + ".tflite").string();
    Log(LogLevel::Line, "Loading model at: " + path);
    std::vector<std::uint8_t> model = FileUtils::LoadFile(path);
    // An empty file ends here too.
    if (model.empty())
        throw std::runtime_error(path + " doesn't exist");
    try {
        return MakeNetwork(std::move(model), options);
    } catch (const std::exception& error) {
        // Adds the path, and makes it the one kind of exception that LoadIfPossible catches.
        throw std::runtime_error(path + ": " + error.what());
    }
}

ImageNetwork::ImageNetwork(const std::string& modelName, cv::Size inputSize, const NetworkOptions& options)
    : inputSize_(inputSize), network_(LoadNetwork(modelName, options)) {
    InterpreterUtils::LogIOInfo(*network_);
    // Made before the first run, so that the shapes can be checked while there are no results yet.
    for (const TensorDescription& tensor : network_->outputs())
        outputs_.push_back(MlBufferProcessUtils::CreateMat(tensor));
}

// Here Network is a complete type, which the unique_ptr needs to delete it.
ImageNetwork::~ImageNetwork() = default;

std::unique_ptr<ImageNetwork> ImageNetwork::LoadIfPossible(const std::string& modelName, cv::Size inputSize,
    const NetworkOptions& options, bool (*isSuitable)(const std::vector<cv::Mat>& outputs)) {
    try {
        auto network = std::make_unique<ImageNetwork>(modelName, inputSize, options);
        // Judged right after loading, so only sizes mean something, not values.
        if (isSuitable(network->outputs()))
            return network;
        Log(LogLevel::Error, modelName + " is a network for something else");
    } catch (const std::runtime_error& error) {
        Log(LogLevel::Error, error.what());
    }
    return nullptr;
}

static std::span<float> NumbersOf(cv::Mat& image) {
    // total() counts pixels, so it takes the channels to get the numbers.
    return {image.ptr<float>(), image.total() * std::size_t(image.channels())};
}

void ImageNetwork::Run(const cv::Mat& frame, BenchmarkTimer& timer) {
    timer.Record("Preprocess");
    MlBufferProcessUtils::ConvertRgbaFrameToMobileNetInputFormat(frame, input_, inputSize_);
    SetInput();
    timer.Record("ML Prediction");
    network_->Run();
    // Overwrites the results of the run before: copy what has to last.
    for (std::size_t i = 0; i < outputs_.size(); ++i)
        ReadOutput(i);
}

void ImageNetwork::SetInput() {
    const std::span<const float> values = NumbersOf(input_);
    // Compares the number of values only, not the order of dimensions.
    if (values.size() != network_->inputs().at(0).elementCount())
        return Log(LogLevel::Error, "Mat and buffer dimension doesn't match.");
    network_->SetInput(0, values);
}

void ImageNetwork::ReadOutput(std::size_t index) {
    const std::span<float> values = NumbersOf(outputs_[index]);
    // On a mismatch the mat keeps what it had.
    if (values.size() != network_->outputs()[index].elementCount())
        return Log(LogLevel::Error, "Fail to load float array to mat.");
    network_->ReadOutput(index, values);
}
