#pragma once

#include "engine/async/Event.h"
#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/app/SceneTransitionController.h"
#include "games/rhythm/app/ZUConfig.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/menu/CreditsPageController.h"
#include "games/rhythm/menu/GameModePageController.h"
#include "games/rhythm/menu/WelcomePageController.h"
#include "games/rhythm/songs/MusicMenuPageController.h"
#include "games/rhythm/ui/BusyFlag.h"

#include <optional>
#include <string>

namespace Rhythm {

// Leads the menu scene from page to page, into a song and out of the game. One change runs at a time, and
// what is pressed meanwhile is dropped.
class MainCoordinator : public Component {
public:
    // Set by the scene
    ZUConfigPtr zuConfig;
    Ref<CreditsPageController> creditsPageController;
    Ref<WelcomePageController> welcomePageController;
    Ref<MusicMenuPageController> musicMenuPageController;
    Ref<GameModePageController> gameModePageController;
    Ref<SceneTransitionController> sceneTransitionController;

    bool inTransition() const { return transition_.IsSet(); } // until a scene load has ended or failed, too

protected:
    void OnCreated() override;
    void OnStart() override { Forget(Hold(StartRunning())); }

private:
    // Starts a change when the event is raised, unless another is running.
    template <class... Arguments>
    void Bind(Event<Arguments...>& event, Task<void> (MainCoordinator::*change)(Arguments...));
    Task<void> Hold(Task<void> change);

    Task<void> StartRunning();
    Task<void> Present();
    Task<void> PresentWelcome();
    Task<void> PresentLastSong();

    Task<void> OpenModes();
    Task<void> CloseModes();
    Task<void> OpenCredits();
    Task<void> CloseCredits();
    Task<void> OpenSongs(GameModeInfoPtr mode);
    Task<void> CloseSongs();
    Task<void> StartSong(MusicInfoPtr music, std::optional<std::string> beatmapInfoId);
    Task<void> EnterGame(MusicInfoPtr music, std::optional<std::string> beatmapInfoId);
    void OpenDevMenu();
    Task<void> LeaveGame();

    BusyFlag transition_;
};

} // namespace Rhythm
