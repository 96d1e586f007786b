#pragma once

#include "engine/scene/Ref.h"
#include "foundation/ui/PlayButton.h"

#include <memory>

class ActivityBase;
class GameTileDetailsView;

// Starts its game when its button is tapped. Who holds the button down for long has changed his mind.
class GamePlayButtonController : public PlayButton {
public:
    std::shared_ptr<ActivityBase> game;
    Ref<GameTileDetailsView> gameTileView;

    void PlayButtonDidClicked() override;

protected:
    void OnCreated() override;

private:
    double pointerDownTime_ = 0; // in game time
};
