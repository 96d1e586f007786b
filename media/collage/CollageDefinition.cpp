/*
 * Turns the components of a collage into paths of picture files. A search is made for each
 * component, and the empty results are dropped, so there may be fewer paths than components.
 */
#include "media/collage/CollageDefinition.h"

#include "engine/async/ResultOrEmpty.h"
#include "engine/async/TaskGroups.h"
#include "media/files/SessionFileManager.h"

using MaybePath = std::optional<std::filesystem::path>;

static Task<MaybePath> FindImage(CollageComponent component) {
    switch (component.type) {
    case CollageComponentType::SessionThumbnail:
        co_return co_await ResultOrEmpty(SessionFileManager::instance().GetSessionVideoThumbnail(
            component.path, SceneRecorder::Quality::p720));
    case CollageComponentType::CopycatPose:
        // Taken as it is; whether the file exists shows when it is loaded.
        co_return component.path;
    }
    co_return std::nullopt;
}

static Task<std::vector<std::filesystem::path>> FindImages(std::vector<CollageComponent> components) {
    std::vector<Task<MaybePath>> searches;
    for (const CollageComponent& component : components)
        searches.push_back(FindImage(component));
    std::vector<std::filesystem::path> paths;
    for (const MaybePath& path : co_await All(std::move(searches)))
        if (path)
            paths.push_back(*path);
    co_return paths;
}

Task<std::vector<std::filesystem::path>>
ThumbnailCollageDefinition::GetLocalImagePathsFromComponents() const {
    // FindImages gets its own copy, so the definition may go before the search ends.
    return FindImages(components);
}
