#include "engine/nn/Network.h"

#include "engine/core/ProcessValue.h"
#include "engine/nn/TensorFlowNetwork.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

static ProcessValue<NetworkMaker> replacedMaker;

std::size_t TensorDescription::elementCount() const {
    std::size_t count = 1;
    for (int size : shape)
        count *= std::size_t(size);
    return count;
}

static std::string_view TypeName(TensorType type) {
    switch (type) {
    case TensorType::Float32:
        return "float32";
    case TensorType::Float16:
        return "float16";
    case TensorType::Int8:
        return "int8";
    case TensorType::UInt8:
        return "uint8";
    case TensorType::Int32:
        return "int32";
    case TensorType::Int64:
        return "int64";
    case TensorType::Other:
        break;
    }
    return "other";
}

std::string ToString(const TensorDescription& tensor) {
    return fmt::format("{} {} \"{}\"", tensor.shape, TypeName(tensor.type), tensor.name);
}

std::unique_ptr<Network> MakeNetwork(std::vector<std::uint8_t> model, const NetworkOptions& options) {
    if (*replacedMaker)
        return (*replacedMaker)(std::move(model), options);
    return std::make_unique<TensorFlowNetwork>(std::move(model), options);
}

void ReplaceNetworkMaker(NetworkMaker maker) { *replacedMaker = std::move(maker); }
