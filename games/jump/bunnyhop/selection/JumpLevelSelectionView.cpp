/*
 * Binds the level map and the details panel to the view model. A tap goes from a tile to the
 * model, which sets the selected level and then the page; the callbacks made in OnStart turn these
 * into what is shown. The details follow the record of the selected level until another is
 * selected. OnStart looks up the model's tiles, so the model must have filled its maps before.
 */
#include "games/jump/bunnyhop/selection/JumpLevelSelectionView.h"

#include "engine/scene/Ref.h"
#include "foundation/settings/JumpGameRecords.h"
#include "foundation/ui/KeyboardController.h"
#include "games/jump/bunnyhop/selection/BunnyHopControlSelectionView.h"
#include "games/jump/bunnyhop/selection/JumpLevelSelectionViewModel.h"
#include "games/jump/bunnyhop/selection/JumpLevelTile.h"
#include "games/jump/bunnyhop/stars/JumpMetricsView.h"
#include "games/jump/bunnyhop/stars/StarsController.h"

#include <optional>

namespace BunnyHop {

void JumpLevelSelectionView::OnStart() {
    JumpLevelSelectionViewModel& model = *viewModel;
    model.selectedLevelMap.Subscribe(*this, [this](const std::string& name) { ShowMap(name); });
    model.selectedLevel.Subscribe(*this, [this](const LevelRef& level) { FollowLevel(level); });
    initialTransitionFeedbacks->Play();
    model.currentPage.Subscribe(*this, [this](JumpLevelSelectionSubPage page) {
        const bool isShown = page == JumpLevelSelectionSubPage::LevelDetails;
        // Compared before SetActive, so the effect plays when the panel opens or closes, but not
        // when the same page is set again.
        if (isShown != levelDetailsView->IsActive())
            showDetailsViewFeedbacks->Play();
        levelDetailsView->SetActive(isShown);
    });
    model.showDebugButtons.Subscribe(*this, [this](bool areShown) { debugButtons->SetActive(areShown); });
    controlSelectionView->object().SetActive(false);

    onViewVisible.Subscribe(
        *this, [&model] { model.ToggleKeyboardControllerForSubPage(model.currentPage.value()); });
    onViewHidden.Subscribe(*this, [&model] {
        model.listViewKeyboardController->SetEnabled(false);
        model.levelDetailsViewKeyboardController->SetEnabled(false);
    });
    FocusOn(FarthestOpenLevel());
    model.listViewKeyboardController->SetEnabled(true);
}

void JumpLevelSelectionView::ShowMap(const std::string& name) {
    for (const auto& map : levelMapContainer->children())
        map->SetActive(map->name == name);
    testingLevelButtonText->SetText(name);
}

// A record may come at any time: from a run, or late from the backend.
void JumpLevelSelectionView::FollowLevel(const LevelRef& level) {
    // Replacing the lifetime ends the subscription to the level shown before, whose late record
    // would otherwise redraw the details. This comes ahead of the null check, so having no level
    // ends it too.
    shownLevel_ = Lifetime();
    if (!level)
        return;
    viewModel->levelRecords[level].Subscribe(
        shownLevel_, [this, level](const auto&) { UpdateLevelDetailsUI(level); });
    FocusOn(level);
}

// The last open tile in map order wins: open, open, locked gives the second. With none open the
// result is null.
LevelRef JumpLevelSelectionView::FarthestOpenLevel() const {
    LevelRef farthest;
    for (const Ref<JumpLevelTileViewModel>& tile :
        viewModel->levels.value().at(viewModel->selectedLevelMap.value()))
        if (!tile->locked.value())
            farthest = tile->config.value();
    return farthest;
}

// For when the map has the keys again.
void JumpLevelSelectionView::FocusOn(const LevelRef& level) {
    // The index runs through the tiles of all maps: after a map of five tiles, the third tile of
    // the next map is 7. If no tile has the level, the sort order stays as it was.
    const auto tiles = viewModel->allLevelTileViewModels();
    for (std::size_t i = 0; i < tiles.size(); ++i)
        if (tiles[i]->config.value() == level)
            viewModel->listViewKeyboardController->initialSortOrder = int(i);
}

void JumpLevelSelectionView::UpdateLevelDetailsUI(const LevelRef& config) {
    const std::optional<JumpLevelRecord> record = viewModel->RecordOf(config);
    bestRecordMetricView->UpdateByRecord(*config, record);
    bestRecordStarsController->numberOfStars.Set(record ? record->stars : 0);

    const std::optional<JumpScoringScheme> scheme = config->GetNextLevelScoringScheme(record);
    // With no record the goal stays hidden even if there is a scheme, and the rule takes its
    // place. With a record but no scheme both are hidden.
    nextLevelMetricView->object().SetActive(record && scheme);
    if (rule)
        rule->SetActive(!record);
    if (scheme)
        nextLevelMetricView->UpdateByScoringScheme(*scheme);
    levelNameLocalizedString->SetSmartStringArgument("levelName", config->name);
}

} // namespace BunnyHop
