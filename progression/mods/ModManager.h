#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/text/TextSource.h"
#include "foundation/common/Singleton.h"
#include "progression/mods/ModCatalog.h"

#include <functional>

// Knows which mods there are, and remembers which the player has and uses. All Mods of one id share one
// ModState, so no way of reaching a mod can lose what another has changed.
class ModManager : public Singleton<ModManager> {
public:
    static constexpr std::string_view storeKey = "ModOverallState";

    using GameTitle = std::function<TextSource(GameId)>;

    // Set by the scene
    std::vector<ModCatalogConfig> modCatalogConfigs;
    GameTitle gameTitle; // in the player's language; may be missing

    ReactiveProperty<std::shared_ptr<ModOverallState>> overallStateStream {
        std::make_shared<ModOverallState>()};

    std::shared_ptr<ModCatalog> GetModCatalog(GameId gameId); // none for a game without mods
    std::shared_ptr<Mod> GetMod(ModId modId) const;           // std::out_of_range if no game lists it
    GameId GameOf(ModId modId) const;                         // likewise; the first that lists it

    // These save.
    void UpdateModCatalog(const ModCatalog& modCatalog);
    void UpdateMod(const Mod& mod);
    void ConsumeActiveMods(GameId gameId);

    void LoadStateFromLocal(); // what cannot be read is set aside
    void SaveToLocal() const;

protected:
    void OnCreated() override;

private:
    void BuildModMap();
    void PublishAndSave();

    std::map<ModId, std::shared_ptr<Mod>> modMap_;
};

// What a game applies when it starts. None while mods are switched off.
std::vector<std::shared_ptr<Mod>> ActiveModsOf(GameId gameId);
bool IsModActive(GameId gameId, ModId modId);

// For screens that name a mod's game.
TextSource TitleOfGame(GameId gameId);
