#pragma once

#include "foundation/common/Singleton.h"
#include "progression/coins/ProgressMeterBar.h"
#include "progression/coins/VirtualCurrencyStore.h"

// Keeps the player's coins.
class ProgressManager : public Singleton<ProgressManager> {
public:
    // Set by the scene
    Template<ProgressMeterBar> progressMeterTemplate = ProgressMeterBar::StandardTemplate();

    std::shared_ptr<VirtualCurrencyStore> activityCoinStore;

    void Initialize(); // loads them anew; what cannot be read is set aside

    // On top of a screen, as long as that is there. A tap on it leaves the coins one short of a full bar.
    ProgressMeterBar& ShowProgressMeter(SceneObject& parent);
    ProgressMeterBar& ShowProgressMeter(SceneObject& parent, float autoDismissAfterSeconds);

protected:
    void OnCreated() override;
    void OnFrame() override;
};

// For the screens between the games. Does nothing while mods are switched off.
void ShowCoins(SceneObject& screen);
