/*
 * Registers the pong with the catalogue: its tile, a welcome scene, and a scene and a demo for
 * each way to play. One table drives all of it, so that an activity, its scene and its button
 * can't name different ways. AddSpacePong is the way in; the tile it adds lists the activities,
 * and the welcome scene is built round the same tile template.
 */
#include "games/pong/SpacePong.h"

#include "foundation/catalogue/ActivityBase.h"
#include "foundation/tiles/GameTileTemplate.h"
#include "foundation/ui/SceneTransitionView.h"
#include "foundation/ui/ViewTemplate.h"
#include "gameframework/Activities.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/managers/DetailsViewOnlyGameManager.h"
#include "gameframework/videos/DemoVideo.h"
#include "gameframework/views/landing/GameInstructionsView.h"
#include "gameframework/views/landing/GameTileDetailsView.h"
#include "games/pong/PongScene.h"
#include "games/pong/PongText.h"

namespace VidirIror {

namespace {

struct WayToPlay {
    GameId id;
    const char* name; // of its activity and its scene
    const char* buttonKey;
    const char* sign;
};

// The tile takes its games in the order of these rows. A new way to play needs a row here, and its
// scene and demo then follow in AddSpacePong.
constexpr WayToPlay waysToPlay[] = {
    {GameId::VidirIrorPlayerVsPlayer, "VidirIrorPlayerVsPlayer", "vidir_iror_play_online", "signs/online"},
    {GameId::VidirIrorPlayerVsComputer, "VidirIrorPlayerVsComputer", "vidir_iror_play_computer",
        "signs/play"},
    {GameId::VidirIrorPractice, "VidirIrorPractice", "vidir_iror_play_practice", "signs/one"},
};

void DrawTile(ElementParent art) {
    TileArt::AddFigure(art, "ringed-planet", {210, 130}, 180);
    TileArt::AddFigure(art, "ping-pong", {410, 136}, 250, 8);
}

// It has no best score to show, and three ways to play in its place.
void FillLandingView(GameTileDetailsView& view) {
    GameTileDetailsView::FillStandardTemplate(view, GameTileDetailsView::WithHighScore::No);
    view.buttonContainer->columns = 2;
}

void BuildWelcomeScene(SceneObject& scene) {
    scene.Add("Manager").Add<DetailsViewOnlyGameManager>([](DetailsViewOnlyGameManager& manager) {
        manager.gameTilePrefab = SpacePongTile();
        manager.gameTileDetailsViewPrefab =
            ViewTemplate<GameTileDetailsView>({.name = "GameTileDetailsView"}, FillLandingView);
        manager.setupInstructionViewPrefab =
            SetupInstructionView::StandardTemplate(SetupInstructionView::Next::Menus);
        manager.gameInstructionsViewPrefab = GameInstructionsView::StandardTemplate();
        manager.sceneTransitionViewPrefeb = SceneTransitionView::StandardTemplate();
    });
}

// The id is copied into the returned function, which runs after this call is over.
SceneObject::Fill Demo(GameId gameId) {
    return [gameId](SceneObject& scene) { BuildPongDemo(scene, gameId); };
}

} // namespace

std::shared_ptr<ActivityBase> PongActivity(GameId gameId) {
    // The id must have a row in the table, as the result of the search is used as it comes.
    const WayToPlay& way = *std::ranges::find(waysToPlay, gameId, &WayToPlay::id);
    return EnsureActivity(way.name, [&](ActivityBase& game) {
        const bool isPractice = gameId == GameId::VidirIrorPractice;
        game.id = gameId;
        game.sceneName = way.name;
        game.type = GameType::StandaloneGame;
        game.thumbnail = Picture("icons/ping-pong");
        game.floorColor = Look::pool;
        game.localizedTitle = Localized("game_space_pong");
        game.localizedShortRule = Localized("game_space_pong_rule");
        game.videos = {"space-pong.mp4"};
        // Reads the rule set above, so it has to come after it. The one note goes with the one
        // video.
        game.localizedVideoNotes = {game.localizedShortRule};
        game.playButtonLocalizedText = PongText(way.buttonKey);
        game.playButtonIcon = Picture(way.sign);
        game.showPrivacyTooltip = false;
        game.showBestRecord = isPractice;
        // The match against the computer counts as one for two here, so practice alone gets the
        // summary for one player.
        game.gameSummaryType =
            isPractice ? GameSummaryType::VidirIror1PlayerSummary : GameSummaryType::VidirIror2PlayerSummary;
        game.sessionHistoryTileStyle =
            isPractice ? SessionTileStyle::ScoreTop : SessionTileStyle::TwoPlayerScoreBottom;
    });
}

Template<GameTile> SpacePongTile() {
    return GameTileTemplate(DrawTile, [](GameTile& tile) {
        for (const WayToPlay& way : waysToPlay)
            tile.games.push_back(PongActivity(way.id));
        tile.hasTwoPlayerGame = true;
        tile.hideHighScore = true;
        tile.hideHighlightButton = true; // nothing is recorded
        tile.level = GameTile::Level::Advanced;
        tile.metadataTags = {GameTile::MetadataTag::WideSpace};
        tile.localizedFooter = Localized("landing_where_to_stand");
        tile.setupInstructionType = SetupInstructionType::HalfBody;
        // Leads to the welcome scene and not to a match, since the way to play is still open.
        tile.gameSceneName = welcomeSceneName;
    });
}

void AddSpacePong(GameCatalogue& games) {
    games.AddTile(SpacePongTile());
    games.AddScene(welcomeSceneName, BuildWelcomeScene);
    for (const WayToPlay& way : waysToPlay) {
        games.AddScene(way.name, [id = way.id](SceneObject& scene) { BuildPongScene(scene, id); });
        // Named after the scene, so that VidirIrorPractice has the demo VidirIrorPracticeDemo.
        games.AddDemo(std::string(way.name) + "Demo", Demo(way.id));
    }
    // PongActivity lists the same name with its ending, space-pong.mp4, among the videos.
    games.AddVideo("space-pong",
        DemoVideo(Demo(GameId::VidirIrorPlayerVsComputer), {.start = 8, .seconds = 8, .words = "Captions"}));
}

} // namespace VidirIror
