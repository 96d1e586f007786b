#pragma once

#include "engine/async/Event.h"
#include "engine/core/Rect.h"
#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/render/Renderer.h"

#include <functional>
#include <map>
#include <memory>

// Which of the cells around a tile hold one, too.
struct TileNeighbours {
    bool left = false;
    bool right = false;
    bool above = false;
    bool below = false;
};

// What may stand in a cell. Tiles are told apart by their identity.
struct Tile {
    PictureRef picture; // none is a plain square
    Color color;

    // In place of these, for a rule tile: grass where nothing lies above, round ends.
    std::function<void(Drawing&, const glm::mat4& transform, const Rect& area, TileNeighbours)> draw;
};

using TileRef = std::shared_ptr<const Tile>;

// A grid of tiles without bounds. Cell (0, 0) has its lower left corner at the object's origin; y is up.
// A TileMapCollider on the same object makes them solid.
class TileMap : public Renderer {
public:
    glm::vec2 cellSize {1}; // set before the first tile
    float opacity = 1;

    glm::ivec2 CellAt(const glm::vec2& worldPoint) const;
    glm::vec2 CenterOf(glm::ivec2 cell) const; // in the world

    TileRef TileAt(glm::ivec2 cell) const; // none in an empty cell
    void SetTile(glm::ivec2 cell, TileRef tile);
    void Fill(glm::ivec2 firstCell, glm::ivec2 count, const TileRef& tile);
    void ClearTile(glm::ivec2 cell) { SetTile(cell, nullptr); }
    void SwapTile(const TileRef& old, const TileRef& replacement); // in all cells
    std::size_t tileCount() const { return tiles_.size(); }

    // Few boxes that cover all tiles, in the object's coordinates: each run of a row is one, and equal runs
    // above each other are joined. Nothing that slides along them catches on a seam.
    std::vector<Rect> MergedBoxes() const;
    Event<> cellsChanged; // one was filled or emptied

    void Draw(Drawing& drawing) override;

private:
    struct RowByRow {
        bool operator()(glm::ivec2 one, glm::ivec2 other) const {
            return std::pair(one.y, one.x) < std::pair(other.y, other.x);
        }
    };

    Rect AreaOf(glm::ivec2 firstCell, glm::ivec2 lastCell) const;
    TileNeighbours NeighboursOf(glm::ivec2 cell) const;

    std::map<glm::ivec2, TileRef, RowByRow> tiles_;
};
