#pragma once

#include "engine/scene/Template.h"
#include "foundation/catalogue/GameId.h"

class ActivityBase;
class GameCatalogue;
class GameTile;

namespace VidirIror {

constexpr const char* welcomeSceneName = "VidirIrorWelcomeScreen"; // its landing view

// Of practice, of the match against the computer, or of that against a person.
std::shared_ptr<ActivityBase> PongActivity(GameId gameId);

Template<GameTile> SpacePongTile();
void AddSpacePong(GameCatalogue& games);

} // namespace VidirIror
