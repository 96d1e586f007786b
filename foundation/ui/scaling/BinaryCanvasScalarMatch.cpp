/*
 * Decides once, at the start: 1024 / 768 = 1.33 gets minMatch, while exactly 16 : 9 already gets
 * maxMatch.
 */
#include "foundation/ui/scaling/BinaryCanvasScalarMatch.h"

#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasScaler.h"

void BinaryCanvasScalarMatch::OnStart() {
    const glm::vec2 size = Screen::Current().size();
    object().Find<CanvasScaler>()->matchWidthOrHeight = size.x / size.y < ratio ? minMatch : maxMatch;
}
