/*
 * Draws a mole's picture at its hole, clipped at the ground, with height, squash and tilt applied
 * about its foot.
 */
#include "games/drills/whackamole/MoleFigure.h"

#include "engine/core/Time.h"
#include "engine/render/Drawing.h"
#include "games/drills/whackamole/MoleCharacter.h"

namespace WhackAMole {

constexpr float size = 0.65f;
constexpr float footY = -0.08f; // behind the hill
constexpr Rect aboveGround {{-0.5f, -0.045f}, {0.5f, 1}};
constexpr float trembleSeconds = 0.5f;

// In degrees. It sways, and trembles when it is about to go.
float MoleFigure::Tilt() const {
    const float time = float(Now().gameSeconds());
    const bool isLeaving =
        !character->dismissed() && character->expiry > 0 && character->timeout() < trembleSeconds;
    // The position shifts the phase, so that moles side by side do not sway in step.
    return isLeaving ? 5 * std::sin(60 * time) : 3 * std::sin(4 * time + transform().position().x * 5);
}

void MoleFigure::Draw(Drawing& drawing) {
    const Drawing::Clip clip(drawing, transform().worldMatrix(), aboveGround);
    // At height 0 the picture's top is at -0.08, below the clip's edge at -0.045, so nothing
    // shows.
    glm::mat4 place = glm::translate(transform().worldMatrix(), {0, footY - (1 - height) * size, 0});
    place = glm::rotate(place, glm::radians(Tilt()), {0, 0, 1});
    // What is lost in height is added in width: squash 0.8 gives 1.2.
    place = glm::scale(place, {2 - squash, squash, 1});
    drawing.DrawPicture(place, Rect::FromSize({-size / 2, 0}, glm::vec2(size)), picture);
}

} // namespace WhackAMole
