#pragma once

#include "engine/nn/Network.h"

struct TfLiteDelegate;
struct TfLiteInterpreter;
struct TfLiteModel;

// Runs .tflite files on the processor's cores, with kernels made for them.
class TensorFlowNetwork final : public Network {
public:
    TensorFlowNetwork(std::vector<std::uint8_t> model, const NetworkOptions& options);

    const std::vector<TensorDescription>& inputs() const override { return inputs_; }
    const std::vector<TensorDescription>& outputs() const override { return outputs_; }

    void SetInput(std::size_t index, std::span<const float> values) override;
    void Run() override;
    void ReadOutput(std::size_t index, std::span<float> values) const override;

private:
    template <class T> using Handle = std::unique_ptr<T, void (*)(T*)>;

    void DescribeTensors();

    // The interpreter uses all of the others, so it goes first.
    std::vector<std::uint8_t> bytes_;
    std::string complaint_; // the runtime's last words
    Handle<TfLiteModel> model_;
    Handle<TfLiteDelegate> fastKernels_;
    Handle<TfLiteInterpreter> interpreter_;

    std::vector<TensorDescription> inputs_;
    std::vector<TensorDescription> outputs_;
};
