/*
 * Keeps the strip's tiles in step with the catalogue in its model and turns a tap on a tile into a
 * message that carries both catalogue and mod. A new catalogue leads to RefreshView, which has
 * ShowModTiles fill the container.
 */
#include "progression/landing/ModSelectionScrollView.h"

#include "progression/landing/ModTiles.h"

using TileView = ModSelectionScrollTileView;

void ModSelectionScrollView::OnStart() {
    model->modCatalogStream.Subscribe(*this, [this](const std::shared_ptr<ModCatalog>& catalog) {
        // Once the token has ended, later catalogues are ignored and the tiles stay as they are.
        if (!token.HasEnded())
            RefreshView(catalog);
    });
}

void ModSelectionScrollView::RefreshView(const std::shared_ptr<ModCatalog>& modCatalog) {
    // Only new tiles are returned, so each is subscribed once; subscribing reused ones again would
    // publish a single tap several times.
    for (const Ref<TileView>& added : ShowModTiles(modCatalog.get(), tileTemplate, tileContainer->object())) {
        added->model->onTapMod.Subscribe(*this, [this](const Ref<TileView>& tile) { OnTapMod(*tile); });
        added->model->onTapInfo.Subscribe(*this, [this](const Ref<TileView>& tile) { OnTapInfo(*tile); });
    }
}

void ModSelectionScrollView::OnTapMod(const TileView& tileView) {
    // A tap is dropped unless both catalogue and mod are there, so subscribers receive no null.
    if (model->modCatalogStream.value() && tileView.model->modStream.value())
        model->onTapMod.Publish(model->modCatalogStream.value(), tileView.model->modStream.value());
}

void ModSelectionScrollView::OnTapInfo(const TileView& tileView) {
    if (model->modCatalogStream.value() && tileView.model->modStream.value())
        model->onTapInfo.Publish(model->modCatalogStream.value(), tileView.model->modStream.value());
}
