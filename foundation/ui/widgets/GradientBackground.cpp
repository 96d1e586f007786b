/*
 * Paints both colours into a new texture when enabled, and again with each call of SetColor.
 */
#include "foundation/ui/widgets/GradientBackground.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIImage.h"

// Clamps before it scales, so that 1.2 becomes 255 instead of leaving the range of a byte.
static glm::u8vec4 Bytes(const Color& color) {
    return glm::round(
        glm::clamp(glm::vec4(color.red, color.green, color.blue, color.alpha), 0.0f, 1.0f) * 255.0f);
}

void GradientBackground::OnEnabled() { SetColor(startColor, endColor); }

// Two pixels, between which the graphics card blends.
void GradientBackground::SetColor(const Color& below, const Color& above) {
    Image image({1, 2});
    // Row 0 is the top one.
    image.SetPixel(0, 0, Bytes(above));
    image.SetPixel(0, 1, Bytes(below));
    object().Find<UIImage>()->picture = PictureRef(std::make_shared<Texture>(image));
}
