#pragma once

#include "engine/render/components/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "foundation/scenetools/StaticRotationRectifier.h"

namespace JumpRope {

// A ring on the grass around the animal that a player has picked, with "1P" or "2P" before it.
class SelectionRing : public StaticRotationRectifier {
public:
    enum class Player { Player1, Player2 };
    enum class Position { Left, Middle, Right }; // two who pick the same animal share its place

    static Template<SelectionRing> StandardTemplate();

    // Set by the template
    Ref<Label> playerLabel;
    Ref<ShapeRenderer> colorRing;
    Ref<SceneObject> canvasPositioner;
    float sideStep = 0.5f;

    void SetPlayer(Player player);
    void SetPosition(Position position);
};

} // namespace JumpRope
