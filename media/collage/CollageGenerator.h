#pragma once

#include "media/collage/CollageDefinition.h"

#include <memory>

class Texture;

// Puts pictures together to one.
namespace CollageGenerator {

// A picture that can't be read is left out. Figures take the places of those that are missing.
Task<std::shared_ptr<Texture>> GenerateComposedThumbnailsTexture(ThumbnailCollageDefinition definition);

} // namespace CollageGenerator
