/*
 * Holds the coin store, recovers when its saved form cannot be read, and builds meters that follow
 * the amount. The store is there from OnCreated on. Initialize may run again, as it does after a
 * payout that was rolled back, and then puts a new store object in place, so a reference to the
 * former one no longer follows the current coins.
 */
#include "progression/ProgressManager.h"

#include "engine/input/Keys.h"
#include "engine/storage/SaveGames.h"
#include "foundation/Logger.h"
#include "foundation/configuration/Utils.h"

void ProgressManager::OnCreated() {
    Singleton::OnCreated();
    if (!willKillItself())
        Initialize();
}

void ProgressManager::Initialize() {
    constexpr VirtualCurrencyType type = VirtualCurrencyType::ActivityCoin;
    try {
        activityCoinStore = VirtualCurrencyStore::LoadFromLocal(type);
    } catch (const std::exception& error) {
        Logger::LogError(error.what());
        // Moves the unreadable entry away before the next save would overwrite it.
        Saved().SetAside(VirtualCurrencyStore::GetStoreKey(type));
        activityCoinStore = VirtualCurrencyStore::GetInitialValue(type);
    }
}

ProgressMeterBar& ProgressManager::ShowProgressMeter(SceneObject& parent) {
    if (!progressMeterTemplate)
        throw std::runtime_error("Unable to instantiate ProgressMeter.");
    ProgressMeterBar& meter = progressMeterTemplate.Instantiate(parent);
    const std::shared_ptr<VirtualCurrencyStore> coins = activityCoinStore;
    meter.maxAmount = coins->maxAmount();
    coins->amount.Subscribe(meter, [&meter](float amount) { meter.currentAmount = amount; });
    // With 12 of 30 coins this gains 17, with 30 it gains -1; both end at 29.
    meter.didTap.Subscribe(
        meter, [coins] { coins->Gain(coins->maxAmount() - coins->amount.value() - 1, false); });
    return meter;
}

ProgressMeterBar& ProgressManager::ShowProgressMeter(SceneObject& parent, float autoDismissAfterSeconds) {
    ProgressMeterBar& meter = ShowProgressMeter(parent);
    meter.object().DestroyAfter(autoDismissAfterSeconds);
    return meter;
}

void ProgressManager::OnFrame() {
    constexpr float debugCoins = 20;
    if (!Utils::isDebug() || !IsHeld(Key::LeftShift))
        return;
    // Capped at a full bar: 20 coins become 30, not 40.
    if (WentDown(Key::Digit0))
        activityCoinStore->Gain(debugCoins, false);
    // With fewer than 20 coins Spend refuses and nothing changes.
    if (WentDown(Key::Digit9))
        activityCoinStore->Spend(debugCoins, false);
}

void ShowCoins(SceneObject& screen) {
    if (const Ref<ProgressManager>& progress = ProgressManager::Instance(); progress && Utils::isModEnabled())
        progress->ShowProgressMeter(screen);
}
