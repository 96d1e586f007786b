#pragma once

#include "gameframework/managers/BaseGameManager.h"

class GameInstructionsView;
class GameInstructionsViewModel;
class SceneTransitionView;

// Manages a scene that is only a landing view: each of its games has a scene of its own.
class DetailsViewOnlyGameManager : public BaseGameManager {
public:
    // Set by the scene; both may be empty.
    Template<SceneTransitionView> sceneTransitionViewPrefeb; // covers the screen while the game loads
    Template<GameInstructionsView> gameInstructionsViewPrefab;

    Task<void> OpenGameInstructionsView(std::shared_ptr<ActivityBase> game);
    Task<void> PrepareAndOpenGameplayView(std::shared_ptr<ActivityBase> game);
    Task<void> OpenGameplayView(std::shared_ptr<ActivityBase> game);

protected:
    void OnCreated() override;

    void SetupBindingsForGameLandingView(GameLandingViewModel& viewModel) override; // it has none
    void SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) override;
    virtual void SetupBindingsForGameInstructionView(const std::shared_ptr<ActivityBase>& game,
        GameInstructionsViewModel& viewModel, GameInstructionsView& view);

private:
    Task<void> OpenWhenSkipped(Ref<SetupInstructionView> instructions, std::shared_ptr<ActivityBase> game);
};
