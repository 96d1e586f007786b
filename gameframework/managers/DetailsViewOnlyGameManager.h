#pragma once

#include "gameframework/managers/BaseGameManager.h"

class SceneTransitionView;

// Manages a scene that is only a landing view: each of its games has a scene of its own.
class DetailsViewOnlyGameManager : public BaseGameManager {
public:
    // Set by the scene. Covers the screen while the game loads; may be empty.
    Template<SceneTransitionView> sceneTransitionViewPrefeb;

    Task<void> PrepareAndOpenGameplayView(std::shared_ptr<ActivityBase> game);
    Task<void> OpenGameplayView(std::shared_ptr<ActivityBase> game);

protected:
    void OnCreated() override;

    void SetupBindingsForGameLandingView(GameLandingViewModel& viewModel) override; // it has none
    void SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) override;
    void SetupBindingsForGameInstructionView(const std::shared_ptr<ActivityBase>& game,
        GameInstructionsViewModel& viewModel, GameInstructionsView& view) override;

private:
    Task<void> OpenWhenSkipped(Ref<SetupInstructionView> instructions, std::shared_ptr<ActivityBase> game);
};
