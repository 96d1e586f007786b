#pragma once

#include "engine/async/Task.h"

#include <filesystem>

namespace AssetImageGenerator {

// Saves what a video shows in the beginning, 240 pixels wide or high.
Task<void> GenerateAsync(std::filesystem::path videoPath, std::filesystem::path filePath);

} // namespace AssetImageGenerator
