/*
 * Draws a picture in the element's area. The fit changes either the area (Inside) or the part of
 * the picture that is shown (Cover), then the fill amount clips what came of it.
 */
#include "engine/ui/UIImage.h"

#include "engine/render/Drawing.h"
#include "engine/ui/UIRectangle.h"

// The largest area of the picture's proportions within ours.
static Rect Inside(const Rect& area, glm::vec2 pictureSize) {
    // The smaller scale wins: a picture of 100 x 100 in an area of 400 x 200 has scales of 4 and 2
    // and becomes 200 x 200.
    const glm::vec2 scale = area.size() / pictureSize;
    return Rect::FromCenter(area.center(), pictureSize * std::min(scale.x, scale.y));
}

// The part of the picture that is left when it covers all of the area.
static PictureRef CutToCover(PictureRef picture, const Rect& area) {
    const glm::vec2 scale = area.size() / picture.size();
    // The same picture has to cover with a scale of 4, so the shares are {1, 0.5} and a quarter of
    // its height goes at the top and at the bottom.
    const glm::vec2 shownShare = scale / std::max(scale.x, scale.y);
    const glm::vec2 margin = (picture.bottomRight - picture.topLeft) * (1.0f - shownShare) / 2.0f;
    picture.topLeft += margin;
    picture.bottomRight -= margin;
    return picture;
}

void UIImage::Draw(Drawing& drawing, const glm::mat4& transform) {
    if (!picture || fillAmount <= 0)
        return;
    PictureRef shown = picture;
    Rect area = rectangle().localArea();
    if (fit == ImageFit::Inside)
        area = Inside(area, picture.size());
    if (fit == ImageFit::Cover)
        shown = CutToCover(picture, area);
    std::optional<Drawing::Clip> clip;
    // Comes after the fit, so that with Inside the amount counts on the picture and not on its
    // margins.
    if (fillAmount < 1)
        clip.emplace(drawing, transform, FilledPart(area));

    if (cornerRadius > 0)
        drawing.DrawShape(
            transform, area, {.color = shownColor(), .picture = shown, .cornerRadius = cornerRadius});
    else
        drawing.DrawPicture(transform, area, shown, shownColor());
}

glm::vec2 UIImage::PreferredSize(float) { return picture ? picture.size() : glm::vec2(0); }
