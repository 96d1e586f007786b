#pragma once

#include "engine/physics/Collider.h"

// Makes the tiles of the TileMap on its object solid, and follows their changes.
class TileMapCollider : public Collider {
protected:
    void OnCreated() override;
    std::vector<Outline> outlines() const override;
};
