#pragma once

#include "engine/async/Event.h"
#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Place.h"
#include "engine/ui/UIRectangle.h"
#include "games/rhythm/carousel/GalleryItemView.h"

#include <functional>
#include <optional>
#include <string_view>
#include <vector>

class Label;
class Slider;
class ScrollBar;
class Canvas;

namespace Rhythm {

class GalleryPaginationView;

// A carousel: a row of items that is swiped, and snaps so that one of them stands in the middle. The
// others may shrink, bow away from the row and tilt. Only a window around the middle is active.
//
// The object's own rectangle is the swipe area. AddGallery makes one with the children that it needs.
//
// In a loop, an "unwrapped" index goes on beyond the ends: -1 is the last item, seen left of the first.
class GallerySelectionManager : public Component {
public:
    enum class ScrollAxis { Horizontal, Vertical };
    enum class DisplacementType { Normal, Linear, Circular };
    enum class HorizontalAlignment { Center, Left, Right };
    enum class VerticalAlignment { Center, Top, Bottom };
    enum class IndicatorType { None, Slider, Scrollbar, Pagination };
    enum class LevelTitleFormat { None, Number, NumberAndCount };

    // ---- Set by the scene

    std::vector<Ref<GalleryItemView>> items;
    Ref<SceneObject> galleryChild;   // moves along the axis
    Ref<SceneObject> itemsContainer; // its child, shifted to make up for the shrunken items
    int start_level = 0;
    int activeItems = 5;
    int autoGenerateItemsCount = 0;

    ScrollAxis scrollAxis = ScrollAxis::Horizontal;
    bool reverseOrder = false;
    bool infiniteLoop = false; // needs four items
    float itemsWidth = 300;
    float itemsHeight = 300;
    float spaceBetweenItems = 20; // below 0 they overlap

    bool hasScaleTransition = false;
    float minScaleDownValue = 0.8f;
    bool linearScale = false;                                              // only the middle item grows
    HorizontalAlignment horizontalAlignment = HorizontalAlignment::Center; // the edge that stays put
    VerticalAlignment verticalAlignment = VerticalAlignment::Center;

    bool hasDisplacementTransition = false;
    DisplacementType displacementType = DisplacementType::Normal;
    float maxDisplacementPos = 0;

    bool hasRotationOverZ = false;
    bool linearRotation = false;
    float maxRotationZ = 45;

    IndicatorType indicatorType = IndicatorType::None;
    Ref<Slider> slider;
    Ref<ScrollBar> scrollbar;
    Ref<GalleryPaginationView> galleryPagination;
    LevelTitleFormat levelTitleFormat = LevelTitleFormat::None;
    Ref<Label> txtLevelTitle;

    float normalAnimateSpeed = 30;      // frames that a snap takes
    bool freeSwipeColliderSize = false; // the swipe area keeps the size that the scene gave it
    bool navigateToClickedItems = true;
    bool snapItems = true;
    bool isScrollable = true;
    float moveThreshold = 0.05f;                    // pixels on a screen canvas, else world units
    std::vector<Ref<UIRectangle>> overlayColliders; // presses on these are none of ours

    // ---- What it tells

    Event<int> InitIndexSet;
    Event<int, int> QuickIndexChanged;     // previous, new: the item nearest to the middle
    Event<int, int> ConfirmedIndexChanged; // the new index twice: the item on which it came to rest
    Event<int, bool> onItemsClickedEvent;  // index (unwrapped for a side item), isCenter

    int currentConfirmedIndex = -1;
    int currentQuickIndex = -1;
    int CurrentConfirmedIndex() const { return currentConfirmedIndex; }
    int CurrentQuickIndex() const { return currentQuickIndex; }

    int GetCenterItemIndex(bool getReal) const; // unwrapped; below 0 only if `getReal`
    int GetInfiniteLoopIndex(int index) const;  // -1 without items
    int GetCurrentNearestItemIndex() const;
    int GetCenterFixedItemIndex() const; // -1 while it moves or is touched
    float GetGalleryProgress() const;
    float horizontalNormalizedPosition() const; // 0 at the first item, 1 at the last

