#pragma once

#include "engine/physics/Collider.h"

class BoxCollider : public Collider {
public:
    const glm::vec2& size() const { return size_; }
    void SetSize(const glm::vec2& size) {
        size_ = size;
        NoteNewForm();
    }

protected:
    std::vector<Outline> outlines() const override {
        return {Outline::Box(Rect::FromCenter(glm::vec2(0), size_))};
    }

private:
    glm::vec2 size_ {1};
};
