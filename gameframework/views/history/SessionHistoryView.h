#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"
#include "gameframework/views/history/SessionTile.h"

#include <limits>
#include <vector>

class GameBackground;
class GameTitle;

// The highlights: a player's best session of a game and all that have a video.
class SessionHistoryView : public View {
public:
    // Set by the template
    Ref<GameBackground> backgroundImage;
    Ref<GameTitle> titleImage;
    Ref<SceneObject> content; // gets the tiles
    Template<SessionTile> tileDefaultPrefab;
    Template<SessionTile> tileBottomScorePrefab;
    Template<SessionTile> tileTwoPlayerScorePrefab;
    Template<SessionTile> tileScoreTop2pPrefab;
    Template<SessionTile> tileNoScorePrefab;
    Ref<SceneObject> loadingIndicator;
    bool disableBestScore = false;
    // Of a longer list, the other tiles are made as its end comes near: hundreds at once would stop the
    // screen.
    std::size_t firstTileCount = std::numeric_limits<std::size_t>::max();

    static Template<SessionHistoryView> StandardTemplate();

    void SetModel(std::shared_ptr<SessionHistoryViewModel> model);
    const std::shared_ptr<SessionHistoryViewModel>& model() const { return model_; }

    void OnTapBackButton();

protected:
    void OnFrame() override;

private:
    using Session = SessionHistoryViewModel::SessionRef;

    bool HasFocus(const Ref<SessionTile>& tile) const;
    void SelectHighlight(std::size_t index);
    void UpdateHighScoreSessionList(const Session& session);
    void UpdateHighlightSessionsList(const std::vector<Session>& sessions);
    void AddNextTile(const std::vector<Session>& sessions);
    Ref<SessionTile> InstantiateTile(SessionTile::TileType type, const Session& session, int index);
    const Template<SessionTile>& GetTilePrefab(const Session& session) const;

    std::shared_ptr<SessionHistoryViewModel> model_;
    Ref<SessionTile> highScoreTile_;
    std::vector<Ref<SessionTile>> highlightSessionTiles_;
};
