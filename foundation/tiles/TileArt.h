#pragma once

#include "engine/ui/Elements.h"

#include <functional>

// The drawings on the tiles of the home screen. Each is laid out on a tile of 558 x 378 whose lower left
// belongs to the title: one big figure right and above, and a smaller thing beside it.
namespace TileArt {

constexpr glm::vec2 size {558, 378};

using Draw = std::function<void(ElementParent art)>;

// A target that is hit, with rays around it.
void HitTarget(ElementParent art, glm::vec2 center);

// Painted on the floor of a sports hall. Each floor has its own, known by its colour.
void FloorLines(ElementParent floor, const Color& floorColor);

// --- What the games draw with. Points are counted from the upper left corner to the right and down.

// A figure of the icon set with its middle there, turned clockwise by some degrees.
UIImage& AddFigure(ElementParent art, const std::string& name, glm::vec2 center, float width, float turn = 0);

// The same with an ink edge.
UIImage& AddSticker(
    ElementParent art, const std::string& name, glm::vec2 center, float width, float turn = 0);
ShapeImage& AddShape(
    ElementParent art, glm::vec2 center, glm::vec2 size, const Color& color, const ShapeLook& look);
void AddDisc(ElementParent art, glm::vec2 center, float radius, const Color& color);

// The radius is that of the middle of its line. A length of 1 goes all the way round.
void AddRing(
    ElementParent art, glm::vec2 center, float radius, float width, const Color& color, float length = 1);
void AddStroke(ElementParent art, glm::vec2 from, glm::vec2 to, float width, const Color& color);

} // namespace TileArt
