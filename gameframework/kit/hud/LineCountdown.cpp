/*
 * Moves the second point of a line between the first point and its own place, once, at an even
 * pace from the start.
 */
#include "gameframework/kit/hud/LineCountdown.h"

#include "engine/motion/Tween.h"
#include "engine/render/components/LineRenderer.h"

void LineCountdown::OnStart() {
    const bool isGrowing = direction == LineCountdownDirection::FromStartToEnd;
    if (!isGrowing && direction != LineCountdownDirection::FromEndToStart)
        return;
    LineRenderer& line = *object().Find<LineRenderer>();
    const auto end = PropertyOf(
        line, [&line] { return line.points[1]; },
        [&line](const glm::vec3& point) { line.points[1] = point; });
    // Both directions name the first point: growing takes it as the beginning, shrinking as the
    // target.
    Animate(end, line.points[0],
        {.seconds = animationDuration,
            .easing = Easing::Linear,
            .to = isGrowing ? TweenTo::From : TweenTo::Value});
}
