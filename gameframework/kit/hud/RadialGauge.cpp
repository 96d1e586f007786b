/*
 * Reads and changes the text and the ring found below its object. OnStart has to run before the
 * other methods, since they use the references it looks up without a check.
 */
#include "gameframework/kit/hud/RadialGauge.h"

#include "engine/ui/Label.h"
#include "engine/ui/ShapeImage.h"

void RadialGauge::OnStart() {
    text_ = object().FindInChildren<Label>();
    // Shapes of other kinds are passed over, and without an arc ring_ stays empty.
    for (const Ref<ShapeImage>& image : object().FindAllInChildren<ShapeImage>())
        if (image->look.kind == ShapeKind::Arc)
            ring_ = image;
}

std::string RadialGauge::label() const { return text_->text(); }
void RadialGauge::SetLabel(const std::string& text) { text_->SetText(text); }
float RadialGauge::ringValue() const { return ring_->fillAmount; }
void RadialGauge::SetRingValue(float value) { ring_->fillAmount = value; }
Color RadialGauge::ringColor() const { return ring_->color; }
void RadialGauge::SetRingColor(const Color& color) { ring_->color = color; }
