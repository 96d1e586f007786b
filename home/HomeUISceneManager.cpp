/*
 * Starts the home scene and decides which view comes first. OnStart launches Start as a task of
 * its own, which awaits the introduction or the home screen between the two halves of the first
 * start. Links are followed after that view was opened, because they press a tile of `homeView`.
 */
#include "home/HomeUISceneManager.h"

#include "backend/ParseCurrentUser.h"
#include "backend/ParseGraphQLManager.h"
#include "engine/storage/StoredSettings.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AppEvents.h"
#include "foundation/services/ServiceFile.h"
#include "foundation/settings/GameDataStore.h"
#include "home/HomeView.h"
#include "media/files/UnkeptSessions.h"

void HomeUISceneManager::OnStart() { Forget(Start()); }

void HomeUISceneManager::OnFrame() {
    // The base class pauses while the developers' scene is wanted, but the toggle is still
    // handled, so that the scene can be closed again.
    if (!openedDevScene)
        ViewManager::OnFrame();
    developer_.HandleToggle();
}

Task<void> HomeUISceneManager::Start() {
    UnkeptSessions::Current().DeleteFiles();
    // A reference, so that the assignment at the end reaches the store. If opening the view
    // throws, the flag stays false and the next start tries again.
    bool& isInitialized = GameDataStore::instance().isHomeUISceneInitialized;
    if (!isInitialized)
        firstStart_.StartServices();
    co_await RedirectToHomeOrOnboarding(Animated::No);
    if (!isInitialized)
        firstStart_.StartMeasurements();
    isInitialized = true;
}

Task<void> HomeUISceneManager::RedirectToHomeOrOnboarding(Animated animated) {
    if (Settings().Integer("isFirstInstallTracked") != 1) {
        Analytics::FirstAppOpen();
        Settings().SetInteger("isFirstInstallTracked", 1);
    }
    const std::shared_ptr<ParseCurrentUser> user = ParseGraphQLManager::instance().currentUser().value();
    const int isOnboarded = Settings().Integer("isOnboarded");
    // Only a player with neither a user nor the mark 1 is led through the introduction. A user
    // whose mark is 0 goes straight home.
    if (!user && isOnboarded != 1) {
        Logger::Log("User is not logged in and not onboarded. Show onboarding.");
        Analytics::StartOnBoarding(isOnboarded);
        co_await OpenOnboardingView();
    } else {
        if (user) {
            Logger::Log("User is logged in. current user: " + TextOf(*user));
            AnalyticsManager::shared().LogIn(user->userId);
            ServiceFile("log").Write({{"UserId", user->userId}});
        } else {
            Logger::Log("User is not logged in but onboarded.");
            Analytics::UseWithNoCurrentUser();
        }
        co_await OpenActivityHomeView(animated);
    }
    FollowDeepLinks();
}

// ---- Links -------------------------------------------------------------------------------------------

void HomeUISceneManager::FollowDeepLinks() {
    if (const Ref<DeepLinkManager> links = DeepLinkManager::Instance())
        links->branchMetadata.Subscribe(
            *this, [this](const std::optional<DeepLinkManager::Metadata>& metadata) {
                if (metadata)
                    HandleDeepLinkNavigationAndUpdateDeepLinkManagerIfNeeded(*metadata);
            });
}

bool HomeUISceneManager::HandleDeepLinkNavigation(const DeepLinkManager::Metadata& metadata) {
    const auto scene = metadata.find("zu_game_scene");
    // False leaves the link where it is, so that it isn't lost while there is no HomeView.
    if (scene == metadata.end() || !homeView)
        return false;
    // The case of the scene's name is ignored. A name that no tile has presses nothing, yet the
    // link counts as followed.
    homeView->PressTile(scene->second, true);
    return true;
}

void HomeUISceneManager::HandleDeepLinkNavigationAndUpdateDeepLinkManagerIfNeeded(
    const DeepLinkManager::Metadata& metadata) {
    if (HandleDeepLinkNavigation(metadata))
        DeepLinkManager::Instance()->branchMetadata.Set(std::nullopt);
}
