/*
 * Keeps the pictures of one collage and its guid in a process-wide value that these functions
 * share. The guid is made when it is first asked for and then stays until Reset, which empties
 * everything, so file names of one collage share a prefix.
 */
#include "media/collage/FirstToFivePartyCollage.h"

#include "engine/core/Guid.h"
#include "engine/core/ProcessValue.h"
#include "foundation/Logger.h"
#include "media/files/PartyFileManager.h"

#include <algorithm>

namespace FirstToFivePartyCollage {

struct Collage {
    std::string guid;
    std::vector<CollageComponent> components;
};

static ProcessValue<Collage> collage;

std::string GetCurrentCollageGuid() {
    if (collage->guid.empty())
        collage->guid = MakeGuid();
    return collage->guid;
}

void AddImage(CollageComponentType type, std::string imagePath, int saliencyScore) {
    collage->components.push_back({type, std::move(imagePath), saliencyScore});
}

std::vector<CollageComponent> GetThumbnailComponents() {
    std::vector<CollageComponent> components = collage->components;
    // Has to be stable, so that pictures with equal scores stay in the order of adding.
    std::ranges::stable_sort(components, std::greater(), &CollageComponent::saliencyScore);
    return components;
}

std::filesystem::path GetFilePathForNextImage() {
    // The index is the number of pictures so far, so the path stays the same until AddImage is
    // called: with five pictures it ends in 005_include_overlays.jpg.
    return PartyFileManager::GetLocalSessionAdhocCapturePath(GetCurrentCollageGuid(),
        SceneRecorder::Quality::p720, SessionFiles::Location::Temp, int(collage->components.size()), true);
}

void Reset(bool deleteExistingImages) {
    for (const CollageComponent& component : collage->components)
        if (deleteExistingImages && component.type == CollageComponentType::CopycatPose) {
            // With an error code, one file that can't be deleted doesn't keep the others from
            // their turn. A file that is already gone counts as no error.
            std::error_code error;
            std::filesystem::remove(component.path, error);
            if (error)
                Logger::LogError("Cannot delete " + component.path + ": " + error.message());
        }
    *collage = {};
}

} // namespace FirstToFivePartyCollage
