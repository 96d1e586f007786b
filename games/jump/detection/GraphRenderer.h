#pragma once

#include "engine/render/Color.h"
#include "engine/render/Drawing.h"
#include "engine/ui/Graphic.h"
#include "games/jump/detection/TimedValue.h"

#include <deque>
#include <vector>

namespace BunnyHop {

struct DotStyle {
    int radius = 0;
    Color color = black.WithAlpha(0.5f);
    Color outlineColor = white.WithAlpha(0.5f);
    float outlineWidth = 0;
};

// A live graph of a signal: dots joined by lines. It scrolls to the left when it is full. While the component
// is disabled it takes no new values.
class GraphRenderer : public Graphic {
public:
    struct Dot {
        TimedValue sample;
        DotStyle style;
    };

    // Set by the scene
    float xAxisLength = 5; // seconds
    float yAxisMax = 1;
    float yAxisMin = -1;
    int maxNumberOfDots = 100;
    DotStyle dotStyle;
    std::vector<DotStyle> highlightStyles {2};

    double referenceStartX = 0; // the time at the left edge

    void AddValue(const TimedValue& value);
    void HighlightDot(const TimedValue& value, int highlightStyleIndex); // nothing if either is unknown

    const std::deque<Dot>& dots() const { return dots_; } // oldest first
    glm::vec2 PositionOf(const TimedValue& value) const;  // from the bottom left corner

    void Draw(Drawing& drawing, const glm::mat4& place) override;

private:
    std::deque<Dot> dots_;
};

} // namespace BunnyHop
