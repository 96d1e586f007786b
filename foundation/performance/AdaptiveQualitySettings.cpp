/*
 * Moves a game along its list of quality configs, where index 0 is the finest and last() the
 * coarsest. At the start it notes the present render quality, loads the stored state and applies
 * it; from then on each frame rate other than zero is a sample. HandleSample counts slow and fast
 * samples against the limits in the state, and GoTo changes the index, adapts the limits, saves
 * and applies. The noted quality returns when the component is destroyed.
 */
#include "foundation/performance/AdaptiveQualitySettings.h"

#include "engine/core/Log.h"
#include "engine/core/Names.h"
#include "engine/scene/SceneObject.h"
#include "foundation/configuration/Utils.h"
#include "foundation/performance/DeviceSpeedChecker.h"
#include "foundation/performance/FPSCounter.h"
#include "foundation/settings/PlayerPrefsStore.h"

#include <algorithm>
#include <fmt/format.h>

// Keeps the doubling in GoTo far from overflowing an int.
constexpr int mostSamples = 1'000'000; // a stored number may be anything

static std::string TextOf(const AdaptiveQualityState& state) {
    return fmt::format(
        "{} ({}|{})", state.index, state.numberOfSamplesToIncrease, state.numberOfSamplesToDecrease);
}

// Overrides count in the editor only; elsewhere they are treated as not set.
template <class T> static std::optional<T> InEditor(const std::optional<T>& value) {
    return Utils::isEditor() ? value : std::nullopt;
}

void AdaptiveQualitySettings::OnCreated() { fpsCounter_ = object().Find<FPSCounter>(); }

void AdaptiveQualitySettings::OnStart() {
    // This has to come before UpdateQualitySettings, which writes to the same object.
    original_ = RenderQuality::Current();
    LoadState();
    UpdateQualitySettings();
    fpsCounter_->fps().Subscribe(*this, [this](float fps) {
        if (fps != 0)
            HandleSample();
    });
}

void AdaptiveQualitySettings::OnDestroyed() {
    // Empty if OnStart never ran, and then there is nothing to restore.
    if (original_)
        RenderQuality::Current() = *original_;
}

// ---- The level at the start ------------------------------------------------------------------------

int AdaptiveQualitySettings::FinestIndexFor(DeviceCompatibilityLevel speedLevel) const {
    // With three configs, Block gives 2, Warn 1 and the others 0. With a single config, min keeps
    // Warn at 0.
    switch (speedLevel) {
    case DeviceCompatibilityLevel::Block:
        return last();
    case DeviceCompatibilityLevel::Warn:
        return std::min(1, last());
    case DeviceCompatibilityLevel::Pass:
    case DeviceCompatibilityLevel::Unknown:
        break;
    }
    return 0;
}

void AdaptiveQualitySettings::LoadState() {
    const std::map<GameId, AdaptiveQualityState> stored = PlayerPrefsStore::adaptiveQualitySettings();
    const int finest = FinestIndexFor(GetSpeedLevel());
    const auto found = stored.find(gameId);
    if (found == stored.end()) {
        // With limits of 1, the first slow or fast sample can already change the level.
        state_ = {finest, 1, 1};
        Log(LogLevel::Line,
            fmt::format(
                "AdaptiveQualitySettings: Can't load from store. Using quality settings with index {}",
                state_.index));
        return;
    }
    // A little less sure than the last time.
    const auto soften = [](int samples) { return std::clamp(int(0.75 * samples), 1, mostSamples); };
    // The stored index may lie outside the present list or be finer than the speed level allows,
    // so it is clamped. Limits shrink by a quarter: 8 becomes 6, and 1 would become 0 but is held
    // at 1.
    state_ = {std::clamp(found->second.index, finest, last()),
        soften(found->second.numberOfSamplesToIncrease), soften(found->second.numberOfSamplesToDecrease)};
    Log(LogLevel::Line,
        "AdaptiveQualitySettings: Loaded from store. Using quality settings with index " + TextOf(state_));
}

