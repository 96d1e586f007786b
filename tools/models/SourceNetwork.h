#pragma once

#include <cstdint>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>
#include <unordered_map>
#include <vector>

// A trained network as the package holds it: a graph of named layers (TensorFlow.js
// format) and a file of weights in 16-bit floats.
class SourceNetwork {
public:
    struct Layer {
        std::string operation;
        std::vector<std::string> inputs;
        nlohmann::json attributes;

        int Stride() const;
        bool KeepsSize() const; // padded so that only the stride shrinks the output
        bool EndsWithRelu() const;
        bool EndsWithRelu6() const;
    };

    struct Weights {
        std::vector<int> shape;
        std::vector<uint16_t> values;
    };

    explicit SourceNetwork(const std::filesystem::path& graphFile);

    const Layer& LayerNamed(const std::string& name) const;
    const Weights& WeightsNamed(const std::string& name) const;

private:
    void ReadWeights(const nlohmann::json& manifest, const std::filesystem::path& folder);

    std::unordered_map<std::string, Layer> layers_;
    std::unordered_map<std::string, Weights> weights_;
};
