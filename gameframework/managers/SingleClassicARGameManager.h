#pragma once

#include "gameframework/managers/BaseClassicARGameManager.h"

// Manages a scene with one game: the primary one of its tile.
class SingleClassicARGameManager : public BaseClassicARGameManager {
public:
    // Set by the scene
    Ref<SceneObject> mainGameObject; // has the game; inactive until it is played
    Ref<GameUIManager> gameUIManager;

    virtual Task<void> PrepareAndOpenGameplayView(std::shared_ptr<ActivityBase> game);
    virtual Task<void> OpenGameplayView(bool isRestart);

protected:
    void OnCreated() override;

    void SetupBindingsForGameLandingView(GameLandingViewModel& viewModel) override;
    void SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) override;
    void SetupBindingsForGameInstructionView(const std::shared_ptr<ActivityBase>& game,
        GameInstructionsViewModel& viewModel, GameInstructionsView& view) override;
    Task<void> RestartGame() override;
};
