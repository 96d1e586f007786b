/*
 * Places the tooltip and narrows it where the room to its left is short; a press of the left
 * button puts it away.
 */
#include "foundation/ui/widgets/Tooltip.h"

#include "engine/input/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/scenetools/ScreenOrientationUtil.h"
#include "foundation/settings/PlayerPrefsStore.h"

void Tooltip::ShowTooltipAtPosition(glm::vec2 position) {
    tooltipAnchorPoint->SetAnchoredPosition(position);
    const bool isLandscape = ScreenOrientationUtil::orientation() != ScreenOrientation::Portrait;
    const glm::vec2 safeCorner = Screen::Current().safeArea().min;
    const float room = position.x - (isLandscape ? safeCorner.y : safeCorner.x) - float(tooltipMinMargin);
    // With 240 left of a default 260 the width becomes 240; with 340 it stays as it is. The height
    // is kept.
    if (room < float(tooltipDefaultWidth))
        tooltipRectangle->SetSizeDelta({room, tooltipRectangle->sizeDelta().y});
}

void Tooltip::OnTapBackground() {
    object().SetActive(false);
    PlayerPrefsStore::hasShownSaveVideoTooltip.Set(true);
}

void Tooltip::OnFrame() {
    // The position is not asked for, so a press on the tooltip itself counts too.
    if (WentDown(PointerButton::Left))
        OnTapBackground();
}
