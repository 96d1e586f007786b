/*
 * Measures a box within a container and plays the filling of its indicator when a player passes.
 */
#include "gameframework/ingame/setup/GameSetupBox.h"

#include "engine/core/Log.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UIRectangle.h"

Rect GameSetupBox::PlaceIn(const UIRectangle& container) const {
    const Ref<UIRectangle> place = object().Find<UIRectangle>();
    if (!place) {
        Log(LogLevel::Error, "A GameSetupBox has no UIRectangle");
        return {};
    }
    const Rect area = container.localArea();
    const auto corners = place->worldCorners();
    const glm::vec2 topLeft(container.transform().ToLocal(corners[1]));
    const glm::vec2 bottomRight(container.transform().ToLocal(corners[3]));
    // The container's own coordinates have y up, so y is turned over: in an area from (-640, -360)
    // to (640, 360), a corner at (-200, 250) becomes (440, 110).
    return {{topLeft.x - area.min.x, area.max.y - topLeft.y},
        {bottomRight.x - area.min.x, area.max.y - bottomRight.y}};
}

void GameSetupBox::ShowPassAnimation() {
    if (!successIndicator)
        return;
    successIndicator->fillAmount = 0;
    Animate(PropertyOf(*successIndicator, &Graphic::fillAmount), 1,
        {.seconds = animDuration, .easing = Easing::Linear});
}
