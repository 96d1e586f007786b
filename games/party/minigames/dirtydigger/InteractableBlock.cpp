/*
 * Lets hands knock a treasure out of its block in steps. Touches from the collider end up in
 * HandleTouch, which ignores them unless the block holds a treasure, is unbroken and lies high
 * enough. Each accepted touch moves on to the next damage sketch, and the last one raises
 * blockBroken with the points.
 */
#include "games/party/minigames/dirtydigger/InteractableBlock.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Touching.h"
#include "foundation/Logger.h"
#include "games/party/art/Effects.h"
#include "games/party/core/Players.h"

namespace Bomblin::DirtyDigger {

// Compared with the middle of the block in world space, and asked anew each time, since the rows
// slide up into reach during play.
constexpr float lowestReachableY = 0.87f;
constexpr float opacityOutOfReach = 0.5f;

void InteractableBlock::OnCreated() {
    collider_ = object().Find<Collider>();
    collider_->contactBegan.Subscribe(
        *this, [this](const Contact& contact) { HandleTouch(contact.other->object()); });
    collider_->triggerEntered.Subscribe(
        *this, [this](const Ref<Collider>& other) { HandleTouch(other->object()); });
}

void InteractableBlock::OnFrame() { spriteRenderer->opacity = IsInReach() ? 1 : opacityOutOfReach; }

bool InteractableBlock::IsInReach() const { return transform().position().y >= lowestReachableY; }

bool InteractableBlock::CanBeHit() const {
    return blockValueIndex_ != 0 && collider_->IsEnabled() && IsInReach();
}

void InteractableBlock::SetBlockValueIndex(std::size_t index) {
    blockValueIndex_ = index;
    spriteRenderer->sketch = BlockValue().sprite;
    // All of one kind lie at one depth, and so are drawn in one go.
    spriteRenderer->transform().SetLocalPosition({0, 0, 0.01f * float(index + 1)});
}

void InteractableBlock::SetDamageSprite(std::size_t index) const {
    if (index < config->interactableBlockStages.size())
        stageRenderer->sketch = config->interactableBlockStages[index];
    else
        Logger::LogError("Sprite stages not set");
}

void InteractableBlock::HandleTouch(const SceneObject& other) {
    if (!IsHand(other) || !CanBeHit())
        return;
    const glm::vec3 position = transform().position();
    // With three sketches the index goes to 1 and 2 with new cracks, and at 3 the block breaks.
    if (++currentStageIndex_ < config->interactableBlockStages.size()) {
        SetDamageSprite(currentStageIndex_);
        Squash(spriteRenderer->object());
        Spray(position, {.figure = "dirt-crumb", .count = 4, .size = 0.05f, .direction = {40, 140}});
        PlaySoundAt(position, Sound("dig"));
        return;
    }

    // Disabled before the event is raised: CanBeHit is false from here on, so the points are paid
    // only once.
    collider_->SetEnabled(false);
    spriteRenderer->sketch = config->brokenTintSprite;
    stageRenderer->SetEnabled(false);
    Spray(position, {.direction = {20, 160}});
    PlaySoundAt(position, Sound("coin"));
    blockBroken.Raise(BlockValue().pointValue, position);
}

} // namespace Bomblin::DirtyDigger
