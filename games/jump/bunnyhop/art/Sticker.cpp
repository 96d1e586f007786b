#include "games/jump/bunnyhop/art/Sticker.h"

#include "engine/core/DateTime.h"
#include "engine/core/Rect.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Look.h"

#include <glm/gtc/constants.hpp>

#include <cmath>

namespace BunnyHop {

// The edge is the figure itself, darkened and shifted to all sides.
void Sticker::Draw(Drawing& drawing) {
    constexpr int copies = 8;
    constexpr float edgeWidth = 0.008f;
    const glm::mat4& toWorld = transform().worldMatrix();
    for (int i = 0; i < copies; ++i) {
        const float angle = glm::two_pi<float>() * float(i) / copies;
        drawing.DrawPicture(toWorld,
            Rect::FromCenter(edgeWidth * glm::vec2(std::cos(angle), std::sin(angle)), glm::vec2(size)),
            picture, Look::ink);
    }
    drawing.DrawPicture(toWorld, Rect::FromCenter({0, 0}, glm::vec2(size)), picture);
}

} // namespace BunnyHop
