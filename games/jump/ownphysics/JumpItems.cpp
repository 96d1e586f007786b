/*
 * Lets things in the level react to touch, through the events of their colliders. What can be
 * taken shares one path: BeTakenBy calls GiveTo, which gives the effect and starts the sound, then
 * turns the collider off and destroys the object when the sound has ended. A trigger area only
 * reports the player, and another component makes what stands on its object a child of it.
 */
#include "games/jump/ownphysics/JumpItems.h"

#include "engine/async/Task.h"
#include "engine/async/Waits.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/physics/Collider.h"
#include "engine/render/Color.h"
#include "engine/scene/Ref.h"
#include "engine/tiles/TileMap.h"
#include "games/jump/OptionalFeedbacks.h"
#include "games/jump/ownphysics/JumpPlayer.h"
#include "games/jump/platformer/CharacterController.h"

namespace BunnyHop {

void JumpMushroom::TriggerHit() {
    if (animator)
        animator->SetTrigger("hit");
}

void JumpFruit::OnConsumed() {
    if (consumed)
        return;
    PlayIfPresent(consumptionFeedbacks);
    // Without a respawn time the fruit is gone for good, but stays until its feedbacks have
    // played. Otherwise the object is kept and can be consumed again.
    consumed = autoRespawnDuration <= 0;
    if (consumed)
        object().DestroyAfter(consumptionFeedbacks ? consumptionFeedbacks->totalSeconds() : 0);
    else
        CallAfter(autoRespawnDuration, [this] { PlayIfPresent(respawnFeedbacks); });
}

void TakenItem::OnStart() {
    object().Find<Collider>()->triggerEntered.Subscribe(*this, [this](const Ref<Collider>& other) {
        if (other->object().tag == "JumpPlayer")
            Forget(BeTakenBy(other->object().Find<JumpPlayer>()));
    });
}

Task<void> TakenItem::BeTakenBy(Ref<JumpPlayer> player) {
    const Ref<AudioSource> sound = object().Find<AudioSource>();
    GiveTo(*player);
    // Off before the wait, or a second touch could give the item again while its sound plays.
    object().Find<Collider>()->SetEnabled(false);
    co_await Until([sound] { return !sound->IsPlaying(); });
    object().Destroy();
}

void JumpItem::OnStart() {
    TakenItem::OnStart();
    object().Find<Collider>()->contactBegan.Subscribe(*this, [this](const Contact&) { PlaySound(); });
}

void JumpItem::PlaySound() { object().Find<AudioSource>()->PlayOnce(collisionSound); }

void JumpItem::GiveTo(JumpPlayer& player) {
    player.SetPoint(player.point() + point);
    PlaySound();
    // Only hidden, since the object has to live on for its sound.
    object().Find<SpriteRenderer>()->SetEnabled(false);
}

void JumpSpeedUpItem::GiveTo(JumpPlayer& player) {
    constexpr float boostSeconds = 5;
    object().Find<AudioSource>()->Play();
    star->SetActive(false);
    player.BoostJumpingPower(boostSeconds);
}

void JumpTriggerArea::OnStart() {
    const Color tint = Color::Bytes(255, 255, 255, visible ? 48 : 0);
    if (const Ref<TileMap> map = object().Find<TileMap>())
        map->opacity = tint.alpha;
    if (const Ref<SpriteRenderer> sprite = object().Find<SpriteRenderer>())
        sprite->color = tint;
    object().Find<Collider>()->triggerEntered.Subscribe(*this, [this](const Ref<Collider>& other) {
        if (other->object().tag != "JumpPlayer")
            return;
        Log(LogLevel::Line, "The player has entered a trigger area");
        onPlayerEnterTrigger.Raise();
    });
}

void TakeJumpPlayerIfColliding::OnStart() {
    Collider& trigger = *object().Find<Collider>();
    // A player can enter in the air and land later, when only triggerStayed is raised.
    for (Event<Ref<Collider>>* touch : {&trigger.triggerEntered, &trigger.triggerStayed})
        touch->Subscribe(*this, [this](const Ref<Collider>& other) {
            if (Platformer::CharacterController::GroundedOn(other) && other->object().parent() != &object())
                other->object().SetParent(object(), Placement::KeepInWorld);
        });
    trigger.triggerExited.Subscribe(*this, [this](const Ref<Collider>& other) {
        // Another object may have become the parent in the meantime, and then keeps the player.
        if (other && other->object().parent() == &object())
            other->object().SetParent(ActiveScene(), Placement::KeepInWorld);
    });
}

} // namespace BunnyHop
