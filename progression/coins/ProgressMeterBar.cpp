/*
 * Shows an amount of coins as a rounded panel with a coin, a bar and a text. BuildMeter puts the
 * object together; whoever shows the meter then writes maxAmount and currentAmount, and OnFrame
 * carries them to the bar and the label, so a change needs no further call. MeterPlacement fits
 * the panel to the screen each frame, which also covers a screen that is turned or resized.
 */
#include "progression/coins/ProgressMeterBar.h"

#include "engine/ui/Elements.h"

#include <fmt/format.h>

void ProgressMeterBar::OnStart() {
    object().Find<Button>()->clicked.Subscribe(*this, [this] { didTap.Publish(); });
}

void ProgressMeterBar::OnFrame() {
    if (progressBarTransform) {
        // A maximum of 0 shows a full bar instead of dividing by zero. 12 of 30 puts the right
        // edge at 0.4 of the track.
        const float share = maxAmount == 0 ? 1 : currentAmount / maxAmount;
        progressBarTransform->SetAnchors(
            progressBarTransform->anchorMin(), {share, progressBarTransform->anchorMax().y});
    }
    if (barTextLabel)
        barTextLabel->SetText(fmt::format("{}/{}", int(currentAmount), int(maxAmount)));
}

namespace {

constexpr glm::vec2 meterSize(452, 72);
constexpr glm::vec2 barSize(200, 24);
constexpr float coinSize = 56;
constexpr float belowTop = Look::safeY;
constexpr float belowTopWhenUpright = 4; // the headers leave no room in their middle then

// Screens count in different units; the meter is equally large on all of them. On a narrow one it shrinks
// with what lies below it.
class MeterPlacement : public Component {
protected:
    void OnFrame() override {
        const glm::vec2 screen = UIRectangle::On(*object().parent()).size();
        const glm::vec2 usual = CanvasOptions().referenceResolution;
        const bool isUpright = screen.x < screen.y;
        // An upright screen is measured against the reference turned on its side; otherwise the
        // tighter direction decides. At the reference's height but half its width, the scale is
        // 0.5.
        const float scale = isUpright ? screen.x / usual.y : std::min(screen.x / usual.x, screen.y / usual.y);
        transform().SetLocalScale(glm::vec3(scale));
        const float margin = isUpright ? belowTopWhenUpright : belowTop;
        // The object's own scale does not shrink its distance from the top, so the margin is
        // scaled here.
        TopCenter({0, margin * scale}, meterSize).ApplyTo(UIRectangle::On(object()));
    }
};

ProgressMeterBar& BuildMeter(SceneObject& object) {
    TopCenter({0, belowTop}, meterSize).ApplyTo(UIRectangle::On(object));
    ShapeImage& surface = object.Add<ShapeImage>();
    surface.color = Look::panel;
    surface.look.cornerRadius = Look::fullRound;
    object.Add<Button>();
    object.Add<MeterPlacement>();
    AddPicture(object, {.picture = Picture("icons/coin"), .place = MiddleLeft({10, 0}, glm::vec2(coinSize))});
    // The coin reaches from 10 to 66, the track from 80 to 280, and the rest of the 452 is for the
    // text.
    ShapeImage& track = AddPanel(object, {.color = Look::line, .place = MiddleLeft({80, 0}, barSize)});

    ProgressMeterBar& meter = object.Add<ProgressMeterBar>();
    // A child of the track, so that its anchors are shares of the track's width, as OnFrame needs.
    meter.progressBarTransform = AddPanel(track, {.color = Look::sun, .name = "Fill"}).rectangle();
    meter.barTextLabel = AddLabel(object, {.text = "", .place = RightStrip(166, 6), .name = "Amount"});
    meter.barTextLabel->isWrapped = false;
    return meter;
}

} // namespace

Template<ProgressMeterBar> ProgressMeterBar::StandardTemplate() { return {"ProgressMeter", BuildMeter}; }
