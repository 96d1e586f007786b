/*
 * Fits an element into its parent and finds where points of the screen meet it. The setters of
 * anchors, pivot and size store their value and call Refresh, which works out the anchor point,
 * moves the transform and passes a new size down to the children. The anchored position is not
 * stored but read from the transform, so a move made elsewhere counts too. The questions about
 * screen points go through ScreenPointToWorld, which needs the canvas's camera, if there is one.
 */
#include "engine/ui/UIRectangle.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

UIRectangle& UIRectangle::On(SceneObject& object) {
    if (const Ref<UIRectangle> existing = object.Find<UIRectangle>())
        return *existing;
    UIRectangle& rectangle = object.Add<UIRectangle>();
    rectangle.Refresh();
    return rectangle;
}

void UIRectangle::OnCreated() { Refresh(); }

void UIRectangle::Refresh() {
    // Read before `anchorPoint_` changes, because it is the distance from that point; later it
    // would come out wrong.
    const glm::vec2 position = anchoredPosition();
    const Ref<UIRectangle> parent =
        object().parent() ? object().parent()->Find<UIRectangle>() : Ref<UIRectangle>();
    const Rect area = parent ? parent->localArea() : Rect();
    const Rect anchors {area.min + anchorMin_ * area.size(), area.min + anchorMax_ * area.size()};

    // With a parent of 400 x 200 whose pivot is {0, 0}, anchors on the whole of it and a pivot in
    // the middle give {200, 100}.
    anchorPoint_ = anchors.min + pivot_ * anchors.size();
    SetAnchoredPosition(position);

    const glm::vec2 size = anchors.size() + sizeDelta_;
    // Children depend on our size, not on our position, which they follow through the transform.
    // So a mere move ends here.
    if (size == size_)
        return;
    // Stored before the children refresh, as they read it through localArea(). Listeners are told
    // last, when the children already fit.
    size_ = size;
    for (const auto& child : object().children())
        if (const Ref<UIRectangle> rectangle = child->Find<UIRectangle>())
            rectangle->Refresh();
    sizeChanged.Raise();
}

glm::vec2 UIRectangle::anchoredPosition() const {
    return glm::vec2(transform().localPosition()) - anchorPoint_;
}

void UIRectangle::SetAnchoredPosition(const glm::vec2& position) {
    const glm::vec3 local(anchorPoint_ + position, transform().localPosition().z);
    if (local != transform().localPosition())
        transform().SetLocalPosition(local);
}

void UIRectangle::SetAnchors(const glm::vec2& min, const glm::vec2& max) {
    anchorMin_ = min;
    anchorMax_ = max;
    Refresh();
}

void UIRectangle::SetPivot(const glm::vec2& pivot) {
    if (pivot == pivot_)
        return;
    pivot_ = pivot;
    Refresh();
    // Children count from our pivot, so they need a new fit even if the size stayed the same,
    // where Refresh does not reach them.
    for (const auto& child : object().children())
        if (const Ref<UIRectangle> rectangle = child->Find<UIRectangle>())
            rectangle->Refresh();
}

void UIRectangle::SetSizeDelta(const glm::vec2& sizeDelta) {
    sizeDelta_ = sizeDelta;
    Refresh();
}

glm::vec2 UIRectangle::offsetMin() const { return anchoredPosition() - sizeDelta_ * pivot_; }
glm::vec2 UIRectangle::offsetMax() const { return anchoredPosition() + sizeDelta_ * (1.0f - pivot_); }

void UIRectangle::SetOffsetMin(const glm::vec2& offset) {
    // The upper right corner has to stay. With a pivot of {0.3, 0.8}, a move by {10, 20} takes
    // that much off the size and adds {7, 4} to the position.
    const glm::vec2 moved = offset - offsetMin();
    SetSizeDelta(sizeDelta_ - moved);
    SetAnchoredPosition(anchoredPosition() + moved * (1.0f - pivot_));
}

void UIRectangle::SetOffsetMax(const glm::vec2& offset) {
    const glm::vec2 moved = offset - offsetMax();
    SetSizeDelta(sizeDelta_ + moved);
    SetAnchoredPosition(anchoredPosition() + moved * pivot_);
}

// Adding the difference leaves out the anchors' share: from a width of 360 with a delta of -40, a
// width of 100 needs a delta of -300.
void UIRectangle::SetSize(const glm::vec2& size) { SetSizeDelta(sizeDelta_ + size - size_); }

void UIRectangle::SetSize(Axis axis, float length) {
    glm::vec2 size = size_;
    size[int(axis)] = length;
    SetSize(size);
}

std::array<glm::vec3, 4> UIRectangle::worldCorners() const {
    const Rect area = localArea();
    const auto toWorld = [&](float x, float y) { return transform().ToWorld({x, y, 0}); };
    return {toWorld(area.min.x, area.min.y), toWorld(area.min.x, area.max.y), toWorld(area.max.x, area.max.y),
        toWorld(area.max.x, area.min.y)};
}

Ref<Camera> UIRectangle::ViewingCamera() const {
    const Ref<Canvas> canvas = object().FindInParents<Canvas>();
    return canvas ? canvas->root().viewingCamera() : Ref<Camera>();
}

std::optional<glm::vec3> UIRectangle::ScreenPointToWorld(const glm::vec2& screenPoint) const {
    const Ref<Camera> camera = ViewingCamera();
    // Without a camera the line of sight runs straight along z, so x and y of the pixel are those
    // of the world.
    const Ray ray = camera ? camera->RayThrough(screenPoint) : Ray {glm::vec3(screenPoint, -1), {0, 0, 1}};
    const glm::vec3 normal = transform().forward();
    const float slope = glm::dot(normal, ray.direction);
    // The line runs along our plane, and the division below would blow up.
    if (std::abs(slope) < 1e-6f)
        return std::nullopt;
    const float distance = glm::dot(normal, transform().position() - ray.origin) / slope;
    // The plane lies behind the start of the ray.
    if (distance < 0)
        return std::nullopt;
    return ray.origin + ray.direction * distance;
}

std::optional<glm::vec2> UIRectangle::ScreenPointToLocal(const glm::vec2& screenPoint) const {
    const std::optional<glm::vec3> point = ScreenPointToWorld(screenPoint);
    return point ? std::optional(glm::vec2(transform().ToLocal(*point))) : std::nullopt;
}

bool UIRectangle::ContainsScreenPoint(const glm::vec2& screenPoint) const {
    // Asked first, since a scale of zero cannot be undone on the way to local coordinates.
    if (const glm::vec3 scale = transform().scale(); scale.x == 0 || scale.y == 0)
        return false; // shrunk to nothing
    const std::optional<glm::vec2> point = ScreenPointToLocal(screenPoint);
    return point && localArea().Contains(*point);
}

glm::vec2 UIRectangle::screenCenter() const {
    const glm::vec3 center = transform().ToWorld(glm::vec3(localArea().center(), 0));
    const Ref<Camera> camera = ViewingCamera();
    return camera ? camera->ToScreen(center) : glm::vec2(center);
}
