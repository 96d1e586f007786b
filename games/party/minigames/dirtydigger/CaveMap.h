#pragma once

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"
#include "engine/tiles/TileMap.h"
#include "games/party/minigames/dirtydigger/DirtyDiggerGameConfig.h"

#include <memory>
#include <vector>

namespace Bomblin::DirtyDigger {

// One player's piece of earth. It slides up by a row whenever its digger has broken through one.
class CaveMap : public Component {
public:
    static constexpr float blockSize = 0.3f;
    static constexpr float RowCenterX(int playerIndex) { return playerIndex == 0 ? -0.89f : 0.89f; }

    // Set by the scene
    std::shared_ptr<const DirtyDiggerGameConfig> config = std::make_shared<DirtyDiggerGameConfig>();
    int playerIndex = 0;
    Ref<TileMap> tilemap;               // the earth; its cell (0, -1) is the first of the first row
    std::vector<Ref<SceneObject>> rows; // with the blocks, from the top; without them, nothing slides

    Event<int, glm::vec2> rowHitForPlayer; // the player's index, and the middle of the shaft there
    Event<int, glm::vec2> rowBrokenForPlayer;
    Event<int, glm::vec2> treasureBroken; // its points, and where it was

    int blocksHit = 0; // how often
    int blocksBroken = 0;
    int depth() const { return depth_; } // in rows

    // The first that is at least the value, else the last.
    static std::size_t GetIndexOfMatchingThreshold(const std::vector<float>& thresholds, float value);

protected:
    void OnStart() override;

private:
    void BuryTreasure();
    void HandleBlockHit(float topY);
    void HandleBlockBroken(glm::vec2 center);
    bool CompletesRow(int blockCount) const;
    void SlideUp();
    void ShowRowsInSight() const;

    int depth_ = 0;
    float startY_ = 0;
};

} // namespace Bomblin::DirtyDigger
