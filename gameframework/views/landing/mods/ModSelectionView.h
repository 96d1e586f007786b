#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"
#include "gameframework/views/landing/mods/ModSelectionTileView.h"
#include "progression/mods/ModCatalog.h"

class ModSelectionViewModel : public ViewModel {
public:
    using ModBroker = AsyncMessageBroker<std::shared_ptr<ModCatalog>, std::shared_ptr<Mod>>;

    ReactiveProperty<std::shared_ptr<ModCatalog>> modCatalogStream;

    AsyncMessageBroker<> onTapClose;
    ModBroker onTapUseMod;
    ModBroker onTapRemoveMod;
    ModBroker onTapInfo;
};

// The mods of a game in a grid. A tap on one brings up buttons below it: to use it, put it away, or read
// about it.
class ModSelectionView : public View {
public:
    // Set by the template
    Template<ModSelectionTileView> tileTemplate;
    Ref<SceneObject> tileContainer;
    Ref<SceneObject> buttonContainer; // holds these two:
    Ref<SceneObject> normalButtonsContainer;
    Ref<SceneObject> debugButtonsContainer;
    Ref<Graphic> useButton;
    Ref<Graphic> removeButton;
    Ref<Button> infoButton;
    Color disabedUseButtonColor;

    const std::shared_ptr<ModSelectionViewModel> model = std::make_shared<ModSelectionViewModel>();
    Ref<ModSelectionTileView> selectedTile; // tapped last

    void SetupBindings();
    void RefreshView(const std::shared_ptr<ModCatalog>& catalog);
    void RefreshUseRemoveButtons();
    void OnTapTile(ModSelectionTileView& tile);

    void OnClosePressed() { model->onTapClose.Publish(); }
    bool OnBackPressed() override { return false; }

    // Nothing without a selected tile.
    void OnTapUseModButton() { PublishSelected(model->onTapUseMod); }
    void OnTapRemoveModButton() { PublishSelected(model->onTapRemoveMod); }
    void OnTapInfoButton();
    void OnTapDevIncreaseCountButton();
    void OnTapDevDecreaseCountButton();
    void OnTapDevToggleUnlockButton();

protected:
    void OnStart() override;

private:
    std::shared_ptr<Mod> selectedMod() const;
    void PublishSelected(ModSelectionViewModel::ModBroker& broker);
    void ChangeSelected(const std::function<void(Mod&)>& change);
    void SelectUseOrRemoveButton();

    Color nonActivatedUseButtonColor_;
};
