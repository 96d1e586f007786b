/*
 * Keeps an obstacle out of the scene until the game is playing, and answers each contact with a
 * spray and a sound. Both subscriptions are made once, at the start, while the object is already
 * inactive.
 */
#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Touching.h"
#include "engine/scene/SceneObject.h"
#include "games/party/art/Effects.h"
#include "games/party/core/PartyGameCore.h"
#include "games/party/kit/Bodies.h"

#include <memory>

namespace Bomblin::ChopperRace {

// An obstacle, which is there once the race has begun.
class ForegroundObjectBehavior : public Component {
public:
    // Set by the scene
    std::shared_ptr<AudioClip> towerHitSfx;
    SprayOptions hitEffect;

protected:
    void OnStart() override {
        object().SetActive(false);
        // The scene must hold an object of this name with a PartyGameCore on it, since the result
        // is used unchecked.
        const PartyGameCore& gameCore = *ActiveScene().FindNamed("PartyGameCore")->Find<PartyGameCore>();
        gameCore.state().Subscribe(*this, [this](PartyGameCore::GameState state) {
            if (state == PartyGameCore::GameState::Playing)
                object().SetActive(true);
        });
        object().Find<Collider>()->contactBegan.Subscribe(*this, [this](const Contact& contact) {
            Spray(PointOf(contact), hitEffect);
            AudioSource& audioSource = *object().Find<AudioSource>();
            // From half to double speed, so that repeated hits sound different.
            audioSource.SetPitch(Rng().Between(0.5f, 2));
            audioSource.PlayOnce(towerHitSfx, 0.6f);
        });
    }
};

} // namespace Bomblin::ChopperRace
