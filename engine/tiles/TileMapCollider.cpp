#include "engine/tiles/TileMapCollider.h"

#include "engine/tiles/TileMap.h"

void TileMapCollider::OnCreated() {
    object().Find<TileMap>()->cellsChanged.Subscribe(*this, [this] { NoteNewForm(); });
}

std::vector<Outline> TileMapCollider::outlines() const {
    std::vector<Outline> boxes;
    for (const Rect& box : object().Find<TileMap>()->MergedBoxes())
        boxes.push_back(Outline::Box(box));
    return boxes;
}
