/*
 * Keeps a row of tiles in step with the sessions of a view model. SetModel subscribes to the
 * model's properties, and each change of a list destroys the tiles concerned and makes new ones
 * through InstantiateTile. A long list starts with a few tiles, and OnFrame adds more as its end
 * comes near. Before tiles go, the code notes whether one had the focus, so that a neighbour can
 * take it over. Taps travel the other way, as messages published by the model.
 */
#include "gameframework/views/history/SessionHistoryView.h"

#include "engine/render/Screen.h"
#include "engine/ui/Elements.h"
#include "engine/ui/interaction/FocusScope.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/tiles/GameTile.h"
#include "gameframework/views/GameBackground.h"
#include "gameframework/views/GameTitle.h"

using TileType = SessionTile::TileType;

void SessionHistoryView::SetModel(std::shared_ptr<SessionHistoryViewModel> model) {
    model_ = std::move(model);
    // Subscribing also delivers the current value, so a model that has finished loading fills the
    // view at once.
    model_->bestSession.Subscribe(
        *this, [this](const Session& session) { UpdateHighScoreSessionList(session); });
    model_->highlightSessions.Subscribe(
        *this, [this](const std::vector<Session>& sessions) { UpdateHighlightSessionsList(sessions); });
    model_->isLoadingList.Subscribe(*this, [this](bool isLoading) {
        loadingIndicator->SetActive(isLoading);
        // The model sets its lists before it ends the loading, so the first tile exists by now. A
        // selection that is already there is left alone.
        if (const Ref<SessionTile> first = content->FindInChildren<SessionTile>(); first && !SelectedObject())
            Select(first->button->object());
    });
    model_->gameTile.Subscribe(*this, [this](const Ref<const GameTile>& tile) {
        backgroundImage->Show(*tile->primaryGame());
        titleImage->Show(*tile->primaryGame());
    });
}

void SessionHistoryView::OnTapBackButton() { model_->onTapBack.Publish(); }

// Also while the tile's video is open in front.
bool SessionHistoryView::HasFocus(const Ref<SessionTile>& tile) const {
    // Asks the scope of this view rather than SelectedObject(), which may belong to a view in
    // front.
    const Ref<FocusScope> screen = object().FindInParents<FocusScope>();
    return tile && screen && screen->selected && screen->selected->IsWithin(tile->object());
}

// The last one if there are fewer.
void SessionHistoryView::SelectHighlight(std::size_t index) {
    if (const std::size_t count = highlightSessionTiles_.size(); count > 0)
        Select(highlightSessionTiles_[std::min(index, count - 1)]->button->object());
}

void SessionHistoryView::UpdateHighScoreSessionList(const Session& session) {
    // The focus moves on before its tile is destroyed.
    if (HasFocus(highScoreTile_))
        SelectHighlight(0);
    if (highScoreTile_)
        highScoreTile_->object().Destroy();
    // New tiles go to the end of the content. The best one comes first because the model sets
    // bestSession before highlightSessions, whose tiles are then made anew behind it.
    if (session && !disableBestScore)
        highScoreTile_ = InstantiateTile(TileType::highScore, session, 0);
}

void SessionHistoryView::UpdateHighlightSessionsList(const std::vector<Session>& sessions) {
    // With 12 tiles made and one of 20 sessions removed, 12 are made again. Going back to the
    // first 5 would shorten the row under the player.
    const std::size_t count = std::max(firstTileCount, highlightSessionTiles_.size()); // it stays where it is
    const auto focused =
        std::ranges::find_if(highlightSessionTiles_, [this](const auto& tile) { return HasFocus(tile); });
    // Both values are taken before clear(), which invalidates the iterator.
    const bool hadFocus = focused != highlightSessionTiles_.end();
    const std::size_t focusedIndex = focused - highlightSessionTiles_.begin();
    for (const Ref<SessionTile>& tile : highlightSessionTiles_)
        tile->object().Destroy();
    highlightSessionTiles_.clear();
    while (highlightSessionTiles_.size() < std::min(count, sessions.size()))
        AddNextTile(sessions);
    // The same index now belongs to the session that followed a removed one.
    if (hadFocus)
        SelectHighlight(focusedIndex);
}

void SessionHistoryView::OnFrame() {
    if (highlightSessionTiles_.empty())
        return;
    const std::vector<Session>& sessions = model_->highlightSessions.value();
    if (highlightSessionTiles_.size() == sessions.size())
        return;
    // Adds at most one tile a frame, until the centre of the last one is three screen widths from
    // the left: at x = 5760 on a screen 1920 wide.
    const float end = highlightSessionTiles_.back()->button->rectangle().screenCenter().x;
    if (end < 3 * float(Screen::Current().size().x))
        AddNextTile(sessions);
}

void SessionHistoryView::AddNextTile(const std::vector<Session>& sessions) {
    // Tile i shows session i. Callers make sure that there are more sessions than tiles.
    const std::size_t index = highlightSessionTiles_.size();
    highlightSessionTiles_.push_back(InstantiateTile(TileType::allSessions, sessions[index], int(index)));
}

Ref<SessionTile> SessionHistoryView::InstantiateTile(TileType type, const Session& session, int index) {
    SessionTile& tile = GetTilePrefab(session).Instantiate(*content);
    tile.isTimeBasedScore = model_->gameTile.value()->primaryGame()->isTimeBasedScore;
    tile.session = session;
    tile.type = type;
    tile.showTitle = index == 0;
    // The session is captured as a shared pointer, so it outlives its removal from the model while
    // the tile still exists.
    tile.onTapTile = [this, session] { model_->onTapTile.Publish(session->activityBase, session); };
    tile.onTapDateText = [this, session] { model_->onTapDateText.Publish(session->activityBase, session); };
    // Comes last, as it reads the fields set above. The thumbnail is not waited for.
    Forget(tile.UpdateView());
    return tile;
}

const Template<SessionTile>& SessionHistoryView::GetTilePrefab(const Session& session) const {
    switch (session->activityBase->sessionHistoryTileStyle) {
    case SessionTileStyle::ScoreTop:
        // Leads to the default template, as would a value that is not listed.
        break;
    case SessionTileStyle::ScoreTopWith2PIcon:
        return tileScoreTop2pPrefab;
    case SessionTileStyle::ScoreBottom:
        return tileBottomScorePrefab;
    case SessionTileStyle::TwoPlayerScoreBottom:
        return tileTwoPlayerScorePrefab;
    case SessionTileStyle::NoScore:
        return tileNoScorePrefab;
    }
    return tileDefaultPrefab;
}
