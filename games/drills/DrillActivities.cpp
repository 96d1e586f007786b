/*
 * Describes the reaction drill once, as a shared ActivityBase, and gives access to it through the
 * services of the current World. Tiles and other users point to that same object.
 */
#include "games/drills/DrillActivities.h"

#include "engine/core/World.h"
#include "engine/ui/Look.h"

// Looked up at each call, so the answer follows whichever World is current.
DrillActivities& Drills() { return World::Current().services.Get<DrillActivities>(); }

static std::shared_ptr<ActivityBase> Reaction() {
    const auto game = std::make_shared<ActivityBase>();
    game->id = GameId::Reaction;
    game->name = "Reaction";
    // Must match a name registered in RegisterDrillScenes.
    game->sceneName = "ReactionDrill";
    game->type = GameType::ClassicARGame;
    game->thumbnail = Picture("icons/reaction");
    game->floorColor = Look::clay;
    game->playButtonColor = Look::sun;
    game->playButtonTextColor = Look::ink;
    game->playButtonIcon = Picture("signs/play");
    game->playButtonLocalizedText = Localized("play_button");
    game->localizedTitle = Localized("game_reaction");
    game->localizedShortRule = Localized("game_reaction_rule");
    game->videos = {"reaction.mp4"};
    // Copies the rule, so localizedShortRule has to be set first.
    game->localizedVideoNotes = {game->localizedShortRule};
    return game;
}

DrillActivities::DrillActivities() : reaction(Reaction()) {}
