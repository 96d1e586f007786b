#pragma once

#include "engine/async/Event.h"
#include "engine/physics/Touching.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "games/party/minigames/dirtydigger/DirtyDiggerGameConfig.h"

#include <memory>
#include <optional>

namespace Bomblin::DirtyDigger {

// A block of the shaft, which cracks whenever a digger lands on it.
class BreakableBlock : public Component {
public:
    // Set by the scene
    std::shared_ptr<const DirtyDiggerGameConfig> config = std::make_shared<DirtyDiggerGameConfig>();
    Ref<SpriteRenderer> spriteRenderer;

    Event<float> blockHit;        // the y of its top
    Event<glm::vec2> blockBroken; // its middle

    void SetSprite(std::size_t stageIndex) const;

protected:
    void OnCreated() override;

private:
    void HandleContact(const Contact& contact);

    std::size_t currentStageIndex_ = 0;
    std::optional<double> lastHitTime_; // in physics seconds
};

} // namespace Bomblin::DirtyDigger
