#pragma once

#include "engine/render/text/TextBlock.h"
#include "engine/scene/Component.h"
#include "engine/ui/UIRectangle.h"

#include <glm/glm.hpp>

#include <limits>
#include <optional>
#include <vector>

// Layouts arrange the active children of their object before every drawing. Whoever needs the result
// earlier calls LayOut. A child keeps its size, unless it has a ContentSizeFitter or a LayoutElement that
// says otherwise.

struct Margins {
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;

    glm::vec2 total() const { return {left + right, top + bottom}; }
};

inline constexpr float anyWidth = std::numeric_limits<float>::infinity();

class Layout : public Component {
public:
    Margins padding;
    HorizontalAlignment horizontalAlignment = HorizontalAlignment::Left;
    VerticalAlignment verticalAlignment = VerticalAlignment::Top;

    virtual void Arrange() = 0;
    virtual glm::vec2 PreferredSize(float availableWidth) = 0;

protected:
    std::vector<UIRectangle*> Children() const;
    // From the upper left corner of our object.
    static void Put(UIRectangle& child, glm::vec2 fromTopLeft, glm::vec2 size);
};

// Children side by side or one below the other. They never shrink, and stick out where there is no room.
class LineLayout : public Layout {
public:
    float spacing = 0;
    bool stretchesChildren = false; // across the line, to the size of the layout

    void Arrange() override;
    glm::vec2 PreferredSize(float availableWidth) override;

protected:
    explicit LineLayout(Axis axis) : along_(int(axis)), across_(1 - along_) {}

private:
    glm::vec2 SizeOf(UIRectangle& child, glm::vec2 room) const;
    std::vector<glm::vec2> SizesOf(const std::vector<UIRectangle*>& children, glm::vec2 room) const;
    void ShareOut(std::vector<glm::vec2>& sizes, const std::vector<UIRectangle*>& children, float room) const;

    const int along_;
    const int across_;
};

class RowLayout : public LineLayout {
public:
    RowLayout() : LineLayout(Axis::Horizontal) {}
};

class ColumnLayout : public LineLayout {
public:
    ColumnLayout() : LineLayout(Axis::Vertical) {}
};

// Equal cells, row by row from the top left.
class GridLayout : public Layout {
public:
    glm::vec2 cellSize {100};
    glm::vec2 spacing {0};
    int columns = 0; // 0: as many as fit

    void Arrange() override;
    glm::vec2 PreferredSize(float availableWidth) override;

private:
    int ColumnsIn(float width) const;
};

// Says how large an element is to be in a layout.
class LayoutElement : public Component {
public:
    std::optional<float> minWidth;
    std::optional<float> minHeight;
    std::optional<float> preferredWidth;
    std::optional<float> preferredHeight;
    float flexibleWidth = 0; // its share of the room that is left over
    float flexibleHeight = 0;
    bool isIgnored = false; // the layout leaves it where it is
};

enum class FitMode { Unconstrained, PreferredSize };

// Makes its own object as large as its content wants.
class ContentSizeFitter : public Component {
public:
    FitMode horizontalFit = FitMode::PreferredSize;
    FitMode verticalFit = FitMode::PreferredSize;

    void Fit();
};

enum class AspectMode { WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent };

class AspectRatioFitter : public Component {
public:
    AspectMode mode = AspectMode::FitInParent;
    float aspectRatio = 1; // width : height

    void Fit();
};

// What the content of an element wants: its layout element, its layout, or else its graphics.
glm::vec2 PreferredSize(SceneObject& object, float availableWidth = anyWidth);

// Arranges an object and all below it now.
void LayOut(SceneObject& object);
