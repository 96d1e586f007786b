/*
 * Walks the objects below a canvas, forwards to draw them and backwards to find what the pointer
 * meets. Both walks sort an object's components into an Element first, skip inactive children, and
 * stop at a nested canvas. Opacity, zoom, clipping and the nearest selectable are handed down
 * while drawing and end with the subtree they belong to.
 */
#include "engine/ui/ElementTree.h"

#include "engine/render/Drawing.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ClipChildren.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/Selectable.h"

#include <glm/gtc/matrix_transform.hpp>

#include <optional>
#include <ranges>

namespace {

// What an object is made of, as far as drawing is concerned.
struct Element {
    // Disabled components count as absent. Graphics are collected in component order; of the other
    // kinds the last one found wins. The pointers are borrowed, so an Element must not outlive the
    // components.
    explicit Element(SceneObject& object) {
        for (const std::unique_ptr<Component>& component : object.components()) {
            if (!component->IsEnabled())
                continue;
            if (auto* graphic = dynamic_cast<Graphic*>(component.get()))
                graphics.push_back(graphic);
            else if (auto* selectable = dynamic_cast<Selectable*>(component.get()))
                this->selectable = selectable;
            else if (auto* group = dynamic_cast<GroupOpacity*>(component.get()))
                this->group = group;
            else if (auto* canvas = dynamic_cast<Canvas*>(component.get()))
                this->canvas = canvas;
            else if (auto* clip = dynamic_cast<ClipChildren*>(component.get()))
                this->clip = clip;
        }
    }

    std::vector<Graphic*> graphics;
    Selectable* selectable = nullptr;
    GroupOpacity* group = nullptr;
    Canvas* canvas = nullptr;
    ClipChildren* clip = nullptr;
};

class ElementDrawing {
public:
    explicit ElementDrawing(Drawing& drawing) : drawing_(drawing) {}

    // `zoom` is what focus and press add to the transforms.
    void Draw(SceneObject& object, const Element& element, glm::mat4 zoom) {
        const float opacity = (element.group ? element.group->alpha : 1)
            * (element.selectable ? element.selectable->shownOpacity() : 1);
        // Leaves out the children as well, since they would be multiplied by the same zero.
        if (opacity <= 0)
            return;
        // Stays in scope to the end of the method, so the children fade along with the object's
        // own graphics.
        const Drawing::Opacity fading(drawing_, opacity);
        // Kept apart from the world matrix because each child brings its own world matrix. Only
        // the zoom has to be handed down, and nested zooms multiply.
        if (element.selectable && element.selectable->shownScale() != 1)
            zoom = zoom * ZoomAround(element.selectable->rectangle(), element.selectable->shownScale());
        const glm::mat4 transform = zoom * object.transform().worldMatrix();

        const Selectable* selectableAbove = selectable_;
        if (element.selectable)
            selectable_ = element.selectable;
        for (Graphic* graphic : element.graphics) {
            // Drawn before the graphic, so the graphic covers whatever part of the focus lies
            // under it.
            if (selectable_ && selectable_->ShowsFocusOn(*graphic))
                selectable_->DrawFocus(drawing_, transform, *graphic);
            graphic->Draw(drawing_, transform);
        }

        // Begins after the object's own graphics, which are therefore not cut off, and ends with
        // the method.
        std::optional<Drawing::Clip> clip;
        if (element.clip)
            clip.emplace(
                drawing_, transform, UIRectangle::On(object).localArea(), element.clip->cornerRadius);
        for (std::size_t i = 0; i < object.children().size(); ++i)
            DrawChild(*object.children()[i], zoom);
        // Put back so that the next sibling does not take this subtree's selectable for its own.
        selectable_ = selectableAbove;
    }

private:
    void DrawChild(SceneObject& child, const glm::mat4& zoom) {
        if (!child.IsActive())
            return;
        const Element element(child);
        if (!element.canvas)
            Draw(child, element, zoom);
    }

    static glm::mat4 ZoomAround(const UIRectangle& rectangle, float scale) {
        const glm::vec3 middle = rectangle.transform().ToWorld(glm::vec3(rectangle.localArea().center(), 0));
        // Read from right to left: the middle moves to the origin, the scale applies, the middle
        // moves back. With the middle at x = 100 and a scale of 1.1, a point at 110 goes to 10, 11
        // and then 111, while 100 stays.
        return glm::translate(glm::scale(glm::translate(glm::mat4(1), middle), glm::vec3(scale)), -middle);
    }

    Drawing& drawing_;
    const Selectable* selectable_ = nullptr; // the nearest above what is being drawn
};

} // namespace

void DrawElements(Canvas& canvas, Drawing& drawing) {
    // A canvas inside another one pales with the groups that are around it.
    float opacity = 1;
    // Starts at the parent because the canvas object's own group is counted in Draw. Two
    // surrounding groups of 0.5 leave 0.25.
    for (const SceneObject* parent = canvas.object().parent(); parent; parent = parent->parent())
        if (const Ref<GroupOpacity> group = parent->Find<GroupOpacity>())
            opacity *= group->alpha;
    const Drawing::Opacity fading(drawing, opacity);
    ElementDrawing(drawing).Draw(canvas.object(), Element(canvas.object()), glm::mat4(1));
}

// Children come before the object's own graphics, and the last child first, so the first hit is
// the one drawn last. A group that does not block input takes its whole subtree out. A clip shuts
// out only the children, just as in drawing.
static Ref<Graphic> GraphicBelow(SceneObject& object, const Element& element, const glm::vec2& screenPoint) {
    if (element.group && !element.group->blocksInput)
        return {};
    const auto isHit = [&] { return UIRectangle::On(object).ContainsScreenPoint(screenPoint); };

    if (!element.clip || isHit())
        for (const std::unique_ptr<SceneObject>& child : object.children() | std::views::reverse) {
            if (!child->IsActive())
                continue;
            const Element childElement(*child);
            if (childElement.canvas)
                continue;
            if (Ref<Graphic> hit = GraphicBelow(*child, childElement, screenPoint))
                return hit;
        }

    for (Graphic* graphic : element.graphics | std::views::reverse)
        if (graphic->takesInput && isHit())
            return *graphic;
    return {};
}

Ref<Graphic> GraphicAt(Canvas& canvas, const glm::vec2& screenPoint) {
    // The walk below begins at the canvas, so groups around a nested canvas have to be asked here.
    for (const SceneObject* parent = canvas.object().parent(); parent; parent = parent->parent())
        if (const Ref<GroupOpacity> group = parent->Find<GroupOpacity>(); group && !group->blocksInput)
            return {};
    return GraphicBelow(canvas.object(), Element(canvas.object()), screenPoint);
}
