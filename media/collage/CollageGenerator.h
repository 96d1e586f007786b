#pragma once

#include "media/collage/CollageDefinition.h"

#include <memory>

class Texture;

// Puts pictures together to one.
namespace CollageGenerator {

// Pictures for which the layout has no room are left out, and figures take the places that are left over.
// Fails if a picture can't be read; only the photo strips pass over a file that is missing.
Task<std::shared_ptr<Texture>> GenerateComposedThumbnailsTexture(ThumbnailCollageDefinition definition);

} // namespace CollageGenerator
