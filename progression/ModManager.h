#pragma once

#include "foundation/common/Singleton.h"
#include "progression/ModCatalog.h"

// Knows which mods there are, and remembers which the player has and uses.
class ModManager : public Singleton<ModManager> {
public:
    virtual std::vector<GameId> GamesWithMods() const = 0;
    virtual std::shared_ptr<ModCatalog> GetModCatalog(GameId gameId) const = 0; // none for other games
    virtual void UpdateModCatalog(const ModCatalog& modCatalog) = 0;            // remembers its state
};
