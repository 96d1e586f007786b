/*
 * Turns touches, keys and a body joystick into animations, sounds and spawned effects. The
 * components subscribe to the collider on their own object and look up the animator or sprite
 * there when they need it; only the paw is given its partners by the scene.
 */
#include "games/drills/effects/Props.h"

#include "engine/audio/AudioSource.h"
#include "engine/input/Keys.h"
#include "engine/motion/Animator.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/render/components/SpriteRenderer.h"
#include "gameframework/kit/body/JoystickController.h"

constexpr float effectSeconds = 5;
constexpr float lastFraction = 0.99f; // at its very end, an animation might begin anew

void KungfuNinja::OnStart() {
    CallEvery(punchInterval, [this] { Punch(); });
    if (const Ref<Collider3D> area = object().Find<Collider3D>())
        area->triggerEntered.Subscribe(*this, [this](const Ref<Collider3D>&) { HandleTouch(); });
}

void KungfuNinja::OnFrame() {
    if (IsHeld(Key::Space))
        Punch();
}

void KungfuNinja::Punch() const { object().Find<Animator>()->SetTrigger("PunchTrigger"); }

void KungfuNinja::HandleTouch() const {
    // The tag is read at each touch, so changing it later switches the feeling of hits on or off.
    if (object().tag != "Head")
        return;
    object().Find<Animator>()->SetTrigger("IsHitTrigger");
    object().Find<AudioSource>()->Play();
}

void ToonEffectTrigger::OnCreated() {
    // The collider must already be on the object here, while myVFX is not used until something
    // enters.
    object().Find<Collider3D>()->triggerEntered.Subscribe(*this, [this](const Ref<Collider3D>& other) {
        if (IsSetOffBy(other->object()))
            SpawnEffect();
    });
}

void ToonEffectTrigger::SpawnEffect() const {
    SceneObject& effect = myVFX.InstantiateAt(transform().position());
    effect.transform().SetRotation(transform().rotation());
    effect.DestroyAfter(effectSeconds);
}

void Pseudo3DPawController::OnFrame() {
    const float value = joystickController->joystickValue.y;
    animator->SetFloat("joystickValue", value);
    // The sign is dropped and the end is cut off: 0.4 and -0.4 both give 0.4, and -1 gives 0.99.
    // Without a present state there is nothing to play.
    if (const std::string state = animator->currentState(); !state.empty())
        animator->Play(state, std::min(std::abs(value), lastFraction));
}

void DebugAreaColorChange::Toggle(bool isOn) const {
    // isHidden outranks isOn; otherwise the alpha is alphaOn, about 0.59 by default, or alphaOff.
    if (const Ref<SpriteRenderer> sprite = object().Find<SpriteRenderer>())
        sprite->color.alpha = isHidden ? 0 : isOn ? alphaOn : alphaOff;
}
