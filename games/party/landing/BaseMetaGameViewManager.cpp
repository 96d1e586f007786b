/*
 * Plays a minigame in a scene loaded beside the party's and restores the party afterwards.
 * PlayMiniGameScene switches off the manager's object, the presenter and the event system, waits
 * until the minigame's screens report an exit, copies the outcome, unloads the scene and switches
 * things back. Leave ends the manager itself and is refused while a minigame plays.
 */
#include "games/party/landing/BaseMetaGameViewManager.h"

#include "engine/async/Waits.h"
#include "engine/core/UnusedAssets.h"
#include "engine/core/World.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "foundation/Logger.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "games/party/core/PartyGameCore.h"
#include "games/party/core/PartyGameUIManager.h"

#include <stdexcept>
#include <string>

namespace Bomblin::Landing {

// None if the scene cannot be loaded, or is no minigame.
static Task<Ref<PartyGameUIManager>> LoadMiniGame(std::string sceneName) try {
    const Ref<SceneObject> scene =
        co_await AddressableSceneLoader::shared().LoadSceneAsync(sceneName, LoadMode::Additive);
    World::Current().scenes.SetActiveScene(*scene);
    const Ref<PartyGameUIManager> screens = scene->FindInChildren<PartyGameUIManager>();
    // By now the scene is loaded and active even if this throws; the caller unloads it and makes
    // the party's scene active again.
    if (!screens || !screens->gameCore)
        throw std::runtime_error("PartyGameCore not found");
    co_return screens;
} catch (const std::exception& error) {
    Logger::LogError(error.what());
    co_return {};
}

Task<std::optional<BaseMetaGameViewManager::MiniGameResult>> BaseMetaGameViewManager::PlayMiniGameScene(
    std::shared_ptr<ActivityBase> miniGame, std::function<void(PartyGameUIManager&)> prepare) {
    if (viewStack.empty()) // it is being left
        co_return std::nullopt;
    const Ref<SceneObject> partyScene = ActiveScene();
    // Remembered, as the presenter may be hidden already, and should then stay so on the return.
    const bool wasPresenterActive = presenter && presenter->object().IsActive();
    object().SetActive(false);
    SetPresenterActive(false);
    eventSystem->SetEnabled(false);

    std::optional<MiniGameResult> result;
    if (const Ref<PartyGameUIManager> screens = co_await LoadMiniGame(miniGame->sceneName)) {
        prepare(*screens);
        co_await screens->onExitGame.Next();
        // Read before the unloading below, which takes the core away with its scene.
        const PartyGameCore& core = *screens->gameCore;
        result = {.hasEnded = core.state().value() == PartyGameCore::GameState::Ended,
            .isEndedByStopButton = core.isEndedByStopButton,
            .scores = core.scores()};
    }

    // Also reached when the load failed, with the result still empty, so that the party is
    // switched back on in that case too.
    co_await AddressableSceneLoader::shared().UnloadSceneAsync(miniGame->sceneName);
    co_await EndOfFrame(); // until then, what the minigame still adds belongs to its scene, and goes with it
    World::Current().scenes.SetActiveScene(*partyScene);
    eventSystem->SetEnabled(true);
    SetPresenterActive(wasPresenterActive);
    object().SetActive(true);
    co_await NextFrame(); // by then the minigame has let go of the camera and its memory
    World::Current().services.Get<UnusedAssets>().Free();
    co_return result;
}

void BaseMetaGameViewManager::SetPresenterActive(bool isActive) const {
    if (presenter)
        presenter->object().SetActive(isActive);
}

bool BaseMetaGameViewManager::Leave() {
    // PlayMiniGameScene switches this object off, so an inactive one is taken to be in a minigame.
    if (viewStack.empty() || !object().IsActive())
        return false;
    SetPresenterActive(true);
    Forget(CloseAllViews(Animated::Yes));
    object().Destroy();
    return true;
}

} // namespace Bomblin::Landing
