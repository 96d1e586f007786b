#include "gameframework/GameCatalogue.h"

#include "engine/core/Assets.h"
#include "engine/scene/Scenes.h"

// The compiler may have known the file by any path, even in another clone, whose objects are shared. Its
// longest ending that the project has is the way to it here.
static std::filesystem::path FolderOf(const std::source_location& source) {
    const std::filesystem::path project = ProjectFile("CMakePresets.json").parent_path();
    const std::filesystem::path file = source.file_name();
    std::filesystem::path ending, found;
    for (auto part = file.end(); part != file.begin() && *--part != ".." && *part != "/";) {
        ending = ending.empty() ? *part : *part / ending;
        if (std::filesystem::exists(project / ending))
            found = ending;
    }
    return found.parent_path();
}

void GameCatalogue::AddTile(Template<GameTile> tile) { tiles_.push_back(std::move(tile)); }

void GameCatalogue::AddScene(std::string name, SceneObject::Fill build) {
    scenes_.push_back({std::move(name), std::move(build)});
}

void GameCatalogue::AddVideo(std::string name, SceneObject::Fill build, std::source_location caller) {
    videos_.push_back({{std::move(name), std::move(build)}, FolderOf(caller)});
}

void GameCatalogue::AddMods(ModCatalogConfig mods) { mods_.push_back(std::move(mods)); }

std::vector<std::string> GameCatalogue::DemoNames() const {
    std::vector<std::string> names;
    for (const Scene& scene : scenes_)
        if (scene.name.ends_with("Demo") && scene.name != "MasterSceneDemo") // that is a list of scenes
            names.push_back(scene.name);
    return names;
}

void GameCatalogue::RegisterScenes(Scenes& scenes) const {
    for (const Scene& scene : scenes_)
        scenes.Register(scene.name, scene.build);
    for (const Video& video : videos_)
        scenes.Register(video.scene.name, video.scene.build);
}
