#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/render/Picture.h"
#include "games/party/art/Sketch.h"

#include <memory>
#include <vector>

namespace Bomblin::DirtyDigger {

struct InteractableBlockDefinition {
    Sketch sprite;
    int pointValue = 0;
    int spawnRateWeight = 1;
};

struct DirtyDiggerGameConfig {
    int gameDuration = 60;         // seconds
    int numberOfPlayers = 2;       // whose scores are shown
    float jumpForceMultiplier = 2; // the impulse of a jump
    float jumpCooldown = 0.84f;    // seconds between jumps, and between the landings that a block feels
    int blocksPerRow = 2;          // of the shaft

    // A block breaks at the hit for which it has no more pictures.
    std::vector<PictureRef> stages;              // of the shaft's blocks
    std::vector<Sketch> interactableBlockStages; // over a treasure
    Sketch brokenTintSprite;                     // where one was

    std::vector<InteractableBlockDefinition> interactableBlocks; // the first is plain earth

    std::shared_ptr<AudioClip> endGame; // may be missing
    std::shared_ptr<AudioClip> backgroundAudio;
};

} // namespace Bomblin::DirtyDigger
