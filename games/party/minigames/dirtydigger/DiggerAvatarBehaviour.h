/*
 * Answers a cave's row events with a squash of the digger's picture, a spray of crumbs and a
 * sound, while the base class does the jumping. It subscribes in OnStart, so caveMap has to be set
 * before then.
 */
#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "games/party/art/Effects.h"
#include "games/party/minigames/dirtydigger/CaveMap.h"
#include "games/party/minigames/dirtydigger/PlayerController.h"

namespace Bomblin::DirtyDigger {

// The digger, who makes the crumbs fly.
class DiggerAvatarBehaviour : public PlayerController {
public:
    // Set by the scene
    Ref<CaveMap> caveMap;
    Ref<SceneObject> picture; // may be missing
    Ref<Animator> animator;   // gets "jump"

protected:
    void OnStart() override {
        // The index in the event goes unused, because this digger listens to its own cave alone.
        caveMap->rowHitForPlayer.Subscribe(
            *this, [this](int, glm::vec2 position) { Land(position, 8, "dig"); });
        caveMap->rowBrokenForPlayer.Subscribe(
            *this, [this](int, glm::vec2 position) { Land(position, 20, "land-1"); });
    }

private:
    void Land(glm::vec2 position, int crumbs, const char* sound) const {
        Squash(picture);
        Spray(position, {.figure = "dirt-crumb", .count = crumbs, .size = 0.06f, .direction = {10, 170}});
        PlaySoundAt({position, 0}, Sound(sound));
    }
};

} // namespace Bomblin::DirtyDigger
