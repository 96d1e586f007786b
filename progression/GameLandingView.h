#pragma once

#include "engine/async/ReactiveProperty.h"
#include "foundation/tiles/GameTile.h"
#include "foundation/ui/View.h"
#include "foundation/ui/ViewModel.h"
#include "progression/mods/ModCatalog.h"

class AspectRatioFitter;
class Graphic;
class ModSelectionScrollView;
class UIImage;

class GameLandingViewModel : public ViewModel {
public:
    explicit GameLandingViewModel(Ref<const GameTile> tile);

    ReactiveProperty<Ref<const GameTile>> gameTile;
    ReactiveProperty<std::shared_ptr<ModCatalog>> modCatalog; // none for a game without mods

    AsyncMessageBroker<std::shared_ptr<ActivityBase>> onTapPlay;
    AsyncMessageBroker<> onTapClose;
    AsyncMessageBroker<std::shared_ptr<ModCatalog>, std::shared_ptr<Mod>> onTapMod;
    AsyncMessageBroker<std::shared_ptr<ModCatalog>, std::shared_ptr<Mod>> onTapInfo;
};

// A game's first screen while mods are on: its mods in a strip, and Play. The scene's manager acts on the
// taps.
class GameLandingView : public View {
public:
    // Set by the template
    Ref<Graphic> floor;           // these three may be missing:
    Ref<Label> titleText;         // for a game without a picture of its title
    Ref<Label> descriptionText;   // of the mod that was tapped last
    Ref<UIImage> backgroundImage; // the game's figure
    Ref<AspectRatioFitter> backgroundImageAspectRatioFitter;
    Ref<UIImage> titleImage;
    Ref<AspectRatioFitter> titleImageAspectRatioFitter;
    Ref<ModSelectionScrollView> modSelectionScrollView;

    void SetModel(std::shared_ptr<GameLandingViewModel> model) {
        model_ = std::move(model);
    } // before it starts

    void UpdateView(const GameTile& tile);
    void RefreshScrollView();
    void OnTapPlay();
    void OnTapClose() { model_->onTapClose.Publish(); }
    bool OnBackPressed() override;

protected:
    void OnStart() override;

private:
    void Describe(const LocalizedString& text);

    std::shared_ptr<GameLandingViewModel> model_;
};
