#pragma once

#include "engine/render/Color.h"
#include "engine/render/Picture.h"

struct EdgedPicture {
    PictureRef picture;
    float width; // together with the edge
};

// The project's picture of that name, so wide, with an even edge of that colour around it, like a sticker's.
// Kept like Picture's.
//
// The edge is painted once. Copies beneath the picture look the same, but cost nine times the pixels.
EdgedPicture WithEdge(std::string_view name, float width, float edge, const Color& color);
