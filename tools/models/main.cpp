#include "BallNetwork.h"
#include "HandNetwork.h"
#include "PoseNetwork.h"

#include <cstdio>
#include <exception>
#include <string>

namespace {

// The application knows three pose models, the most exact first, and falls back to a later
// one on slow machines. They share the weights and differ in the size of the picture that these see.
struct PoseModel {
    const char* name;
    // Of pictures with a shorter side of 144 pixels. The trained network likes bodies of 60
    // to 300 pixels, and in upright pictures they come out larger.
    double enlargement, uprightEnlargement;
};

constexpr PoseModel poseModels[] = {
    {"mnv1_fuse3_256p", 1.5, 1.25}, {"mnv1_a50_fuse3_256p", 1, 1}, {"mnv1_a50_fuse5_256p", 0.75, 0.75}};
constexpr int people = 6;

void WritePoseModels(const std::filesystem::path& trained, const std::filesystem::path& output) {
    SourceNetwork source(trained / "movenet-multipose.json");
    for (const PoseModel& model : poseModels) {
        for (auto [baseWidth, baseHeight] : {std::pair(256, 144), {144, 256}, {192, 144}}) {
            double enlargement = baseWidth < baseHeight ? model.uprightEnlargement : model.enlargement;
            for (int detail : {1, 2}) {
                int width = baseWidth * detail, height = baseHeight * detail;
                std::string file = std::string(model.name) + "_w" + std::to_string(width) + "xh"
                    + std::to_string(height) + ".tflite";
                WritePoseNetwork(source, {width, height, people, enlargement / detail}, output / file);
            }
        }
    }
}

} // namespace

int main(int count, char** arguments) {
    if (count != 4) {
        std::fprintf(stderr, "usage: modelmaker FOLDER_OF_TRAINED_NETWORKS BALL_WEIGHTS OUTPUT_FOLDER\n");
        return 2;
    }
    const std::filesystem::path trained = arguments[1], output = arguments[3];
    try {
        std::filesystem::create_directories(output);
        WritePoseModels(trained, output);
        WriteHandNetwork(SourceNetwork(trained / "handlandmark-full.json"), output / "hand_landmark.tflite");
        WriteBallNetwork(arguments[2], output / "ball_detector.tflite");
    } catch (const std::exception& error) {
        std::fprintf(stderr, "modelmaker: %s\n", error.what());
        return 1;
    }
}
