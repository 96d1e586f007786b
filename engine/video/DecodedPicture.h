#pragma once

#include "engine/render/Image.h"
#include "engine/render/YuvPicture.h"

#include <optional>

struct AVFrame;

// The picture that a decoder left in a frame, which goes on owning it. None if the renderer doesn't know its
// layout: then it must be converted.
std::optional<YuvPicture> ViewOf(const AVFrame& frame);

// A copy in plain colours, of any layout.
Image ImageOf(const AVFrame& frame);
