#pragma once

#include "engine/render/Color.h"
#include "engine/render/Picture.h"

#include <optional>

enum class ShapeKind {
    Box, // with round corners
    Ellipse,
    Arc,  // a part of a ring, with round ends
    Star, // with straight edges; a polygon when inner is 0
};

enum class GradientDirection { Up, Right };

struct Shadow {
    glm::vec2 offset {0};
    float blur = 0;
    Color color {0, 0, 0, 0.4f};
};

// How a shape within a rectangle looks. Lengths are in the units of that rectangle.
struct ShapeLook {
    ShapeKind kind = ShapeKind::Box;
    Color color;

    std::optional<Color> secondColor; // a gradient from `color` to this
    GradientDirection gradient = GradientDirection::Up;
    PictureRef picture; // fills the shape, tinted by `color`

    float cornerRadius = 0; // of boxes and stars; a large one makes full rounds

    float thickness = 0; // Arc: of the ring
    float start = 0;     // Arc: share of the circle from the top, clockwise
    float length = 1;    // Arc: share of the circle

    int points = 5;     // Star
    float inner = 0.5f; // Star: radius of the notches as a share of the points'

    float outline = 0; // width; it lies outside of the rectangle
    Color outlineColor;
    float outlineGap = 0; // left free between the shape and its outline, filled with gapColor
    Color gapColor = transparent;

    std::optional<Shadow> shadow;
};
