/*
 * Moves a content behind a window by drag, fling, wheel or request. A drag places the content
 * directly, while the wheel, snapping and ScrollTo set up a glide through MoveTo. OnLateFrame then
 * advances one motion per frame, in the order glide, return from past the ends, fling, and during
 * a drag only measures the speed. Positions run from 0 down to minus the hidden width, and from 0
 * up to the hidden height.
 */
#include "engine/ui/widgets/ScrollView.h"

#include "engine/core/World.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"

#include <algorithm>
#include <cmath>
#include <optional>

static constexpr float speedLeftAfterSecond = 0.05f; // of a flung content
static constexpr float returnSeconds = 0.25f;        // from past its ends
static constexpr float unitsPerNotch = 140;          // of the wheel

ScrollView::ScrollView() {
    dragBegan.Subscribe(*this, [this](const PointerEvent&) {
        StopMoving();
        isDragged_ = bool(content);
        if (content)
            pulled_ = content->anchoredPosition();
    });
    dragged.Subscribe(*this, [this](const PointerEvent& event) { Drag(event); });
    dragEnded.Subscribe(*this, [this](const PointerEvent&) { EndDrag(); });
    scrolled.Subscribe(*this, [this](const PointerEvent& event) { Turn(event); });
    pressed.Subscribe(*this, [this](const PointerEvent&) { StopMoving(); });
}

UIRectangle& ScrollView::rectangle() const { return UIRectangle::On(object()); }

glm::vec2 ScrollView::Clamped(glm::vec2 position) const {
    const glm::vec2 hidden = glm::max(content->size() - rectangle().size(), 0.0f);
    return {std::clamp(position.x, -hidden.x, 0.0f), std::clamp(position.y, 0.0f, hidden.y)};
}

// Past its ends, the content follows ever more reluctantly.
static glm::vec2 Resisting(glm::vec2 excess, glm::vec2 viewSize) {
    // In a view 550 high, an excess of 1000 gives a pull of 1 and shows as 275; however far the
    // finger goes, the result stays below the view's size.
    const glm::vec2 pull = glm::abs(excess) * 0.55f / glm::max(viewSize, 1.0f);
    return glm::sign(excess) * (1.0f - 1.0f / (pull + 1.0f)) * viewSize;
}

void ScrollView::Drag(const PointerEvent& event) {
    if (!content || !isDragged_)
        return;
    const auto now = rectangle().ScreenPointToLocal(event.position);
    const auto before = rectangle().ScreenPointToLocal(event.position - event.movement);
    if (!now || !before)
        return;
    const glm::vec2 allowed(isHorizontal, isVertical);
    // The unresisted position is summed up, since resisting an already resisted one would
    // compound, and the way back would differ from the way out.
    pulled_ += (*now - *before) * allowed;
    const glm::vec2 inside = Clamped(pulled_);
    content->SetAnchoredPosition(inside + Resisting(pulled_ - inside, rectangle().size()));
}

void ScrollView::EndDrag() {
    // The velocity stays as the drag left it, for the fling to go on with or the snap to look
    // ahead by.
    isDragged_ = false;
    if (snapsToItems && content)
        Snap();
}

void ScrollView::Snap() {
    constexpr float lookAhead = 0.2f; // seconds that a fling counts for
    const glm::vec2 allowed(isHorizontal, isVertical);
    const glm::vec2 ahead = velocity_ * lookAhead * allowed;
    const glm::vec2 middle = rectangle().localArea().center();
    std::optional<glm::vec2> nearest;
    for (const std::unique_ptr<SceneObject>& item : content->object().children()) {
        if (!item->IsActive())
            continue;
        const UIRectangle& itemRectangle = UIRectangle::On(*item);
        const glm::vec3 center = item->transform().ToWorld(glm::vec3(itemRectangle.localArea().center(), 0));
        // How far the content must move to centre this item. With ahead at -200, an item needing
        // -180 wins over one needing -20.
        const glm::vec2 way = (middle - glm::vec2(transform().ToLocal(center))) * allowed;
        if (!nearest || glm::distance(way, ahead) < glm::distance(*nearest, ahead))
            nearest = way;
    }
    if (nearest)
        MoveTo(content->anchoredPosition() + *nearest, 0.3f);
}