    // ---- What it does

    void Initialize();
    void SetItems(std::vector<Ref<GalleryItemView>> aItems); // destroys the present ones
    void ClearAllItems();
    void AutoGenerateItems();

    void ShowItem(int number, bool animate);
    void GoToPrev() { OnNavigationButtonsClick(-1); }
    void GoToNext() { OnNavigationButtonsClick(1); }
    void OnNavigationButtonsClick(int value);
    void SetHorizontalNormalizedPosition(float value, std::string_view tagForDebug = {});
    void UpdateGalleryColliderState(bool isEnabled) { isSwipeAreaEnabled_ = isEnabled; }

    // For the indicator's `changed`.
    void OnSliderValueChanged();
    void OnScrollbarValueChanged();

    static void SetRectSize(UIRectangle& rect, float newWidth, float newHeight);
    static Ref<Canvas> GetTopmostCanvas(const SceneObject& object);
    glm::vec2 SwapIfVertical(glm::vec2 value) const; // between (x, y) and (along, across)

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    struct Window {
        int first; // unwrapped
        int last;
    };

    int count() const { return int(items.size()); }
    int halfWindow() const { return windowSize_ / 2; }
    float direction() const { return reverseOrder ? -1.0f : 1.0f; }
    float itemLength() const { return SwapIfVertical({itemsWidth, itemsHeight}).x; }
    float pitch() const { return itemLength() + spaceBetweenItems; }
    GalleryItemView& ItemAt(int unwrapped) const { return *items[GetInfiniteLoopIndex(unwrapped)]; }

    // The scroll position counted in items, and as the offset of galleryChild.
    float position() const;
    void SetPosition(float value);
    float offset() const;
    void SetOffset(float value);

    void CheckSettings();
    glm::vec2 ItemPivot() const;
    void PrepareItems();
    void CalculateItemsMappedPosition();
    void CalculateCircularDisplacement();
    void SetGallerySwipeCollider();

    void OnGalleryPositionChange();
    void WrapAround();
    Window VisibleWindow() const;
    float ScaleAt(float distance) const;
    std::vector<float> PositionsAlongAxis(Window window, float at) const;
    float MapItemsPosition(float at) const;
    float GetYPosOfCircularDisplacement(float x) const;
    void PlaceItem(int unwrapped, float at, float along, float shift);
    void SortItems(Window window);
    void UpdateTextIndicator(float at);
    void UpdateGalleryStateOnIndicator();
    void UpdateConfirmedIndex();
    void UpdateQuickIndex();

    void SnapScrollIndex();
    void StartScroll(int index);
    Task<void> AnimateScroll(int index, CancellationToken);

    glm::vec3 PointerPoint() const;
    float PointerAlongAxis() const;
    bool HasPointerMoved() const;
    bool IsPointerOnIndicator() const;
    std::optional<int> ItemUnderPointer() const;
    void OnMouseButtonDown();
    void OnMouseButtonMove();
    void OnMouseButtonUp();
    void OnItemsClicked(int index, bool isCenter);
    void FollowIndicator(float value);

    int windowSize_ = 4;
    float crossOffset_ = 0;
    float circleCenter_ = 0;
    std::vector<float> shrinkCompensation_; // how much shorter the row is up to each item
    std::vector<Ref<GalleryItemView>> shownItems_;

    Lifetime scrollAnimation_;
    bool isScrollAnimating_ = false;

    bool isSwipeAreaEnabled_ = true;
    bool isTouchOnGallery_ = false;
    bool isTouchedOnSlider_ = false;
    bool isTouchedOnOverlay_ = false;
    std::optional<int> clickedIndex_; // unwrapped
    float positionOnPress_ = 0;
    glm::vec3 pointOnPress_ {0};
    float grip_ = 0; // from the pointer to galleryChild, along the axis
};

// An empty carousel. `fill` gives its settings; then SetItems gives its items.
GallerySelectionManager& AddGallery(
    SceneObject& parent, const Place& place, const std::function<void(GallerySelectionManager&)>& fill);

} // namespace Rhythm
