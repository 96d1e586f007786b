/*
 * Declares one card of a mod strip together with the model that drives it. ShowModTiles puts a mod
 * into the model's modStream. Taps travel the other way: they are published on the model's brokers
 * with the card itself as the message, so whoever listens can read from it the mod it holds at
 * that moment.
 */
#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/ui/Elements.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewModel.h"
#include "progression/landing/ModPictureLoader.h"
#include "progression/mods/Mod.h"

// Declared ahead because the brokers below pass the card around, while the card in turn holds this
// model.
class ModSelectionScrollTileView;

class ModSelectionScrollTileViewModel : public ViewModel {
public:
    // May hold null, for which RefreshView shows nothing.
    ReactiveProperty<std::shared_ptr<Mod>> modStream;
    AsyncMessageBroker<Ref<ModSelectionScrollTileView>> onTapMod;
    AsyncMessageBroker<Ref<ModSelectionScrollTileView>> onTapInfo;
};

// The card of one mod in the strip before a game.
class ModSelectionScrollTileView : public Component {
public:
    // Set by the template
    Ref<ShapeImage> background;
    Ref<ShapeImage> iconBackground;
    Color commonModIconBackground = Look::grass;
    Color rareModIconBackground = Look::pool;
    Color epicModIconBackground = Look::magenta;
    Ref<SceneObject> lockedView;
    Ref<SceneObject> unlockedView;
    Ref<SceneObject> appliedModIcon;
    Ref<SceneObject> consumableState;
    Ref<Slider> durableProgress;
    Ref<Label> durableProgressText;
    Ref<Label> consumableCountText;
    Ref<Label> title;
    Ref<UIImage> icon;
    Ref<Button> infoButton;

    // Made once and kept for the life of the card. ShowModTiles reuses a card by setting another
    // mod in this model, and subscriptions to the brokers stay valid because the model itself is
    // not exchanged.
    const std::shared_ptr<ModSelectionScrollTileViewModel> model =
        std::make_shared<ModSelectionScrollTileViewModel>();

    void RefreshView(const std::shared_ptr<Mod>& mod); // nothing for none
    void UpdateIconBackground(ModRarity rarity);
    void UpdateIconImage() { iconLoader_.Show(iconImageReference_, icon); }
    void OnTapMod() { model->onTapMod.Publish(*this); }
    void OnTapInfo() { model->onTapInfo.Publish(*this); }

protected:
    void OnStart() override;

private:
    void ShowLocked(const Mod& mod);
    void ShowUnlocked(const Mod& mod);

    // UpdateIconImage passes this to the loader, so it has to be set before that call.
    AssetReferencePtr iconImageReference_;
    ModPictureLoader iconLoader_ {"icon"};
};
