#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/ui/Elements.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewModel.h"
#include "progression/landing/ModPictureLoader.h"
#include "progression/mods/Mod.h"

class ModSelectionTileView;

class ModSelectionTileViewModel : public ViewModel {
public:
    ReactiveProperty<std::shared_ptr<Mod>> modStream;
    AsyncMessageBroker<> refreshView;
    AsyncMessageBroker<Ref<ModSelectionTileView>> onTapTile;
};

// One mod in the grid of a ModSelectionView.
class ModSelectionTileView : public Component {
public:
    // Set by the template
    Ref<Button> button;
    Ref<UIImage> tileImage;
    Ref<Label> nameText; // may be missing
    Ref<Label> countText;
    Ref<Label> consumableTypeText;
    Ref<ShapeImage> backgroundMpImage; // its outline tells whether the mod is in use
    Ref<Graphic> progressMpImage;
    Ref<SceneObject> lockOverlay;
    Color activatedOutlineColor = Look::lime;

    const std::shared_ptr<ModSelectionTileViewModel> model = std::make_shared<ModSelectionTileViewModel>();

    void SetupBindings();
    void RefreshView(const std::shared_ptr<Mod>& mod); // nothing for none
    void UpdateBackground(bool isActive);
    void UpdateTileImage();
    void OnTapModTile() { model->onTapTile.Publish(*this); }

protected:
    void OnStart() override;

private:
    Color nonActivatedOutlineColor_;
    ModPictureLoader imageLoader_ {"tile"};
};
