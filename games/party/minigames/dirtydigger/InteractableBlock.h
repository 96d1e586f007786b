#pragma once

#include "engine/async/Event.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/minigames/dirtydigger/DirtyDiggerGameConfig.h"

#include <memory>

namespace Bomblin::DirtyDigger {

// A block beside the shaft. A treasure in it can be punched out while it lies in the top row.
class InteractableBlock : public Component {
public:
    // Set by the scene
    std::shared_ptr<const DirtyDiggerGameConfig> config = std::make_shared<DirtyDiggerGameConfig>();
    Ref<SketchRenderer> spriteRenderer;
    Ref<SketchRenderer> stageRenderer;

    Event<int, glm::vec2> blockBroken; // its points, and where it was

    const InteractableBlockDefinition& BlockValue() const {
        return config->interactableBlocks.at(blockValueIndex_);
    }
    void SetBlockValueIndex(std::size_t index);
    void SetDamageSprite(std::size_t index) const;
    bool CanBeHit() const;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    bool IsInReach() const;
    void HandleTouch(const SceneObject& other);

    Ref<Collider> collider_;
    std::size_t blockValueIndex_ = 0;
    std::size_t currentStageIndex_ = 0;
};

} // namespace Bomblin::DirtyDigger
