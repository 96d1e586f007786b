#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class GameTileDetailsNotifyMeButton;
class Label;

// What a landing view says of a game that is still to come.
class GameTileDetailsTeaserContainer : public Component {
public:
    // Set by the template
    Ref<Label> title;
    Ref<Label> message;
    Ref<GameTileDetailsNotifyMeButton> notifyMeButton;
};
