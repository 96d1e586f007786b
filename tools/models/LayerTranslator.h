#pragma once

#include "NetworkWriter.h"
#include "SourceNetwork.h"

// Copies the layers of a trained network that lead to a wanted output into a new network.
class LayerTranslator {
public:
    // The new network's tensor `input` takes the place of the source's layer `inputLayer`.
    LayerTranslator(const SourceNetwork& source, NetworkWriter& writer, const std::string& inputLayer,
        const Tensor& input);

    Tensor Translate(const std::string& layerName);

private:
    using Activation = networkfile::Activation;

    // What follows a layer in the source and becomes part of it here.
    struct Ending {
        const SourceNetwork::Weights* bias = nullptr;
        Activation activation = Activation::NONE;
    };

    Tensor TranslateWith(const std::string& layerName, Ending ending);
    Tensor TranslateConvolution(const SourceNetwork::Layer& layer, const Ending& ending);
    Tensor TranslateDepthwiseConvolution(const SourceNetwork::Layer& layer, const Ending& ending);
    Tensor TranslateConstant(const std::string& layerName);
    Tensor TranslateSum(const SourceNetwork::Layer& layer, const Ending& ending);
    Tensor BiasFor(const SourceNetwork::Layer& layer, const Ending& ending, int channels);

    const SourceNetwork& source_;
    NetworkWriter& writer_;
    std::unordered_map<std::string, Tensor> translated_;
};
