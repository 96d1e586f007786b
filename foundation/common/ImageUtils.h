#pragma once

#include "engine/async/Task.h"

#include <filesystem>
#include <memory>

class Image;
class Texture;

namespace ImageUtils {

enum class OutputType { jpeg };

// Of the same shape, and no larger than that in either direction: for pictures from outside.
Image ShrunkTo(Image image, int longestSide);

// The file is there, whole, when the task ends; one of that name is replaced.
Task<void> SaveAsync(Image image, std::filesystem::path filePath); // as JPEG
Task<void> SaveTextureAsync(
    std::shared_ptr<Texture> texture, OutputType outputType, std::filesystem::path filePath);

} // namespace ImageUtils
