#pragma once

#include "media/collage/CollageDefinition.h"

// The pictures of the present best-of match, from one Reset to the next.
namespace FirstToFivePartyCollage {

std::string GetCurrentCollageGuid();

void AddImage(CollageComponentType type, std::string imagePath, int saliencyScore);

// The best picture first; equal ones in the order in which they were added.
std::vector<CollageComponent> GetThumbnailComponents();

std::filesystem::path GetFilePathForNextImage();

// Begins a new collage. The thumbnails of sessions stay in any case.
void Reset(bool deleteExistingImages);

} // namespace FirstToFivePartyCollage
