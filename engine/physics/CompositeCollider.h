#pragma once // not used by the application yet

#include "engine/physics/Collider.h"

// Many forms that count as one collider, such as the tiles of a level.
class CompositeCollider : public Collider {
public:
    void SetOutlines(std::vector<Outline> outlines) {
        outlines_ = std::move(outlines);
        NoteNewForm();
    }

protected:
    std::vector<Outline> outlines() const override { return outlines_; }

private:
    std::vector<Outline> outlines_;
};
