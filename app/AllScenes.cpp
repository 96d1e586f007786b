#include "app/AllScenes.h"

#include "admin/AdminScenes.h"
#include "app/showcase/ShowcaseScenes.h"
#include "foundation/FoundationScenes.h"
#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/GameFrameworkScenes.h"
#include "gameframework/rewards/RewardManagers.h"
#include "gameframework/videos/HowToStandVideo.h"
#include "games/drills/DrillGames.h"
#include "games/jump/JumpGames.h"
#include "games/jump/bunnyhop/summary/RewardSummary.h"
#include "games/party/PartyGames.h"
#include "games/party/minigames/Minigames.h"
#include "games/pong/PongGames.h"
#include "games/rhythm/RhythmGames.h"
#include "home/HomeScenes.h"
#include "pose/PoseScenes.h"

GameCatalogue AllGames() {
    GameCatalogue games;
    AddHowToStandVideos(games);
    AddDrillGames(games);
    AddJumpGames(games);
    AddPongGames(games);
    AddRhythmGames(games);
    AddPartyGames(games);
    return games;
}

static std::vector<std::shared_ptr<ActivityBase>> PartyMinigames() {
    std::vector<std::shared_ptr<ActivityBase>> games;
    for (const Bomblin::Minigame& minigame : Bomblin::Minigames())
        games.push_back(minigame.activity());
    return games;
}

static TextSource TitleOf(std::vector<Template<GameTile>>& tiles, GameId id) {
    for (Template<GameTile>& tile : tiles)
        for (const std::shared_ptr<ActivityBase>& game : tile.prototype().games)
            if (game->id == id)
                return game->title();
    return "";
}

void RegisterAllScenes(Scenes& scenes, const GameCatalogue& games) {
    const auto titleOf = [tiles = games.tiles()](GameId id) mutable { return TitleOf(tiles, id); };
    AddRewardManagers(games.mods(), titleOf, BunnyHop::RewardSummary()); // for whichever scene comes first
    games.RegisterScenes(scenes);
    RegisterShowcaseScenes(scenes, games.tiles());
    RegisterPoseScenes(scenes);
    RegisterFoundationScenes(scenes);
    RegisterGameFrameworkScenes(scenes);
    RegisterHomeScenes(scenes, games.tiles(), PartyMinigames);
    RegisterAdminScenes(scenes);
    AddProfilingOverlay(scenes);
}
