#include "engine/nn/TensorFlowNetwork.h"

#include <tensorflow/lite/c/c_api.h>

#include <cstdarg>
#include <cstdio>
#include <stdexcept>

// The library exports its fast kernels, but comes without a header for them.
extern "C" {
struct TfLiteXNNPackDelegateOptions {
    std::int32_t threads;
    std::uint32_t flags;
};
TfLiteDelegate* TfLiteXNNPackDelegateCreate(const TfLiteXNNPackDelegateOptions* options);
void TfLiteXNNPackDelegateDelete(TfLiteDelegate* delegate);
}

static void KeepComplaint(void* text, const char* format, va_list arguments) {
    char line[500];
    std::vsnprintf(line, sizeof line, format, arguments);
    *static_cast<std::string*>(text) = line;
}

static TfLiteDelegate* MakeFastKernels(int threads) {
    const TfLiteXNNPackDelegateOptions options {threads, 0};
    return TfLiteXNNPackDelegateCreate(&options);
}

static TfLiteInterpreter* MakeInterpreter(
    const TfLiteModel* model, TfLiteDelegate* fastKernels, int threads, std::string& complaint) {
    TfLiteInterpreterOptions* options = TfLiteInterpreterOptionsCreate();
    TfLiteInterpreterOptionsSetNumThreads(options, threads);
    TfLiteInterpreterOptionsAddDelegate(options, fastKernels);
    TfLiteInterpreterOptionsSetErrorReporter(options, KeepComplaint, &complaint);
    TfLiteInterpreter* interpreter = TfLiteInterpreterCreate(model, options);
    TfLiteInterpreterOptionsDelete(options);
    return interpreter;
}

static void Check(bool isGood, const char* problem, const std::string& complaint = {}) {
    if (!isGood)
        throw std::runtime_error(complaint.empty() ? problem : std::string(problem) + ": " + complaint);
}

static TensorType TypeOf(const TfLiteTensor* tensor) {
    switch (TfLiteTensorType(tensor)) {
    case kTfLiteFloat32:
        return TensorType::Float32;
    case kTfLiteFloat16:
        return TensorType::Float16;
    case kTfLiteInt8:
        return TensorType::Int8;
    case kTfLiteUInt8:
        return TensorType::UInt8;
    case kTfLiteInt32:
        return TensorType::Int32;
    case kTfLiteInt64:
        return TensorType::Int64;
    default:
        return TensorType::Other;
    }
}

static TensorDescription Describe(const TfLiteTensor* tensor) {
    TensorDescription description {TfLiteTensorName(tensor), TypeOf(tensor), {}};
    for (int i = 0; i < TfLiteTensorNumDims(tensor); ++i)
        description.shape.push_back(TfLiteTensorDim(tensor, i));
    return description;
}

TensorFlowNetwork::TensorFlowNetwork(std::vector<std::uint8_t> model, const NetworkOptions& options)
    : bytes_(std::move(model)),
      model_(TfLiteModelCreate(bytes_.data(), bytes_.size()), TfLiteModelDelete),
      fastKernels_(MakeFastKernels(options.threads), TfLiteXNNPackDelegateDelete),
      interpreter_(nullptr, TfLiteInterpreterDelete) {
    Check(model_ != nullptr, "This is no neural network");
    interpreter_.reset(MakeInterpreter(model_.get(), fastKernels_.get(), options.threads, complaint_));
    Check(interpreter_ != nullptr, "The neural network can't be loaded", complaint_);
    Check(TfLiteInterpreterAllocateTensors(interpreter_.get()) == kTfLiteOk,
        "The neural network's tensors can't be allocated", complaint_);
    DescribeTensors();
}

void TensorFlowNetwork::DescribeTensors() {
    for (int i = 0; i < TfLiteInterpreterGetInputTensorCount(interpreter_.get()); ++i)
        inputs_.push_back(Describe(TfLiteInterpreterGetInputTensor(interpreter_.get(), i)));
    for (int i = 0; i < TfLiteInterpreterGetOutputTensorCount(interpreter_.get()); ++i)
        outputs_.push_back(Describe(TfLiteInterpreterGetOutputTensor(interpreter_.get(), i)));
}

void TensorFlowNetwork::SetInput(std::size_t index, std::span<const float> values) {
    Check(inputs_.at(index).type == TensorType::Float32, "The neural network's input takes no floats");
    TfLiteTensor* tensor = TfLiteInterpreterGetInputTensor(interpreter_.get(), int(index));
    Check(TfLiteTensorCopyFromBuffer(tensor, values.data(), values.size_bytes()) == kTfLiteOk,
        "The neural network's input has another size");
}

void TensorFlowNetwork::Run() {
    Check(
        TfLiteInterpreterInvoke(interpreter_.get()) == kTfLiteOk, "The neural network can't run", complaint_);
}

void TensorFlowNetwork::ReadOutput(std::size_t index, std::span<float> values) const {
    Check(outputs_.at(index).type == TensorType::Float32, "The neural network's output holds no floats");
    const TfLiteTensor* tensor = TfLiteInterpreterGetOutputTensor(interpreter_.get(), int(index));
    Check(TfLiteTensorCopyToBuffer(tensor, values.data(), values.size_bytes()) == kTfLiteOk,
        "The neural network's output has another size");
}
