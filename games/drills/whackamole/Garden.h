#pragma once

#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Look.h"

class ShapeRenderer;
class SpriteRenderer;

// What the game is drawn with, over the camera's picture. Lengths are in pixels of a picture 1080 high.
namespace WhackAMole {

// From behind to the front
namespace Order {
constexpr int theme = -8;
constexpr int costumes = -6;
constexpr int lawn = -4;
constexpr int holes = -2;
constexpr int moles = -1;
constexpr int hills = 0;
constexpr int effects = 2;
constexpr int hands = 3;
} // namespace Order

// A molehill: an oval, and clods before it, each with its place and radius.
constexpr Color earthColor = Color::Hex(0x8A5636);
constexpr Color clodColor = Color::Hex(0xA86B42);
constexpr glm::vec2 holeRadii(160, 50);
constexpr glm::vec2 clodShape(1.15f, 0.72f);
constexpr glm::vec3 clods[] = {{-128, -26, 40}, {128, -26, 40}, {-70, -44, 44}, {70, -44, 44}, {0, -52, 46}};

constexpr float InWorld(float pixels) { return pixels / Look::pixelsPerUnit; }

ShapeRenderer& AddOval(SceneObject& parent, glm::vec2 center, glm::vec2 radii, const Color& color,
    int order); // with an ink edge
SpriteRenderer& AddFigure(
    SceneObject& parent, const std::string& name, glm::vec2 center, float size, int order);

void AddLawn(SceneObject& game);
SceneObject& AddBuildingSite(SceneObject& game); // in place of the room; inactive

} // namespace WhackAMole
