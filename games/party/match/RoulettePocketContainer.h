#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/party/match/RoulettePocket.h"

namespace Bomblin::Landing {

// One of the wheel's places for a minigame.
class RoulettePocketContainer : public Component {
public:
    Ref<RoulettePocket> pocket; // none in an empty place

    void SetupPocket(const Template<SceneObject>& pocketTemplate, bool isNew) {
        if (!pocketTemplate)
            return;
        pocket = pocketTemplate.Instantiate(object()).Find<RoulettePocket>();
        pocket->isNew = isNew;
    }
};

} // namespace Bomblin::Landing
