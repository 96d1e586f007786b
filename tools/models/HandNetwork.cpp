#include "HandNetwork.h"

#include "LayerTranslator.h"

namespace {

constexpr int pictureSize = 256;
constexpr int trainedSize = 224;
constexpr int landmarkValues = 3 * 21;
constexpr float landmarkScale = 255; // the application's landmarks run from 0 to 255 across the picture

} // namespace

void WriteHandNetwork(const SourceNetwork& source, const std::filesystem::path& path) {
    NetworkWriter writer;
    Tensor picture = writer.Input("picture", {1, pictureSize, pictureSize, 3});
    // The trained network wants values from 0 to 1.
    Tensor fitted =
        writer.Add(writer.Multiply(writer.ResizeBilinear(picture, trainedSize, trainedSize), 0.5f), 0.5f);

    LayerTranslator translator(source, writer, "input_1", fitted);
    Tensor landmarks =
        writer.Multiply(translator.Translate("Identity_dense/BiasAdd"), landmarkScale / trainedSize);
    Tensor presence = translator.Translate("Identity_1");
    writer.Save(path, {writer.Reshape(landmarks, {1, landmarkValues}), writer.Reshape(presence, {1, 1})},
        "Landmarks of a hand");
}
