#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/DateTime.h"
#include "engine/render/Camera.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "gameframework/ingame/ARInputConfig.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"
#include "progression/BaseActivityPointsCalculator.h"

#include <array>
#include <memory>
#include <optional>
#include <vector>

namespace JumpRope {

class CloudScreen;
class Farm;
class JumpRopeRomparo;
class JumpRopeSummaryScreen;
class StatsManager;

// Leads through a visit: the farm, the play field, the summary, and home; with clouds and a change of music
// between them. The gallery has only the farm.
class JumpRopeGameDriver : public Component {
public:
    // Set by the scene
    ConfigRef gameConfig;
    Ref<StatsManager> statsManager;
    float bgmVolume = 0.5f;
    Ref<Camera> primaryCamera;
    Ref<CloudScreen> cloudScreen;
    Ref<Farm> farm;
    std::shared_ptr<AudioClip> bgmClip;
    Ref<JumpRopeRomparo> romparo; // none in the gallery
    Ref<ARInputConfig> arInput;
    std::shared_ptr<AudioClip> inGameBgmClip;
    Template<JumpRopeSummaryScreen> summaryScreenTemplate;
    Ref<BaseActivityPointsCalculator> activityPointsCalculator; // may be missing

    Task<void> StartGame(int index0, int index1); // -1 for no second player
    Task<void> SetupCompleted();
    void GameStarted();
    Task<void> EndGame(std::vector<int> jumpCounts);
    void ExitScene();

    // Kilocalories of somebody who weighs 60 kg.
    static float ComputeCalories(int jumpCount, std::chrono::duration<double> timeSpan);
    static bool IsNarrowScreen(); // than 16:9

protected:
    void OnCreated() override;
    void OnStart() override;

private:
    Task<void> OpenFarm();
    AudioSource& AddMusic(const std::shared_ptr<AudioClip>& clip);
    Task<void> CrossFade(Ref<AudioSource> from, Ref<AudioSource> to);
    int CountedJumps() const;
    void SaveRecord(const DateTime& endTime, float calories) const;

    Ref<AudioSource> bgmAudioSource_;
    Ref<AudioSource> inGameBgmAudioSource_;
    std::array<int, 2> characterIndices_ {-1, -1};
    std::optional<DateTime> startDateTime_; // once play has begun
    int oldJumpCount_ = 0;
    bool isSetupCompleted_ = false;
    bool isEnded_ = false;
    bool isLeaving_ = false;
};

} // namespace JumpRope
