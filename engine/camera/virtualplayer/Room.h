#pragma once

#include "engine/camera/virtualplayer/CameraView.h"
#include "engine/render/Image.h"

namespace virtualplayer {

// An empty living room for players to stand in.
Image PaintRoom(const CameraView& view, glm::ivec2 size);

} // namespace virtualplayer
