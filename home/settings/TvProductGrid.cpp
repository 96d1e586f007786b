/*
 * Keeps a copy of the product, then fills the cell's name and picture from it.
 */
#include "home/settings/TvProductGrid.h"

#include "engine/ui/Label.h"
#include "engine/ui/UIImage.h"

void TvProductGrid::UpdateWithProduct(const TvProduct& shown) {
    product = shown;
    nameLabel->Follow(product.localizedProductName);
    imageView->picture = product.productImage;
}
