/*
 * Draws a rope between two poles and swings it in time with an animal's jump. The template builds
 * the poles and a line with a fixed number of points, and every late frame moves those points
 * according to the animal's current phase. Nothing is stored between frames, so the rope is back
 * at rest as soon as the animal does something else. The animal has to be set before the first
 * late frame.
 */
#include "games/jump/skipnik/field/SkippingRope.h"

#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Look.h"
#include "gameframework/toys/Toy.h"
#include "games/jump/skipnik/animals/AnimalAnimator.h"
#include "games/jump/skipnik/art/Meadow.h"

#include <cmath>

namespace JumpRope {

// Must be at least 2, since the spacing divides by one less.
constexpr int ropePointCount = 24;
constexpr float poleDistance = 1;
constexpr float ropeHeight = 0.35f;   // where it is tied
// More than ropeHeight, so the middle would reach 0.35 below the ground at the bottom of the
// swing; at the top it is at 1.05.
constexpr float ropeReach = 0.7f;     // from there, at its middle
constexpr float restingDegrees = -62; // before the feet; 0 is straight down

static SkippingRope& BuildRope(SceneObject& object) {
    for (const float side : {-0.5f, 0.5f})
        AddToy(object,
            {.model = "pole",
                .position = {side * poleDistance, 0, 0},
                .scale = 0.63f,
                .pose = {},
                .order = ropeInFrontOrder + 1})
            .shadowRadius = 0.08f;
    SkippingRope& rope = object.Add<SkippingRope>();
    rope.line = object.Add<LineRenderer>([](LineRenderer& line) {
        // OnLateFrame converts the points to world space itself, and it writes them by index, so
        // the list needs its full size here.
        line.space = PointSpace::World;
        line.SetWidth(0.024f);
        line.casing = 0.009f;
        line.casingColor = Look::ink;
        line.points.resize(ropePointCount);
    });
    return rope;
}

Template<SkippingRope> SkippingRope::StandardTemplate() { return {"SkippingRope", BuildRope}; }

void SkippingRope::OnStart() {
    Animate(LocalScaleOf(object()), glm::vec3(0),
        {.seconds = 0.6f, .easing = Easing::OutBack, .to = TweenTo::From});
}

void SkippingRope::OnLateFrame() {
    // It starts slowly, so that the feet are up when it passes below.
    const float phase = animal->move() == AnimalAnimator::Move::Jump ? animal->phase() : 0;
    // The factor grows from 0.4 to 1, so a whole jump still makes exactly 360 degrees and ends at
    // the resting angle. The rope is straight down at a phase of about 0.30, where an even speed
    // would bring it there at 0.17.
    const float angle = glm::radians(restingDegrees + 360 * phase * (0.4f + 0.6f * phase));
    const glm::vec3 swing(0, -std::cos(angle), std::sin(angle));
    // Negative z is the side in front of the animal. Only x and y reach the line, so the drawing
    // order has to stand in for depth.
    line->order = swing.z < 0 ? ropeInFrontOrder : ropeBehindOrder;

    for (int i = 0; i < ropePointCount; ++i) {
        const float across = 2 * float(i) / (ropePointCount - 1) - 1;
        // The last factor is 1 in the middle and 0 at both ends, which therefore stay tied at
        // ropeHeight. The cube keeps the curve wide: halfway to a pole it is still 0.875.
        glm::vec3 point = glm::vec3(across * poleDistance / 2, ropeHeight, 0)
            + swing * ropeReach * (1 - across * across * std::abs(across));
        point.y = std::max(point.y, 0.0f); // it drags over the mat
        line->points[std::size_t(i)] = {glm::vec2(transform().ToWorld(point)), 0};
    }
}

} // namespace JumpRope
