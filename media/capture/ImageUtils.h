#pragma once

#include "engine/async/Task.h"
#include "engine/render/Image.h"

#include <filesystem>

namespace ImageUtils {

// Encodes and writes it on a worker, in place of an older file. It goes on even if nobody waits for it.
Task<void> SaveAsync(Image image, std::filesystem::path path);

} // namespace ImageUtils
