/*
 * Builds the grid of game tiles, fits it to the screen and hands taps to the HomeViewModel. On
 * creation the templates are sorted and then instantiated into `tiles`, on whose order the arrow
 * keys and the saved place rely. The buttons only publish to the model, so SetModel has to be
 * called before the first tap. The last opened game is held outside the view, so that a new view
 * can select its tile again.
 */
#include "home/HomeView.h"

#include "engine/core/ProcessValue.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Elements.h"
#include "foundation/analytics/HomeEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/common/CurrentUserId.h"
#include "foundation/common/RandomUtils.h"
#include "foundation/scenetools/ScreenOrientationUtil.h"
#include "foundation/settings/GameDataStore.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "home/HomeViewModel.h"
#include "home/RowNavigation.h"
#include "home/TextHash.h"
#include "home/promotion/PromotionPane.h"
#include "home/promotion/PromotionTile.h"
#include "progression/coins/ProgressMeterBar.h"

#include <algorithm>
#include <strings.h>

struct OpenedGame {
    // Empty until a game was opened, and then equal to no tile's id.
    std::optional<GameId> id;
    std::ptrdiff_t place = 0; // among the tiles
};
static ProcessValue<OpenedGame> lastGame;

void HomeView::OnCreated() {
    View::OnCreated();
    UpdateColumns();
    SortGameTiles();
    for (Template<GameTile>& tile : tileTemplates)
        if (tile.prototype().state != GameTile::State::InProgress)
            InstantiateActivityTile(tile);
    // Has to follow the loop above, since it goes through `tiles` to show or hide their details.
    UpdateMetadataUI(PlayerPrefsStore::showGameMetadata.value());
    navigation->rows = [this] { return RowsForKeys(); };
}

void HomeView::OnStart() {
    Analytics::VisitGamesHomePage();
    // Found by the id that the template gives the tween.
    shadowTween_ = FindTween(*shadow, "shadow");
}

void HomeView::OnFrame() {
    // Asked in every frame, because the screen may be turned at any time.
    UpdateColumns();
    UpdateShadow();
}

void HomeView::SetModel(std::shared_ptr<HomeViewModel> model) {
    model_ = std::move(model);
    // The model counts in design units: a spacing of 10 becomes about 23.6 here, as `unit` is 558
    // / 236.
    model_->testScrollViewSpacing.Subscribe(
        *this, [this](int spacing) { gridContainerView->spacing = glm::vec2(unit * float(spacing)); });
}

// ---- The tiles ---------------------------------------------------------------------------------------

