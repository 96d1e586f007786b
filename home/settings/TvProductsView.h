#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"
#include "home/settings/TvProductGrid.h"

// The cables and adapters that suit this device, each with the way to its shop.
class TvProductsView : public View {
public:
    // Set by the template
    std::vector<TvProduct> allProducts;
    std::vector<Ref<TvProductGrid>> productGrids; // the first ones get the products
    Ref<SceneObject> container;

    AsyncMessageBroker<> onTapClose;

    static Template<TvProductsView> StandardTemplate();

    void OnTapCloseButton() { onTapClose.Publish(); }
    void OnTapBuyNowButton(const TvProduct& product);

protected:
    void OnStart() override;
};
