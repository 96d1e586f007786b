/*
 * Collects the maps and tiles from the scene, keeps one observable record per level and decides
 * which tiles are open and which page has the keys. Records come from the device's store, the
 * backend and finished runs, and all of them pass through TakeIfBetter into levelRecords. From
 * there a record flows to its tile, and the tile's record sets the lock of the tile after it.
 * OnStart publishes the maps before it binds the player's actions, because those callbacks walk
 * the published tiles.
 */
#include "games/jump/bunnyhop/selection/JumpLevelSelectionViewModel.h"

#include "backend/ParseGraphQLManager.h"
#include "backend/generated/GetUserBestLevelSession.h"
#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "foundation/Logger.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "games/jump/bunnyhop/levels/JumpLevelRecords.h"
#include "games/jump/bunnyhop/selection/JumpLevelTile.h"
#include "games/jump/bunnyhop/session/BunnyHopAnalyticsManager.h"

#include <algorithm>

namespace BunnyHop {

using Model = JumpLevelSelectionViewModel;
using enum JumpLevelSelectionSubPage;

void Model::OnStart() {
    std::vector<std::string> names;
    std::map<std::string, Tiles> tilesByMap;
    for (const auto& map : levelMapContainer->children()) {
        const Tiles tiles = map->FindAllInChildren<JumpLevelTileViewModel>();
        SetUpTiles(tiles);
        // The first active map becomes the selected one. Later lookups use its name as a key into
        // levels, so a map must be active at the start, and no two maps may share a name.
        if (map->IsActive() && selectedLevelMap.value().empty())
            selectedLevelMap.Set(map->name);
        names.push_back(map->name);
        tilesByMap[map->name] = tiles;
    }
    levelMaps.Set(names);
    levels.Set(tilesByMap);
    SetupBindings();
}

// ---- Tiles and records -------------------------------------------------------------------------------

void Model::SetUpTiles(const Tiles& tiles) {
    // A map needs at least one tile: with none, size() - 1 wraps round and at() throws
    // std::out_of_range.
    tiles.at(tiles.size() - 1)->isLastTile.Set(true);
    // Three tiles give the pairs 0-1 and 1-2. The first tile is nobody's next, so no record
    // changes its lock and it keeps the one from the template.
    for (std::size_t i = 0; i + 1 < tiles.size(); ++i) {
        JumpLevelTileViewModel& tile = *tiles[i];
        JumpLevelTileViewModel& next = *tiles[i + 1];
        next.locked.Subscribe(tile, [&tile](bool isLocked) { tile.nextTileLocked.Set(isLocked); });
        tile.record.Subscribe(
            *this, [this, &tile, &next](const Record&) { RefreshTileUnlockState(tile, next); });
    }

    // Stored records are taken in after the tiles are linked, so they open the next tile by the
    // same path as a record that comes later.
    const auto stored = PlayerPrefsStore::BunnyHop::bunnyHopRecords();
    for (const Ref<JumpLevelTileViewModel>& tile : tiles) {
        SetUpTile(*tile);
        const LevelRef level = tile->config.value();
        if (stored && stored->contains(level->id))
            TakeIfBetter(level, stored->at(level->id)); // which a run that was stopped is not
        // Not waited for: the map is usable with the device's records while the answers are on
        // their way.
        Forget(FetchBestRecord(level));
    }
}

void Model::SetUpTile(JumpLevelTileViewModel& tile) {
    tile.onTapLevelTile.Subscribe(*this, [this, &tile](const LevelRef&) { SelectLevel(tile); });
    // operator[] creates the empty record on first use. Entries of a std::map stay in place when
    // others are added, so subscriptions to them hold.
    levelRecords[tile.config.value()].Subscribe(
        tile, [&tile](const Record& record) { tile.record.Set(record); });
}

void Model::RefreshTileUnlockState(
    const JumpLevelTileViewModel& tile, JumpLevelTileViewModel& nextTile) const {
    // A record alone is not enough, it must be of a completed run. The switch is read here as
    // well, so that a record arriving while all levels are forced open does not lock a tile again.
    const bool isFinished = tile.record.value() && tile.record.value()->completed();
    nextTile.locked.Set(!isFinished && !forceUnlockAllLevels.value());
}

// The level is taken by value because the coroutine goes on after its caller has returned; a
// reference could dangle after co_await.
Task<void> Model::FetchBestRecord(LevelRef level) try {
    const std::string game(GameIdMethods::StringValue(gameId.value()));
    const std::vector endCauses {BunnyHopEndCause::Finished};
    const auto answer =
        co_await ParseGraphQLManager::instance().GetUserBestLevelSessionResult(game, level->id, endCauses);
    // An empty list means that the backend knows no finished run, and the present record stays.
    if (answer.data && !answer.data->best.nodes().empty())
        TakeIfBetter(level, FromParseSession(answer.data->best.nodes().front()));
} catch (const std::exception& error) { // offline, for example: the device's own records remain
    Logger::Log("The best run of " + level->id + " is unknown: " + error.what());
}

Model::Record Model::CompareRecords(const Record& currentRecord, const JumpLevelRecord& newRecord) {
    // Against a score of 120, a completed run with 130 is better; one with 120 is not, nor is an
    // uncompleted one with 500. With no record yet, a completed run wins whatever its score.
    const bool isBetter = newRecord.completed() && (!currentRecord || newRecord.score > currentRecord->score);
    return isBetter ? Record(newRecord) : std::nullopt;
}

// Since the better score wins, the order of arrival does not matter: a slow backend answer cannot
// replace a better run made in the meantime.
void Model::TakeIfBetter(const LevelRef& level, const JumpLevelRecord& record) {
    if (const Record better = CompareRecords(RecordOf(level), record))
        levelRecords[level].Set(better);
}

Model::Record Model::RecordOf(const LevelRef& level) const {
    // Looked up without operator[], which would add an entry and is not available on a const map.
    // An unknown level and one without a record both give none.
    return levelRecords.contains(level) ? levelRecords.at(level).value() : std::nullopt;
}

// Goes by the order of levelMaps, not by the sorted keys of levels. The view uses positions in
// this list for the keyboard focus.
Model::Tiles Model::allLevelTileViewModels() const {
    Tiles all;
    for (const std::string& name : levelMaps.value())
        std::ranges::copy(levels.value().at(name), std::back_inserter(all));
    return all;
}

LevelRef Model::nextLevel() const {
    JumpLevelSeries series;
    // The series holds the tiles of the shown map alone, so the search does not go on into the
    // next map.
    for (const Ref<JumpLevelTileViewModel>& tile : levels.value().at(selectedLevelMap.value()))
        series.levels.push_back(tile->config.value());
    return series.NextLevel(selectedLevel.value());
}

void Model::FetchJumpLevelDetails() {
    fetchingData.Set(true);
    fetchingData.Set(false);
}

// ---- What the player does ----------------------------------------------------------------------------

void Model::SetupBindings() {
    onTapLevelPlayButton.Subscribe(*this, [this] {
        const LevelRef level = selectedLevel.value();
        onStartLevel.Publish(level);
        BunnyHopAnalyticsManager::TrackStartBunnyHopLevel(level->id, RecordOf(level));
    });
    onTapBackButton.Subscribe(*this, [this] { GoBack(); });
    onFinishLevel.Subscribe(*this, [this](const std::shared_ptr<Session>& session) {
        // The run is credited to the level selected at this moment, so the selection must not
        // change between the start of a run and this message.
        TakeIfBetter(selectedLevel.value(), FromLocalSession(*session));
    });
    forceUnlockAllLevels.Subscribe(
        *this, [this, wasForced = forceUnlockAllLevels.value()](bool isForced) mutable {
            // Acts on a real change only. Without the remembered value, a call with an unchanged
            // false would lock tiles that records have opened.
            if (std::exchange(wasForced, isForced) != isForced)
                for (const Ref<JumpLevelTileViewModel>& tile : allLevelTileViewModels())
                    tile->locked.Set(!isForced);
        });
}

void Model::SelectLevel(const JumpLevelTileViewModel& tile) {
    // Tiles publish taps even while locked, so this is where a locked level is refused.
    if (tile.locked.value())
        return;
    // The level is set before the page, so that the panel does not open with the details of the
    // level chosen before.
    selectedLevel.Set(tile.config.value());
    ShowPage(LevelDetails);
    BunnyHopAnalyticsManager::TrackSelectBunnyHopLevel(tile.config.value()->id, tile.record.value());
}

void Model::GoBack() {
    if (currentPage.value() == ListView)
        backToHomeScene.Publish();
    else
        ShowPage(ListView);
}

// The keys change hands a frame later, or the key that turned the page would act on the new one, too.
void Model::ShowPage(JumpLevelSelectionSubPage page) {
    currentPage.Set(page);
    listViewKeyboardController->SetEnabled(false);
    levelDetailsViewKeyboardController->SetEnabled(false);
    // Reads currentPage when it runs instead of capturing the page: if the page turns twice within
    // a frame, the keys go to the last one.
    CallAfter(0, [this] { ToggleKeyboardControllerForSubPage(currentPage.value()); });
}

void Model::ToggleKeyboardControllerForSubPage(JumpLevelSelectionSubPage page) {
    listViewKeyboardController->SetEnabled(page == ListView);
    levelDetailsViewKeyboardController->SetEnabled(page == LevelDetails);
}

void Model::OnTapToggleLevelButton() {
    const std::vector<std::string>& names = levelMaps.value();
    const auto index = std::size_t(std::ranges::find(names, selectedLevelMap.value()) - names.begin());
    // Wraps round: with three maps, index 2 leads to 3 % 3 = 0. There must be at least one map, or
    // the modulo divides by zero.
    selectedLevelMap.Set(names[(index + 1) % names.size()]);
}

} // namespace BunnyHop
