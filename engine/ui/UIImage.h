#pragma once

#include "engine/render/Picture.h"
#include "engine/ui/Graphic.h"

enum class ImageFit {
    Stretch,
    Inside, // all of the picture, with margins
    Cover,  // all of the rectangle, with the picture's edges cut off
};

// A picture or any other texture: an icon, a photo, the camera's picture, a video. Mirror it with a
// negative scale of the object.
class UIImage : public Graphic {
public:
    PictureRef picture;
    ImageFit fit = ImageFit::Stretch;
    float cornerRadius = 0;

    void Draw(Drawing& drawing, const glm::mat4& transform) override;
    glm::vec2 PreferredSize(float availableWidth) override;
};
