#pragma once

#include "engine/render/Texture.h"

#include <memory>
#include <string_view>

// A whole texture or a part of one, ready to be drawn. Cheap to copy; empty ones are allowed.
struct PictureRef {
    std::shared_ptr<Texture> texture;
    glm::vec2 topLeft {0}; // as shares of the texture
    glm::vec2 bottomRight {1};

    PictureRef() = default;
    PictureRef(std::shared_ptr<Texture> whole) : texture(std::move(whole)) {}

    glm::vec2 size() const; // in pixels
    explicit operator bool() const { return texture != nullptr; }
    bool operator==(const PictureRef&) const = default;
};

// The project's picture of that name: Picture("icons/hammer"). Loaded once, on a worker, and kept at least
// until the next scene. A missing one is reported, and a stand-in that everybody notices takes its place.
PictureRef Picture(std::string_view name);

// A white spot that fades towards its edge: a glow, when it is drawn with additive blending.
const PictureRef& GlowPicture();

// Those that nobody holds. Happens by itself after a scene has been loaded as the only one.
void FreeUnusedPictures();
