/*
 * Mirrors the state of one tile's model in its widgets and passes taps back through the model. The
 * tile decides nothing about locks itself: it publishes the tap, and the subscriber judges it.
 */
#include "games/jump/bunnyhop/selection/JumpLevelTile.h"

#include "games/jump/bunnyhop/selection/JumpLevelSelctionLine.h"
#include "games/jump/bunnyhop/stars/StarsController.h"

namespace BunnyHop {

void JumpLevelTile::OnStart() {
    viewModel->config.Subscribe(*this, [this](const LevelRef& level) { tmpText->SetText(level->name); });
    viewModel->record.Subscribe(*this, [this](const std::optional<JumpLevelRecord>& record) {
        starsController->numberOfStars.Set(record ? record->stars : 0);
    });
    viewModel->locked.Subscribe(*this, [this](bool isLocked) {
        lockedView->SetActive(isLocked);
        unlockedView->SetActive(!isLocked);
    });
    viewModel->isLastTile.Subscribe(*this, [this](bool) { UpdateLine(); });
    viewModel->nextTileLocked.Subscribe(*this, [this](bool) { UpdateLine(); });
}

void JumpLevelTile::UpdateLine() {
    using enum JumpLevelSelctionLine::LineType;
    // Computed from both properties on a change of either, so their order does not matter. Being
    // last outranks the neighbour's lock, as the last tile has no next one to set it.
    const auto toTheNext = viewModel->nextTileLocked.value() ? NonSolid : Solid;
    line->lineType.Set(viewModel->isLastTile.value() ? DottedLine : toTheNext);
}

void JumpLevelTile::OnTapTile() {
    viewModel->onTapLevelTile.Publish(viewModel->config.value());
    tapFeedbacks->Play();
}

} // namespace BunnyHop
