#include "engine/ui/Layout.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"

#include <algorithm>
#include <cmath>

std::vector<UIRectangle*> Layout::Children() const {
    std::vector<UIRectangle*> children;
    for (const std::unique_ptr<SceneObject>& child : object().children()) {
        const Ref<LayoutElement> element = child->Find<LayoutElement>();
        if (child->IsActive() && !child->IsMarkedAsDestroyed() && !(element && element->isIgnored))
            children.push_back(&UIRectangle::On(*child));
    }
    return children;
}

void Layout::Put(UIRectangle& child, glm::vec2 fromTopLeft, glm::vec2 size) {
    constexpr glm::vec2 topLeft(0, 1);
    if (child.anchorMin() != topLeft || child.anchorMax() != topLeft)
        child.SetAnchors(topLeft, topLeft);
    if (child.size() != size)
        child.SetSize(size);
    child.SetAnchoredPosition(
        {fromTopLeft.x + child.pivot().x * size.x, -fromTopLeft.y - (1 - child.pivot().y) * size.y});
}

// ---- Rows and columns ------------------------------------------------------------------------------

glm::vec2 LineLayout::SizeOf(UIRectangle& child, glm::vec2 room) const {
    glm::vec2 size = child.size();
    const Ref<LayoutElement> element = child.object().Find<LayoutElement>();
    const Ref<ContentSizeFitter> fitter = child.object().Find<ContentSizeFitter>();
    const bool isStretched = stretchesChildren && std::isfinite(room[across_]);
    if (isStretched)
        size[across_] = room[across_];
    if (element || fitter) {
        const bool fitsWidth = (fitter && fitter->horizontalFit == FitMode::PreferredSize)
            || (element && (element->preferredWidth || element->minWidth));
        const bool fitsHeight = (fitter && fitter->verticalFit == FitMode::PreferredSize)
            || (element && (element->preferredHeight || element->minHeight));
        const glm::vec2 preferred = ::PreferredSize(child.object(), fitsWidth ? room.x : size.x);
        if (fitsWidth && !(isStretched && across_ == 0))
            size.x = preferred.x;
        if (fitsHeight && !(isStretched && across_ == 1))
            size.y = preferred.y;
    }
    return size;
}

// In a row, each one has the room that those before it have left.
std::vector<glm::vec2> LineLayout::SizesOf(const std::vector<UIRectangle*>& children, glm::vec2 room) const {
    std::vector<glm::vec2> sizes;
    for (UIRectangle* child : children) {
        sizes.push_back(SizeOf(*child, room));
        room[along_] -= sizes.back()[along_] + spacing;
    }
    return sizes;
}

// What is left over along the line goes to the flexible children.
void LineLayout::ShareOut(
    std::vector<glm::vec2>& sizes, const std::vector<UIRectangle*>& children, float room) const {
    std::vector<float> shares;
    float total = 0;
    for (const UIRectangle* child : children) {
        const Ref<LayoutElement> element = child->object().Find<LayoutElement>();
        shares.push_back(!element ? 0 : along_ == 0 ? element->flexibleWidth : element->flexibleHeight);
        total += shares.back();
    }
    if (total > 0 && room > 0)
        for (std::size_t i = 0; i < sizes.size(); ++i)
            sizes[i][along_] += room * shares[i] / total;
}

glm::vec2 LineLayout::PreferredSize(float availableWidth) {
    const std::vector<UIRectangle*> children = Children();
    glm::vec2 size(0);
    size[along_] = spacing * float(std::max<std::size_t>(children.size(), 1) - 1);
    for (const glm::vec2& childSize : SizesOf(children, {availableWidth - padding.total().x, anyWidth})) {
        size[along_] += childSize[along_];
        size[across_] = std::max(size[across_], childSize[across_]);
    }
    return size + padding.total();
}

void LineLayout::Arrange() {
    const std::vector<UIRectangle*> children = Children();
    const glm::vec2 inner = UIRectangle::On(object()).size() - padding.total();
    std::vector<glm::vec2> sizes = SizesOf(children, inner);
    float left = inner[along_] - spacing * (float(children.size()) - 1);
    for (const glm::vec2& size : sizes)
        left -= size[along_];
    ShareOut(sizes, children, left);

    const glm::vec2 alignment(float(horizontalAlignment) / 2, float(verticalAlignment) / 2);
    float used = -spacing;
    for (const glm::vec2& size : sizes)
        used += size[along_] + spacing;
    glm::vec2 position(padding.left, padding.top);
    position[along_] += (inner[along_] - used) * alignment[along_];
    for (std::size_t i = 0; i < children.size(); ++i) {
        glm::vec2 point = position;
        point[across_] += (inner[across_] - sizes[i][across_]) * alignment[across_];
        Put(*children[i], point, sizes[i]);
        position[along_] += sizes[i][along_] + spacing;
    }
}

