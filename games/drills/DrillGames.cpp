/*
 * Puts the drills into a GameCatalogue by handing it to the Add function of each game in turn. The
 * games keep their own setup; this is the one place that knows them all.
 */
#include "games/drills/DrillGames.h"

#include "games/drills/cone/ConeKnockout.h"
#include "games/drills/crosstraining/BoxAttack.h"
#include "games/drills/dribble/DribbleGames.h"
#include "games/drills/duel/ReactionDuel.h"
#include "games/drills/effects/Dojo.h"
#include "games/drills/flow/ReactionFlow.h"
#include "games/drills/highkicks/HighKicks.h"
#include "games/drills/holeinawall/PoseGame.h"
#include "games/drills/laserdodge/LaserDodge.h"
#include "games/drills/melee/boxing/BoxingPlayground.h"
#include "games/drills/melee/sword/SwordPlayground.h"
#include "games/drills/reaction/Reaction.h"
#include "games/drills/teamflow/TeamFlow.h"
#include "games/drills/whackamole/WhackAMole.h"

// DrillGames_test takes its demos from a catalogue filled here, so a new line whose demo shows up
// in demoNames() is tested as well.
void AddDrillGames(GameCatalogue& games) {
    // One line for each game.
    Reaction::AddReaction(games);
    LaserDodge::AddLaserDodge(games);
    WhackAMole::AddWhackAMole(games);
    Game::ActivityRules::AddBoxAttack(games);
    ReactionFlow::AddReactionFlow(games);
    ReactionDuel::AddReactionDuel(games);
    HighKicks::AddHighKicks(games);
    DribbleDrill::AddDribbleGames(games);
    // A separate entry from AddWhackAMole above, though both come from the same header, as do the
    // two TeamFlow games.
    WhackAMole::AddWhackAMoleForTwo(games);
    Tarn::HoleInAWall::AddPoseGame(games);
    ConeKnockout::AddConeKnockout(games);
    TeamFlow::AddTeamFlow(games);
    TeamFlow::AddFlowSurvival(games);
    Game::SlayAttack::AddSwordPlayground(games);
    Game::SlayAttack::AddBoxingPlayground(games);
    AddDojo(games);
}
