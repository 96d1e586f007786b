#include "games/jump/bunnyhop/art/Sticker.h"

#include "engine/render/EdgedPicture.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Look.h"

namespace BunnyHop {

SpriteRenderer& AddSticker(SceneObject& object, const std::string& figure, float size) {
    constexpr float edgeWidth = 0.008f;
    SpriteRenderer& sticker = object.Add<SpriteRenderer>();
    sticker.picture = EdgedPicture("icons/" + figure, edgeWidth / size, Look::ink);
    sticker.size = glm::vec2(size + 2 * edgeWidth);
    return sticker;
}

} // namespace BunnyHop
