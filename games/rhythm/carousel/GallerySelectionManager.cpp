/*
 * Scrolls a row of items along one axis and scales, shifts, tilts and hides them by their distance
 * from the middle. The offset of galleryChild is the one record of where the row stands;
 * position() reads it in items. Pointer drags, indicators and scroll animations write that offset
 * and then call OnGalleryPositionChange, which derives the layout, the indicator and the index
 * events from it. Initialize has to run after the items or settings change, since it prepares the
 * window size and the tables the layout reads. In a loop, indexes may run past either end.
 */
#include "games/rhythm/carousel/GallerySelectionManager.h"

#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "engine/async/Waits.h"
#include "engine/core/Log.h"
#include "engine/input/Pointer.h"
#include "engine/render/Color.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/Place.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/PointerTarget.h"
#include "engine/ui/interaction/Selectable.h"
#include "engine/ui/widgets/ScrollBar.h"
#include "engine/ui/widgets/Slider.h"
#include "games/rhythm/carousel/GalleryItemView.h"
#include "games/rhythm/carousel/GalleryPaginationView.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <fmt/format.h>
#include <functional>
#include <optional>
#include <string_view>
#include <vector>

namespace Rhythm {

static constexpr int smallestWindow = 4;

GallerySelectionManager& AddGallery(
    SceneObject& parent, const Place& place, const std::function<void(GallerySelectionManager&)>& fill) {
    SceneObject& object = parent.Add("Gallery");
    place.ApplyTo(UIRectangle::On(object));
    object.Add<ShapeImage>().color = transparent;
    // Listening to drags takes the press away from a button on an item as soon as the row moves.
    PointerTarget& target = object.Add<PointerTarget>();
    target.dragged.Subscribe(target, [](const PointerEvent&) {});

    return object.Add<GallerySelectionManager>([&](GallerySelectionManager& gallery) {
        // Two nested groups split the motion: GalleryChild takes the scroll offset, Items the
        // correction for shrunken items. Both exist before fill runs, so that it can call
        // SetItems.
        gallery.galleryChild = AddGroup(object, {.name = "GalleryChild"}).object();
        gallery.itemsContainer = AddGroup(*gallery.galleryChild, {.name = "Items"}).object();
        if (fill)
            fill(gallery);
    });
}

glm::vec2 GallerySelectionManager::SwapIfVertical(glm::vec2 value) const {
    return scrollAxis == ScrollAxis::Vertical ? glm::vec2(value.y, value.x) : value;
}

void GallerySelectionManager::SetRectSize(UIRectangle& rect, float newWidth, float newHeight) {
    rect.SetSize({newWidth, newHeight});
}

Ref<Canvas> GallerySelectionManager::GetTopmostCanvas(const SceneObject& object) {
    const Ref<Canvas> nearest = object.FindInParents<Canvas>();
    return nearest ? Ref<Canvas>(nearest->root()) : Ref<Canvas>();
}

// ---- Items ---------------------------------------------------------------------------------------------

void GallerySelectionManager::OnStart() { Initialize(); }

// The old items are destroyed first, so the new list must not hold any of them. Initialize comes
// last, as it numbers, scales and places what is in items.
void GallerySelectionManager::SetItems(std::vector<Ref<GalleryItemView>> aItems) {
    ClearAllItems();
    items = std::move(aItems);
    for (const Ref<GalleryItemView>& item : items) {
        item->object().SetParent(*itemsContainer);
        SetRectSize(UIRectangle::On(item->object()), itemsWidth, itemsHeight);
    }
    Initialize();
}

void GallerySelectionManager::ClearAllItems() {
    // A scroll cut off here doesn't reach its last lines, so the flag is cleared by hand. The
    // clicked index goes too, as it belongs to the old items.
    scrollAnimation_.End();
    isScrollAnimating_ = false;
    clickedIndex_.reset();
    for (const Ref<GalleryItemView>& item : items)
        if (item)
            item->object().Destroy();
    items.clear();
}

// The new items stay out of the layout until Initialize has run, since OnGalleryPositionChange
// returns while its table and items differ in size.
void GallerySelectionManager::AutoGenerateItems() {
    for (int i = 0; i < autoGenerateItemsCount; ++i) {
        SceneObject& item = itemsContainer->Add(fmt::format("item {}", count() + 1));
        SetRectSize(UIRectangle::On(item), itemsWidth, itemsHeight);
        items.push_back(item.Add<GalleryItemView>());
    }
    autoGenerateItemsCount = 0;
}

void GallerySelectionManager::Initialize() {
    itemsWidth = std::abs(itemsWidth);
    itemsHeight = std::abs(itemsHeight);
    if (items.empty())
        return;

    // The order matters: the window and scale limits feed the later steps, the circle may reduce
    // maxDisplacementPos before the swipe area is sized by it, and PrepareItems sets crossOffset_
    // before ShowItem writes the offset.
    CheckSettings();
    if (displacementType == DisplacementType::Circular)
        CalculateCircularDisplacement();
    if (!freeSwipeColliderSize)
        SetGallerySwipeCollider();
    if (indicatorType == IndicatorType::Pagination && galleryPagination) {
        galleryPagination->hasGalleryManager = true;
        galleryPagination->galleryManager = *this;
    }
    PrepareItems();
    CalculateItemsMappedPosition();

    start_level = std::clamp(start_level, 0, count() - 1);
    ShowItem(start_level, false);
    InitIndexSet.Raise(start_level);
}

void GallerySelectionManager::CheckSettings() {
    // The window is even and at least 4: 7 active items out of 12 give 6, out of 5 give 4.
    const int wanted = std::min(std::max(activeItems, smallestWindow), count());
    windowSize_ = std::max(wanted - wanted % 2, smallestWindow);
    if (infiniteLoop && count() < smallestWindow) {
        infiniteLoop = false;
        Log(LogLevel::Error, "Can't support loop with less than 4 items.");
    }
    minScaleDownValue = hasScaleTransition ? std::clamp(minScaleDownValue, 0.0f, 1.0f) : 1;
    if (!hasDisplacementTransition)
        maxDisplacementPos = 0;
}

// Across the axis the alignment picks the edge that stays put while an item shrinks. The arrays
// are indexed by the enum values, so their order must match.
glm::vec2 GallerySelectionManager::ItemPivot() const {
    static constexpr std::array pivotX {0.5f, 0.0f, 1.0f}; // by the alignment
    static constexpr std::array pivotY {0.5f, 1.0f, 0.0f};
    if (scrollAxis == ScrollAxis::Vertical)
        return {pivotX.at(std::size_t(horizontalAlignment)), 0.5f};
    return {0.5f, pivotY.at(std::size_t(verticalAlignment))};
}

void GallerySelectionManager::PrepareItems() {
    const glm::vec2 pivot = ItemPivot();
    // Makes up for the pivot, so that a full-size item stays centred on the row: a height of 100
    // and a pivot of 1 give an offset of 50.
    crossOffset_ = SwapIfVertical(glm::vec2(itemsWidth, itemsHeight) * (pivot - 0.5f)).y;
    for (int i = 0; i < count(); ++i) {
        GalleryItemView& item = *items[i];
        item.index = float(i);
        UIRectangle::On(item.object()).SetPivot(pivot);
        item.transform().SetLocalScale({minScaleDownValue, minScaleDownValue, 1});
        item.transform().SetLocalAngle(0);
        item.object().SetActive(false);
    }
}

void GallerySelectionManager::CalculateItemsMappedPosition() {
    // PositionsAlongAxis packs shrunken items closer than one pitch. Entry i is the length lost
    // between item 0 and item i when i is in the middle. With a length of 100, a minimum scale of
    // 0.5 and halfWindow() 2 the table starts 0, 12.5, 50, 100, and with linearScale 0, 25, 75,
    // 125.
    const float fullShrink = itemLength() * (1 - minScaleDownValue);
    const float neighbourShrink = fullShrink / float(halfWindow());
    float sum = linearScale ? -fullShrink / 2 : 0;
    shrinkCompensation_ = {0};
    for (int i = 1; i < count(); ++i) {
        sum += linearScale || i > halfWindow() ? fullShrink : neighbourShrink * float(2 * i - 1) / 2;
        shrinkCompensation_.push_back(sum);
    }
}

// The circle goes through the middle item and through the one at the edge of the window.
void GallerySelectionManager::CalculateCircularDisplacement() {
    float edge = 0;
    for (int i = 0; i < halfWindow(); ++i)
        edge += spaceBetweenItems + itemLength() * (ScaleAt(float(i)) + ScaleAt(float(i + 1))) / 2;
    // A deeper bow would put the edge item past the circle's widest point, where
    // GetYPosOfCircularDisplacement can't place it. An edge of 200 and a bow of 100 give a centre
    // at (40000 + 10000) / 200 = 250.
    maxDisplacementPos = std::clamp(maxDisplacementPos, -std::abs(edge), std::abs(edge));
    if (maxDisplacementPos != 0)
        circleCenter_ = (edge * edge + maxDisplacementPos * maxDisplacementPos) / (2 * maxDisplacementPos);
}

void GallerySelectionManager::SetGallerySwipeCollider() {
    const float thickness = SwapIfVertical({itemsWidth, itemsHeight}).y;
    const float shrunken = thickness * minScaleDownValue;
    const float side = maxDisplacementPos < 0 ? -1 : 1;
    const float pivot = SwapIfVertical(ItemPivot()).y;

    // How far the items reach across the axis, besides their displacement
    float reach = (thickness + shrunken) / 2;
    if (hasDisplacementTransition && pivot != 0.5f)
        reach = (pivot == 0) == (maxDisplacementPos > 0) ? shrunken : thickness;
    const float across = std::max(reach + std::abs(maxDisplacementPos), thickness);

    // The area grows on the side to which the items bow. Its pivot stays on the row.
    UIRectangle& area = UIRectangle::On(object());
    // A thickness of 100, a minimum scale of 0.5 and a bow of 40 at a centred pivot give 75 + 40 =
    // 115 across. The pivot 0.5 - 7.5 / 115 then leaves 50 on one side of the row and 65 on the
    // other.
    const float shift = side * (across - thickness) / 2;
    area.SetSize(SwapIfVertical({pitch() * float(windowSize_ + 1), across}));
    area.SetPivot(SwapIfVertical({0.5f, across > 0 ? 0.5f - shift / across : 0.5f}));
}

// ---- Position ------------------------------------------------------------------------------------------

float GallerySelectionManager::offset() const {
    return SwapIfVertical(galleryChild->transform().localPosition()).x;
}

void GallerySelectionManager::SetOffset(float value) {
    galleryChild->transform().SetLocalPosition({SwapIfVertical({value, crossOffset_}), 0});
}

// Counts in items: with a pitch of 100 and direction() 1, an offset of -250 is 2.5, halfway
// between items 2 and 3. The guard also keeps a zero pitch out of the division.
float GallerySelectionManager::position() const {
    return count() < 2 || pitch() == 0 ? 0 : -direction() * offset() / pitch();
}

void GallerySelectionManager::SetPosition(float value) {
    SetOffset(count() < 2 ? 0 : -direction() * pitch() * value);
}

float GallerySelectionManager::horizontalNormalizedPosition() const {
    return count() < 2 ? 0 : position() / float(count() - 1);
}

void GallerySelectionManager::SetHorizontalNormalizedPosition(float value, std::string_view) {
    SetPosition(value * float(count() - 1));
}

// In a loop the result can lie one past the end, such as 12 of 12 items at position 11.6. Below 0
// getReal decides: at -0.7 it gives -1 for a snap to the nearest item, while layout and arrow
// steps get 0.
int GallerySelectionManager::GetCenterItemIndex(bool getReal) const {
    const int nearest = int(std::lround(position()));
    if (!infiniteLoop)
        return std::max(0, std::min(nearest, count() - 1));
    return nearest < 0 && !getReal ? int(position()) : nearest;
}

// The remainder of a negative number is negative in C++, hence the second one: -1 of 12 items
// becomes 11, and 12 becomes 0.
int GallerySelectionManager::GetInfiniteLoopIndex(int index) const {
    return items.empty() ? -1 : (index % count() + count()) % count();
}

int GallerySelectionManager::GetCurrentNearestItemIndex() const {
    return GetInfiniteLoopIndex(GetCenterItemIndex(true));
}

// Gives -1 while something still moves or holds the row, which is how UpdateConfirmedIndex waits
// for rest.
int GallerySelectionManager::GetCenterFixedItemIndex() const {
    const bool isBusy = isScrollAnimating_ || isTouchOnGallery_ || isTouchedOnSlider_ || isTouchedOnOverlay_;
    return isBusy ? -1 : GetCurrentNearestItemIndex();
}

float GallerySelectionManager::GetGalleryProgress() const {
    const float progress = std::clamp(horizontalNormalizedPosition(), 0.0f, 1.0f);
    const int nearest = GetCenterItemIndex(true);
    // Between the last item and the first, the clamped progress is that of the end being left. At
    // 11.6 of 12 items the nearest is item 0, so 1 becomes 0.
    return nearest < 0 || nearest >= count() ? 1 - progress : progress;
}

// ---- Layout --------------------------------------------------------------------------------------------

void GallerySelectionManager::OnGalleryPositionChange() {
    if (items.empty() || shrinkCompensation_.size() != items.size())
        return;
    if (infiniteLoop)
        WrapAround();
    // In overscroll the row moves on as a whole, while scales and distances stay as they are at
    // the end item.
    const float at = infiniteLoop ? position() : std::clamp(position(), 0.0f, float(count() - 1));
    const Window window = VisibleWindow();

    std::vector<Ref<GalleryItemView>> shown;
    for (int i = window.first; i <= window.last; ++i)
        shown.push_back(ItemAt(i));
    for (const Ref<GalleryItemView>& item : shownItems_)
        if (item && std::find(shown.begin(), shown.end(), item) == shown.end())
            item->object().SetActive(false);
    shownItems_ = std::move(shown);

    const float shift = MapItemsPosition(at);
    itemsContainer->transform().SetLocalPosition({SwapIfVertical({shift, 0}), 0});
    const std::vector<float> positions = PositionsAlongAxis(window, at);
    for (int i = window.first; i <= window.last; ++i)
        PlaceItem(i, at, direction() * positions[i - window.first], shift);
    if (spaceBetweenItems < 0)
        SortItems(window);

    UpdateTextIndicator(at);
    UpdateGalleryStateOnIndicator();
    UpdateConfirmedIndex();
    UpdateQuickIndex();
}

// One step beyond either end the row looks as it does at the other end, and jumps there.
void GallerySelectionManager::WrapAround() {
    const float at = position();
    if (at > -1 && at < float(count()))
        return;
    const float before = offset();
    // With 12 items, reaching 12 jumps to 0 and reaching -1 jumps to 11. AnimateScroll gets past
    // this jump because it steps from the current position.
    SetPosition(at < 0 ? float(count() - 1) : 0);
    grip_ += offset() - before; // the finger keeps its item
}

GallerySelectionManager::Window GallerySelectionManager::VisibleWindow() const {
    const int center = GetCenterItemIndex(false);
    const Window window {center - halfWindow(), center + halfWindow()};
    if (!infiniteLoop)
        return {std::max(window.first, 0), std::min(window.last, count() - 1)};
    // At item 0 with halfWindow() 2 a loop shows -2 to 2. With just 4 items -2 and 2 are the same
    // one, so the window starts at -1.
    return {windowSize_ == count() ? window.first + 1 : window.first, window.last}; // no item twice
}

float GallerySelectionManager::ScaleAt(float distance) const {
    const float reach = linearScale ? 1 : float(halfWindow());
    return glm::mix(1.0f, minScaleDownValue, std::min(distance / reach, 1.0f));
}

std::vector<float> GallerySelectionManager::PositionsAlongAxis(Window window, float at) const {
    const auto halfLength = [&](int i) { return itemLength() * ScaleAt(std::abs(at - float(i))) / 2; };
    std::vector<float> positions {0};
    for (int i = window.first; i < window.last; ++i)
        positions.push_back(positions.back() + halfLength(i) + spaceBetweenItems + halfLength(i + 1));

    // Item 0 stands at 0. Out of sight, it and all others before the window count as fully shrunken.
    const float shrunken = itemLength() * minScaleDownValue;
    // A window that starts at or below 0 holds item 0. Otherwise the way is computed: with a
    // length of 100 shrunken to 50, a spacing of 10 and a window from 3 to 7, item 3 stands at 180
    // - 25 + 25 = 180.
    const float start = window.first <= 0
        ? -positions[-window.first]
        : (shrunken + spaceBetweenItems) * float(window.first) - shrunken / 2 + halfLength(window.first);
    for (float& along : positions)
        along += start;
    return positions;
}

float GallerySelectionManager::MapItemsPosition(float at) const {
    if (count() < 2)
        return 0;
    // Without a loop, before + 1 has to stay inside the table. In a loop the way from the last
    // item on to the first has no entry and takes the full shrink. Between entries 12.5 and 50,
    // position 1.5 gives 31.25.
    const int before = std::min(int(at), infiniteLoop ? count() - 1 : count() - 2);
    const float span = infiniteLoop && before >= count() - 2
        ? itemLength() * (1 - minScaleDownValue)
        : shrinkCompensation_[before + 1] - shrinkCompensation_[before];
    return direction() * (shrinkCompensation_[before] + (at - float(before)) * span);
}

float GallerySelectionManager::GetYPosOfCircularDisplacement(float x) const {
    if (maxDisplacementPos == 0)
        return 0;
    // The sign of the centre picks the arc that touches the row, so x = 0 gives 0. With a centre
    // of 250, x = 200 gives 250 - 150 = 100. Beyond the circle the root is held at 0.
    const float toCircle = std::sqrt(std::max(circleCenter_ * circleCenter_ - x * x, 0.0f));
    return circleCenter_ - std::copysign(toCircle, circleCenter_);
}

void GallerySelectionManager::PlaceItem(int unwrapped, float at, float along, float shift) {
    const float distance = std::abs(at - float(unwrapped));
    const float progress = distance / float(halfWindow());
    const float linearProgress = std::min(distance, 1.0f);

    float across = progress * maxDisplacementPos;
    // The circle needs the distance from the middle as a length, so the offsets of both parent
    // groups are added to the item's own place.
    if (displacementType == DisplacementType::Linear)
        across = linearProgress * maxDisplacementPos;
    else if (displacementType == DisplacementType::Circular)
        across = GetYPosOfCircularDisplacement(shift + offset() + along);

    GalleryItemView& item = ItemAt(unwrapped);
    const float scale = ScaleAt(distance);
    item.transform().SetLocalScale({scale, scale, 1});
    item.transform().SetLocalPosition({SwapIfVertical({along, across}), 0});
    item.UpdateProgress(progress, linearProgress);
    if (hasRotationOverZ) {
        const float tilt = (linearRotation ? linearProgress : progress) * maxRotationZ;
        item.transform().SetLocalAngle(at < float(unwrapped) ? -tilt : tilt);
    }
    item.object().SetActive(true);
}

// Later children cover earlier ones: from both ends towards the middle.
void GallerySelectionManager::SortItems(Window window) {
    const int center = GetCenterItemIndex(true);
    for (int i = window.first; i < center; ++i)
        ItemAt(i).object().SetParent(*itemsContainer);
    for (int i = window.last; i >= center; --i)
        ItemAt(i).object().SetParent(*itemsContainer);
}

// ---- Indicators and events -----------------------------------------------------------------------------

void GallerySelectionManager::UpdateTextIndicator(float at) {
    // The text changes halfway between two items, at a distance of 0.5. The title is gone from a
    // third on, so that change isn't seen.
    static constexpr float fadeDistance = 1.0f / 3; // in items
    if (levelTitleFormat == LevelTitleFormat::None || !txtLevelTitle)
        return;
    const int number = GetCurrentNearestItemIndex() + 1;
    txtLevelTitle->SetText(levelTitleFormat == LevelTitleFormat::Number
            ? std::to_string(number)
            : fmt::format("{}/{}", number, count()));
    txtLevelTitle->color.alpha = std::max(0.0f, 1 - std::abs(at - std::round(at)) / fadeDistance);
}

// SetSilently is used so that the control's new value doesn't come back through FollowIndicator as
// if the player had moved it.
void GallerySelectionManager::UpdateGalleryStateOnIndicator() {
    if (indicatorType == IndicatorType::Slider && slider)
        slider->SetSilently(GetGalleryProgress());
    else if (indicatorType == IndicatorType::Scrollbar && scrollbar)
        scrollbar->SetSilently(GetGalleryProgress());
    else if (indicatorType == IndicatorType::Pagination && galleryPagination)
        galleryPagination->SetSelectedIndex(GetCurrentNearestItemIndex());
}

void GallerySelectionManager::OnSliderValueChanged() { FollowIndicator(slider->value()); }

void GallerySelectionManager::OnScrollbarValueChanged() { FollowIndicator(scrollbar->value()); }

void GallerySelectionManager::FollowIndicator(float value) {
    // The control hears of a press before we have our frame.
    isTouchedOnSlider_ |= WentDown(PointerButton::Left) && IsPointerOnIndicator();
    if (!isTouchedOnSlider_)
        return;
    SetHorizontalNormalizedPosition(value);
    OnGalleryPositionChange();
}

void GallerySelectionManager::UpdateConfirmedIndex() {
    const int index = GetCenterFixedItemIndex();
    if (index < 0 || index == currentConfirmedIndex)
        return;
    // Stored before the event, so that a listener that moves the gallery doesn't set it off again
    // for the same index.
    currentConfirmedIndex = index;
    ConfirmedIndexChanged.Raise(index, index);
}

void GallerySelectionManager::UpdateQuickIndex() {
    const int index = GetCurrentNearestItemIndex();
    const int previous = currentQuickIndex;
    if (index < 0 || index == previous)
        return;
    currentQuickIndex = index;
    QuickIndexChanged.Raise(previous, index);
}

// ---- Snapping ------------------------------------------------------------------------------------------

void GallerySelectionManager::OnNavigationButtonsClick(int value) {
    // Left unwrapped, so that one step on from item 11 of 12 aims at 12 and passes the end instead
    // of running back to 0.
    if (value != 0)
        ShowItem(GetCenterItemIndex(false) + value, true);
}

void GallerySelectionManager::ShowItem(int number, bool animate) {
    if (items.empty())
        return;
    if (!animate) {
        // SetPosition lays nothing out. The snap that follows does it, and it confirms the index
        // once its frames are over.
        SetPosition(float(number));
        UpdateGalleryStateOnIndicator();
        SnapScrollIndex();
    } else if (infiniteLoop || (number >= 0 && number < count())) {
        StartScroll(number);
    }
}

void GallerySelectionManager::SnapScrollIndex() { StartScroll(GetCenterItemIndex(true)); }

void GallerySelectionManager::StartScroll(int index) {
    scrollAnimation_ = Lifetime();
    Forget(AnimateScroll(index, scrollAnimation_));
}

Task<void> GallerySelectionManager::AnimateScroll(int index, CancellationToken) {
    isScrollAnimating_ = true;
    const float distance = float(index) - position();
    // Counted in frames: at a speed of 20 a scroll takes 20 frames, and one of at most half an
    // item takes 10. With 0 frames the row jumps.
    const int frames = int(normalAnimateSpeed) / (std::abs(distance) <= 0.5f ? 2 : 1);
    for (int frame = 0; frame < frames; ++frame) {
        SetPosition(position() + distance / float(frames));
        OnGalleryPositionChange();
        co_await NextFrame();
    }
    // Removes the rounding errors of the steps and takes a target beyond the ends back to its
    // item.
    SetPosition(float(GetInfiniteLoopIndex(index)));
    OnGalleryPositionChange();
    // GetCenterFixedItemIndex gives -1 while this is set, so it must be cleared before the index
    // can be confirmed.
    isScrollAnimating_ = false;
    UpdateConfirmedIndex();
    UpdateQuickIndex();
}

// ---- The pointer ---------------------------------------------------------------------------------------

void GallerySelectionManager::OnFrame() {
    if (items.empty())
        return;
    if (WentDown(PointerButton::Left))
        OnMouseButtonDown();
    else if (IsHeld(PointerButton::Left))
        OnMouseButtonMove();
    else if (WentUp(PointerButton::Left))
        OnMouseButtonUp();
}

glm::vec3 GallerySelectionManager::PointerPoint() const {
    return UIRectangle::On(object()).ScreenPointToWorld(PointerPosition()).value_or(pointOnPress_);
}

float GallerySelectionManager::PointerAlongAxis() const {
    return SwapIfVertical(transform().ToLocal(PointerPoint())).x;
}

bool GallerySelectionManager::HasPointerMoved() const {
    // Measured from the press point and not along the path, so a drag that comes back there counts
    // as no move.
    return glm::distance(PointerPoint(), pointOnPress_) >= moveThreshold;
}

bool GallerySelectionManager::IsPointerOnIndicator() const {
    Ref<Selectable> control;
    if (indicatorType == IndicatorType::Slider)
        control = slider;
    else if (indicatorType == IndicatorType::Scrollbar)
        control = scrollbar;
    return control && control->rectangle().ContainsScreenPoint(PointerPosition());
}

// Of items that overlap there, the one nearest to the middle.
std::optional<int> GallerySelectionManager::ItemUnderPointer() const {
    const Window window = VisibleWindow();
    const int center = GetCenterItemIndex(false);
    std::optional<int> found;
    for (int i = window.first; i <= window.last; ++i) {
        // On a tie the lower index stays. The result isn't wrapped, so a scroll to it goes the
        // short way.
        const bool isNearer = !found || std::abs(i - center) < std::abs(*found - center);
        if (isNearer && UIRectangle::On(ItemAt(i).object()).ContainsScreenPoint(PointerPosition()))
            found = i;
    }
    return found;
}

void GallerySelectionManager::OnMouseButtonDown() {
    const glm::vec2 pointer = PointerPosition();
    clickedIndex_ = ItemUnderPointer();
    isTouchedOnSlider_ = IsPointerOnIndicator();
    isTouchedOnOverlay_ = std::any_of(overlayColliders.begin(), overlayColliders.end(),
        [&](const Ref<UIRectangle>& overlay) { return overlay && overlay->ContainsScreenPoint(pointer); });

    // What lies in front of us, such as an arrow button or a dialog, keeps its presses.
    const Ref<SceneObject> met = Interface::Current().ObjectAt(pointer);
    isTouchOnGallery_ =
        isSwipeAreaEnabled_ && met && met->IsWithin(object()) && !isTouchedOnOverlay_ && !isTouchedOnSlider_;
    // A press catches a moving row. isScrollAnimating_ stays set, which OnMouseButtonUp takes into
    // account.
    if (isTouchOnGallery_ || isTouchedOnSlider_)
        scrollAnimation_.End();
    positionOnPress_ = position();
    pointOnPress_ = PointerPoint();
    // Keeps the gap between row and pointer: at offset -200 and pointer 30 it is -230, so a
    // pointer at 50 later gives -180.
    grip_ = offset() - PointerAlongAxis();
}

void GallerySelectionManager::OnMouseButtonMove() {
    if (!isScrollable || !isTouchOnGallery_ || !HasPointerMoved())
        return;
    // Times direction() the limits are the same whichever way the row runs: 12 items with a pitch
    // of 100 allow -1200 to 100, which is position 12 to -1.
    float along = (PointerAlongAxis() + grip_) * direction();
    if (!infiniteLoop) // one item of overscroll at each end
        along = std::min(std::max(along, -pitch() * float(count())), pitch());
    SetOffset(along * direction());
    OnGalleryPositionChange();
}

void GallerySelectionManager::OnMouseButtonUp() {
    const bool wasOnGallery = isTouchOnGallery_;
    const bool wasOnIndicator = isTouchedOnSlider_;
    isTouchOnGallery_ = isTouchedOnSlider_ = isTouchedOnOverlay_ = false;
    if (!wasOnGallery && !wasOnIndicator)
        return;

    const float progress = horizontalNormalizedPosition();
    const bool wasMovedWithinEnds = progress >= 0 && progress <= 1 && position() != positionOnPress_;
    // A moved row snaps, a press that moved nothing is a click, and what is left, such as
    // overscroll, snaps back. Without a loop that happens even when snapItems is off.
    if (wasOnIndicator || wasMovedWithinEnds) {
        if (snapItems)
            SnapScrollIndex();
    } else if (clickedIndex_ && !HasPointerMoved()) {
        const int wrapped = GetInfiniteLoopIndex(*clickedIndex_);
        // A click that stopped a scroll doesn't count as one on the middle item, so OnItemsClicked
        // can still scroll on to it.
        const bool isCenter = !isScrollAnimating_ && wrapped == GetCenterItemIndex(false);
        OnItemsClicked(isCenter ? wrapped : *clickedIndex_, isCenter);
    } else if (snapItems || !infiniteLoop) {
        SnapScrollIndex();
    }
}

// The event also comes when clicks don't navigate. An index that isn't the middle is passed
// unwrapped, so in a loop of 12 items listeners can get -1 or 12.
void GallerySelectionManager::OnItemsClicked(int index, bool isCenter) {
    if (!isCenter && navigateToClickedItems)
        StartScroll(index);
    onItemsClickedEvent.Raise(index, isCenter);
}

} // namespace Rhythm
