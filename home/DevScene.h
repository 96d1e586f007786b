#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/tiles/GameTile.h"

class ActivityBase;

// What the home scene knows of the developer scene, which is built on top of it in `admin/`.
class DevScene : public Component {
public:
    static constexpr const char* sceneName = "ParseDevScene";

    std::vector<Template<GameTile>> gameTiles;       // set by the home scene
    std::shared_ptr<ActivityBase> zedudeJumpTestbed; // set by the developer scene

    // The home scene closes the developer scene, and then does what was asked for.
    AsyncMessageBroker<> onViewSessionPressed;
    AsyncMessageBroker<> onTriggerVqmSurvey;
    AsyncMessageBroker<> onZedudeJumpTestbedPressed;
};
