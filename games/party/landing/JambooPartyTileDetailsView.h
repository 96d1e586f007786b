#pragma once // not used by the application yet

#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "engine/ui/Layout.h"
#include "foundation/tiles/GameTile.h"
#include "gameframework/views/landing/GameTileDetailsView.h"

namespace Bomblin::Landing {

// The usual landing view for the party's tile: a play button for each of its games but the party itself.
class JambooPartyTileDetailsView : public GameTileDetailsView {
public:
    Ref<GridLayout> buttonGridContainer; // set by the template

    static Template<GameTileDetailsView> StandardTemplate();

protected:
    void SetupBindingToHighlights() override {} // the party has none
    void SetupPlayButtons(const GameTile& tile) override;
    void SetButtonsContainerActive() override;
};

} // namespace Bomblin::Landing
