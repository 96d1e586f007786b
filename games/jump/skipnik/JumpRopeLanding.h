#pragma once

#include "engine/scene/Template.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "gameframework/managers/DetailsViewOnlyGameManager.h"
#include "gameframework/views/landing/GameTileDetailsView.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"

#include <memory>
#include <vector>

namespace JumpRope {

// The landing view, with a play button for one player and one for two, and buttons for the gallery and the
// history.
class JumpRopeGameTileDetailsView : public GameTileDetailsView {
public:
    static Template<GameTileDetailsView> StandardTemplate();

    // Set by the template
    std::vector<std::shared_ptr<ActivityBase>> referenceGames; // for one player, then for two
    std::shared_ptr<ActivityBase> collectionGame;
    std::shared_ptr<ActivityBase> historyGame;

    AsyncMessageBroker<std::shared_ptr<ActivityBase>> collectionPressed;
    AsyncMessageBroker<std::shared_ptr<ActivityBase>> historyPressed;

    void OnPlayPressed(const std::shared_ptr<ActivityBase>& game) override;
    void OnPlayLongPressed(const std::shared_ptr<ActivityBase>& game) override;
    void OnCollectionButtonClicked();
    void OnHistoryButtonClicked();

    // The stored number of players is how the game's scene learns of the choice.
    void UpdateFlexibleSettings(const std::shared_ptr<ActivityBase>& game) const;
    static void RemoveFlexibleSettings(const ActivityBase& game);
};

class JumpRopeWelcomeGameManager : public DetailsViewOnlyGameManager {
protected:
    void SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) override;
};

} // namespace JumpRope
