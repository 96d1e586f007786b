#pragma once

#include "SourceNetwork.h"

struct PoseNetworkOptions {
    int width, height;  // of the input picture
    int people;         // how many can be found at once
    double enlargement; // of the picture before the trained network sees it
};

void WritePoseNetwork(
    const SourceNetwork& source, const PoseNetworkOptions& options, const std::filesystem::path& path);
