#pragma once

#include "engine/async/Event.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Ref.h"
#include "engine/ui/widgets/Toggle.h"
#include "games/party/kit/PlayerHandColliderWithVelocity.h"
#include "games/party/minigames/nailedit/NailedItGameConfig.h"
#include "games/party/minigames/nailedit/SwungHammer.h"

#include <memory>

namespace Bomblin::NailedIt {

// The hammer in one hand. It notices when the other one, which has the same tag, is held against it, and hits
// nothing until they part.
class SingleHammerBehaviour : public SwungHammer {
public:
    enum class State { Single, WaitingForThresholdToMerge, Merged, WaitingForThresholdToUnmerge };

    // Set by the scene
    std::shared_ptr<const NailedItGameConfig> config = std::make_shared<NailedItGameConfig>();

    Event<> onBeginMerge;
    Event<> onCancelMerge;

    bool ShouldEnableTriggerEnter() override { return state_ != State::Merged; }
    void Toggle(bool isShown) const { image->SetActive(isShown); }
    void CancelPendingMerge();

protected:
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    Ref<PlayerHandColliderWithVelocity> PartnerOf(const Ref<Collider>& other) const;
    void HandleStay(const PlayerHandColliderWithVelocity& partner);
    void HandleExit();
    void Enter(State state);
    bool HasBeenInStateFor(float seconds) const;

    State state_ = State::Single;
    double stateStart_ = 0; // in physics seconds
};

} // namespace Bomblin::NailedIt
