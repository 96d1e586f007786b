#pragma once

#include "engine/core/Rect.h"
#include "engine/render/Drawing.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/tiles/TileMap.h"
#include "games/jump/bunnyhop/levels/BunnyHopTheme.h"

#include <string>

namespace BunnyHop {

// The rule tiles. Characters stand on the upper edge of `cell`; neighbours in a row melt into one piece.
void DrawLedgeTile(const ThemeColors& colors, Drawing& drawing, const glm::mat4& transform, const Rect& cell,
    TileNeighbours neighbours);
void DrawBarTile(Drawing& drawing, const glm::mat4& transform, const Rect& cell, TileNeighbours neighbours);
void DrawBlockTile(Drawing& drawing, const glm::mat4& transform, const Rect& cell, TileNeighbours neighbours);

// The three loose planks of a fragile platform, below its object's origin.
class PlankRenderer : public Renderer {
public:
    std::string label = "Basic"; // the id of the theme that they are painted in
    float strain = 0;            // from 0 to 1: they rattle more and more
    float fall = 0;              // from 0 to 1, where they are gone

    void Draw(Drawing& drawing) override;
};

} // namespace BunnyHop
