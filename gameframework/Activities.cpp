/*
 * Keeps the activities of a World in a map by name and hands out shared pointers from it, so that
 * later calls get the same object and their `fill` is not run.
 */
#include "gameframework/Activities.h"

#include "engine/core/World.h"
#include "engine/ui/Look.h"

namespace {

struct Activities {
    std::map<std::string, std::shared_ptr<ActivityBase>> byName;
};

} // namespace

std::shared_ptr<ActivityBase> EnsureActivity(
    const std::string& name, const std::function<void(ActivityBase&)>& fill) {
    std::shared_ptr<ActivityBase>& game = World::Current().services.Get<Activities>().byName[name];
    if (game)
        return game;
    // Stored before `fill` runs, so a nested call for the same name finds it.
    game = std::make_shared<ActivityBase>();
    game->name = name;
    game->type = GameType::ClassicARGame;
    game->playButtonColor = Look::sun;
    game->playButtonTextColor = Look::ink;
    game->playButtonIcon = Picture("signs/play");
    game->playButtonLocalizedText = Localized("play_button");
    fill(*game);
    return game;
}
