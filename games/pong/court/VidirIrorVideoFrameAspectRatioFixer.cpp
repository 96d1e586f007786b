#include "games/pong/court/VidirIrorVideoFrameAspectRatioFixer.h"

#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Layout.h"

namespace VidirIror {

void VidirIrorVideoFrameAspectRatioFixer::OnFrame() {
    const glm::ivec2 screenSize = Screen::Current().size();
    if (screenSize == previousScreenSize_)
        return;
    previousScreenSize_ = screenSize;
    object().Find<AspectRatioFitter>()->aspectRatio = ComputeApectRatio();
}

// The picture of 16:9 is squeezed as much as the screen is narrower than that.
float VidirIrorVideoFrameAspectRatioFixer::ComputeApectRatio() const {
    constexpr float pictureRatio = 16.0f / 9;
    const glm::vec2 screenSize(Screen::Current().size());
    return pictureRatio * pictureRatio * screenSize.y / screenSize.x;
}

} // namespace VidirIror