void AdaptiveQualitySettings::SaveStateToPlayerPrefsStore() const {
    // The whole map is read and written back, so that the states of other games survive.
    std::map<GameId, AdaptiveQualityState> stored = PlayerPrefsStore::adaptiveQualitySettings();
    stored[gameId] = state_;
    PlayerPrefsStore::SetAdaptiveQualitySettings(stored);
}

void AdaptiveQualitySettings::UpdateQualitySettings() const {
    // An override picks the config but leaves state_ alone, so samples go on moving the stored
    // index.
    const Config& config = configs.at(std::size_t(InEditor(overrideIndexForEditor).value_or(state_.index)));
    RenderQuality& quality = RenderQuality::Current();
    // A config without a value keeps what is set now, which may come from the level before and not
    // from the original quality.
    quality.shadows = config.shadows.value_or(quality.shadows);
    quality.pixelLightCount = config.pixelLightCount.value_or(quality.pixelLightCount);
    if (config.customFunction)
        config.customFunction();
}

// ---- Following the frame rate ----------------------------------------------------------------------

DeviceCompatibilityLevel AdaptiveQualitySettings::GetSpeedLevel() const {
    const auto forced = InEditor(overrideSpeedLevelForEditor);
    return forced ? *forced : DeviceSpeedChecker::GetPoseDetectionSpeedLevel();
}

float AdaptiveQualitySettings::GetFps() const {
    return InEditor(overrideFpsForEditor).value_or(fpsCounter_->fps().value());
}

void AdaptiveQualitySettings::HandleSample() {
    const DeviceCompatibilityLevel speedLevel = GetSpeedLevel();
    const float fps = GetFps();
    int target = state_.index;
    // "Increase" means the index, so it stands for coarser quality. A sample between the two
    // thresholds, or one that points beyond either end of the list, leaves both counts as they
    // are.
    if (fps < fpsThresholdForDecreasingQuality && state_.index < last()) {
        ++numberOfIncreaseSamples_;
        numberOfDecreaseSamples_ = 0;
        ++target;
    } else if (fps > fpsThresholdForIncreasingQuality && state_.index > 0) {
        ++numberOfDecreaseSamples_;
        numberOfIncreaseSamples_ = 0;
        --target;
    }

    const int finest = FinestIndexFor(speedLevel);
    // The speed level overrules the frame rate: at index 0 with Warn and several configs, the
    // target rises to 1 at once, without waiting for samples. At index 1, fast samples aim at 0
    // but are held at 1, so nothing changes.
    const bool isForced = target < finest;
    target = std::max(target, finest);
    if (target == state_.index)
        return;
    // One count reaching its limit is enough. The count of the other direction was just set to 0
    // and cannot pass, because limits are never below 1.
    if (!isForced && numberOfIncreaseSamples_ < state_.numberOfSamplesToIncrease
        && numberOfDecreaseSamples_ < state_.numberOfSamplesToDecrease)
        return;

    GoTo(target);
    const std::string reason =
        isForced ? fmt::format("speed level is {}", NameOf(speedLevel)) : fmt::format("fps is {}", fps);
    Log(LogLevel::Line,
        fmt::format("AdaptiveQualitySettings: Changed quality index {} because {}", TextOf(state_), reason));
}

void AdaptiveQualitySettings::GoTo(int index) {
    // The direction is judged against the old index, so both references must be chosen before it
    // changes.
    int& sameWay = index > state_.index ? state_.numberOfSamplesToIncrease : state_.numberOfSamplesToDecrease;
    int& otherWay =
        index > state_.index ? state_.numberOfSamplesToDecrease : state_.numberOfSamplesToIncrease;
    // Going on in the same direction gets easier and turning back harder, which damps flipping
    // between two levels. Limits of 4 to increase and 3 to decrease become 2 and 6 after a step to
    // a higher index.
    sameWay = std::max(1, sameWay / 2);
    otherWay = std::min(otherWay * 2, mostSamples);
    // Saving and applying both read the state, so the new index has to be in place first.
    state_.index = index;
    SaveStateToPlayerPrefsStore();
    UpdateQualitySettings();
}
