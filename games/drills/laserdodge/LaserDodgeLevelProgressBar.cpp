/*
 * Shows a level's progress as a row of rings in a panel that grows and shrinks with their number.
 * Rings are made when a level needs more than there are, and afterwards hidden and used again, so
 * the list never gets shorter. A new level empties and hides them all, then a task widens the
 * panel and lets them appear one by one.
 */
#include "games/drills/laserdodge/LaserDodgeLevelProgressBar.h"

#include "engine/async/Waits.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Elements.h"
#include "gameframework/kit/hud/Hud.h"

namespace LaserDodge {

constexpr float unitWidth = 70;
constexpr float extraWidth = 70;

void LaserDodgeLevelProgressBarUnit::SetFilled(bool isFilled) const { filled->object().SetActive(isFilled); }

void LaserDodgeLevelProgressBarUnit::SetColor(const Color& color) const {
    border->color = filled->color = color;
}

LaserDodgeLevelProgressBar& LaserDodgeLevelProgressBar::AddTo(SceneObject& canvas, const Place& place) {
    ShapeImage& panel = AddPanel(canvas, {.place = place, .name = "LevelBar"});
    LaserDodgeLevelProgressBar& bar = panel.object().Add<LaserDodgeLevelProgressBar>();
    bar.background_ = panel;
    // The width that ShowUnits gives to a row of one ring.
    panel.rectangle().SetSize({extraWidth + unitWidth, Hud::height});
    return bar;
}

void LaserDodgeLevelProgressBar::ExpandUnits(int count) {
    while (int(barUnits_.size()) < count) {
        ShapeImage& border = AddPanel(object(), {.place = Center({}, {54, 54}), .name = "Unit"});
        border.look = {.kind = ShapeKind::Arc, .thickness = 8};
        Unit& unit = border.object().Add<Unit>();
        unit.border = border;
        unit.filled = AddPanel(border);
        // A ring made after the last SetColor would otherwise miss the level's colour.
        unit.SetColor(color_);
        barUnits_.push_back(unit);
    }
}

void LaserDodgeLevelProgressBar::LevelChanged(int maxProgress) {
    ExpandUnits(maxProgress);
    LevelProgressChanged(0);
    for (const Ref<Unit>& unit : barUnits_)
        unit->object().SetActive(false);
    // Takes the place of the lifetime whose token the former row was started with. Two rows under
    // way at once would both move and show the same rings.
    level_ = Lifetime();
    Forget(ShowUnits(maxProgress, level_));
}

Task<void> LaserDodgeLevelProgressBar::ShowUnits(int count, CancellationToken) {
    // With a widest row of 490, seven rings keep their 70 each, while ten get 49 and are scaled to
    // 0.7.
    const float spacing = std::min(unitWidth, widestRow / float(count));
    Animate(PropertyOf(background_->rectangle(), &UIRectangle::sizeDelta, &UIRectangle::SetSizeDelta),
        {extraWidth + spacing * float(count), Hud::height}, {.seconds = resizeDuration});
    co_await Delay(resizeDuration);
    for (int i = 0; i < count; ++i) {
        co_await Delay(unitEnableDelay);
        SceneObject& unit = barUnits_[std::size_t(i)]->object();
        // Centres the row: five rings at a spacing of 70 stand at -140, -70, 0, 70 and 140.
        UIRectangle::On(unit).SetAnchoredPosition({spacing * (float(i) - float(count - 1) / 2), 0});
        unit.transform().SetLocalScale(glm::vec3(spacing / unitWidth));
        unit.SetActive(true);
    }
}

void LaserDodgeLevelProgressBar::LevelProgressChanged(int progress) {
    // Goes through the hidden rings too. A progress beyond the last ring just fills them all.
    for (std::size_t i = 0; i < barUnits_.size(); ++i)
        barUnits_[i]->SetFilled(int(i) < progress);
}

void LaserDodgeLevelProgressBar::SetColor(const Color& color) {
    // Kept for the rings that ExpandUnits makes later.
    color_ = color;
    if (colorsBackground)
        background_->color = color;
    for (const Ref<Unit>& unit : barUnits_)
        unit->SetColor(color);
}

} // namespace LaserDodge
