/*
 * Keeps a nest on its player's nose, reports junk that touches it, and shows hits, health and the
 * loss of the goose. It does not count lives: a contact raises onCollidedWithAttacker, and the
 * rule answers by calling the signal methods. Once destroyed, it still follows the nose but takes
 * no more hits.
 */
#include "games/party/minigames/duckthegoose/NestBehaviour.h"

#include "engine/core/Smoothing.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "games/party/art/Effects.h"
#include "games/party/art/Sketch.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Bodies.h"
#include "games/party/minigames/duckthegoose/NestAttacker.h"

namespace Bomblin::DedoVuva {

constexpr float smoothingSeconds = 0.1f;

void NestBehaviour::OnCreated() {
    object().Find<Collider>()->contactBegan.Subscribe(
        *this, [this](const Contact& contact) { HandleContact(contact); });
}

void NestBehaviour::OnFrame() {
    if (!config_)
        return;
    glm::vec3 goal = config_->inputNode->transform().position() + config_->offsetFromNode;
    // Only y is smoothed. yVelocity_ carries the speed over from frame to frame, as SmoothDamp
    // needs it.
    goal.y = SmoothDamp(transform().position().y, goal.y, yVelocity_, smoothingSeconds);
    transform().SetPosition(goal);
}

void NestBehaviour::HandleContact(const Contact& contact) {
    Collider& other = *contact.other;
    if (isDestroyed_ || !other.IsEnabled())
        return;
    // The other nest has the same tag as this one. After their first contact the two pass through
    // each other, so players who come close do not push their nests around.
    if (other.object().tag == object().tag)
        Physics::Current().SetIgnored(*object().Find<Collider>(), other, true);
    if (other.object().tag != NestAttacker::tag)
        return;
    // The check for disabled colliders above then drops whatever further contacts the same junk
    // reports.
    other.SetEnabled(false); // it hits once
    Flash(PointOf(contact), Sketch().Figure("collision", {0, 0}, 170), 0.35f);
    if (config_)
        onCollidedWithAttacker.Raise(config_->playerIndex, transform().position());
}

void NestBehaviour::ShedFeathers(int count) const {
    Spray(sprite->transform().position(),
        {.figure = "feather",
            .count = count,
            .size = 0.17f,
            .speed = {0.3f, 0.8f},
            .gravity = 0.5f,
            .seconds = 1.3f});
}

void NestBehaviour::SetTrigger(const std::string& name) const {
    for (const Ref<Animator>& animator : animators)
        animator->SetTrigger(name);
}

void NestBehaviour::SignalHit(AudioSource& source) const {
    if (isDestroyed_)
        return;
    source.PlayOnce(gameConfig->nestHitSound);
    SetTrigger("hit");
    ShedFeathers(3);
}

void NestBehaviour::SignalOpponentHit() const { SetTrigger("opponentHit"); }

void NestBehaviour::UpdatePercentageHealth(float fraction) const {
    for (const Ref<Animator>& animator : animators)
        animator->SetFloat("percentageHealth", fraction);
    // At full health the goose sits at 0 and with none at -0.05; after one of five lives, at 0.8,
    // it is at -0.01.
    if (goose)
        goose->transform().SetLocalPosition({0, glm::mix(-0.05f, 0.f, fraction), 0});
}

void NestBehaviour::SignalDestroyed(AudioSource& source) {
    if (isDestroyed_ || !config_)
        return;
    // Set first, so that a second call does nothing and later junk is ignored.
    isDestroyed_ = true;
    source.PlayOnce(gameConfig->nestDestroyedSound);
    ShedFeathers(12);
    sprite->SetActive(false);
    if (!goose)
        return;
    // The goose is a child of the sprite that has just been hidden, so it must leave it to be
    // seen. Keeping its place in the world, it then flies up and towards the middle of the screen.
    goose->SetParent(ActiveScene(), Placement::KeepInWorld);
    Animate(LocalPositionOf(*goose), {-SideOf(config_->playerIndex), 1.2f, 0},
        {.seconds = 1.5f, .easing = Easing::InSine, .to = TweenTo::Change});
}

} // namespace Bomblin::DedoVuva
