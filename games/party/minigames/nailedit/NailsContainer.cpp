#include "games/party/minigames/nailedit/NailsContainer.h"

#include <algorithm>
#include <cmath>

namespace Bomblin::NailedIt {

void NailsContainer::OnStart() {
    lowestHead_ = nails.front()->transform().localPosition().y - config->nailTravel();
    for (int index = 0; index < int(nails.size()); ++index)
        nails[index]->hitObserver.Subscribe(*this, [this, index](float swingHeight) {
            nailHit.Raise(playerIndex, index, swingHeight / SizeOf(nose));
        });
}

void NailsContainer::OnFrame() {
    for (const Ref<NailBehaviour>& nail : nails)
        if (!nail->IsComplete())
            Place(*nail);
}

void NailsContainer::Place(const NailBehaviour& nail) const {
    const float shareOut = 0.5f - float(nail.positionY) / float(config->numberOfHitsToSet);
    nail.SetHeight(lowestHead_ + shareOut * config->nailTravel() * SizeOf(nose));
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
    nail.positionY = std::clamp(nail.positionY + hits, -end, end);
    Place(nail);
    if (std::abs(nail.positionY) < end)
        return;

    nail.SetProgressComplete(hits > 0);
    if (hits > 0)
        nailHammered.Raise(playerIndex, nail.GetColliderTopCenter());
}

std::vector<NailsContainer::NailSetStatus> NailsContainer::GetNailSetStatus() const {
    std::vector<NailSetStatus> statuses;
    for (const Ref<NailBehaviour>& nail : nails)
        statuses.push_back(
            {int(statuses.size()), nail->positionY, nail->IsComplete(), nail->GetColliderTopCenter()});
    return statuses;
}

} // namespace Bomblin::NailedIt
