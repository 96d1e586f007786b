#pragma once

#include <glm/glm.hpp>

class UIRectangle;

// Where an element goes in its parent, in one short expression. Offsets count inward from the named edge
// or corner; on an axis without an edge they count to the right and up. A size of 0 is the element's own.
//
//     AddButton(screen, {.label = "Play", .place = BottomRight({96, 54})});
struct Place {
    glm::vec2 anchorMin {0.5f};
    glm::vec2 anchorMax {0.5f};
    glm::vec2 pivot {0.5f};
    glm::vec2 position {0}; // anchored position
    glm::vec2 size {0};     // on a stretched axis: what is added to the parent's

    void ApplyTo(UIRectangle& rectangle) const;
};

Place TopLeft(glm::vec2 offset = {}, glm::vec2 size = {});
Place TopCenter(glm::vec2 offset = {}, glm::vec2 size = {});
Place TopRight(glm::vec2 offset = {}, glm::vec2 size = {});
Place MiddleLeft(glm::vec2 offset = {}, glm::vec2 size = {});
Place Center(glm::vec2 offset = {}, glm::vec2 size = {});
Place MiddleRight(glm::vec2 offset = {}, glm::vec2 size = {});
Place BottomLeft(glm::vec2 offset = {}, glm::vec2 size = {});
Place BottomCenter(glm::vec2 offset = {}, glm::vec2 size = {});
Place BottomRight(glm::vec2 offset = {}, glm::vec2 size = {});

// All of the parent but for a margin, or a strip along one of its edges.
Place Stretched(float margin = 0);
Place Stretched(float left, float top, float right, float bottom);
Place TopStrip(float height, float offset = 0, float sideMargin = 0);
Place BottomStrip(float height, float offset = 0, float sideMargin = 0);
Place LeftStrip(float width, float offset = 0, float endMargin = 0);
Place RightStrip(float width, float offset = 0, float endMargin = 0);
