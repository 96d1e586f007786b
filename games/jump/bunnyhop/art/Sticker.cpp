/*
 * Draws an icon with an inked edge into a new SpriteRenderer, which is made square by the width of
 * the edged picture, not by `size`.
 */
#include "games/jump/bunnyhop/art/Sticker.h"

#include "engine/render/EdgedPicture.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Look.h"

namespace BunnyHop {

SpriteRenderer& AddSticker(SceneObject& object, const std::string& figure, float size) {
    const EdgedPicture edged = WithEdge("icons/" + figure, size, 0.008f, Look::ink);
    SpriteRenderer& sticker = object.Add<SpriteRenderer>();
    sticker.picture = edged.picture;
    sticker.size = glm::vec2(edged.width);
    return sticker;
}

} // namespace BunnyHop
