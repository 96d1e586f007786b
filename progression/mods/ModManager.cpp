/*
 * Keeps the player's mod states in memory and in the save store. Loading turns the stored list
 * into shared ModStates, and BuildModMap joins these to the configured mods. The Mods and
 * catalogues handed out point to the same states, so a change made through one shows in the
 * others. It is not stored by itself: UpdateMod or UpdateModCatalog has to follow. The
 * configurations must be in place before the state is loaded.
 */
#include "progression/mods/ModManager.h"

#include "engine/storage/SaveGames.h"
#include "foundation/Logger.h"
#include "foundation/configuration/Utils.h"

#include <fmt/format.h>

namespace {

// The names of these fields are the stored format.
struct StoredModState {
    std::int32_t modId = 0;
    std::int32_t inventoryCount = 0;
    std::int32_t unlockCount = 0;
    bool isVisible = true;
    bool isActive = false;
};

// The version is read and written back as it is; nothing here acts on its value.
struct StoredOverallState {
    std::vector<StoredModState> state;
    std::int32_t version = 0;
};

// A missing store counts as an empty one with version 0, not as an error. If an id is listed
// twice, the later entry wins.
ModOverallState ReadOverallState() {
    const auto stored = Saved().Find<StoredOverallState>(ModManager::storeKey).value_or(StoredOverallState());
    ModOverallState overall {.state = {}, .version = stored.version};
    for (const StoredModState& mod : stored.state) {
        const ModState state {
            ModId(mod.modId), mod.inventoryCount, mod.unlockCount, mod.isVisible, mod.isActive};
        overall.state[state.modId] = std::make_shared<ModState>(state);
    }
    return overall;
}

} // namespace

void ModManager::OnCreated() {
    Singleton::OnCreated();
    if (!willKillItself())
        LoadStateFromLocal();
}

// Replaces the ModState objects. Mods and catalogues fetched earlier keep the old ones, so fetch
// them again after a reload.
void ModManager::LoadStateFromLocal() {
    const auto overall = std::make_shared<ModOverallState>();
    // The assignment happens only if reading succeeds, so after a failure the overall state is
    // still empty and the mods start from their defaults.
    try {
        *overall = ReadOverallState();
    } catch (const std::exception& error) {
        Logger::LogError("Encounter exception in ModManager.LoadStateFromLocal()");
        Logger::LogError(error.what());
        // Keeps the unreadable data under another key; otherwise the next save would overwrite it.
        Saved().SetAside(storeKey);
    }
    // Has to come before BuildModMap, which reads its states from this stream.
    overallStateStream.Set(overall);
    BuildModMap();
}

// A mod without a stored state gets a default one, which is known only to modMap_ until an update
// enters it into the overall state. Stored states that no configuration lists are kept and written
// back with the next save.
void ModManager::BuildModMap() {
    const auto& stored = overallStateStream.value()->state;
    modMap_.clear();
    for (const ModCatalogConfig& catalog : modCatalogConfigs)
        for (const std::shared_ptr<const ModConfig>& config : catalog.mods) {
            const auto found = stored.find(config->id);
            const auto state =
                found != stored.end() ? found->second : std::make_shared<ModState>(ModState {config->id});
            // If two games list the same id, the first Mod stays, which agrees with GameOf.
            modMap_.try_emplace(config->id, std::make_shared<Mod>(config, state));
        }
}

void ModManager::SaveToLocal() const {
    const ModOverallState& overall = *overallStateStream.value();
    StoredOverallState stored {.state = {}, .version = overall.version};
    for (const auto& [id, mod] : overall.state)
        stored.state.push_back(
            {std::int32_t(id), mod->inventoryCount, mod->unlockCount, mod->isVisible, mod->isActive});
    Saved().Set(storeKey, stored);
}

std::shared_ptr<ModCatalog> ModManager::GetModCatalog(GameId gameId) {
    const auto found = std::ranges::find(modCatalogConfigs, gameId, &ModCatalogConfig::gameId);
    if (found == modCatalogConfigs.end())
        return nullptr;
    const auto catalog = std::make_shared<ModCatalog>();
    catalog->gameId = gameId;
    // Each call builds new Mod objects around the shared states. GetMod throws here if a
    // configuration was added after the last BuildModMap.
    for (const std::shared_ptr<const ModConfig>& config : found->mods)
        catalog->mods.push_back(std::make_shared<Mod>(config, GetMod(config->id)->modState));
    return catalog;
}

std::shared_ptr<Mod> ModManager::GetMod(ModId modId) const {
    const auto found = modMap_.find(modId);
    if (found == modMap_.end())
        throw std::out_of_range(fmt::format("No game lists the mod {}", NameOf(modId)));
    return found->second;
}

GameId ModManager::GameOf(ModId modId) const {
    for (const ModCatalogConfig& catalog : modCatalogConfigs)
        if (std::ranges::any_of(catalog.mods, [modId](const auto& mod) { return mod->id == modId; }))
            return catalog.gameId;
    throw std::out_of_range(fmt::format("No game lists the mod {}", NameOf(modId)));
}

void ModManager::UpdateModCatalog(const ModCatalog& modCatalog) {
    // Enters pointers, not copies, so a catalogue fetched before some change still brings the
    // current state along, unless the states were reloaded in between.
    for (const std::shared_ptr<Mod>& mod : modCatalog.mods)
        overallStateStream.value()->state[mod->id()] = mod->modState;
    PublishAndSave();
}

void ModManager::UpdateMod(const Mod& mod) {
    overallStateStream.value()->state[mod.id()] = mod.modState;
    PublishAndSave();
}

void ModManager::PublishAndSave() {
    // The pointer is the same as before, since the changes were made inside the object it points
    // to.
    overallStateStream.Set(overallStateStream.value());
    SaveToLocal();
}

void ModManager::ConsumeActiveMods(GameId gameId) {
    const std::shared_ptr<ModCatalog> catalog = GetModCatalog(gameId);
    if (!catalog)
        return;
    // activeMods() returns a list of its own, so a mod that ConsumeMod switches off does not
    // disturb the loop. Durable mods pass through unchanged.
    for (const std::shared_ptr<Mod>& mod : catalog->activeMods())
        mod->ConsumeMod();
    UpdateModCatalog(*catalog);
}

std::vector<std::shared_ptr<Mod>> ActiveModsOf(GameId gameId) {
    const Ref<ModManager>& manager = ModManager::Instance();
    if (!Utils::isModEnabled() || !manager)
        return {};
    const std::shared_ptr<ModCatalog> catalog = manager->GetModCatalog(gameId);
    if (!catalog)
        return {};
    return catalog->activeMods();
}

bool IsModActive(GameId gameId, ModId modId) {
    const auto isWanted = [modId](const std::shared_ptr<Mod>& mod) { return mod->id() == modId; };
    return std::ranges::any_of(ActiveModsOf(gameId), isWanted);
}

TextSource TitleOfGame(GameId gameId) {
    const Ref<ModManager>& manager = ModManager::Instance();
    // gameTitle is checked as well because calling an empty std::function throws.
    if (manager && manager->gameTitle)
        return manager->gameTitle(gameId);
    return std::string(GameIdMethods::DisplayName(gameId));
}