void ScrollView::Turn(const PointerEvent& event) {
    if (!content)
        return;
    // During a glide this counts from its target, so quick notches add up: two from 0 aim at 280.
    const glm::vec2 start = way_ < 1 ? to_ : content->anchoredPosition();
    const glm::vec2 turn = isVertical ? glm::vec2(-event.movement.x, -event.movement.y)
                                      : glm::vec2(event.movement.x + event.movement.y, 0);
    MoveTo(start + turn * unitsPerNotch * glm::vec2(isHorizontal, isVertical), 0.15f);
}

void ScrollView::MoveTo(const glm::vec2& position, float seconds) {
    // Has to come first, as it sets way_ to 1, which would end the glide begun below.
    StopMoving();
    from_ = content->anchoredPosition();
    to_ = Clamped(position);
    way_ = 0;
    waySeconds_ = seconds;
    if (seconds <= 0)
        Glide(1);
}

void ScrollView::StopMoving() {
    velocity_ = {0, 0};
    way_ = 1;
}

void ScrollView::Glide(float seconds) {
    way_ = waySeconds_ > 0 ? std::min(1.0f, way_ + seconds / waySeconds_) : 1;
    // Fast at first, then slowing: at half the time, 1 - 0.5 cubed = 0.875 of the way is done.
    content->SetAnchoredPosition(glm::mix(from_, to_, 1 - std::pow(1 - way_, 3.0f)));
}

void ScrollView::ScrollTo(const UIRectangle& element, float padding, float seconds) {
    if (!content)
        return;
    const auto corners = element.worldCorners();
    const glm::vec2 lowerLeft(transform().ToLocal(corners[0]));
    const glm::vec2 upperRight(transform().ToLocal(corners[2]));
    const Rect view = rectangle().localArea().Grown(-padding);
    // As little as brings it in; of something larger than the view, the upper left.
    const glm::vec2 move(upperRight.x > view.max.x
            ? std::max(view.max.x - upperRight.x, view.min.x - lowerLeft.x)
            : std::max(view.min.x - lowerLeft.x, 0.0f),
        lowerLeft.y < view.min.y ? std::min(view.min.y - lowerLeft.y, view.max.y - upperRight.y)
                                 : std::min(view.max.y - upperRight.y, 0.0f));
    if (move != glm::vec2(0))
        MoveTo(content->anchoredPosition() + move * glm::vec2(isHorizontal, isVertical), seconds);
}

void ScrollView::OnLateFrame() {
    // A frame without time is skipped, as the velocity is divided by it.
    const float seconds = Now().unscaledFrameSeconds();
    if (!content || seconds <= 0)
        return;
    const glm::vec2 position = content->anchoredPosition();
    const glm::vec2 inside = Clamped(position);
    if (isDragged_) {
        // A little memory, or the last twitch of the finger would decide.
        velocity_ = glm::mix(velocity_, (position - lastPosition_) / seconds, std::min(1.0f, seconds * 10));
    } else if (way_ < 1) {
        Glide(seconds);
    } else if (glm::distance(position, inside) > 0.5f) {
        // A frame of 0.02 s covers 32% of what is left; the last half unit is closed by the final
        // branch.
        content->SetAnchoredPosition(glm::mix(position, inside, std::min(1.0f, seconds / returnSeconds * 4)));
        velocity_ = {0, 0};
    } else if (glm::length(velocity_) > 1) {
        // The power makes the slowing independent of the frame rate: two halves of a second leave
        // 0.05 of the speed, just as one whole does.
        velocity_ *= std::pow(speedLeftAfterSecond, seconds);
        content->SetAnchoredPosition(Clamped(position + velocity_ * seconds));
    } else if (position != inside) {
        content->SetAnchoredPosition(inside);
    }

    // Compared with the last frame's position, so a change made from outside is reported too, at
    // most once a frame.
    if (content->anchoredPosition() != std::exchange(lastPosition_, content->anchoredPosition()))
        moved.Raise();
}
