#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/rhythm/carousel/GalleryPaginationItem.h"

#include <vector>

namespace Rhythm {

class GallerySelectionManager;

// A row of page items that shows where a carousel stands. With more items than page items it shows an
// excerpt, such as "1 ... 4 5 6 ... 12". It also works without a carousel.
class GalleryPaginationView : public Component {
public:
    enum class Layout { Horizontal, Vertical };

    // Set by the scene
    Ref<GallerySelectionManager> galleryManager;
    bool hasGalleryManager = true;
    Template<GalleryPaginationItem> itemTemplate;
    Ref<SceneObject> itemsContainer;
    Layout layout = Layout::Horizontal;
    bool reverseOrder = false;
    bool isItemsClickable = true;
    float itemsWidth = 20;
    float itemsHeight = 20;
    float spaceBetweenItems = 5;
    int totalItemsCount = 10;   // without a carousel
    int firstSelectedIndex = 0; // likewise
    int visibleItems = 10;
    int minItemCount = 5; // of an excerpt
    bool refresh = true;  // the next Initialize builds the page items anew

    std::vector<Ref<GalleryPaginationItem>> items;
    int gallerySelectedIndex = -1; // among all items
    int localSelectedIndex = -1;   // among the page items

    void Initialize();
    void SetSelectedIndex(int value);
    void OnPaginationItemsClick(int index);
    void OnEditorForceRefresh() { refresh = true; }

    glm::vec2 SwapIfVertical(glm::vec2 value) const;

protected:
    void OnStart() override;

private:
    enum class Excerpt { Head, Middle, Tail };

    bool FollowsCarousel() const;
    int ItemCount() const;
    int PageCount() const { return int(items.size()); }
    void BuildItems();
    void PlaceItems();
    Excerpt NextExcerpt(int selected) const;
    void ShowExcerpt(int selected);
    void ShowEndLooks();
    void ShowItemText(int page, int item);
    void ShowEllipsis(int page);

    int lastItemCount_ = 0;
    bool lastReverseOrder_ = false;
    Excerpt excerpt_ = Excerpt::Head;
};

} // namespace Rhythm
