/*
 * Keeps how deep the nails of one player's row are. Hits of a hammer only go out through nailHit;
 * a nail moves when someone answers with UpdateNailDepth. That changes positionY, from which Place
 * works out the depth, again on later frames because the player's size counts too.
 */
#include "games/party/minigames/nailedit/NailsContainer.h"

#include <algorithm>
#include <cmath>

namespace Bomblin::NailedIt {

void NailsContainer::OnStart() {
    for (int index = 0; index < int(nails.size()); ++index) {
        // The index is bound here, so the row must keep its order from now on.
        nails[index]->hitObserver.Subscribe(*this, [this, index](float swingHeight) {
            nailHit.Raise(playerIndex, index, swingHeight / SizeOf(nose));
        });
        Place(*nails[index]);
    }
}

void NailsContainer::OnFrame() {
    for (const Ref<NailBehaviour>& nail : nails)
        if (!nail->IsComplete())
            Place(*nail);
}

void NailsContainer::Place(NailBehaviour& nail) const {
    // With 10 hits to set, positionY runs from -5 (share 1, wholly out) through 0 (0.5) to 5 (0,
    // wholly in). At size 0.5 these sink to 0.5, 0.75 and 1 of the travel.
    const float shareOut = 0.5f - float(nail.positionY) / float(config->numberOfHitsToSet);
    nail.SinkTo((1 - shareOut * SizeOf(nose)) * config->nailTravel());
}

void NailsContainer::ShowNails() const {
    for (const Ref<NailBehaviour>& nail : nails)
        nail->Show();
}

void NailsContainer::UpdateNailDepth(int nailIndex, int hits) {
    if (nailIndex >= int(nails.size()))
        return;
    NailBehaviour& nail = *nails[nailIndex];
    const int end = config->numberOfHitsToSet / 2;
    const int depth = std::clamp(nail.positionY + hits, -end, end);
    if (std::abs(depth) >= end) {
        nail.SetProgressComplete(hits > 0);
        if (hits > 0)
            nailHammered.Raise(playerIndex, nail.GetColliderTopCenter());
    }
    nail.positionY = depth;
    // OnFrame passes over complete nails, so one that this hit has finished gets its last place
    // here.
    Place(nail);
}

std::vector<NailsContainer::NailSetStatus> NailsContainer::GetNailSetStatus() const {
    std::vector<NailSetStatus> statuses;
    for (const Ref<NailBehaviour>& nail : nails)
        statuses.push_back(
            {int(statuses.size()), nail->positionY, nail->IsComplete(), nail->GetColliderTopCenter()});
    return statuses;
}

} // namespace Bomblin::NailedIt
