#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/scene/SceneObject.h"
#include "games/party/minigames/nailedit/MergedHammerBehaviour.h"
#include "games/party/minigames/nailedit/NailedItGameConfig.h"
#include "games/party/minigames/nailedit/SingleHammerBehaviour.h"

#include <memory>
#include <vector>

namespace Bomblin::NailedIt {

// A player's two hammers, and the big one that they become when they are held together.
class PlayerHammers : public Component {
public:
    // Set by the scene
    std::shared_ptr<const NailedItGameConfig> config = std::make_shared<NailedItGameConfig>();
    std::vector<Ref<SingleHammerBehaviour>> hammers;
    Ref<MergedHammerBehaviour> mergedHammer;
    Ref<AudioSource> audioSource;

    bool isMerged() const { return isMerged_; }
    void ActivateForPlayer(int playerIndex) const;

protected:
    void OnStart() override;

private:
    void HandleBeginMerge();
    void HandleCancelMerge();
    void SetMerged(bool isMerged);

    bool isMerged_ = false;
};

} // namespace Bomblin::NailedIt
