#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

enum class TensorType { Float32, Float16, Int8, UInt8, Int32, Int64, Other };

struct TensorDescription {
    std::string name;
    TensorType type = TensorType::Float32;
    std::vector<int> shape; // batch, rows, columns, channels

    std::size_t elementCount() const;
};

// `[1, 144, 256, 3] float32 "image"`, for logs.
std::string ToString(const TensorDescription&);

enum class NetworkProcessor {
    Graphics,    // these two fall back to the cores
    Accelerator, // where a machine has none that the runtime knows
    Cores,
};

struct NetworkOptions {
    NetworkProcessor processor = NetworkProcessor::Cores;
    // More than two wait for each other in a spin as soon as the machine has anything else to do.
    int threads = 2;
};

// A neural network that was trained elsewhere, its tensors allocated, ready to run. Any thread may use it,
// one at a time. Whatever fails, the making too, throws std::runtime_error.
class Network {
public:
    virtual ~Network() = default;

    virtual const std::vector<TensorDescription>& inputs() const = 0;
    virtual const std::vector<TensorDescription>& outputs() const = 0;

    // As many values as the tensor has elements.
    virtual void SetInput(std::size_t index, std::span<const float> values) = 0;
    virtual void Run() = 0;
    virtual void ReadOutput(std::size_t index, std::span<float> values) const = 0;
};

using NetworkMaker =
    std::function<std::unique_ptr<Network>(std::vector<std::uint8_t> model, const NetworkOptions&)>;

// From the bytes of a .tflite file.
std::unique_ptr<Network> MakeNetwork(std::vector<std::uint8_t> model, const NetworkOptions& = {});

// Tests hand out networks with ready-made outputs. Lasts as long as the World.
void ReplaceNetworkMaker(NetworkMaker maker);
