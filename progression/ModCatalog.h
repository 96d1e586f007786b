#pragma once

#include "foundation/catalogue/GameId.h"

#include <memory>
#include <string>
#include <vector>

struct ModCatalog;

// Something that changes a game, and that its player has won: another character, one more life.
class Mod {
public:
    virtual ~Mod() = default;

    virtual std::string name() const = 0;
    virtual bool isActive() const = 0;

    // Those of the catalogue that don't go with it are deactivated.
    virtual void ActivateMod(ModCatalog& parentModCatalog, bool forceActivate) = 0;
    virtual void DeactivateMod() = 0;
};

// All mods of one game.
struct ModCatalog {
    GameId gameId = GameId::CrossTraining;
    std::vector<std::shared_ptr<Mod>> mods;
};
