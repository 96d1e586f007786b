#pragma once

#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/ingame/setup/GameSetupViewModel.h"
#include "games/party/landing/BaseMetaGameViewManager.h"

#include <memory>
#include <string>
#include <vector>

class ARInputConfig;
class AnimatedSetupInstruction;
class AudioSource;
class GameSetupView;

namespace Bomblin::Landing {

class FirstToFiveRootView;
class RouletteWheelBehaviour;

// A best-of match. The players are set up once; then the wheel picks a minigame, the better one gets a star
// (both, if they tie), and so on until one has most of the stars there can be.
//
// Its `templates` are those of the backdrop, the set-up, the wheel, the summary and the collage.
class FirstToFiveViewManager : public BaseMetaGameViewManager {
public:
    // Set by the template
    int bestOfN = 9;
    GameSetupViewModel::Config setupConfig;
    Ref<AudioSource> audioSource;
    std::shared_ptr<AudioClip> gameEndSfx;
    Template<AnimatedSetupInstruction> ruleCardTemplate; // shown before each minigame; may be missing

    static Template<BaseMetaGameViewManager> StandardTemplate();

    int leftPlayerTotalScore = 0; // rounds
    int rightPlayerTotalScore = 0;
    std::vector<std::shared_ptr<ActivityBase>> playedMiniGames; // in the order of play

    bool CheckIsMetaGameEnded() const;

protected:
    void OnCreated() override;
    void OnStart() override { OpenRootView(); }

private:
    using Activity = std::shared_ptr<ActivityBase>;

    void OpenRootView();
    void OpenGameSetupView();
    Task<void> PreparePockets();
    void ShowCamera(bool isShown) const;

    Task<void> PlayRounds();
    Task<Activity> OpenMiniGameSelectionView();
    void FillWheel(RouletteWheelBehaviour& wheel);
    Task<void> AskToLeave();
    int ScoreRound(const ActivityBase& miniGame, const MiniGameResult& result);

    Task<void> ShowMetagameSummaryView(Activity miniGame, bool isGameEnded, int roundWinner);
    Task<void> ShowFirstToFiveMetagameCollage();
    void TrackMetagameCompleted(const std::string& gameEndedOn) const;
    bool EndMatch(); // false if it has ended already

    Ref<ARInputConfig> arInput_;
    Ref<FirstToFiveRootView> rootView_;
    Ref<RouletteWheelBehaviour> wheel_;          // of this round
    std::vector<Template<SceneObject>> pockets_; // keep their pictures in memory
    std::shared_ptr<GameSetupViewModel> setupModel_;
};

} // namespace Bomblin::Landing
