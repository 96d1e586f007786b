#pragma once

#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"

#include <limits>

class ShapeImage;
struct Place;

namespace LaserDodge {

class LaserDodgeLevelProgressBarUnit : public Component {
public:
    Ref<ShapeImage> border;
    Ref<ShapeImage> filled; // within it

    void SetFilled(bool isFilled) const;
    void SetColor(const Color& color) const;
};

// A ring for each plane of the level, filled when that is passed.
class LaserDodgeLevelProgressBar : public Component {
public:
    using Unit = LaserDodgeLevelProgressBarUnit;

    float unitEnableDelay = 0.2f; // seconds
    float resizeDuration = 0.5f;
    float widestRow = std::numeric_limits<float>::infinity(); // where more rings move closer together
    bool colorsBackground = true;

    static LaserDodgeLevelProgressBar& AddTo(SceneObject& canvas, const Place& place);

    void LevelChanged(int maxProgress); // the bar takes its new width, and the rings appear one by one
    void LevelProgressChanged(int progress);
    void SetColor(const Color& color);

    const std::vector<Ref<Unit>>& barUnits() const { return barUnits_; } // hidden ones, too
    const Ref<ShapeImage>& background() const { return background_; }

private:
    void ExpandUnits(int count);
    Task<void> ShowUnits(int count, CancellationToken level);

    Ref<ShapeImage> background_;
    std::vector<Ref<Unit>> barUnits_;
    Color color_;
    Lifetime level_;
};

} // namespace LaserDodge
