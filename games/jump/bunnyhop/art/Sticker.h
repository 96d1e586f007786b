#pragma once

#include "engine/render/Drawing.h"
#include "engine/render/Picture.h"
#include "engine/render/Renderer.h"
#include "games/jump/bunnyhop/BunnyHop.h"

namespace BunnyHop {

// A figure with an ink edge, centred on its object.
class Sticker : public Renderer {
public:
    PictureRef picture;
    float size = 0.2f;

    void Draw(Drawing& drawing) override;
};

} // namespace BunnyHop
