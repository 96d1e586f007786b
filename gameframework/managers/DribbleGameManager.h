#pragma once

#include "gameframework/managers/MultiClassicARGameManager.h"

// Manages the scene of the games with a ball. Its landing view leads to a second one, which has a play button
// for each of them.
class DribbleGameManager : public MultiClassicARGameManager {
public:
    DribbleGameManager();

    // Set by the scene
    Template<GameTile> dribbleGameTilePrefab;
    Template<GameTileDetailsView> dribbleGameTileDetailsViewPrefab; // the usual one, if it says no other

    Ref<GameTileDetailsView> dribbleGameTileDetailsView; // the last one
    std::shared_ptr<GameTileDetailsViewModel> dribbleGameTileDetailsViewModel;

    Task<void> OpenDribbleGameTileDetailsView();
    Task<void> OpenGameplayView(Ref<SceneObject> mainGameObject, bool isRestart) override;

protected:
    void OnCreated() override;

    void SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) override;
    virtual void SetupBindingsForDribbleGameTileDetailsView(GameTileDetailsViewModel& viewModel);

private:
    Task<void> ShowOnboardingAlertDialogueIfNeeded();
    Task<void> ReturnToGameTileDetailsView();
};
