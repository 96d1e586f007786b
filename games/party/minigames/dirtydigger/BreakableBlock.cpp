/*
 * Wears a block down as players touch it: each counted hit moves it on by a stage with its own
 * picture, until the stages run out and it breaks. Its events tell the cave map.
 */
#include "games/party/minigames/dirtydigger/BreakableBlock.h"

#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "foundation/Logger.h"

#include <string>

namespace Bomblin::DirtyDigger {

void BreakableBlock::OnCreated() {
    object().Find<Collider>()->contactBegan.Subscribe(
        *this, [this](const Contact& contact) { HandleContact(contact); });
}

void BreakableBlock::SetSprite(std::size_t stageIndex) const {
    if (stageIndex < config->stages.size())
        spriteRenderer->picture = config->stages[stageIndex];
    else
        Logger::LogError("Sprite stages not set");
}

void BreakableBlock::HandleContact(const Contact& contact) {
    const std::string& tag = contact.other->object().tag;
    const double now = Now().physicsSeconds();
    // Only a counted hit sets lastHitTime_, so contacts during the cooldown don't prolong it. The
    // first hit finds no time and counts.
    const bool isCoolingDown = lastHitTime_ && now - *lastHitTime_ < config->jumpCooldown;
    if (isCoolingDown || (tag != "Player1" && tag != "Player2"))
        return;
    lastHitTime_ = now;

    Collider& collider = *object().Find<Collider>();
    // With 3 stages, two hits show stages 1 and 2, and the third breaks the block.
    if (++currentStageIndex_ < config->stages.size()) {
        blockHit.Raise(collider.bounds().max.y);
        SetSprite(currentStageIndex_);
    } else {
        blockBroken.Raise(collider.bounds().center());
        collider.SetEnabled(false);
        spriteRenderer->SetEnabled(false);
    }
}

} // namespace Bomblin::DirtyDigger
