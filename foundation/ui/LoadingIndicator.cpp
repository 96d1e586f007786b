/*
 * Builds a ring whose visibility and angle both follow one animated number, so that rewinding the
 * animation to 0 also hides it.
 */
#include "foundation/ui/LoadingIndicator.h"

TweenAnimation& AddLoadingIndicator(ElementParent parent) {
    constexpr float size = 160;
    ShapeImage& ring =
        AddPanel(parent, {.color = transparent, .place = Center({}, {size, size}), .name = "Loading"});
    ring.look = {.kind = ShapeKind::Arc, .thickness = size / 8, .length = 0.75f};
    // At 0 the ring is invisible, at 0.25 it is opaque and turned by -90 degrees. A full turn ends
    // at the angle where it began.
    const auto turn = [&ring](float way) {
        ring.color = white.WithAlpha(way > 0 ? 1 : 0);
        ring.transform().SetLocalAngle(-360 * way);
    };
    const auto turned = [&ring] { return ring.color.alpha > 0 ? 1.0f : 0.0f; };
    return ring.object().Add<TweenAnimation>([=, &ring](TweenAnimation& animation) {
        animation.playsWhenCreated = false;
        animation.make = [=, &ring] {
            return Animate(PropertyOf(ring, turned, turn), 1,
                {.seconds = 1, .easing = Easing::Linear, .delay = 0.5f, .loops = TweenOptions::endless});
        };
    });
}
