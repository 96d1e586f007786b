#pragma once

#include "engine/async/Task.h"

#include <filesystem>
#include <string>
#include <vector>

// Which pictures make up a collage, and how they are put together.

enum class CompositionStrategy {
    PhotoStripsLayout, // portrait, up to nine pictures
    WideGridLayout,    // landscape, up to nine
    Square2X1,         // two
};

enum class CollageComponentType { SessionThumbnail, CopycatPose };

struct CollageComponent {
    CollageComponentType type = CollageComponentType::SessionThumbnail;
    std::string path;      // a session's local id, or the file of a pose
    int saliencyScore = 0; // the higher, the better a picture
};

struct ThumbnailCollageDefinition {
    CompositionStrategy compositionStrategy = CompositionStrategy::Square2X1;
    std::vector<CollageComponent> components;

    // In the same order, without those that can't be had.
    Task<std::vector<std::filesystem::path>> GetLocalImagePathsFromComponents() const;
};
