#pragma once

#include "engine/render/Drawing.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/Sketch.h"
#include "games/party/core/Players.h"

namespace Bomblin {

// A sketch in the world, with its origin at the object.
class SketchRenderer : public Renderer {
public:
    Sketch sketch;
    float opacity = 1;

    void Draw(Drawing& drawing) override;
};

// On a child of its own, which can be turned or squashed while the parent's colliders stay as they are.
SketchRenderer& AddSketch(SceneObject& parent, Sketch sketch, int order = DrawOrder::things);

// A sketch of the whole picture: its origin is the top left corner.
SketchRenderer& AddScenery(SceneObject& parent, Sketch sketch, int order = DrawOrder::scenery);

// Where a place of the world lies in such a sketch.
constexpr float SceneryX(float x) { return (x + worldWidth / 2) * pixelsPerUnit; }
constexpr float SceneryY(float y) { return (worldHeight - y) * pixelsPerUnit; }

} // namespace Bomblin
