#include "NetworkWriter.h"

#include <algorithm>
#include <cstring>
#include <fstream>
#include <numeric>
#include <stdexcept>

using namespace networkfile;

namespace {

Shape BroadcastShape(const Shape& a, const Shape& b) {
    Shape result(std::max(a.size(), b.size()), 1);
    for (size_t fromEnd = 1; fromEnd <= result.size(); ++fromEnd) {
        int sizeA = fromEnd <= a.size() ? a[a.size() - fromEnd] : 1;
        int sizeB = fromEnd <= b.size() ? b[b.size() - fromEnd] : 1;
        if (sizeA != sizeB && sizeA != 1 && sizeB != 1)
            throw std::logic_error("Shapes don't fit together.");
        result[result.size() - fromEnd] = std::max(sizeA, sizeB);
    }
    return result;
}

int OutputSize(int inputSize, int window, int stride, Border border) {
    return border == Border::Same ? (inputSize + stride - 1) / stride : (inputSize - window) / stride + 1;
}

Padding ToPadding(Border border) { return border == Border::Same ? Padding::SAME : Padding::VALID; }

template <class Options> OperatorOptionsUnion Wrap(Options options) {
    OperatorOptionsUnion wrapped;
    wrapped.Set(std::move(options));
    return wrapped;
}

} // namespace

int ElementCount(const Shape& shape) {
    return std::accumulate(shape.begin(), shape.end(), 1, std::multiplies<>());
}

std::vector<std::unique_ptr<BufferT>> NetworkWriter::EmptyFirstBuffer() {
    std::vector<std::unique_ptr<BufferT>> result;
    result.push_back(std::make_unique<BufferT>());
    return result;
}

Tensor NetworkWriter::NewTensor(
    const Shape& shape, ElementType type, uint32_t buffer, const std::string& name) {
    auto tensor = std::make_unique<StoredTensorT>();
    tensor->shape = shape;
    tensor->type = type;
    tensor->buffer = buffer;
    tensor->name = name;
    graph_.tensors.push_back(std::move(tensor));
    return {static_cast<int>(graph_.tensors.size()) - 1, shape};
}

Tensor NetworkWriter::NewConstant(
    const void* values, size_t byteCount, ElementType type, const Shape& shape) {
    size_t elementSize = type == ElementType::FLOAT16 ? 2 : 4;
    if (byteCount != ElementCount(shape) * elementSize)
        throw std::logic_error("A constant doesn't fill its shape.");
    auto buffer = std::make_unique<BufferT>();
    buffer->data.resize(byteCount);
    std::memcpy(buffer->data.data(), values, byteCount);
    buffers_.push_back(std::move(buffer));
    return NewTensor(shape, type, static_cast<uint32_t>(buffers_.size()) - 1);
}

ElementType NetworkWriter::TypeOf(const Tensor& tensor) const { return graph_.tensors[tensor.index]->type; }

void NetworkWriter::Append(Kind kind, const std::vector<Tensor>& inputs, const std::vector<Tensor>& outputs,
    OperatorOptionsUnion options, int version) {
    auto [code, isNew] = codeIndexes_.try_emplace({kind, version}, static_cast<uint32_t>(codes_.size()));
    if (isNew) {
        auto entry = std::make_unique<OperatorCodeT>();
        entry->kind = kind;
        entry->version = version;
        codes_.push_back(std::move(entry));
    }
    auto step = std::make_unique<OperatorT>();
    step->code_index = code->second;
    for (const Tensor& input : inputs)
        step->inputs.push_back(input.index);
    for (const Tensor& output : outputs)
        step->outputs.push_back(output.index);
    step->options = std::move(options);
    graph_.operators.push_back(std::move(step));
}

Tensor NetworkWriter::Input(const std::string& name, const Shape& shape) {
    Tensor tensor = NewTensor(shape, ElementType::FLOAT32, 0, name);
    graph_.inputs.push_back(tensor.index);
    return tensor;
}

Tensor NetworkWriter::Constant(const std::vector<float>& values, const Shape& shape) {
    return NewConstant(values.data(), values.size() * sizeof(float), ElementType::FLOAT32, shape);
}

