/*
 * Builds the round target from shapes, pictures, a sound and a collider, and hands the parts to a
 * HittableTarget, which shows and hides them later. The object itself carries the collider and the
 * sound, while all that is seen hangs below the child "Look", so the look can be animated alone.
 * TargetTemplate wraps BuildTarget, so each instance is built anew and then gets its two settings
 * for resting hands.
 */
#include "games/drills/targets/TargetTemplate.h"

#include "engine/audio/AudioSource.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/physics/CircleCollider.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/ui/Look.h"
#include "games/drills/targets/HittableTarget.h"

namespace {

// Sizes are given in pixels of the whole target with its time ring.
constexpr float InTarget(float pixels) { return pixels / Look::targetRingSize; }

constexpr float starWidth = 248;
constexpr int targetOrder = 3; // over what is left of earlier ones

// Makes a square child of the given width in pixels. A caller that needs another form changes the
// returned shape, as AddCross does with its bars.
ShapeRenderer& AddShape(SceneObject& parent, const char* name, float pixels, const ShapeLook& look) {
    return parent.Add(name).Add<ShapeRenderer>([&](ShapeRenderer& shape) {
        shape.order = targetOrder;
        shape.size = glm::vec2(InTarget(pixels));
        shape.look = look;
    });
}

ShapeLook Disc(const Color& color) { return {.kind = ShapeKind::Ellipse, .color = color}; }

ShapeLook Ring(const Color& color, float pixels) {
    // The thickness is a share of the target too, so the ring keeps its proportions when a rule
    // scales the target.
    return {.kind = ShapeKind::Arc, .color = color, .thickness = InTarget(pixels)};
}

// A picture over the whole disc.
SpriteRenderer& AddCover(SceneObject& parent, const char* name) {
    return parent.Add(name).Add<SpriteRenderer>([](SpriteRenderer& sprite) {
        sprite.order = targetOrder;
        sprite.size = glm::vec2(InTarget(Look::targetSize + 2));
    });
}

// Dark and spiky: bad, also for who sees no colours.
SceneObject& AddCross(SceneObject& target) {
    SceneObject& cross = target.Add("Cross");
    // Hidden until the target's kind calls for it, like the other special parts below. A plain
    // target shows the disc and the bullseye.
    cross.SetActive(false);
    AddShape(cross, "Star", starWidth,
        {.kind = ShapeKind::Star,
            .color = Look::ink,
            .points = 12,
            .inner = 0.74f,
            .outline = InTarget(5),
            .outlineColor = white});
    AddShape(cross, "Heart", 140, Disc(Look::red));
    // Two bars, 94 by 22 pixels, turned 45 degrees to either side, make the X. AddShape gives a
    // square, so the height is cut down afterwards.
    for (const float angle : {45.f, -45.f}) {
        ShapeRenderer& bar = AddShape(cross, "Bar", 94, {.color = white, .cornerRadius = 1});
        bar.size.y = InTarget(22);
        bar.transform().SetLocalAngle(angle);
    }
    return cross;
}

HittableTarget& BuildTarget(SceneObject& object) {
    object.Add<CircleCollider>([](CircleCollider& collider) {
        collider.isTrigger = true;
        // Half of the one unit that the target is wide. It must agree with InTarget, where the
        // full ring size comes out as 1, or touches would no longer match what is seen.
        collider.SetRadius(0.5f);
    });
    object.Add<AudioSource>([](AudioSource& appears) {
        appears.SetClip(Sound("target-appears-1"));
        appears.playsWhenEnabled = true;
    });
    // Only what is seen pops up: the collider is there at once, at its full size.
    SceneObject& look = object.Add("Look");
    look.Add<TweenAnimation>([&](TweenAnimation& popUp) {
        // The animation is made when it is needed, not here. It keeps a reference to the look,
        // which is the very object that owns the animation, so the two go together.
        popUp.make = [&look] {
            return Animate(LocalScaleOf(look), glm::vec3(0.6f),
                {.seconds = Look::targetInSeconds, .easing = Easing::OutBack, .to = TweenTo::From});
        };
    });
    HittableTarget& target = object.Add<HittableTarget>();
    target.timerObject = look.Add("Timer");
    target.timerBackdrop =
        AddShape(*target.timerObject, "Backdrop", Look::targetRingSize, Disc(Look::ink)).object();
    target.timerImage = AddShape(*target.timerObject, "Ring", 214, Ring(white, 17));
    target.backgroundImage = AddShape(look, "Disc", Look::targetSize, Disc(Look::sun));
    target.bullseye = look.Add("Bullseye");
    AddShape(*target.bullseye, "Ring", 104, Ring(white, 11));
    AddShape(*target.bullseye, "Dot", 50, Disc(Look::ink));
    target.numberRing = AddShape(look, "NumberRing", 136, Ring(white, 10)).object();
    // A new target has no number, so it starts with the bullseye and without the ring for a digit.
    target.numberRing->SetActive(false);

    target.specialBackground = AddCover(look, "Special");
    target.specialBackground->SetEnabled(false);
    SpriteRenderer& bonus = AddCover(look, "Bonus");
    bonus.picture = Picture("icons/double");
    target.bonusImage = bonus.object();
    target.bonusImage->SetActive(false);
    SpriteRenderer& pair = AddCover(look, "TwoPlayerBonus");
    pair.picture = Picture("signs/two");
    pair.color = Look::ink;
    // AddCover has made it as wide as the disc; this sign is to be smaller, so that the disc shows
    // around it.
    pair.size = glm::vec2(InTarget(124));
    target.twoPlayerBonusImage = pair.object();
    target.twoPlayerBonusImage->SetActive(false);
    target.crossImage = AddCross(look);
    SceneObject& text = look.Add("Text");
    // The scale sits on the parent, so that the label's own size stays a plain factor: 1 for one
    // digit, and less for longer numbers, which would not fit otherwise.
    text.transform().SetLocalScale(glm::vec3(InTarget(92)));
    target.textLabel = text.Add("Number").Add<TextRenderer>([](TextRenderer& label) {
        label.order = targetOrder;
        label.style.size = 1;
        label.paint.color = Look::ink;
    });

    target.secondsToShrink = Look::targetOutSeconds;
    target.normalColor = Look::sun;
    target.avoidColor = Look::red;
    target.twoPlayerBonusColor = Look::lime;
    // Where both ends are the same, the disc has a single colour. Only the Distance kind runs from
    // one colour to another.
    target.bonusGradient = {Look::lime, Look::lime};
    target.distanceGradient = {Look::sun, Look::lime};
    target.twoPlayer1PGradient = {Look::sun, Look::sun};
    target.twoPlayer2PGradient = {Look::magenta, Look::magenta};
    return target;
}

} // namespace

Template<HittableTarget> TargetTemplate(float harmlessSeconds, float roomOfRestingHands) {
    // The two numbers are captured by value, because the function runs at each instantiation, long
    // after this call has returned.
    return {"Target", [=](SceneObject& object) -> HittableTarget& {
                HittableTarget& target = BuildTarget(object);
                target.harmlessSeconds = harmlessSeconds;
                target.roomOfRestingHands = roomOfRestingHands;
                return target;
            }};
}
