#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/View.h"
#include "games/party/match/PlayerScore.h"

#include <memory>

class ActivityBase;
class Button;
class Label;

namespace Bomblin::Landing {

// Tells who leads after a round, and in the end who has won the match. The match says when.
class MetaGameSummaryView : public View {
public:
    enum class WinnerType { Tie, PlayerOne, PlayerTwo };

    // Set by the template
    Ref<PlayerScore> playerOneScore;
    Ref<PlayerScore> playerTwoScore;
    Ref<SceneObject> scoreContainer;
    Ref<SceneObject> winnerContainer; // with the buttons
    Ref<Label> gameTitleLabel;
    Ref<Label> metaGameTitleLabel;
    Ref<Button> collageButton;
    Ref<SceneObject> playerOneNameLabel;
    Ref<SceneObject> playerTwoNameLabel;
    Ref<SceneObject> tieWinnerBoard;
    Ref<SceneObject> playerOneWinnerBoard;
    Ref<SceneObject> playerTwoWinnerBoard;

    static Template<MetaGameSummaryView> StandardTemplate();

    // Set before it starts
    std::shared_ptr<ActivityBase> miniGame;
    std::shared_ptr<ActivityBase> metaGame;

    AsyncMessageBroker<> onTapShowCollage;
    AsyncMessageBroker<> onTapRematch;
    AsyncMessageBroker<> onTapExit;

    void TransitionToWinnerView(WinnerType winnerType);
    void ShowSessionThumbnailCollages() { onTapShowCollage.Publish(); }
    void TapRematchButton() { onTapRematch.Publish(); }
    void TapExitButton() { onTapExit.Publish(); }

    bool OnBackPressed() override;

protected:
    void OnStart() override;
};

} // namespace Bomblin::Landing