Tensor NetworkWriter::Constant(const std::vector<int32_t>& values, const Shape& shape) {
    return NewConstant(values.data(), values.size() * sizeof(int32_t), ElementType::INT32, shape);
}

Tensor NetworkWriter::Counting(const Shape& shape) {
    std::vector<float> values(ElementCount(shape));
    std::iota(values.begin(), values.end(), 0.0f);
    return Constant(values, shape);
}

Tensor NetworkWriter::HalfConstant(const std::vector<uint16_t>& values, const Shape& shape) {
    Tensor stored = NewConstant(values.data(), values.size() * sizeof(uint16_t), ElementType::FLOAT16, shape);
    Tensor widened = NewTensor(shape, ElementType::FLOAT32);
    Append(Kind::DEQUANTIZE, {stored}, {widened}, {}, 3);
    return widened;
}

Tensor NetworkWriter::Convolution(const Tensor& input, const Tensor& weights, const Tensor& bias, int stride,
    Border border, Activation activation) {
    Tensor output =
        NewTensor({1, OutputSize(input.shape[1], weights.shape[1], stride, border),
                      OutputSize(input.shape[2], weights.shape[2], stride, border), weights.shape[0]},
            ElementType::FLOAT32);
    ConvolutionOptionsT options;
    options.padding = ToPadding(border);
    options.stride_width = options.stride_height = stride;
    options.activation = activation;
    Append(Kind::CONV_2D, {input, weights, bias}, {output}, Wrap(options));
    return output;
}

Tensor NetworkWriter::DepthwiseConvolution(const Tensor& input, const Tensor& weights, const Tensor& bias,
    int stride, Border border, Activation activation) {
    Tensor output =
        NewTensor({1, OutputSize(input.shape[1], weights.shape[1], stride, border),
                      OutputSize(input.shape[2], weights.shape[2], stride, border), weights.shape[3]},
            ElementType::FLOAT32);
    DepthwiseConvolutionOptionsT options;
    options.padding = ToPadding(border);
    options.stride_width = options.stride_height = stride;
    options.depth_multiplier = weights.shape[3] / input.shape[3];
    options.activation = activation;
    Append(Kind::DEPTHWISE_CONV_2D, {input, weights, bias}, {output}, Wrap(options));
    return output;
}

Tensor NetworkWriter::MaxPool(const Tensor& input, int windowHeight, int windowWidth, Border border) {
    Tensor output = NewTensor({1, OutputSize(input.shape[1], windowHeight, 1, border),
                                  OutputSize(input.shape[2], windowWidth, 1, border), input.shape[3]},
        ElementType::FLOAT32);
    PoolOptionsT options;
    options.padding = ToPadding(border);
    options.stride_width = options.stride_height = 1;
    options.window_height = windowHeight;
    options.window_width = windowWidth;
    Append(Kind::MAX_POOL_2D, {input}, {output}, Wrap(options));
    return output;
}

Tensor NetworkWriter::LargestNearby(const Tensor& input, int window) {
    return MaxPool(input, window, window, Border::Same);
}
Tensor NetworkWriter::LargestOfColumns(const Tensor& input) {
    return MaxPool(input, input.shape[1], 1, Border::None);
}

Tensor NetworkWriter::MeanOfCells(const Tensor& input) {
    Tensor output = NewTensor({1, 1, 1, input.shape[3]}, ElementType::FLOAT32);
    ReductionOptionsT options;
    options.keep_dimensions = true;
    Append(Kind::MEAN, {input, Constant(std::vector<int32_t> {1, 2}, {2})}, {output}, Wrap(options));
    return output;
}

Tensor NetworkWriter::ResizeBilinear(const Tensor& input, int height, int width) {
    Tensor size = Constant(std::vector<int32_t> {height, width}, {2});
    Tensor output = NewTensor({1, height, width, input.shape[3]}, ElementType::FLOAT32);
    ResizeBilinearOptionsT options;
    options.half_pixel_centers = true; // the corners of the two pictures lie on each other
    Append(Kind::RESIZE_BILINEAR, {input, size}, {output}, Wrap(options), 3);
    return output;
}

