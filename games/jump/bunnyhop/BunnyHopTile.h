#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "foundation/settings/PlayerPrefsStore.h"

namespace BunnyHop {

// On the home screen's tile: a ribbon until the player has seen the newest levels.
class BunnyHopTile : public Component {
public:
    Ref<SceneObject> newLevelRibbon; // set by the template

protected:
    void OnStart() override {
        newLevelRibbon->SetActive(PlayerPrefsStore::BunnyHop::shouldShowNewLevelRibbon());
    }
};

} // namespace BunnyHop
