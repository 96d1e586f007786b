/*
 * Shows one product in a cell and passes it on when the buy button is tapped.
 */
#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "home/settings/TvProduct.h"

class Label;
class UIImage;

// The cell of one product.
class TvProductGrid : public Component {
public:
    // Set by the template
    Ref<Label> nameLabel;
    Ref<UIImage> imageView;

    // What a tap raises, so it has to be set through UpdateWithProduct before the cell is switched
    // on.
    TvProduct product;
    Event<TvProduct> didTapBuyNow;

    void UpdateWithProduct(const TvProduct& shown);
    void OnTapBuyNowButton() { didTapBuyNow.Raise(product); }
};
