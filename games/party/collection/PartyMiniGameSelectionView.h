#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/party/landing/BaseMetaGameDetailsView.h"

class Button;
class GridLayout;
class GroupOpacity;
class PlayButtonLarge;

namespace Bomblin::Landing {

// A grid with a button for each minigame.
class PartyMiniGameSelectionView : public BaseMetaGameDetailsView {
public:
    // Set by the template
    Ref<GridLayout> buttonGridContainer;
    Template<PlayButtonLarge> playButtonTemplate;
    Ref<SceneObject> lastCell; // of the grid, after the buttons; may be missing
    Ref<GroupOpacity> buttonGroup;
    Ref<SceneObject> autoAdvanceIndicator;
    Ref<Button> closeButton;
    bool isAutoAdvance = false; // it starts a minigame by itself, and takes no taps
    int currMiniGameIndex = 0;  // this one

    static Template<PartyMiniGameSelectionView> StandardTemplate();

    void AdvanceModeDidUpdate();
    void StartAutoAdvanceIfNeeded();

protected:
    void OnStart() override;
};

} // namespace Bomblin::Landing
