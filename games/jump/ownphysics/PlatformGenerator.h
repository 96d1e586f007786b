#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

#include <string_view>
#include <vector>

namespace BunnyHop {

enum class TileCountType { Three = 3, Five = 5 };

// Builds a level for a JumpPlayer below its parent, from one of two text maps. Its templates are one unit
// large.
class PlatformGenerator : public Component {
public:
    // A platform is `_`, a moving one `H` or `h`; above them, `c` is a coin, `s` a star and `g` the goal.
    struct MapLine {
        std::string_view platforms;
        std::string_view objects;
    };

    // Set by the scene
    Template<SceneObject> leftPlatform, rightPlatform, middlePlatform, singlePlatform, movingPlatform;
    Template<SceneObject> goal, star, coin;
    int numberOfPlatforms = 200; // of the random layout, with gaps from minY to maxY
    float levelWidth = 1.125f;
    float minY = 0.2f;
    float maxY = 1.5f;
    float initialY = 0.1f; // of the lowest line
    float ySpacing = 0.5f;
    float yObjectSpacing = 0.2f;
    TileCountType numberOfTile = TileCountType::Three;
    std::vector<MapLine> threeTileMap = BuiltInMap(TileCountType::Three); // from the top
    std::vector<MapLine> fiveTileMap = BuiltInMap(TileCountType::Five);

    float tileWidth() const { return levelWidth / float(numberOfTile); }

    void SpawnFromTileMap();
    void SpawnRandomly() const;
    void ScaleObject(SceneObject& placed) const;

protected:
    void OnStart() override { SpawnFromTileMap(); }

private:
    static std::vector<MapLine> BuiltInMap(TileCountType width);
    Template<SceneObject> PlatformAt(std::string_view row, std::size_t column) const;
    Template<SceneObject> ObjectAt(std::string_view row, std::size_t column) const;
    void Spawn(const Template<SceneObject>& piece, glm::vec2 position) const;
};

} // namespace BunnyHop
