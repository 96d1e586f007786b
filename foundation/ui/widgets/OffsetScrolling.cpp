/*
 * Moves both corners of the shown section together, over a texture that is set to repeat.
 */
#include "foundation/ui/widgets/OffsetScrolling.h"

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIImage.h"

void OffsetScrolling::OnStart() {
    object().Find<UIImage>()->picture.texture->SetWrap(Wrap::Repeat);
    start_ = Now().gameSeconds();
}

void OffsetScrolling::OnFrame() {
    // Whole turns look alike, so only the fraction counts: 0.5 a second gives 0.25 after 2.5
    // seconds.
    const glm::vec2 offset = glm::fract(offsetSpeed * float(Now().gameSeconds() - start_));
    PictureRef& picture = object().Find<UIImage>()->picture;
    const glm::vec2 size = picture.bottomRight - picture.topLeft;
    picture.topLeft = {offset.x, -offset.y}; // the picture's own y is down
    picture.bottomRight = picture.topLeft + size;
}
