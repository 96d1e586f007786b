#include "SourceNetwork.h"

#include <algorithm>
#include <cstring>
#include <fstream>
#include <stdexcept>

using nlohmann::json;

namespace {

std::string ReadFile(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file)
        throw std::runtime_error("Can't read " + path.string());
    return {std::istreambuf_iterator<char>(file), {}};
}

// Texts in the graph are written in base 64.
constexpr const char* sameText = "U0FNRQ==";
constexpr const char* reluText = "UmVsdQ==";
constexpr const char* relu6Text = "UmVsdTY=";

bool HasFused(const json& attributes, const char* text) {
    if (!attributes.contains("fused_ops"))
        return false;
    const json& fused = attributes["fused_ops"]["list"]["s"];
    return std::find(fused.begin(), fused.end(), text) != fused.end();
}

size_t BytesPerElement(const json& entry) {
    std::string type = entry.contains("quantization") ? entry["quantization"]["dtype"] : entry["dtype"];
    if (type == "float16")
        return 2;
    if (type == "float32" || type == "int32")
        return 4;
    throw std::runtime_error("Unknown type of weights: " + type);
}

} // namespace

int SourceNetwork::Layer::Stride() const {
    return std::stoi(attributes.at("strides").at("list").at("i").at(1).get<std::string>());
}

bool SourceNetwork::Layer::KeepsSize() const { return attributes.at("padding").at("s") == sameText; }

bool SourceNetwork::Layer::EndsWithRelu() const { return HasFused(attributes, reluText); }
bool SourceNetwork::Layer::EndsWithRelu6() const { return HasFused(attributes, relu6Text); }

SourceNetwork::SourceNetwork(const std::filesystem::path& graphFile) {
    json model = json::parse(ReadFile(graphFile));
    for (json& node : model["modelTopology"]["node"]) {
        Layer& layer = layers_[node["name"]];
        layer.operation = node["op"];
        if (node.contains("input"))
            layer.inputs = node["input"].get<std::vector<std::string>>();
        if (node.contains("attr"))
            layer.attributes = std::move(node["attr"]);
    }
    ReadWeights(model["weightsManifest"], graphFile.parent_path());
}

void SourceNetwork::ReadWeights(const json& manifest, const std::filesystem::path& folder) {
    for (const json& group : manifest) {
        std::string bytes;
        for (const json& part : group["paths"])
            bytes += ReadFile(folder / part.get<std::string>());
        size_t position = 0;
        for (const json& entry : group["weights"]) {
            Weights read {entry["shape"], {}};
            size_t count = 1;
            for (int size : read.shape)
                count *= size;
            size_t byteCount = count * BytesPerElement(entry);
            if (position + byteCount > bytes.size())
                throw std::runtime_error("The weights end too early.");
            if (BytesPerElement(entry) == 2) {
                read.values.resize(count);
                std::memcpy(read.values.data(), bytes.data() + position, byteCount);
                weights_[entry["name"]] = std::move(read);
            }
            position += byteCount;
        }
    }
}

const SourceNetwork::Layer& SourceNetwork::LayerNamed(const std::string& name) const {
    auto found = layers_.find(name);
    if (found == layers_.end())
        throw std::runtime_error("The network has no layer " + name);
    return found->second;
}

const SourceNetwork::Weights& SourceNetwork::WeightsNamed(const std::string& name) const {
    auto found = weights_.find(name);
    if (found == weights_.end())
        throw std::runtime_error("The network has no weights " + name);
    return found->second;
}
