#pragma once

#include "engine/render/TextBlock.h"
#include "engine/scene/Component.h"

#include <glm/glm.hpp>

#include <optional>

// Layouts arrange the active children of their object before every drawing. Whoever needs the result
// earlier calls LayOut().

struct Margins {
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;
};

class Layout : public Component {
public:
    Margins padding;
    HorizontalAlignment horizontalAlignment = HorizontalAlignment::Left;
    VerticalAlignment verticalAlignment = VerticalAlignment::Top;

    virtual void Arrange() = 0;
    virtual glm::vec2 PreferredSize(float availableWidth) const = 0;
};

// Children side by side or one below the other, each at its preferred size.
class LineLayout : public Layout {
public:
    float spacing = 0;
    bool stretchesChildren = false; // across the line, to the size of the layout

    void Arrange() override;
    glm::vec2 PreferredSize(float availableWidth) const override;

protected:
    explicit LineLayout(int axis) : axis_(axis) {}

private:
    const int axis_;
};

class RowLayout final : public LineLayout {
public:
    RowLayout() : LineLayout(0) {}
};

class ColumnLayout final : public LineLayout {
public:
    ColumnLayout() : LineLayout(1) {}
};

// Equal cells, row by row from the top left.
class GridLayout final : public Layout {
public:
    glm::vec2 cellSize {100};
    glm::vec2 spacing {0};
    int columns = 0; // 0: as many as fit

    void Arrange() override;
    glm::vec2 PreferredSize(float availableWidth) const override;
};

// Says how large an element wants to be, before its graphics are asked.
class LayoutElement final : public Component {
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
class ContentSizeFitter final : public Component {
public:
    FitMode horizontalFit = FitMode::PreferredSize;
    FitMode verticalFit = FitMode::PreferredSize;

    void Fit();
};

enum class AspectMode { WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent };

class AspectRatioFitter final : public Component {
public:
    AspectMode mode = AspectMode::FitInParent;
    float aspectRatio = 1; // width : height

    void Fit();
};

// What an element wants to be, from its layout element, its layout or its graphic.
glm::vec2 PreferredSize(SceneObject& object, float availableWidth = 1e9f);

// Arranges an object and all below it now.
void LayOut(SceneObject& object);