// ---- Grids -----------------------------------------------------------------------------------------

int GridLayout::ColumnsIn(float width) const {
    if (columns > 0)
        return columns;
    const float inner = width - padding.total().x + spacing.x;
    return std::max(1, int(std::min(inner / (cellSize.x + spacing.x) + 0.001f, 1000.0f)));
}

glm::vec2 GridLayout::PreferredSize(float availableWidth) {
    const int count = int(Children().size());
    const int perRow = std::min(ColumnsIn(availableWidth), std::max(count, 1));
    const glm::vec2 cells(perRow, (count + perRow - 1) / perRow);
    return glm::max(cells * (cellSize + spacing) - spacing, 0.0f) + padding.total();
}

void GridLayout::Arrange() {
    const std::vector<UIRectangle*> children = Children();
    const float width = UIRectangle::On(object()).size().x;
    const int perRow = ColumnsIn(width);
    const float used =
        float(std::min<int>(perRow, int(children.size()))) * (cellSize.x + spacing.x) - spacing.x;
    const float start = padding.left + (width - padding.total().x - used) * float(horizontalAlignment) / 2;
    for (int i = 0; i < int(children.size()); ++i) {
        const glm::vec2 cell(i % perRow, i / perRow);
        Put(*children[i], glm::vec2(start, padding.top) + cell * (cellSize + spacing), cellSize);
    }
}

// ---- Fitters ---------------------------------------------------------------------------------------

glm::vec2 PreferredSize(SceneObject& object, float availableWidth) {
    glm::vec2 size(0);
    if (const Ref<Layout> layout = object.Find<Layout>())
        size = layout->PreferredSize(availableWidth);
    else if (const Ref<Graphic> graphic = object.Find<Graphic>())
        size = graphic->PreferredSize(availableWidth);

    if (const Ref<LayoutElement> element = object.Find<LayoutElement>()) {
        size.x = std::max(element->preferredWidth.value_or(size.x), element->minWidth.value_or(0));
        size.y = std::max(element->preferredHeight.value_or(size.y), element->minHeight.value_or(0));
    }
    return size;
}

void ContentSizeFitter::Fit() {
    UIRectangle& rectangle = UIRectangle::On(object());
    const bool fitsWidth = horizontalFit == FitMode::PreferredSize;
    const glm::vec2 preferred = PreferredSize(object(), fitsWidth ? anyWidth : rectangle.size().x);
    const glm::vec2 size(fitsWidth ? preferred.x : rectangle.size().x,
        verticalFit == FitMode::PreferredSize ? preferred.y : rectangle.size().y);
    if (size != rectangle.size())
        rectangle.SetSize(size);
}

void AspectRatioFitter::Fit() {
    UIRectangle& rectangle = UIRectangle::On(object());
    if (mode == AspectMode::WidthControlsHeight)
        return rectangle.SetSize(Axis::Vertical, rectangle.size().x / aspectRatio);
    if (mode == AspectMode::HeightControlsWidth)
        return rectangle.SetSize(Axis::Horizontal, rectangle.size().y * aspectRatio);

    const glm::vec2 room = UIRectangle::On(*object().parent()).size();
    const bool isWide = room.x > room.y * aspectRatio; // the parent, compared with us
    const bool fillsHeight = isWide == (mode == AspectMode::FitInParent);
    rectangle.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rectangle.SetSize(
        fillsHeight ? glm::vec2(room.y * aspectRatio, room.y) : glm::vec2(room.x, room.x / aspectRatio));
    rectangle.SetAnchoredPosition((rectangle.pivot() - 0.5f) * rectangle.size());
}

static void LayOutBelow(SceneObject& object, bool isSizedByParent) {
    if (!object.IsActive() || object.IsMarkedAsDestroyed()) // that one is drawn once more, as it was
        return;
    if (const Ref<ContentSizeFitter> fitter = object.Find<ContentSizeFitter>();
        fitter && fitter->IsEnabled() && !isSizedByParent)
        fitter->Fit();
    if (const Ref<AspectRatioFitter> fitter = object.Find<AspectRatioFitter>(); fitter && fitter->IsEnabled())
        fitter->Fit();
    const Ref<Layout> layout = object.Find<Layout>();
    const bool arranges = layout && layout->IsEnabled();
    if (arranges)
        layout->Arrange();
    for (std::size_t i = 0; i < object.children().size(); ++i) {
        SceneObject& child = *object.children()[i];
        const Ref<LayoutElement> element = child.Find<LayoutElement>();
        LayOutBelow(child, arranges && !(element && element->isIgnored));
    }
}

void LayOut(SceneObject& object) {
    const Ref<Layout> above = object.parent() ? object.parent()->Find<Layout>() : Ref<Layout>();
    LayOutBelow(object, bool(above));
}
