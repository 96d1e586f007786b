#include "gameframework/GameCatalogue.h"

#include "engine/scene/Scenes.h"

// The compiler names a source file from the top of the project, or as it is reached from the build folder.
static std::filesystem::path FolderOf(const std::source_location& source) {
    const auto here = std::filesystem::path(std::source_location::current().file_name());
    const std::filesystem::path project = here.parent_path().parent_path();
    return std::filesystem::path(source.file_name()).parent_path().lexically_relative(project);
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
