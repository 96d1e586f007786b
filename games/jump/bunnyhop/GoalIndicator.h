#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UIRectangle.h"

namespace BunnyHop {

// Shows how far the player has climbed on the way to the goal.
class GoalIndicator : public Component {
public:
    // Set by the scene
    Ref<UIRectangle> playerIndicator;
    Ref<Graphic> bar;                   // filled up to the marker; may be missing
    float indicatorInitialPosition = 0; // heights of the marker
    float indicatorTopPosition = 1;
    float indicatorBottomPosition = 0;

    Ref<SceneObject> goal;
    Ref<SceneObject> player;
    float progress = 0; // 0 where the player was at the last reset, 1 at the goal; it may leave that range

    void Reset();

protected:
    void OnFrame() override;

private:
    void PlaceMarker(float height);

    float playerInitialHeight_ = 0;
};

} // namespace BunnyHop