Tensor NetworkWriter::PadBelowAndRight(const Tensor& input, int rows, int columns, float value) {
    Tensor margins = Constant(std::vector<int32_t> {0, 0, 0, rows, 0, columns, 0, 0}, {4, 2});
    Tensor output =
        NewTensor({1, input.shape[1] + rows, input.shape[2] + columns, input.shape[3]}, ElementType::FLOAT32);
    Append(Kind::PADV2, {input, margins, Constant(std::vector<float> {value}, {1})}, {output});
    return output;
}

template <class Options>
Tensor NetworkWriter::Broadcast(Kind kind, const Tensor& a, const Tensor& b, Activation activation) {
    Tensor output = NewTensor(BroadcastShape(a.shape, b.shape), TypeOf(a));
    Options options;
    options.activation = activation;
    Append(kind, {a, b}, {output}, Wrap(options));
    return output;
}

Tensor NetworkWriter::Broadcast(Kind kind, const Tensor& a, const Tensor& b) {
    Tensor output = NewTensor(BroadcastShape(a.shape, b.shape), TypeOf(a));
    Append(kind, {a, b}, {output});
    return output;
}

Tensor NetworkWriter::Add(const Tensor& a, const Tensor& b, Activation activation) {
    return Broadcast<AddOptionsT>(Kind::ADD, a, b, activation);
}
Tensor NetworkWriter::Subtract(const Tensor& a, const Tensor& b) {
    return Broadcast<SubtractOptionsT>(Kind::SUB, a, b, Activation::NONE);
}
Tensor NetworkWriter::Multiply(const Tensor& a, const Tensor& b, Activation activation) {
    return Broadcast<MultiplyOptionsT>(Kind::MUL, a, b, activation);
}
Tensor NetworkWriter::Divide(const Tensor& a, const Tensor& b) {
    return Broadcast<DivideOptionsT>(Kind::DIV, a, b, Activation::NONE);
}
Tensor NetworkWriter::Minimum(const Tensor& a, const Tensor& b) { return Broadcast(Kind::MINIMUM, a, b); }
Tensor NetworkWriter::Maximum(const Tensor& a, const Tensor& b) { return Broadcast(Kind::MAXIMUM, a, b); }

Tensor NetworkWriter::Add(const Tensor& a, float b, Activation activation) {
    return Add(a, Constant(std::vector<float> {b}, {1}), activation);
}
Tensor NetworkWriter::Multiply(const Tensor& a, float b, Activation activation) {
    return Multiply(a, Constant(std::vector<float> {b}, {1}), activation);
}
Tensor NetworkWriter::Minimum(const Tensor& a, float b) {
    return Minimum(a, Constant(std::vector<float> {b}, {1}));
}
Tensor NetworkWriter::Maximum(const Tensor& a, float b) {
    return Maximum(a, Constant(std::vector<float> {b}, {1}));
}

Tensor NetworkWriter::Ramp(const Tensor& input, float low, float high) {
    float slope = 1 / (high - low);
    return Minimum(Add(Multiply(input, slope), -low * slope, Activation::RELU), 1.0f);
}

Tensor NetworkWriter::Unary(Kind kind, const Tensor& input) {
    Tensor output = NewTensor(input.shape, ElementType::FLOAT32);
    Append(kind, {input}, {output});
    return output;
}

Tensor NetworkWriter::Exponential(const Tensor& input) { return Unary(Kind::EXP, input); }
Tensor NetworkWriter::SquareRoot(const Tensor& input) { return Unary(Kind::SQRT, input); }
Tensor NetworkWriter::Logistic(const Tensor& input) { return Unary(Kind::LOGISTIC, input); }

Tensor NetworkWriter::Reshape(const Tensor& input, const Shape& shape) {
    if (ElementCount(shape) != ElementCount(input.shape))
        throw std::logic_error("A reshape must keep the number of elements.");
    Tensor output = NewTensor(shape, TypeOf(input));
    ReshapeOptionsT options;
    options.shape = shape;
    Append(Kind::RESHAPE, {input, Constant(std::vector<int32_t>(shape), {static_cast<int>(shape.size())})},
        {output}, Wrap(options));
    return output;
}

