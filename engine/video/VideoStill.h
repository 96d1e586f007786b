#pragma once

#include "engine/async/Task.h"
#include "engine/render/Image.h"

#include <string>

// What a video shows at a time, for a thumbnail. Fails with the reason.
Task<Image> VideoStill(std::string source, double seconds = 0);
