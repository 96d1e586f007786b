#pragma once

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"
#include "games/party/kit/StandingNose.h"
#include "games/party/minigames/nailedit/NailBehaviour.h"
#include "games/party/minigames/nailedit/NailedItGameConfig.h"

#include <memory>
#include <vector>

namespace Bomblin::NailedIt {

// One player's row of nails, which the scene puts where they are all out. If it knows the player's size, they
// stick out less for a small one.
class NailsContainer : public Component {
public:
    struct NailSetStatus {
        int nailIndex = 0;
        int positionY = 0;
        bool isComplete = false;
        glm::vec3 boundsTop {0};
    };

    // Set by the scene
    std::shared_ptr<const NailedItGameConfig> config = std::make_shared<NailedItGameConfig>();
    std::vector<Ref<NailBehaviour>> nails;
    int playerIndex = 0;
    Ref<StandingNose> nose; // of that player; may be missing

    Event<int, int, float> nailHit; // the player's index, the nail's, and how high an adult would have swung
    Event<int, glm::vec3> nailHammered; // the player's index, and the top of the nail before the last hit

    void ShowNails() const;
    void UpdateNailDepth(int nailIndex, int hits); // below 0 it comes out
    std::vector<NailSetStatus> GetNailSetStatus() const;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void Place(NailBehaviour& nail) const;
};

} // namespace Bomblin::NailedIt
