/*
 * Runs the shaft of one player: it draws what each treasure block holds, counts the hits and
 * breaks that its blocks report, and raises an event with the player's index for each completed
 * row. A broken row also slides the map by one block and brings the next row into play.
 */
#include "games/party/minigames/dirtydigger/CaveMap.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "games/party/minigames/dirtydigger/BreakableBlock.h"
#include "games/party/minigames/dirtydigger/InteractableBlock.h"

#include <algorithm>

namespace Bomblin::DirtyDigger {

constexpr int rowsInSight = 5; // also during a slide
constexpr float slideSeconds = 0.3f;

void CaveMap::OnStart() {
    startY_ = transform().position().y;
    for (const Ref<BreakableBlock>& block : object().FindAllInChildren<BreakableBlock>()) {
        block->blockHit.Subscribe(*this, [this](float topY) { HandleBlockHit(topY); });
        block->blockBroken.Subscribe(*this, [this](glm::vec2 center) { HandleBlockBroken(center); });
    }
    BuryTreasure();
    ShowRowsInSight();
}

// The thresholds are running sums in rising order, and there must be at least one. Weights of 5, 3
// and 2 give 5, 8 and 10: a value of 6 finds index 1, and exactly 5 still finds 0.
std::size_t CaveMap::GetIndexOfMatchingThreshold(const std::vector<float>& thresholds, float value) {
    const auto index = std::size_t(std::ranges::lower_bound(thresholds, value) - thresholds.begin());
    return std::min(index, thresholds.size() - 1);
}

void CaveMap::BuryTreasure() {
    if (config->interactableBlocks.empty()) {
        Log(LogLevel::Warning, "No interactable blocks have been set");
        return;
    }
    std::vector<float> thresholds;
    float totalWeight = 0;
    for (const InteractableBlockDefinition& kind : config->interactableBlocks) {
        totalWeight += float(kind.spawnRateWeight);
        thresholds.push_back(totalWeight);
    }

    for (const Ref<InteractableBlock>& block : object().FindAllInChildren<InteractableBlock>()) {
        block->SetBlockValueIndex(GetIndexOfMatchingThreshold(thresholds, Rng().Between(0, totalWeight)));
        block->blockBroken.Subscribe(
            *this, [this](int points, glm::vec2 position) { treasureBroken.Raise(points, position); });
    }
}

// A blocksPerRow of 0 turns rows off and avoids a division by zero. Callers count up first, so
// blockCount is at least 1.
bool CaveMap::CompletesRow(int blockCount) const {
    return config->blocksPerRow > 0 && blockCount % config->blocksPerRow == 0;
}

// The hit that breaks a block raises blockBroken instead, so it isn't counted here.
void CaveMap::HandleBlockHit(float topY) {
    if (CompletesRow(++blocksHit))
        rowHitForPlayer.Raise(playerIndex, {RowCenterX(playerIndex), topY});
}

void CaveMap::HandleBlockBroken(glm::vec2 center) {
    tilemap->ClearTile(tilemap->CellAt(center));
    if (!CompletesRow(++blocksBroken))
        return;
    rowBrokenForPlayer.Raise(playerIndex, {RowCenterX(playerIndex), center.y});
    if (!rows.empty())
        SlideUp();
}

// The top row would stand out over the grass.
void CaveMap::SlideUp() {
    // Needs the old depth_, so it comes before the increment.
    for (const auto& block : rows[depth_]->children())
        tilemap->ClearTile(tilemap->CellAt(block->transform().position()));
    ++depth_;
    ShowRowsInSight();
    // The target follows from the starting height and the depth, not from the current position, so
    // a slide that begins during another still ends at the right height.
    Animate(PartOf(PositionOf(object()), 1), startY_ + blockSize * float(depth_), {.seconds = slideSeconds});
}

void CaveMap::ShowRowsInSight() const {
    // At depth 2, rows 2 to 6 are active. The new lowest row is switched on before the slide
    // starts, so no gap comes into view.
    for (int row = 0; row < int(rows.size()); ++row)
        rows[row]->SetActive(row >= depth_ && row < depth_ + rowsInSight);
}

} // namespace Bomblin::DirtyDigger
