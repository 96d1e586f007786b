/*
 * Declares the strip and its model. Set a catalogue in modCatalogStream to fill the strip, and
 * subscribe to the model's two brokers to hear which mod was tapped and in which catalogue.
 */
#pragma once

#include "engine/scene/Template.h"
#include "progression/landing/ModSelectionScrollTileView.h"
#include "progression/mods/ModCatalog.h"

class ModSelectionScrollViewModel : public ViewModel {
public:
    // Null counts as a catalogue without mods: the refresh then destroys the tiles.
    ReactiveProperty<std::shared_ptr<ModCatalog>> modCatalogStream;
    AsyncMessageBroker<std::shared_ptr<ModCatalog>, std::shared_ptr<Mod>> onTapMod;
    AsyncMessageBroker<std::shared_ptr<ModCatalog>, std::shared_ptr<Mod>> onTapInfo;
};

// The strip of a game's mods.
class ModSelectionScrollView : public Component {
public:
    // Set by the template
    Template<ModSelectionScrollTileView> tileTemplate;
    Ref<ScrollView> scrollView;
    Ref<UIRectangle> tileContainer;
    CancellationToken token; // with it the strip stops following its catalogue

    const std::shared_ptr<ModSelectionScrollViewModel> model =
        std::make_shared<ModSelectionScrollViewModel>();

    void RefreshView(const std::shared_ptr<ModCatalog>& modCatalog);
    // Applies the current catalogue again, for example after its list of mods was changed in
    // place, which sets no new value in the stream.
    void RefreshView() { RefreshView(model->modCatalogStream.value()); }
    void OnTapMod(const ModSelectionScrollTileView& tileView);
    void OnTapInfo(const ModSelectionScrollTileView& tileView);

protected:
    void OnStart() override;
};
