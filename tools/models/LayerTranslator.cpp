#include "LayerTranslator.h"

#include <stdexcept>

namespace {

Border BorderOf(const SourceNetwork::Layer& layer) { return layer.KeepsSize() ? Border::Same : Border::None; }

// From (rows, columns, input channels, output channels) to output channels first.
SourceNetwork::Weights WithOutputChannelsFirst(const SourceNetwork::Weights& weights) {
    int outputs = weights.shape.back();
    int perOutput = static_cast<int>(weights.values.size()) / outputs;
    SourceNetwork::Weights result;
    // A matrix works like a convolution of a single cell.
    result.shape = weights.shape.size() == 2
        ? Shape {outputs, 1, 1, perOutput}
        : Shape {outputs, weights.shape[0], weights.shape[1], weights.shape[2]};
    result.values.reserve(weights.values.size());
    for (int output = 0; output < outputs; ++output)
        for (int i = 0; i < perOutput; ++i)
            result.values.push_back(weights.values[i * outputs + output]);
    return result;
}

bool IsConvolution(const SourceNetwork::Layer& layer) {
    return layer.operation == "Conv2D" || layer.operation == "DepthwiseConv2dNative";
}

} // namespace

LayerTranslator::LayerTranslator(
    const SourceNetwork& source, NetworkWriter& writer, const std::string& inputLayer, const Tensor& input)
    : source_(source), writer_(writer), translated_ {{inputLayer, input}} {}

Tensor LayerTranslator::Translate(const std::string& layerName) {
    if (auto known = translated_.find(layerName); known != translated_.end())
        return known->second;
    return translated_[layerName] = TranslateWith(layerName, {});
}

Tensor LayerTranslator::TranslateWith(const std::string& layerName, Ending ending) {
    const SourceNetwork::Layer& layer = source_.LayerNamed(layerName);
    if (layer.EndsWithRelu6())
        ending.activation = Activation::RELU6;
    if (layer.EndsWithRelu())
        ending.activation = Activation::RELU;

    const std::string& operation = layer.operation;
    auto input = [&](size_t i) { return Translate(layer.inputs[i]); };
    if (operation == "_FusedConv2D" || operation == "Conv2D" || operation == "_FusedMatMul")
        return TranslateConvolution(layer, ending);
    if (operation == "FusedDepthwiseConv2dNative" || operation == "DepthwiseConv2dNative")
        return TranslateDepthwiseConvolution(layer, ending);
    if (operation == "AddV2" || operation == "AddN")
        return TranslateSum(layer, ending);
    if (operation == "Relu6")
        return TranslateWith(layer.inputs[0], {nullptr, Activation::RELU6});
    if (operation == "Sigmoid")
        return writer_.Logistic(input(0));
    if (operation == "Mean")
        return writer_.MeanOfCells(input(0));
    if (operation == "Const")
        return TranslateConstant(layerName);
    if (operation == "ResizeBilinear") {
        // The source_ computes the new size at run time; it is always the double.
        Tensor small = input(0);
        return writer_.ResizeBilinear(small, 2 * small.shape[1], 2 * small.shape[2]);
    }
    throw std::runtime_error("Can't translate the operation " + operation);
}

Tensor LayerTranslator::TranslateConvolution(const SourceNetwork::Layer& layer, const Ending& ending) {
    Tensor input = Translate(layer.inputs[0]);
    SourceNetwork::Weights weights = WithOutputChannelsFirst(source_.WeightsNamed(layer.inputs[1]));
    Tensor bias = BiasFor(layer, ending, weights.shape[0]);
    bool isMatrix = layer.operation == "_FusedMatMul";
    return writer_.Convolution(input, writer_.HalfConstant(weights.values, weights.shape), bias,
        isMatrix ? 1 : layer.Stride(), isMatrix ? Border::None : BorderOf(layer), ending.activation);
}

Tensor LayerTranslator::TranslateDepthwiseConvolution(
    const SourceNetwork::Layer& layer, const Ending& ending) {
    Tensor input = Translate(layer.inputs[0]);
    const SourceNetwork::Weights& weights = source_.WeightsNamed(layer.inputs[1]);
    int channels = weights.shape[2] * weights.shape[3];
    Tensor bias = BiasFor(layer, ending, channels);
    return writer_.DepthwiseConvolution(input,
        writer_.HalfConstant(weights.values, {1, weights.shape[0], weights.shape[1], channels}), bias,
        layer.Stride(), BorderOf(layer), ending.activation);
}

Tensor LayerTranslator::BiasFor(const SourceNetwork::Layer& layer, const Ending& ending, int channels) {
    if (ending.bias)
        return writer_.HalfConstant(ending.bias->values, {channels});
    if (layer.inputs.size() > 2)
        return writer_.HalfConstant(source_.WeightsNamed(layer.inputs[2]).values, {channels});
    return writer_.HalfConstant(std::vector<uint16_t>(channels), {channels});
}

Tensor LayerTranslator::TranslateConstant(const std::string& layerName) {
    const SourceNetwork::Weights& weights = source_.WeightsNamed(layerName);
    return writer_.HalfConstant(weights.values, weights.shape.empty() ? Shape {1} : weights.shape);
}

Tensor LayerTranslator::TranslateSum(const SourceNetwork::Layer& layer, const Ending& ending) {
    for (int constant : {0, 1}) {
        const std::string& other = layer.inputs[1 - constant];
        if (source_.LayerNamed(layer.inputs[constant]).operation != "Const")
            continue;
        if (IsConvolution(source_.LayerNamed(other)))
            return TranslateWith(other, {&source_.WeightsNamed(layer.inputs[constant]), ending.activation});
    }
    Tensor first = Translate(layer.inputs[0]);
    return writer_.Add(first, Translate(layer.inputs[1]), ending.activation);
}