void HomeView::SortGameTiles() {
    // The seed depends on the user's id alone, so a player finds the same order each time as long
    // as the templates come in the same order. Without a user it is 0. A negative hash wraps to a
    // large unsigned number, which serves as a seed just as well.
    const int seed = CurrentUserId().empty() ? 0 : HashOf(CurrentUserId());
    RandomUtils::Shuffle(tileTemplates, std::uint64_t(seed));

    // Featured games get their index in the list, all others the length of the list plus the
    // number of their state. With three featured games, the second one gets 1, and another tile
    // whose state is 2 gets 3 + 2 = 5.
    const auto groupOf = [this](Template<GameTile>& tile) {
        const auto& first = androidDemoGameIdSequence;
        const auto featured = std::find(first.begin(), first.end(), tile.prototype().primaryGame()->id);
        if (featured != first.end())
            return int(featured - first.begin());
        return int(first.size()) + int(tile.prototype().state);
    };
    std::vector<std::pair<int, Template<GameTile>>> groups;
    for (Template<GameTile>& tile : tileTemplates)
        groups.emplace_back(groupOf(tile), tile);
    // Must be stable: tiles of the same group keep their shuffled order, which is what makes it
    // differ between players.
    std::stable_sort(
        groups.begin(), groups.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    std::transform(
        groups.begin(), groups.end(), tileTemplates.begin(), [](const auto& entry) { return entry.second; });
}

void HomeView::InstantiateActivityTile(const Template<GameTile>& tileTemplate) {
    GameTile& tile = tileTemplate.Instantiate(gridContainerView->object());
    // Turned down before it gets into `tiles`, so that links, arrow keys and the number of columns
    // don't count it.
    if (tile.primaryGame()->id == GameId::JambooParty && !PlayerPrefsStore::canAccessJambooParty.value()) {
        tile.object().DestroyNow();
        return;
    }
    tiles.emplace_back(tile);

    // Both buttons publish the same tap, since the model finds out by itself whether a download is
    // needed.
    const auto press = [this, tile = Ref(tile)] { PressTile(tile); };
    tile.button->clicked.Subscribe(*this, press);
    tile.downloadButton->clicked.Subscribe(*this, press);
    tile.deleteButton->clicked.Subscribe(
        *this, [this, tile = Ref(tile)] { model_->onTapDeleteActivityCache.Publish(tile); });
    tile.twoPlayerIcon->SetActive(tile.hasTwoPlayerGame);
    tile.comingSoonIcon->SetActive(tile.state == GameTile::State::ComingSoon);
}

void HomeView::PressTile(const Ref<GameTile>& tile) { model_->onTapActivityTile.Publish(tile); }

void HomeView::PressTile(const std::string& gameSceneName, bool caseInsensitive) {
    const auto isWanted = [&](const Ref<GameTile>& tile) {
        const std::string& name = tile->gameSceneName;
        // Tiles without a scene are passed over, so that an empty name doesn't press the first of
        // them.
        return !name.empty()
            && (caseInsensitive ? strcasecmp(name.c_str(), gameSceneName.c_str()) == 0
                                : name == gameSceneName);
    };
    const auto tile = std::find_if(tiles.begin(), tiles.end(), isWanted);
    if (tile != tiles.end())
        PressTile(*tile);
}

void HomeView::OnTapZumaloIcon() { model_->onTapSettings.Publish(); }

// ---- The grid ----------------------------------------------------------------------------------------

void HomeView::ToggleMetadata() {
    PlayerPrefsStore::showGameMetadata.Set(!PlayerPrefsStore::showGameMetadata.value());
    UpdateMetadataUI(PlayerPrefsStore::showGameMetadata.value());
}

void HomeView::UpdateMetadataUI(bool isShowing) {
    metadataButton->object().Find<ShapeImage>()->color = isShowing ? white : Look::line;
    metadataButton->object().FindInChildren<UIImage>()->color = isShowing ? Look::ink : white;
    // A cell is 558 wide, and about 449 high with details or 378 without.
    gridContainerView->cellSize = unit * glm::vec2(236, isShowing ? 190 : 160);
    for (const Ref<GameTile>& tile : tiles)
        tile->ShowMetadata(isShowing);
}

static bool IsPortrait() { return ScreenOrientationUtil::orientation() == ScreenOrientation::Portrait; }

// A few tiles alone are drawn larger, so that they fill their row.
void HomeView::UpdateColumns() {
    const int columns = IsPortrait() ? 2 : 3;
    gridContainerView->columns = columns;
    // With three columns, two tiles are drawn 1.5 times as large, and a single one would be 3
    // times but is held at 1.8. From three tiles on, the scale is 1. An empty grid counts as one
    // tile, which avoids a division by zero.
    const float size = float(columns) / float(std::max<std::size_t>(tiles.size(), 1));
    gridContainerView->transform().SetLocalScale(glm::vec3(std::clamp(size, 1.0f, 1.8f)));
}

void HomeView::UpdateShadow() {
    // The shadow waits until a third of the space above the tiles is scrolled away: with a padding
    // of 28, it comes when the list has moved by more than 9.
    const float threshold = std::floor(gridContainerView->padding.top / 3);
    const bool shouldShow = scrollRect->content->anchoredPosition().y > threshold;
    // The tween is touched only when the answer changes, not in each frame. While it is missing,
    // the flag stays as it is, so that the change is caught up on later.
    if (shouldShow == isShowingShadow_ || !shadowTween_)
        return;
    isShowingShadow_ = shouldShow;
    if (shouldShow)
        shadowTween_->PlayForwards();
    else
        shadowTween_->PlayBackwards();
}

std::vector<RowNavigation::Row> HomeView::RowsForKeys() const {
    std::vector<RowNavigation::Row> rows {{settingsButton, metadataButton}};
    if (const Ref<ProgressMeterBar> coins = object().FindInChildren<ProgressMeterBar>())
        rows[0].insert(rows[0].begin(), coins->object().Find<Selectable>());
    for (std::size_t index = 0; index < tiles.size(); ++index) {
        // With three columns, the tiles at 0, 1 and 2 share a row and the one at 3 begins the
        // next. This has to match how the grid breaks its lines.
        if (index % gridContainerView->columns == 0)
            rows.emplace_back();
        rows.back().push_back(tiles[index]->button);
    }
    // On an upright screen this row stays empty, as each promotion begins its own. RowNavigation
    // drops empty rows.
    rows.emplace_back();
    for (const Ref<PromotionTile>& promotion : promotionPane->object().FindAllInChildren<PromotionTile>()) {
        if (IsPortrait()) // they stand one below the other
            rows.emplace_back();
        rows.back().push_back(promotion->object().Find<Selectable>());
    }
    return rows;
}

void HomeView::SavePlace(const Ref<GameTile>& openedTile) const {
    GameDataStore::instance().homeUISceneAnchoredPosition = scrollRect->content->anchoredPosition();
    // Without a tile, only the scroll position is saved and the game opened before is still
    // remembered.
    if (openedTile)
        *lastGame = {openedTile->primaryGame()->id, std::ranges::find(tiles, openedTile) - tiles.begin()};
}

// A list that is not laid out yet has no room to be scrolled in.
void HomeView::RestorePlace() {
    LayOut(object());
    scrollRect->content->SetAnchoredPosition(GameDataStore::instance().homeUISceneAnchoredPosition);
    const auto wasOpened = [](const Ref<GameTile>& tile) { return tile->primaryGame()->id == lastGame->id; };
    const auto opened = std::ranges::find_if(tiles, wasOpened);
    // No game was opened yet, or its tile isn't shown now. The selection then begins at the first
    // tile, or in the header if there are no tiles.
    if (opened == tiles.end()) {
        navigation->current = tiles.empty() ? settingsButton : tiles.front()->button;
        return;
    }
    navigation->current = (*opened)->button;
    // The restored position only fits while the tile is where it was. If it was saved at place 4
    // and now stands at 7, the list has to be scrolled to it.
    if (opened - tiles.begin() != lastGame->place) // a new user has another order
        scrollRect->ScrollTo((*opened)->button->rectangle(), navigation->scrollPadding, 0);
}
