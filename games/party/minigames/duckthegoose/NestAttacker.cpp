/*
 * Builds a piece of junk and sends it off: the template gives it a body, a picture and a trail,
 * and OnStart applies the impulse and torque from its config. SetConfig must therefore be called
 * before it starts, or it gets no push at all.
 */
#include "games/party/minigames/duckthegoose/NestAttacker.h"

#include "engine/physics/RigidBody.h"
#include "engine/physics/Touching.h"
#include "engine/render/components/ParticleSystem.h"
#include "games/party/art/Effects.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/kit/Bodies.h"

namespace Bomblin::DedoVuva {

constexpr float junkRadius = 0.08f;
constexpr float floatingGravity = 0.12f;
constexpr float secondsUntilGone = 4;

Template<NestAttacker> NestAttacker::TemplateOf(const Junk& junk) {
    return {"Junk", [junk](SceneObject& object) -> NestAttacker& {
                object.tag = tag;
                AddBody(object, junk.mass, floatingGravity);
                AddCircle(object, junkRadius);
                AddSketch(object, Sketch().Figure(junk.figure, {0, 0}, 120));
                AddDottedTrail(object).playsAtStart = true;
                return object.Add<NestAttacker>();
            }};
}

void NestAttacker::OnStart() {
    RigidBody& body = *object().Find<RigidBody>();
    body.AddImpulse(config_.initialImpulseVelocity);
    body.AddAngularImpulse(config_.initialTorque);
    // The weak gravity keeps the arc flat until the first touch. Later touches set the same values
    // again and change nothing.
    body.contactBegan.Subscribe(*this, [this, &body](const Contact&) {
        body.gravityScale = 1;
        object().Find<ParticleSystem>()->Stop();
    });
    // Counted from the start, whether or not it has hit anything.
    object().DestroyAfter(secondsUntilGone);
}

} // namespace Bomblin::DedoVuva
