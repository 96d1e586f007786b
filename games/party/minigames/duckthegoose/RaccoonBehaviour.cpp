/*
 * Builds a raccoon with or without junk and plays its wind-up, at the end of which it raises
 * animationDidComplete. It throws nothing itself: that is up to whoever subscribed.
 */
#include "games/party/minigames/duckthegoose/RaccoonBehaviour.h"

#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/render/Color.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"

namespace Bomblin::DedoVuva {

constexpr float pictureInset = 0.22f; // the object itself is outside of the screen

Template<RaccoonBehaviour> RaccoonBehaviour::TemplateHolding(const std::optional<Junk>& junk) {
    return {"Raccoon", [junk](SceneObject& object) -> RaccoonBehaviour& {
                Sketch picture = Sketch().Figure("raccoon", {10, 0}, 200, {.turn = 10});
                if (junk)
                    picture.Figure(junk->figure, {130, -50}, 120, {.turn = -20});
                // Drawn last, over the lower end of the junk, so that the junk looks held.
                picture.Disc({116, 10}, 24, Color::Hex(0x5F6783), inkEdge);

                RaccoonBehaviour& raccoon = object.Add<RaccoonBehaviour>();
                raccoon.picture = AddSketch(object, picture).object();
                // Being a child, the picture is mirrored with its object: the inset points inwards
                // on both sides.
                raccoon.picture->transform().SetLocalPosition({pictureInset, 0, 0});
                return raccoon;
            }};
}

void RaccoonBehaviour::OnStart() {
    if (picture) {
        // Starts lower and further out, and ends at the position set by the template.
        Animate(LocalPositionOf(*picture), {-0.1f, -0.35f, 0},
            {.seconds = 0.25f, .easing = Easing::OutBack, .to = TweenTo::FromChange});
        Animate(LocalAngleOf(*picture), 35, {.seconds = windUpSeconds, .easing = Easing::InQuadratic});
    }
    // Does not depend on the picture, so the event also comes without one.
    CallAfter(windUpSeconds, [this] { AnimationDidComplete(); });
}

} // namespace Bomblin::DedoVuva
