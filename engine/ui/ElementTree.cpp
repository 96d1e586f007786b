#include "engine/ui/ElementTree.h"

#include "engine/render/Drawing.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ClipChildren.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/UIRectangle.h"

#include <optional>
#include <ranges>

namespace {

// What an object is made of, as far as drawing is concerned.
struct Element {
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

    void Draw(SceneObject& object, const Element& element) {
        const float opacity = (element.group ? element.group->alpha : 1)
            * (element.selectable ? element.selectable->shownOpacity() : 1);
        if (opacity <= 0)
            return;
        const Drawing::Opacity fading(drawing_, opacity);
        if (element.selectable)
            element.selectable->DrawFocus(drawing_);
        for (Graphic* graphic : element.graphics)
            graphic->Draw(drawing_);

        std::optional<Drawing::Clip> clip;
        if (element.clip)
            clip.emplace(drawing_, object.transform().worldMatrix(), UIRectangle::On(object).localArea(),
                element.clip->cornerRadius);
        for (std::size_t i = 0; i < object.children().size(); ++i)
            DrawChild(*object.children()[i]);
    }

private:
    void DrawChild(SceneObject& child) {
        if (!child.IsActive())
            return;
        const Element element(child);
        if (!element.canvas)
            Draw(child, element);
    }

    Drawing& drawing_;
};

} // namespace

void DrawElements(Canvas& canvas, Drawing& drawing) {
    // A canvas inside another one pales with the groups that are around it.
    float opacity = 1;
    for (const SceneObject* parent = canvas.object().parent(); parent; parent = parent->parent())
        if (const Ref<GroupOpacity> group = parent->Find<GroupOpacity>())
            opacity *= group->alpha;
    const Drawing::Opacity fading(drawing, opacity);
    ElementDrawing(drawing).Draw(canvas.object(), Element(canvas.object()));
}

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
    return GraphicBelow(canvas.object(), Element(canvas.object()), screenPoint);
}
