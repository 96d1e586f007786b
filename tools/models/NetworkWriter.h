#pragma once

#include "NetworkFile_generated.h"

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

using Shape = std::vector<int>;

int ElementCount(const Shape& shape);

// A tensor of the network under construction. Its shape is known from the start, since
// every model is made for one input size.
struct Tensor {
    int index = -1;
    Shape shape;
};

// What a convolution sees beyond its picture's edges: zeros, so that the picture keeps its size, or nothing.
enum class Border { Same, None };

// Builds a TensorFlow Lite network operator by operator, in the order of execution.
class NetworkWriter {
public:
    using Activation = networkfile::Activation;

    Tensor Input(const std::string& name, const Shape& shape);
    Tensor Constant(const std::vector<float>& values, const Shape& shape);
    Tensor Constant(const std::vector<int32_t>& values, const Shape& shape);
    // 0, 1, 2 ...
    Tensor Counting(const Shape& shape);
    // Values given as 16-bit floats. They stay so in the file, which halves it, and are widened when it is
    // loaded.
    Tensor HalfConstant(const std::vector<uint16_t>& values, const Shape& shape);

    // Weights are (output channels, rows, columns, input channels).
    Tensor Convolution(const Tensor& input, const Tensor& weights, const Tensor& bias, int stride,
        Border border, Activation activation);
    // Weights are (1, rows, columns, channels).
    Tensor DepthwiseConvolution(const Tensor& input, const Tensor& weights, const Tensor& bias, int stride,
        Border border, Activation activation);
    // The largest value of every square window around a cell.
    Tensor LargestNearby(const Tensor& input, int window);
    // The largest value of every column: (1, 1, columns, channels).
    Tensor LargestOfColumns(const Tensor& input);
    // (1, 1, 1, channels)
    Tensor MeanOfCells(const Tensor& input);
    Tensor ResizeBilinear(const Tensor& input, int height, int width);
    Tensor PadBelowAndRight(const Tensor& input, int rows, int columns, float value);

    // Of two tensors, dimensions of size 1 are repeated to fit the other's.
    Tensor Add(const Tensor& a, const Tensor& b, Activation activation = Activation::NONE);
    Tensor Subtract(const Tensor& a, const Tensor& b);
    Tensor Multiply(const Tensor& a, const Tensor& b, Activation activation = Activation::NONE);
    Tensor Divide(const Tensor& a, const Tensor& b);
    Tensor Minimum(const Tensor& a, const Tensor& b);
    Tensor Maximum(const Tensor& a, const Tensor& b);
    Tensor Add(const Tensor& a, float b, Activation activation = Activation::NONE);
    Tensor Multiply(const Tensor& a, float b, Activation activation = Activation::NONE);
    Tensor Minimum(const Tensor& a, float b);
    Tensor Maximum(const Tensor& a, float b);

    // Rises from 0 where the input is `low` or less to 1 where it is `high` or more.
    Tensor Ramp(const Tensor& input, float low, float high);
    Tensor Exponential(const Tensor& input);
    Tensor SquareRoot(const Tensor& input);
    Tensor Logistic(const Tensor& input);

    Tensor Reshape(const Tensor& input, const Shape& shape);
    Tensor Slice(const Tensor& input, const std::vector<int32_t>& begin, const Shape& size);
    Tensor Concatenate(const std::vector<Tensor>& inputs, int axis);
    Tensor Gather(const Tensor& input, const Tensor& indices, int axis);

    // Reductions drop the axis they work on.
    Tensor Mean(const Tensor& input, int axis);
    Tensor Largest(const Tensor& input, int axis);
    Tensor Smallest(const Tensor& input, int axis);
    Tensor IndexOfLargest(const Tensor& input, int axis);

    struct Ranking {
        Tensor values;
        Tensor indices;
    };
    Ranking LargestValues(const Tensor& input, int count);

    // Writes the file and ends the writer's work.
    void Save(const std::filesystem::path& path, const std::vector<Tensor>& outputs,
        const std::string& description);

private:
    using Kind = networkfile::OperatorKind;
    using ElementType = networkfile::ElementType;

    Tensor NewTensor(const Shape& shape, ElementType type, uint32_t buffer = 0, const std::string& name = {});
    Tensor NewConstant(const void* values, size_t byteCount, ElementType type, const Shape& shape);
    ElementType TypeOf(const Tensor& tensor) const;
    void Append(Kind kind, const std::vector<Tensor>& inputs, const std::vector<Tensor>& outputs,
        networkfile::OperatorOptionsUnion options = {}, int version = 1);
    template <class Options>
    Tensor Broadcast(Kind kind, const Tensor& a, const Tensor& b, Activation activation);
    Tensor Broadcast(Kind kind, const Tensor& a, const Tensor& b);
    Tensor Unary(Kind kind, const Tensor& input);
    Tensor MaxPool(const Tensor& input, int windowHeight, int windowWidth, Border border);
    Tensor Reduction(Kind kind, const Tensor& input, int axis);

    networkfile::GraphT graph_;
    std::vector<std::unique_ptr<networkfile::BufferT>> buffers_ = EmptyFirstBuffer();
    std::vector<std::unique_ptr<networkfile::OperatorCodeT>> codes_;
    std::map<std::pair<Kind, int>, uint32_t> codeIndexes_;

    // Buffer 0 stands for "no constant data" in the format.
    static std::vector<std::unique_ptr<networkfile::BufferT>> EmptyFirstBuffer();
};
