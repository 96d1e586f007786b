/*
 * Shows the products that suit this device in a fixed set of cells. The template reads the
 * products and builds the cells switched off; OnStart filters the list and switches on as many
 * cells as it can fill. A tap on a buy button travels from the cell through its event to the view,
 * which opens the shop's address and reports the purchase link.
 */
#include "home/settings/TvProductsView.h"

#include "engine/text/LocalizedString.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/analytics/HomeEvents.h"
#include "foundation/ui/ViewTemplate.h"
#include "home/WebAddresses.h"
#include "home/settings/SettingsPage.h"

// Also the limit of what is shown: a fifth suitable product gets no cell.
static constexpr int cellCount = 4;
static constexpr float tabletScale = 0.75f;

void TvProductsView::OnStart() {
    std::vector<TvProduct> products = allProducts;
    // Works on a copy, so allProducts keeps the unsuitable ones too.
    std::erase_if(products, [](const TvProduct& product) { return !product.SuitsThisDevice(); });
    // Stops at the shorter of the two lists. Two products leave the last two cells switched off,
    // and six products fill the four cells in file order.
    for (std::size_t index = 0; index < std::min(products.size(), productGrids.size()); ++index) {
        productGrids[index]->UpdateWithProduct(products[index]);
        productGrids[index]->object().SetActive(true);
    }
    if (DeviceTypeChecker::GetDeviceType() == DeviceType::Tablet)
        container->transform().SetLocalScale({tabletScale, tabletScale, 1});
    // Comes after the cells are switched on, so that the first product's button is there to be
    // selected.
    if (const Ref<Button> first = container->FindInChildren<Button>())
        Select(first->object());
}

void TvProductsView::OnTapBuyNowButton(const TvProduct& product) {
    OpenAddress(product.productLink);
    // Reports productName, which stays the same in every language, and not the translated name.
    Analytics::DidTapPurchaseProduct(product.productName, product.productLink);
}

// ---- How it looks ------------------------------------------------------------------------------------

static void AddCell(TvProductsView& view) {
    constexpr float inside = 32, pictureSize = 300, nameHeight = 170;
    ShapeImage& card =
        AddPanel(*view.container, {.color = white, .cornerRadius = Look::tileRadius, .name = "Product"});
    TvProductGrid& cell = card.object().Add<TvProductGrid>();
    cell.imageView = AddPicture(card, {.place = TopStrip(pictureSize, inside, inside)});
    // Starts at 300 + 48 = 348, which is 16 below the picture's end at 332, and ends at 518 of the
    // cell's 720.
    cell.nameLabel = AddLabel(card,
        {.text = "",
            .size = Look::tileText,
            .color = Look::ink,
            .place = TopStrip(nameHeight, pictureSize + 1.5f * inside, inside),
            .name = "Name"});
    cell.nameLabel->shrinksToFit = true;
    AddButton(card,
        {.label = Localized("tv_products_buy"),
            .place = BottomCenter({0, 1.5f * inside}),
            .name = "Buy",
            .onClick = [&cell] { cell.OnTapBuyNowButton(); }});
    // The cell knows nothing of the view; this subscription is the link between them, with the
    // view as its owner.
    cell.didTapBuyNow.Subscribe(view, [&view](const TvProduct& product) { view.OnTapBuyNowButton(product); });
    card.object().SetActive(false); // until it has a product
    view.productGrids.emplace_back(cell);
}

Template<TvProductsView> TvProductsView::StandardTemplate() {
    return ViewTemplate<TvProductsView>({.name = "TvProductsView"}, [](TvProductsView& view) {
        LineLayout& list =
            SettingsPage::Add(view, Localized("tv_help_see_products"), [&view] { view.OnTapCloseButton(); });
        view.allProducts = ReadTvProducts();
        // Half of a card's width less the gap: two cells and the gap between them are as wide as
        // one card.
        view.container =
            SettingsPage::AddCells(list, {(SettingsPage::cardWidth - Look::gap) / 2, 720}, "Products")
                .object();
        for (int count = 0; count < cellCount; ++count)
            AddCell(view);
    });
}
