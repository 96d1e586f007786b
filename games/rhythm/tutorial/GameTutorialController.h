#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/audio/GameTimeController.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/play/GameCoreController.h"
#include "games/rhythm/tutorial/TutorialEvents.h"

#include <vector>

namespace Rhythm {

// Plays a script of events against the play clock.
class GameTutorialController : public Component {
public:
    static constexpr double EventExpireTimeThreshold = 0.5; // an event that is found later is left out

    // Set by the scene
    Ref<SceneObject> root;
    Ref<GameCoreController> gameCoreController;
    Ref<GameTimeController> gameTimeController;

    void SetMusicInfo(MusicInfoPtr aMusicInfo) { musicInfo_ = std::move(aMusicInfo); }
    virtual void TurnOn();
    void StartPlaying();

protected:
    using Script = std::vector<InMusicTutorialEvent>;

    virtual Script CreateInMusicEvents() const = 0; // in any order

    void OnFrame() override;

    const MusicInfo& musicInfo() const { return *musicInfo_; }

private:
    MusicInfoPtr musicInfo_;
    Script inMusicEvents_;
    std::size_t nextInMusicEventIndex_ = 0;
};

} // namespace Rhythm
