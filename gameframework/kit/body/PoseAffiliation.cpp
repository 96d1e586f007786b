#include "gameframework/kit/body/PoseAffiliation.h"

#include "gameframework/kit/body/PoseFollower.h"

#include <algorithm>

int PoseAffiliation::ValidPoseCount() const {
    return int(std::count_if(poseFollowers.begin(), poseFollowers.end(),
        [](const Ref<PoseFollower>& follower) { return follower->object().IsActive(); }));
}

// One player alone may stand on either side, and needs what is on both.
void PoseAffiliation::OnFrame() {
    const std::size_t count = ValidPoseCount();
    const std::size_t shown = count == 1 ? std::min<std::size_t>(2, players.size()) : players.size();
    for (std::size_t i = 0; i < players.size(); ++i)
        if (count == 0 || i < shown)
            players[i]->SetActive(count > 0);
}
