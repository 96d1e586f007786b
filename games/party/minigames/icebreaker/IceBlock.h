#pragma once

#include "engine/async/Event.h"
#include "engine/physics/Touching.h"
#include "engine/render/Picture.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/scene/SceneObject.h"
#include "games/party/kit/StandingNose.h"
#include "games/party/minigames/icebreaker/IceBreakerGameConfig.h"

#include <memory>
#include <vector>

namespace Bomblin::IceBreaker {

// A block that cracks under the picks of its owner.
class IceBlock : public Component {
public:
    enum class State { Disabled, Normal };

    // Set by the template
    Ref<SpriteRenderer> iceImage;
    Ref<TextRenderer> label;
    Ref<ParticleSystem> hitEffect;

    // Set by the rule
    std::shared_ptr<const IceBreakerGameConfig> config = std::make_shared<IceBreakerGameConfig>();
    int playerIndex = 0;
    Ref<StandingNose> nose; // of its owner, for a small one cannot swing as fast; may be missing

    Event<int, int, Ref<IceBlock>, int> targetHitObserver; // the damage, its owner, and the hit points left

    void SetImages(std::vector<PictureRef> sprites);
    void SetHitPoints(int hitPoints); // of a whole block
    int hitPoints() const { return hitPoints_; }

    void SetState(State state) { state_ = state; }
    State state() const { return state_; }

    void RemoveTarget();

protected:
    void OnCreated() override;
    void OnLateFrame() override { label->transform().SetAngle(0); } // however the block has tumbled

private:
    void HandleContact(const Contact& contact);
    void Redraw() const;

    std::vector<PictureRef> iceImages_;
    int maxHitPoints_ = 5;
    int hitPoints_ = 5;
    State state_ = State::Disabled;
};

} // namespace Bomblin::IceBreaker