Tensor NetworkWriter::Slice(const Tensor& input, const std::vector<int32_t>& begin, const Shape& size) {
    int rank = static_cast<int>(size.size());
    Tensor output = NewTensor(size, TypeOf(input));
    Append(Kind::SLICE, {input, Constant(begin, {rank}), Constant(std::vector<int32_t>(size), {rank})},
        {output});
    return output;
}

Tensor NetworkWriter::Concatenate(const std::vector<Tensor>& inputs, int axis) {
    Shape shape = inputs[0].shape;
    shape[axis] = 0;
    for (const Tensor& input : inputs)
        shape[axis] += input.shape[axis];
    Tensor output = NewTensor(shape, TypeOf(inputs[0]));
    ConcatenationOptionsT options;
    options.axis = axis;
    Append(Kind::CONCATENATION, inputs, {output}, Wrap(options));
    return output;
}

Tensor NetworkWriter::Gather(const Tensor& input, const Tensor& indices, int axis) {
    Shape shape(input.shape.begin(), input.shape.begin() + axis);
    shape.insert(shape.end(), indices.shape.begin(), indices.shape.end());
    shape.insert(shape.end(), input.shape.begin() + axis + 1, input.shape.end());
    Tensor output = NewTensor(shape, TypeOf(input));
    GatherOptionsT options;
    options.axis = axis;
    Append(Kind::GATHER, {input, indices}, {output}, Wrap(options));
    return output;
}

Tensor NetworkWriter::Reduction(Kind kind, const Tensor& input, int axis) {
    Shape shape = input.shape;
    shape.erase(shape.begin() + axis);
    Tensor output = NewTensor(shape, ElementType::FLOAT32);
    Append(kind, {input, Constant(std::vector<int32_t> {axis}, {1})}, {output}, Wrap(ReductionOptionsT()));
    return output;
}

Tensor NetworkWriter::Smallest(const Tensor& input, int axis) {
    return Reduction(Kind::REDUCE_MIN, input, axis);
}
Tensor NetworkWriter::Mean(const Tensor& input, int axis) { return Reduction(Kind::MEAN, input, axis); }
Tensor NetworkWriter::Largest(const Tensor& input, int axis) {
    return Reduction(Kind::REDUCE_MAX, input, axis);
}

Tensor NetworkWriter::IndexOfLargest(const Tensor& input, int axis) {
    Shape shape = input.shape;
    shape.erase(shape.begin() + axis);
    Tensor output = NewTensor(shape, ElementType::INT32);
    ArgMaxOptionsT options;
    options.output_type = ElementType::INT32;
    Append(Kind::ARG_MAX, {input, Constant(std::vector<int32_t> {axis}, {1})}, {output}, Wrap(options));
    return output;
}

NetworkWriter::Ranking NetworkWriter::LargestValues(const Tensor& input, int count) {
    Shape shape = input.shape;
    shape.back() = count;
    Ranking ranking {NewTensor(shape, ElementType::FLOAT32), NewTensor(shape, ElementType::INT32)};
    Append(Kind::TOPK_V2, {input, Constant(std::vector<int32_t> {count}, {1})},
        {ranking.values, ranking.indices});
    return ranking;
}

void NetworkWriter::Save(
    const std::filesystem::path& path, const std::vector<Tensor>& outputs, const std::string& description) {
    for (const Tensor& output : outputs)
        graph_.outputs.push_back(output.index);

    ModelT model;
    model.version = 3;
    model.description = description;
    model.operator_codes = std::move(codes_);
    model.buffers = std::move(buffers_);
    model.graphs.push_back(std::make_unique<GraphT>(std::move(graph_)));

    flatbuffers::FlatBufferBuilder builder(1 << 24);
    FinishModelBuffer(builder, Model::Pack(builder, &model));

    std::ofstream file(path, std::ios::binary);
    file.write(reinterpret_cast<const char*>(builder.GetBufferPointer()), builder.GetSize());
    file.close();
    if (!file)
        throw std::runtime_error("Can't write " + path.string());
}
