#pragma once

#include "foundation/tiles/GameTile.h"
#include "foundation/ui/ViewManager.h"

class GameInstructionsView;
class GameInstructionsViewModel;
class GameLandingView;
class GameLandingViewModel;
class GameTileDetailsView;
class GameTileDetailsViewModel;
class Mod;
struct ModCatalog;
class ModDetailsView;
class ModDetailsViewModel;
class ModSelectionView;
class SetupInstructionView;

// Every game's scene has one of these. It opens the landing view and what can be reached from there, looks
// whether a game can be played now, and is the way back to the home screen.
//
// A second tap on something that is just opening means nothing, and so does every tap once the scene is being
// left.
class BaseGameManager : public ViewManager {
public:
    static constexpr const char* homeUISceneName = "HomeUIScene";

    BaseGameManager();

    // Set by the scene
    Template<GameTile> gameTilePrefab;                         // the scene's tile of the home screen
    Template<GameTileDetailsView> gameTileDetailsViewPrefab;   // the usual one, if the scene says no other
    Template<SetupInstructionView> setupInstructionViewPrefab; // empty: nothing is explained
    Template<GameInstructionsView> gameInstructionsViewPrefab; // the same

    // The same for games with mods. They are only needed if there are any.
    Template<GameLandingView> gameLandingViewPrefab;
    Template<ModSelectionView> modSelectionViewPrefab;
    Template<ModDetailsView> modDetailsViewPrefab;
    bool useGameLandingView = false; // a landing view that shows the mods

    // None before the landing view was opened.
    Ref<GameTileDetailsView> gameTileDetailsView;
    std::shared_ptr<GameTileDetailsViewModel> gameTileDetailsViewModel;
    Ref<GameLandingView> gameLandingView;
    std::shared_ptr<GameLandingViewModel> gameLandingViewModel;

    Task<void> OpenGameTileDetailsView();
    Task<void> OpenGameLandingView();
    Task<void> OpenGameInstructionsView(std::shared_ptr<ActivityBase> game);
    Task<void> LoadHomeUIScene(Ref<const GameTile> tile);

    // Where to stand, if the player was not told just before. It stands in the scene, not on the stack, until
    // its skip button is clicked and the caller destroys it.
    Ref<SetupInstructionView> ShowSetupInstructionViewIfNeeded(SetupInstructionType type);

    // What is switched there is remembered when the list is closed.
    Task<void> OpenModSelectionView(Ref<const GameTile> tile);
    Task<void> SaveAndCloseView(Ref<ModSelectionView> view);
    Task<void> OpenModDetailsView(std::shared_ptr<ModCatalog> modCatalog, std::shared_ptr<Mod> mod);
    void ToggleMod(ModCatalog& modCatalog, Mod& mod);

protected:
    virtual void SetupBindingsForModSelectionView(
        const std::shared_ptr<ModCatalog>& modCatalog, ModSelectionView& view);
    virtual void SetupBindingsForModDetailsView(ModDetailsViewModel& viewModel, ModDetailsView& view);
    virtual void SetupBindingsForGameLandingView(GameLandingViewModel& viewModel);
    virtual void SetupBindingsForGameTileDetailsView(GameTileDetailsViewModel& viewModel) = 0; // all but play
    virtual void SetupBindingsForGameInstructionView(const std::shared_ptr<ActivityBase>& game,
        GameInstructionsViewModel& viewModel, GameInstructionsView& view);

    Ref<const GameTile> gameTile() { return gameTilePrefab.prototype(); }

    // Whether a game can be played here and now. If not, the player has been told.
    Task<bool> IsReadyToPlay(std::shared_ptr<ActivityBase> game);

    // The first who asks may load another scene, nobody after him.
    bool BeginLeaving();
    void StayHere() { isLeaving_ = false; } // it was not possible
    bool IsLeaving() const { return isLeaving_; }

private:
    bool isLeaving_ = false;
};
