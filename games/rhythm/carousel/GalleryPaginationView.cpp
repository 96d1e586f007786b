/*
 * Builds a row of page items, places them centred along one axis and marks the one that stands for
 * the selected item. Initialize comes first: it fixes the number of page items, builds and places
 * them, then selects. From then on SetSelectedIndex redraws the row, in full when there is a page
 * item for each item, else as an excerpt whose kind depends on the one before. With a carousel, a
 * click just asks the carousel to scroll, and the selection comes back through SetSelectedIndex;
 * without one, the click selects directly.
 */
#include "games/rhythm/carousel/GalleryPaginationView.h"

#include "engine/core/Log.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Button.h"
#include "games/rhythm/carousel/GalleryPaginationItem.h"
#include "games/rhythm/carousel/GallerySelectionManager.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

namespace Rhythm {

using ItemState = GalleryPaginationItem::ItemState;
using TextType = GalleryPaginationItem::TextType;

// Each end of an excerpt takes two page items: the outermost item and an ellipsis.
static constexpr int endPages = 2;

void GalleryPaginationView::OnStart() {
    refresh = true;
    Initialize();
}

glm::vec2 GalleryPaginationView::SwapIfVertical(glm::vec2 value) const {
    return layout == Layout::Vertical ? glm::vec2(value.y, value.x) : value;
}

bool GalleryPaginationView::FollowsCarousel() const { return hasGalleryManager && galleryManager; }

int GalleryPaginationView::ItemCount() const {
    return FollowsCarousel() ? int(galleryManager->items.size()) : totalItemsCount;
}

void GalleryPaginationView::Initialize() {
    if (!itemTemplate) {
        Log(LogLevel::Error, "The item template of the pagination view must be assigned.");
        return;
    }
    totalItemsCount = std::max(totalItemsCount, 0);
    if (hasGalleryManager && !galleryManager)
        Log(LogLevel::Error, "The gallery manager of the pagination view must be assigned.");

    const int count = ItemCount();
    // With 12 items, visibleItems 3 and minItemCount 5 this gives 5 page items; with 3 items it
    // gives 3.
    visibleItems = std::min(std::max({visibleItems, minItemCount, 0}), count);
    if (visibleItems != PageCount() || refresh)
        BuildItems();
    PlaceItems();

    if (FollowsCarousel()) {
        SetSelectedIndex(galleryManager->GetCurrentNearestItemIndex());
        return;
    }
    firstSelectedIndex = std::max(0, std::min(firstSelectedIndex, visibleItems - 1));
    SetSelectedIndex(firstSelectedIndex);
}

void GalleryPaginationView::BuildItems() {
    // With both at -1 no old selection is reset on the new items, and SetSelectedIndex(0) doesn't
    // count as unchanged.
    gallerySelectedIndex = localSelectedIndex = -1;
    refresh = false;
    for (const Ref<GalleryPaginationItem>& item : items)
        item->object().DestroyNow();
    items.clear();

    for (int page = 0; page < visibleItems; ++page) {
        GalleryPaginationItem& item = itemTemplate.Instantiate(*itemsContainer);
        items.push_back(item);
        // The click passes the place in items, which stays right when SetSelectedIndex reorders
        // the children.
        if (const Ref<Button> button = item.object().Find<Button>(); button && isItemsClickable)
            button->clicked.Subscribe(*this, [this, page] { OnPaginationItemsClick(page); });
        item.SetItemState(ItemState::Normal);
        if (item.textType == TextType::Title && !FollowsCarousel())
            item.SetText("title");
        ShowItemText(page, page);
    }
}

void GalleryPaginationView::PlaceItems() {
    const float length = SwapIfVertical({itemsWidth, itemsHeight}).x;
    const float step = (length + spaceBetweenItems) * (reverseOrder ? -1.0f : 1.0f);
    for (int page = 0; page < PageCount(); ++page)
        items[page]->transform().SetLocalPosition({SwapIfVertical({step * float(page), 0}), 0});
    // Five items 20 long with gaps of 5 stand at 0 to 100, and the container moves back by 50 to
    // centre them.
    itemsContainer->transform().SetLocalPosition(
        {SwapIfVertical({-step * float(visibleItems - 1) / 2, 0}), 0});
}

void GalleryPaginationView::SetSelectedIndex(int value) {
    const int count = ItemCount();
    const bool isCountNew = count != lastItemCount_;
    if (value == gallerySelectedIndex && !isCountNew && reverseOrder == lastReverseOrder_)
        return;
    lastItemCount_ = count;
    lastReverseOrder_ = reverseOrder;
    // An empty carousel reports -1, which must not reach items.at.
    if (items.empty() || count == 0)
        return;

    if (localSelectedIndex >= 0 && localSelectedIndex < PageCount())
        items[localSelectedIndex]->SetItemState(ItemState::Normal);
    if (PageCount() == count) {
        // The row may have been an excerpt before, which leaves special looks at its ends.
        if (isCountNew)
            for (const Ref<GalleryPaginationItem>& item : items)
                item->SetItemState(ItemState::Normal);
        localSelectedIndex = value;
    } else {
        ShowExcerpt(value);
    }

    GalleryPaginationItem& selected = *items.at(localSelectedIndex);
    selected.SetItemState(ItemState::Selected);
    selected.object().SetParent(*itemsContainer); // as the last child it is drawn on top
    // ShowExcerpt needs the former value to tell how far the selection moved, so this comes last.
    gallerySelectedIndex = value;
}

// An excerpt is left later than it is entered (hysteresis), so that the numbers move as little as possible.
GalleryPaginationView::Excerpt GalleryPaginationView::NextExcerpt(int selected) const {
    // With 12 items on 7 page items, Head is entered below 2 but kept up to 4, and Tail is entered
    // from 10 but kept down to 7.
    const int count = ItemCount();
    const bool isAtHead = selected < endPages;
    const bool isAtTail = selected >= count - endPages;
    if (excerpt_ == Excerpt::Head && selected < PageCount() - endPages)
        return Excerpt::Head;
    if (excerpt_ == Excerpt::Tail && selected >= count - PageCount() + endPages)
        return Excerpt::Tail;
    if (isAtHead && excerpt_ != Excerpt::Head)
        return Excerpt::Head;
    return isAtTail && excerpt_ != Excerpt::Tail ? Excerpt::Tail : Excerpt::Middle;
}

void GalleryPaginationView::ShowExcerpt(int selected) {
    const int pages = PageCount();

    // Going from item 4 to 5, with 7 page items for 12 items, leaves Head for Middle. The page
    // index 4 + 5 - 4 is held between 2 and 4, so item 5 lands on page 4 and the row reads 1 ... 4
    // 5 6 ... 12.
    excerpt_ = NextExcerpt(selected);
    if (excerpt_ == Excerpt::Head)
        localSelectedIndex = selected;
    else if (excerpt_ == Excerpt::Tail)
        localSelectedIndex = selected + pages - ItemCount();
    else
        localSelectedIndex = std::min(
            std::max(localSelectedIndex + selected - gallerySelectedIndex, endPages), pages - 1 - endPages);

    ShowEndLooks();
    for (int page = 1; page < pages - 1; ++page) {
        const bool hidesHead = page == 1 && excerpt_ != Excerpt::Head;
        const bool hidesTail = page == pages - 2 && excerpt_ != Excerpt::Tail;
        if (hidesHead || hidesTail)
            ShowEllipsis(page);
        else
            ShowItemText(page, selected - localSelectedIndex + page);
    }
    ShowItemText(0, 0);
    // The outermost page items show the first and the last item in each kind of excerpt.
    ShowItemText(pages - 1, ItemCount() - 1);
}

void GalleryPaginationView::ShowEndLooks() {
    std::array looks {ItemState::First, ItemState::Second, ItemState::SecondToLast, ItemState::Last};
    // Page item 0 then stands at the far end, so it takes the look of the last one.
    if (reverseOrder)
        std::reverse(looks.begin(), looks.end());
    for (int i = 0; i < endPages; ++i) {
        items.at(i)->SetItemState(excerpt_ == Excerpt::Head ? ItemState::Normal : looks[i]);
        items.at(PageCount() - endPages + i)
            ->SetItemState(excerpt_ == Excerpt::Tail ? ItemState::Normal : looks[endPages + i]);
    }
}

void GalleryPaginationView::ShowItemText(int page, int item) {
    GalleryPaginationItem& shown = *items[page];
    if (shown.textType == TextType::Numeric)
        shown.SetText(std::to_string(item + 1));
    else if (shown.textType == TextType::Title && FollowsCarousel())
        shown.SetText(galleryManager->items.at(item)->paginationTitle);
}

void GalleryPaginationView::ShowEllipsis(int page) {
    GalleryPaginationItem& shown = *items[page];
    if (shown.textType == TextType::Numeric || (shown.textType == TextType::Title && FollowsCarousel()))
        shown.SetText("...");
}

void GalleryPaginationView::OnPaginationItemsClick(int index) {
    const int count = ItemCount();
    const bool showsItself = count == PageCount() || index == 0;
    const bool isLast = index == PageCount() - 1;
    // An ellipsis leads to the item its place would hold: in 1 ... 4 5 6 ... 12 with 6 selected,
    // the first one is 3 steps back, at number 3.
    const int steps = index - localSelectedIndex;

    if (!FollowsCarousel()) {
        SetSelectedIndex(showsItself ? index : isLast ? count - 1 : gallerySelectedIndex + steps);
        Log(LogLevel::Line, fmt::format("item {} clicked.", gallerySelectedIndex));
    } else if (showsItself || isLast) {
        galleryManager->ShowItem(showsItself ? index : count - 1, true);
    } else {
        galleryManager->OnNavigationButtonsClick(steps);
    }
}

} // namespace Rhythm
