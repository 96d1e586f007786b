#pragma once

#include "gameframework/managers/BaseClassicARGameManager.h"

// Manages a scene with several games.
class MultiClassicARGameManager : public BaseClassicARGameManager {
public:
    struct GameLauncher {
        Ref<SceneObject> mainGameObject; // has the game; inactive until it is played
        Ref<GameUIManager> gameUIManager;
        std::string gameIdSelector; // GameIdMethods::StringValue of the game
    };

    std::vector<GameLauncher> gameLaunchers; // set by the scene
    int gameLauncherIndex = 0;               // of the game that was chosen last; -1 if there is no such game

    virtual Task<void> PrepareAndOpenGameplayView(
        std::shared_ptr<ActivityBase> game, Ref<SceneObject> mainGameObject);
    virtual Task<void> OpenGameplayView(Ref<SceneObject> mainGameObject, bool isRestart);

protected:
    void OnCreated() override;

    void SetupBindingsForGameLandingView(GameLandingViewModel& viewModel) override;
    void SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) override;
    void SetupBindingsForGameInstructionView(const std::shared_ptr<ActivityBase>& game,
        GameInstructionsViewModel& viewModel, GameInstructionsView& view) override;
    Task<void> RestartGame() override;

    Task<void> LaunchGame(std::shared_ptr<ActivityBase> game);

private:
    Task<void> OpenFirstView(const RestartData& restartData);
};
