#pragma once

#include "engine/scene/SceneObject.h"
#include "foundation/common/AsyncMessageBroker.h"

// "Tell me when the game is here", and then "you will hear from us".
class GameTileDetailsNotifyMeButton : public Component {
public:
    AsyncMessageBroker<Ref<GameTileDetailsNotifyMeButton>> didPress;

    // Set by the template: one of them is shown at a time.
    Ref<SceneObject> callToActionImage;
    Ref<SceneObject> allSetImage;

    void Pressed() { didPress.Publish(*this); }
};
