#pragma once

#include "engine/render/RenderQuality.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/performance/DeviceCompatibilityLevel.h"
#include "foundation/settings/AdaptiveQualityState.h"

#include <functional>
#include <optional>
#include <vector>

class FPSCounter;

// Turns the graphics of a game down while frames come too slowly, and up again when there is time to spare.
// What it arrives at is remembered for the next time. The more often it went one way, the more samples it
// takes to go the other. Needs an FPSCounter on the same object.
class AdaptiveQualitySettings : public Component {
public:
    struct Config {
        std::optional<ShadowQuality> shadows = {};
        std::optional<int> pixelLightCount = {};
        std::function<void()> customFunction = {};
    };

    // Set by the scene
    std::vector<Config> configs; // from the finest to the cheapest; at least one
    GameId gameId = GameId::CrossTraining;
    float fpsThresholdForDecreasingQuality = 28;
    float fpsThresholdForIncreasingQuality = 45;

    // For tries in a developer's build
    std::optional<int> overrideIndexForEditor;
    std::optional<float> overrideFpsForEditor;
    std::optional<DeviceCompatibilityLevel> overrideSpeedLevelForEditor;

    const AdaptiveQualityState& state() const { return state_; }

    DeviceCompatibilityLevel GetSpeedLevel() const;
    float GetFps() const;
    void UpdateQualitySettings() const; // draws as the present level says
    void SaveStateToPlayerPrefsStore() const;

protected:
    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override;

private:
    void LoadState();
    void HandleSample();
    void GoTo(int index);
    int last() const { return int(configs.size()) - 1; }
    int FinestIndexFor(DeviceCompatibilityLevel speedLevel) const;

    AdaptiveQualityState state_;
    int numberOfIncreaseSamples_ = 0; // slow ones since the last fast one
    int numberOfDecreaseSamples_ = 0; // and the other way round
    Ref<FPSCounter> fpsCounter_;
    std::optional<RenderQuality> original_;
};
