/*
 * Builds a faint full ring as a track and a second ring of the same size that moves on top of it.
 * Both stand in a group whose opacity starts at zero. The animation that fades this group in is
 * what the caller gets; those of the moving ring are separate and run without end.
 */
#include "foundation/ui/widgets/LoadingIndicator.h"

#include "engine/ui/GroupOpacity.h"

static TweenAnimation& AddAnimation(ElementParent parent, std::function<std::shared_ptr<Tween>()> make) {
    return static_cast<SceneObject&>(parent).Add<TweenAnimation>(
        [&](TweenAnimation& animation) { animation.make = std::move(make); });
}

static ShapeImage& AddRing(ElementParent parent, const Color& color, float thickness) {
    ShapeImage& ring = AddPanel(parent, {.color = color, .name = "Ring"});
    ring.look = {.kind = ShapeKind::Arc, .thickness = thickness};
    ring.takesInput = false;
    return ring;
}

// It grows and shrinks, and turns all the while.
static void SetInMotion(ShapeImage& ring) {
    ring.fillAmount = 0;
    // The ring is held by reference, which works because the animation is a component of the
    // ring's own object.
    AddAnimation(ring, [&ring] {
        return Animate(PropertyOf(ring, &ShapeImage::fillAmount), 1,
            {.seconds = 2,
                .easing = Easing::InOutSine,
                .loops = TweenOptions::endless,
                .loop = Loop::BackAndForth});
    });
    AddAnimation(ring, [&ring] {
        return Animate(LocalAngleOf(ring.object()), 360,
            {.seconds = 1, .easing = Easing::Linear, .loops = TweenOptions::endless});
    });
}

TweenAnimation& AddLoadingIndicator(ElementParent parent, const LoadingIndicatorOptions& options) {
    constexpr float trackOpacity = 0.2f;
    Place place = options.place;
    place.size = glm::vec2(options.size);
    SceneObject& object = AddGroup(parent, {.place = place, .name = "Loading"}).object();
    // The default size of 160 gives a ring 20 thick.
    const float thickness = options.size / 8;
    // Multiplies the opacities, so a colour that is half transparent gets a track of 0.1.
    AddRing(object, options.color.WithAlpha(trackOpacity * options.color.alpha), thickness);
    // Comes after the track, so that it is the last child.
    SetInMotion(AddRing(object, options.color, thickness));
    GroupOpacity& group = object.Add<GroupOpacity>();
    group.alpha = 0;
    // The delay is copied, as the options may be gone by the time the tween is made.
    return AddAnimation(object, [&group, delay = options.delay] {
        return Animate(
            PropertyOf(group, &GroupOpacity::alpha), 1, {.seconds = Look::screenFadeSeconds, .delay = delay});
    });
}
