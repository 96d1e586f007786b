/*
 * Draws the current video picture as a framed panel at its object's place and keeps nothing
 * between draws. Without a picture, or with an inactive detection object, it draws nothing.
 */
#include "games/pong/court/CameraWindow.h"

#include "engine/render/Drawing.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIImage.h"
#include "gameframework/ingame/ARGameCore.h"
#include "pose/CvDetectionManager.h"

#include <glm/gtc/matrix_transform.hpp>

namespace VidirIror {

static constexpr float height = 1.63f, edge = 0.11f;

void CameraWindow::Draw(Drawing& drawing) {
    const Ref<UIImage>& source = arGameCore->videoBackground;
    if (!source->picture || !arGameCore->detectionManager->object().IsActive())
        return;
    const glm::vec2 pixels = source->picture.size();
    // The height is fixed and the width follows the picture: 1280 by 720 pixels become 2.90 by
    // 1.63 units.
    const Rect area = Rect::FromCenter({0, 0}, pixels * (height / pixels.y));
    // Only the sign of the source's x scale is taken over, so a mirrored video is mirrored here
    // too but keeps this panel's size.
    const float mirror = glm::sign(source->transform().localScale().x);
    const glm::mat4 place = glm::scale(transform().worldMatrix(), {mirror, 1, 1});
    drawing.DrawShape(place, area.Grown(edge), {.color = white, .cornerRadius = 2.5f * edge});
    drawing.DrawPicture(place, area, source->picture);
}

} // namespace VidirIror
