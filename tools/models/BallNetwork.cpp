#include "BallNetwork.h"

#include "NetworkWriter.h"

#include <fstream>
#include <stdexcept>

namespace {

using networkfile::Activation;

constexpr int pictureSize = 128;

// The application reads boxes relative to two anchors per cell, on two grids. The first
// anchor of the first grid says everything here; the rest stays at score 0.
constexpr int anchorsPerCell = 2;
constexpr int classCount = 2; // a free ball and a ball in the hand, which the application treats alike

// The application keeps boxes from a score of 0.1 on; this moves the trained score of 0.5 there.
constexpr float scoreShift = -2.2f;

// Builds layers with trained weights, which lie in their file in the same order.
class LayerBuilder {
public:
    LayerBuilder(NetworkWriter& writer, const std::filesystem::path& weights)
        : writer_(writer), file_(weights, std::ios::binary) {}

    Tensor Convolution(const Tensor& input, int outputs, int window = 3, int stride = 1,
        Activation activation = Activation::RELU) {
        Tensor weights = Next({outputs, window, window, input.shape[3]});
        return writer_.Convolution(input, weights, Next({outputs}), stride, Border::Same, activation);
    }

private:
    Tensor Next(const Shape& shape) {
        std::vector<uint16_t> values(ElementCount(shape));
        if (!file_.read(reinterpret_cast<char*>(values.data()),
                static_cast<std::streamsize>(values.size() * sizeof(uint16_t))))
            throw std::runtime_error("Can't read the ball network's weights.");
        return writer_.HalfConstant(values, shape);
    }

    NetworkWriter& writer_;
    std::ifstream file_;
};

Tensor AddEnlarged(NetworkWriter& writer, const Tensor& large, const Tensor& small) {
    return writer.Add(large, writer.ResizeBilinear(small, large.shape[1], large.shape[2]), Activation::RELU);
}

Tensor Zeros(NetworkWriter& writer, const Shape& shape) {
    return writer.Constant(std::vector<float>(ElementCount(shape)), shape);
}

} // namespace

void WriteBallNetwork(const std::filesystem::path& weights, const std::filesystem::path& path) {
    NetworkWriter writer;
    LayerBuilder layers(writer, weights);
    Tensor half = layers.Convolution(writer.Input("picture", {1, pictureSize, pictureSize, 3}), 16, 3, 2);
    half = layers.Convolution(half, 16);
    Tensor quarter = layers.Convolution(half, 32, 3, 2);
    quarter = layers.Convolution(quarter, 32);
    Tensor eighth = layers.Convolution(quarter, 48, 3, 2);
    for (int i = 0; i < 2; ++i)
        eighth = layers.Convolution(eighth, 48);
    Tensor sixteenth = layers.Convolution(eighth, 64, 3, 2);
    for (int i = 0; i < 2; ++i)
        sixteenth = layers.Convolution(sixteenth, 64);

    // What the small pictures tell goes back into the larger ones.
    eighth = AddEnlarged(writer, eighth, layers.Convolution(sixteenth, 48, 1, 1, Activation::NONE));
    eighth = layers.Convolution(eighth, 48);
    quarter = AddEnlarged(writer, quarter, layers.Convolution(eighth, 32, 1, 1, Activation::NONE));
    for (int i = 0; i < 2; ++i)
        quarter = layers.Convolution(quarter, 32);
    Tensor scores =
        writer.Logistic(writer.Add(layers.Convolution(quarter, 1, 1, 1, Activation::NONE), scoreShift));
    Tensor boxes = layers.Convolution(quarter, 4, 1, 1, Activation::NONE);

    int rows = quarter.shape[1], columns = quarter.shape[2] * anchorsPerCell;
    auto withSecondAnchor = [&](const Tensor& first, const Tensor& second) {
        return writer.Reshape(writer.Concatenate({first, second}, 3), {1, rows, columns, first.shape[3]});
    };
    writer.Save(path,
        {
            withSecondAnchor(boxes, boxes),
            Zeros(writer, {1, 1, anchorsPerCell, 4}),
            Zeros(writer, {1, rows, columns, classCount}),
            Zeros(writer, {1, 1, anchorsPerCell, classCount}),
            withSecondAnchor(scores, Zeros(writer, scores.shape)),
            Zeros(writer, {1, 1, anchorsPerCell, 1}),
        },
        "Boxes of balls");
}
