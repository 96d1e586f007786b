/*
 * Turns presses, drags and arrow keys into a value from 0 to 1 and lays the handle out to match.
 * With a view, data runs both ways: a changed value moves the view's content at once, and each
 * late frame reads value and share back from the content, so scrolling by other means shows here
 * too. That reading back is silent; the event comes from Set alone. A view needs its content set
 * by then.
 */
#include "engine/ui/widgets/ScrollBar.h"

#include <algorithm>

static constexpr float smallestHandleShare = 0.08f;
static constexpr float arrowStep = 0.1f;

ScrollBar::ScrollBar() {
    growsWhenSelected = false;
    pressed.Subscribe(*this, [this](const PointerEvent& event) { Grab(event); });
    dragged.Subscribe(*this, [this](const PointerEvent& event) { Drag(event); });
}

bool ScrollBar::IsHorizontal() const { return rectangle().size().x >= rectangle().size().y; }

void ScrollBar::SetSilently(float value) { value_ = std::clamp(value, 0.0f, 1.0f); }

void ScrollBar::Set(float value) {
    const float previous = value_;
    SetSilently(value);
    if (value_ == previous)
        return;
    if (view)
        MoveView();
    changed.Raise(value_);
}

std::optional<float> ScrollBar::ShareAt(const PointerEvent& event) const {
    const std::optional<glm::vec2> point = rectangle().ScreenPointToLocal(event.position);
    if (!point || event.button != PointerButton::Left || !CanBeUsed())
        return std::nullopt;
    const Rect area = rectangle().localArea();
    return IsHorizontal() ? (point->x - area.min.x) / area.width() : (area.max.y - point->y) / area.height();
}

// The handle is held where it was pressed; a press beside it brings its middle there.
void ScrollBar::Grab(const PointerEvent& event) {
    const std::optional<float> share = ShareAt(event);
    if (!share)
        return;
    // With value 0.5 and share 0.2 the handle starts at 0.4; a press at 0.5 holds it at 0.1, and a
    // drag to 0.7 then gives (0.7 - 0.1) / 0.8 = 0.75.
    grabbedAt_ = *share - value_ * (1 - handleShare);
    if (grabbedAt_ < 0 || grabbedAt_ > handleShare)
        grabbedAt_ = handleShare / 2;
    Drag(event);
}

void ScrollBar::Drag(const PointerEvent& event) {
    const std::optional<float> share = ShareAt(event);
    // A handle as long as the bar has nowhere to go, and the division would be by zero.
    if (share && handleShare < 1)
        Set((*share - grabbedAt_) / (1 - handleShare));
}

bool ScrollBar::HandleArrow(glm::ivec2 direction) {
    const float previous = value_;
    Set(value_ + arrowStep * float(IsHorizontal() ? direction.x : -direction.y));
    return value_ != previous; // at its ends the selection moves on
}

float ScrollBar::hiddenLength() const {
    const glm::vec2 hidden = view->content->size() - view->rectangle().size();
    return std::max(IsHorizontal() ? hidden.x : hidden.y, 0.0f);
}

void ScrollBar::FollowView() {
    const glm::vec2 position = view->content->anchoredPosition();
    const float shown = IsHorizontal() ? view->rectangle().size().x : view->rectangle().size().y;
    const float hidden = hiddenLength();
    // 400 shown and 1200 hidden make a share of 0.25; the lower limit keeps the handle of a very
    // long content large enough to hit.
    handleShare = hidden > 0 ? std::max(shown / (shown + hidden), smallestHandleShare) : 1;
    SetSilently(hidden > 0 ? (IsHorizontal() ? -position.x : position.y) / hidden : 0);
}

void ScrollBar::MoveView() {
    glm::vec2 position = view->content->anchoredPosition();
    if (IsHorizontal())
        position.x = -value_ * hiddenLength();
    else
        position.y = value_ * hiddenLength();
    // Otherwise a glide or fling under way would carry the content off from its new position.
    view->StopMoving();
    view->content->SetAnchoredPosition(position);
}

void ScrollBar::PlaceHandle() {
    // Anchors count upwards but the value downwards, so the vertical case is mirrored: value 0 and
    // share 0.25 give 0.75 to 1, the top quarter.
    const float start = value_ * (1 - handleShare);
    const float end = start + handleShare;
    if (IsHorizontal())
        handle->SetAnchors({start, 0}, {end, 1});
    else
        handle->SetAnchors({0, 1 - end}, {1, 1 - start});
}

void ScrollBar::OnLateFrame() {
    Selectable::OnLateFrame();
    if (view)
        FollowView();
    if (handle)
        PlaceHandle();
}

ScrollBar& AddScrollBar(ElementParent parent, const ScrollBarOptions& options) {
    ShapeImage& track =
        AddPanel(parent, {.color = options.trackColor, .place = options.place, .name = options.name});
    ScrollBar& bar = track.object().Add<ScrollBar>();
    bar.view = options.view;
    bar.handleShare = options.handleShare;
    bar.handle = AddPanel(track, {.color = options.color, .name = "Handle"}).rectangle();
    if (options.onChange)
        bar.changed.Subscribe(bar, options.onChange);
    return bar;
}
