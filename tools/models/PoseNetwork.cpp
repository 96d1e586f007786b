#include "PoseNetwork.h"

#include "LayerTranslator.h"
#include "PoseDrawing.h"

namespace {

constexpr int sizeStep = 32; // the trained network halves its picture five times and doubles it again
constexpr int pixelsPerTrainedCell = 4;
constexpr int pixelsPerMapCell = 8;

int MissingToStep(int size) { return (sizeStep - size % sizeStep) % sizeStep; }

Tensor FitPicture(NetworkWriter& writer, Tensor picture, double enlargement) {
    if (enlargement != 1)
        picture = writer.ResizeBilinear(picture, static_cast<int>(picture.shape[1] * enlargement),
            static_cast<int>(picture.shape[2] * enlargement));
    int rows = MissingToStep(picture.shape[1]), columns = MissingToStep(picture.shape[2]);
    if (rows == 0 && columns == 0)
        return picture;
    constexpr float black = -1;
    return writer.PadBelowAndRight(picture, rows, columns, black);
}

// A cell's value stands at its centre, while positions count from the picture's corner.
Tensor ToMapCells(NetworkWriter& writer, const Tensor& positions, double enlargement) {
    float scale = static_cast<float>(pixelsPerTrainedCell / (pixelsPerMapCell * enlargement));
    return writer.Add(writer.Multiply(positions, scale), -0.5f);
}

} // namespace

void WritePoseNetwork(
    const SourceNetwork& source, const PoseNetworkOptions& options, const std::filesystem::path& path) {
    NetworkWriter writer;
    Tensor picture = writer.Input("picture", {1, options.height, options.width, 3});

    const std::string prefix = "StatefulPartitionedCall/";
    LayerTranslator translator(
        source, writer, prefix + "sub_1", FitPicture(writer, picture, options.enlargement));
    PoseHeads heads;
    heads.center = translator.Translate(prefix + "center_0/conv2d_4/BiasAdd");
    heads.nodeHeat = translator.Translate(prefix + "kpt_heatmap_0/conv2d_7/BiasAdd");
    heads.nodeReach = translator.Translate(prefix + "kpt_regress_0/conv2d_8/BiasAdd");
    heads.nodeOffset = translator.Translate(prefix + "kpt_offset_0/conv2d_9/BiasAdd");

    People people = FindPeople(writer, heads, options.people);
    people.x = ToMapCells(writer, people.x, options.enlargement);
    people.y = ToMapCells(writer, people.y, options.enlargement);
    PoseMaps maps =
        DrawPoses(writer, people, options.height / pixelsPerMapCell, options.width / pixelsPerMapCell);
    writer.Save(path, {maps.nodeHeat, maps.affinityFields}, "Body nodes and limbs of several people");
}
