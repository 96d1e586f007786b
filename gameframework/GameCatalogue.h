#pragma once

#include "engine/scene/SceneObject.h"
#include "foundation/tiles/GameTile.h"
#include "progression/mods/ModConfig.h"

#include <filesystem>
#include <source_location>

class Scenes;

// What the games bring to the application. Each game has one function that adds its own:
//
//     void AddReaction(GameCatalogue& games) {
//         games.AddTile(ReactionTile());
//         games.AddScene("ReactionDrill", BuildReactionDrillScene);
//         games.AddDemo("ReactionDemo", BuildReactionDemo);
//         games.AddVideo("reaction", BuildReactionVideo);
//     }
class GameCatalogue {
public:
    struct Scene {
        std::string name;
        SceneObject::Fill build;
    };

    // A scene with a ScriptedVideo in it. The set-up records it as `videos/NAME.mp4`, and again when a file
    // of its folder has changed. `./run --scene NAME` shows it live.
    struct Video {
        Scene scene;
        std::string source; // the file that adds it

        std::filesystem::path Folder() const; // of that file, within the project
    };

    void AddTile(Template<GameTile> tile);

    void AddScene(std::string name, SceneObject::Fill build);

    // A scene in which drawn players play by themselves.
    void AddDemo(std::string name, SceneObject::Fill build);

    void AddVideo(std::string name, SceneObject::Fill build,
        std::source_location caller = std::source_location::current());

    // What players can win for a game. Chests draw from all of them.
    void AddMods(ModCatalogConfig mods);

    const std::vector<ModCatalogConfig>& mods() const { return mods_; }
    const std::vector<Template<GameTile>>& tiles() const { return tiles_; }
    const std::vector<Video>& videos() const { return videos_; }
    const std::vector<std::string>& demoNames() const { return demoNames_; }

    void RegisterScenes(Scenes& scenes) const; // those of the videos, too

private:
    std::vector<Template<GameTile>> tiles_;
    std::vector<Scene> scenes_;
    std::vector<std::string> demoNames_;
    std::vector<Video> videos_;
    std::vector<ModCatalogConfig> mods_;
};
