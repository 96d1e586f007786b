#include "engine/tiles/TileMap.h"

#include "engine/render/Drawing.h"

glm::ivec2 TileMap::CellAt(const glm::vec2& worldPoint) const {
    return glm::floor(glm::vec2(transform().ToLocal(glm::vec3(worldPoint, 0))) / cellSize);
}

glm::vec2 TileMap::CenterOf(glm::ivec2 cell) const {
    return transform().ToWorld(glm::vec3(AreaOf(cell, cell).center(), 0));
}

Rect TileMap::AreaOf(glm::ivec2 firstCell, glm::ivec2 lastCell) const {
    return {glm::vec2(firstCell) * cellSize, glm::vec2(lastCell + 1) * cellSize};
}

TileRef TileMap::TileAt(glm::ivec2 cell) const {
    const auto found = tiles_.find(cell);
    return found == tiles_.end() ? nullptr : found->second;
}

void TileMap::SetTile(glm::ivec2 cell, TileRef tile) {
    const std::size_t countBefore = tiles_.size();
    if (tile)
        tiles_[cell] = std::move(tile);
    else
        tiles_.erase(cell);
    if (tiles_.size() != countBefore)
        cellsChanged.Raise();
}

void TileMap::Fill(glm::ivec2 firstCell, glm::ivec2 count, const TileRef& tile) {
    for (int y = 0; y < count.y; ++y)
        for (int x = 0; x < count.x; ++x)
            SetTile(firstCell + glm::ivec2(x, y), tile);
}

void TileMap::SwapTile(const TileRef& old, const TileRef& replacement) {
    for (const auto& [cell, tile] : decltype(tiles_)(tiles_))
        if (tile == old)
            SetTile(cell, replacement);
}

namespace {

struct CellRange {
    glm::ivec2 first;
    glm::ivec2 last;
};

std::vector<CellRange> JoinEqualRuns(const std::vector<CellRange>& runs) {
    std::vector<CellRange> joined;
    for (const CellRange& run : runs) {
        const auto below = std::ranges::find_if(joined, [&](const CellRange& range) {
            return range.first.x == run.first.x && range.last == run.last - glm::ivec2(0, 1);
        });
        if (below != joined.end())
            below->last = run.last;
        else
            joined.push_back(run);
    }
    return joined;
}

} // namespace

std::vector<Rect> TileMap::MergedBoxes() const {
    std::vector<CellRange> runs;
    for (const auto& [cell, tile] : tiles_) {
        if (!runs.empty() && runs.back().last + glm::ivec2(1, 0) == cell)
            runs.back().last = cell;
        else
            runs.push_back({cell, cell});
    }
    std::vector<Rect> boxes;
    for (const CellRange& range : JoinEqualRuns(runs))
        boxes.push_back(AreaOf(range.first, range.last));
    return boxes;
}

TileNeighbours TileMap::NeighboursOf(glm::ivec2 cell) const {
    return {.left = tiles_.contains({cell.x - 1, cell.y}),
        .right = tiles_.contains({cell.x + 1, cell.y}),
        .above = tiles_.contains({cell.x, cell.y + 1}),
        .below = tiles_.contains({cell.x, cell.y - 1})};
}

void TileMap::Draw(Drawing& drawing) {
    const Drawing::Opacity ownOpacity(drawing, opacity);
    const glm::mat4& toWorld = transform().worldMatrix();
    const float reach = glm::length(cellSize * glm::vec2(transform().scale()));
    for (const auto& [cell, tile] : tiles_) {
        const Rect area = AreaOf(cell, cell);
        if (!drawing.IsInView(toWorld * glm::vec4(area.center(), 0, 1), reach))
            continue;
        if (tile->draw)
            tile->draw(drawing, toWorld, area, NeighboursOf(cell));
        else
            drawing.DrawPicture(toWorld, area, tile->picture, tile->color);
    }
}
