/*
 * Runs a player's flyer as a chain of states. Presence switches it between waiting and ready, a
 * jump makes it rise, the level's start sets it flying, and a touch ends it. The subscriptions
 * made in OnStart turn each state into its action, so other methods mostly just set the state.
 * Detected jumps and the space key meet in ShouldTriggerJump, where the state decides what a jump
 * means. The body's type is a second switch: once Freeze has made it static, jumps and touches
 * have no effect even if the state is still Playing.
 */
#include "games/jump/starbloop/Bird.h"

#include "engine/async/Stream.h"
#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"
#include "foundation/catalogue/GameId.h"
#include "gameframework/kit/DeveloperKeys.h"
#include "games/jump/starbloop/StarbloopMods.h"
#include "games/jump/starbloop/art/GameAssets.h"
#include "games/jump/starbloop/art/SoundManager.h"
#include "games/jump/starbloop/art/SpriteAnimator.h"
#include "pose/fitness/FitnessMoveDetection.h"
#include "progression/mods/Mod.h"
#include "progression/mods/ModCatalog.h"
#include "progression/mods/ModManager.h"

#include <memory>

namespace FlappyJump {

constexpr float settlingSeconds = 3; // for the players to find their lanes
constexpr float presenceHoldSeconds = 0.3f;
constexpr float riseSeconds = 0.3f;
constexpr float flightHeight = 1;

Character Bird::GetCharacter(int position) {
    // The first active mod with a character config wins, and just for position 0. The other
    // positions take the characters in turn, starting over after the last.
    if (position == 0)
        for (const std::shared_ptr<Mod>& mod : ActiveModsOf(GameId::FlappyJump))
            if (const auto* config = dynamic_cast<const StarbloopCharacterModConfig*>(mod->modConfig.get()))
                return config->character;
    return Character(position % characterCount);
}

// Its frames are the one figure, which breathes.
void Bird::UpdateSprites(int position) {
    static constexpr float heights[] {1, 0.96f, 1, 1.04f};
    character_ = GetCharacter(position);
    spriteRenderer->picture = CharacterExtension::GetPicture(character_);
    // Cleared first, so that a later call for another position replaces the frames instead of
    // adding to them.
    spriteAnimator->frames.clear();
    // Each frame needs its own entry in heights, so a character can't have more than four.
    for (int i = 0; i < CharacterExtension::GetNumberOfSprites(character_); ++i)
        spriteAnimator->frames.push_back({spriteRenderer->picture, size * glm::vec2(1, heights[i])});
}

void Bird::OnCreated() {
    if (!body)
        body = object().Find<RigidBody>();
    if (!spriteRenderer)
        spriteRenderer = object().Find<SpriteRenderer>();
    if (!spriteAnimator)
        spriteAnimator = object().Find<SpriteAnimator>();
    // Static keeps gravity off the bird until Fly makes the body dynamic.
    body->type = BodyType::Static;
}

void Bird::OnStart() {
    FollowPresence();
    state.Subscribe(*this, [this](State newState) {
        spriteRenderer->color = white.WithAlpha(newState == State::WaitingForPlayer ? 0.5f : 1);
    });
    // Presence may change back and forth, but rising, flying and exploding each happen the first
    // time their state is reached.
    WhenFirst(state, State::StartReadyAnimation, *this, [this] { RiseToFlightHeight(); });
    WhenFirst(state, State::Playing, *this, [this] { Fly(); });
    WhenFirst(state, State::Dead, *this, [this] { Explode(); });
    WhenFirst(*levelState, LevelState::Playing, *this, [this] { state.Set(State::Playing); });

    body->triggerEntered.Subscribe(*this, [this](const Ref<Collider>& other) { HandleTouch(*other); });
    cvDetectionManager->captureFitnessMoveDetection.Subscribe(
        *this, [this](const FitnessMoveDetection& move) {
            // The detection is shared by the players, so each bird picks out the moves of its own.
            if (move.playerIndex == player->poseIndex)
                ShouldTriggerJump(false);
        });
}

void Bird::OnFrame() {
    playerActive.Set(player->object().IsActive());
    if (DeveloperKeys::Current().areOn && HasSpacePressed())
        ShouldTriggerJump(true);
}

bool Bird::HasSpacePressed() { return WentDown(Key::Space); }

void Bird::FollowPresence() {
    // Changes in the first 3 s are ignored, and later ones have to last 0.3 s. A player lost for
    // 0.2 s therefore doesn't throw the bird back to waiting.
    Values(playerActive)
        .SkipFor(settlingSeconds)
        .Changes()
        .Debounce(presenceHoldSeconds)
        .Subscribe(presence_, [this](bool isPresent) {
            state.Set(isPresent ? State::PlayerPositionReady : State::WaitingForPlayer);
        });
}

// In flight a jump is a flap; in the ready state it starts the rise. While waiting, a key press
// stands in for the player's presence, so a developer presses once to be ready and again to rise.
// In the other states a jump is ignored.
void Bird::ShouldTriggerJump(bool byKeyPress) {
    if (state.value() == State::Playing && body->type == BodyType::Dynamic)
        Jump();
    else if (state.value() == State::PlayerPositionReady)
        state.Set(State::StartReadyAnimation);
    else if (state.value() == State::WaitingForPlayer && byKeyPress)
        state.Set(State::PlayerPositionReady);
}

void Bird::RiseToFlightHeight() {
    // From here on presence no longer counts, or a player stepping out of view would set a flying
    // bird back to waiting.
    presence_.End();
    spriteAnimator->isActive = true;
    flapped.Raise();
    Animate(PartOf(PositionOf(object()), 1),
        flightHeight + CharacterExtension::GetPositionYOffset(character_), {.seconds = riseSeconds});
    // The same length as the tween, so the bird is ready when it has reached its height.
    CallAfter(riseSeconds, [this] { state.Set(State::ReadyToPlay); });
}

void Bird::Fly() {
    body->type = BodyType::Dynamic;
    // The tween runs from the reduced gravity up to the body's own: a share of 0.4 with a scale of
    // 1 grows from 0.4 to 1. With 0 seconds full gravity acts from the start.
    if (gentleSeconds > 0)
        Animate(PropertyOf(*body, &RigidBody::gravityScale), body->gravityScale * gentleGravityShare,
            {.seconds = gentleSeconds, .easing = Easing::Linear, .to = TweenTo::From});
    // A first flap without the player's doing, so that the flight begins upwards and not with a
    // fall.
    Jump();
}

void Bird::Jump() {
    const bool isFalling = body->velocity().y < 0;
    // The velocity is replaced, not added to, so quick flaps don't pile up: 0.2 when level or
    // rising, 0.4 out of a fall.
    body->SetVelocity({0, isFalling ? 2 * jumpAmount : jumpAmount});
    SoundManager::PlaySound(SoundManager::Sound::BirdJump);
    flapped.Raise();
}

void Bird::Freeze() {
    body->Stop();
    body->type = BodyType::Static;
}

void Bird::HandleTouch(const Collider& other) {
    // Touching another bird is harmless, and after the first crash the state keeps further touches
    // out.
    if (state.value() != State::Playing || body->type != BodyType::Dynamic || other.object().Find<Bird>())
        return;
    // Time and kind of crash are stored before the state changes, because whoever reacts to Dead
    // may read comparableDiedTime. With a lead of 0.5 s, a crash into a piece at 12 s counts as
    // 12.5, one into anything else as 12.
    diedTime = Now().gameSeconds();
    hasHitGate_ = bool(other.object().Find<Piece>());
    state.Set(State::Dead);
}

void Bird::Explode() {
    Freeze();
    object().SetActive(false);
    SoundManager::PlaySound(SoundManager::Sound::Lose);
    // The explosion is added to the parent, since the bird itself has just been switched off and
    // would hide it.
    GameAssets::GetInstance().pfBirdExplosion.InstantiateAt(transform().position(), *object().parent());
}

} // namespace FlappyJump
