/*
 * Collects what games add, in the order of the calls, and hands the scenes and videos to Scenes in
 * one pass. Scenes for players, demos included, are wrapped so that each load sets the developer
 * keys; videos are registered as they were given. RegisterScenes takes what is there when it runs,
 * so the games must have added theirs before.
 */
#include "gameframework/GameCatalogue.h"

#include "engine/core/Assets.h"
#include "engine/scene/Scenes.h"
#include "foundation/configuration/Utils.h"
#include "gameframework/kit/DeveloperKeys.h"

void GameCatalogue::AddTile(Template<GameTile> tile) { tiles_.push_back(std::move(tile)); }

void GameCatalogue::AddScene(std::string name, SceneObject::Fill build) {
    scenes_.push_back({std::move(name), std::move(build)});
}

void GameCatalogue::AddDemo(std::string name, SceneObject::Fill build) {
    // Copied before the next line moves the name away.
    demoNames_.push_back(name);
    AddScene(std::move(name), std::move(build));
}

void GameCatalogue::AddVideo(std::string name, SceneObject::Fill build, std::source_location caller) {
    videos_.push_back({{std::move(name), std::move(build)}, caller.file_name()});
}

// The compiler may have known the file by any path, even in another clone, whose objects are shared. Its
// longest ending that the project has is the way to it here.
std::filesystem::path GameCatalogue::Video::Folder() const {
    const std::filesystem::path project = ProjectFolder();
    const std::filesystem::path file = source;
    std::filesystem::path ending, found;
    // Goes from the file name towards the root, and on after a miss, since a longer ending may
    // still exist: for `/x/games/a/V.cpp`, `V.cpp` may be missing while `games/a/V.cpp` is there,
    // which gives `games/a`. No match gives an empty path.
    for (auto part = file.end(); part != file.begin() && *--part != ".." && *part != "/";) {
        ending = ending.empty() ? *part : *part / ending;
        if (std::filesystem::exists(project / ending))
            found = ending;
    }
    return found.parent_path();
}

void GameCatalogue::AddMods(ModCatalogConfig mods) { mods_.push_back(std::move(mods)); }

static SceneObject::Fill ForPlayers(SceneObject::Fill build) {
    return [build = std::move(build)](SceneObject& scene) {
        // Asked at each load and before the build, not at registration.
        DeveloperKeys::Current().areOn = !Utils::isProduction();
        build(scene);
    };
}

void GameCatalogue::RegisterScenes(Scenes& scenes) const {
    for (const Scene& scene : scenes_)
        scenes.Register(scene.name, ForPlayers(scene.build));
    for (const Video& video : videos_)
        scenes.Register(video.scene.name, video.scene.build);
}
