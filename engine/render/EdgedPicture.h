#pragma once

#include "engine/render/Color.h"
#include "engine/render/Picture.h"

// The project's picture of that name with an even edge of that colour around it, like a sticker's. The edge's
// width is a share of the picture's own, and at each side the result is larger by it. Kept like Picture's.
//
// The edge is painted once. Copies beneath the picture look the same, but cost nine times the pixels.
PictureRef EdgedPicture(std::string_view name, float edge, const Color& color);
