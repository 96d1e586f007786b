#include "home/HomeUISceneManager.h"

#include "backend/ParseCurrentUser.h"
#include "backend/ParseGraphQLManager.h"
#include "engine/core/Stopwatch.h"
#include "engine/core/World.h"
#include "engine/storage/StoredSettings.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AppEvents.h"
#include "foundation/analytics/ContentEvents.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/RemoteConfigManager.h"
#include "foundation/configuration/Utils.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/performance/DeviceSpeedChecker.h"
#include "foundation/platform/SettingsUtils.h"
#include "foundation/settings/GameDataStore.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/startup/CrashDetector.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "foundation/ui/SceneTransitionView.h"
#include "home/EngagementTracking.h"
#include "home/HomeView.h"
#include "home/HomeViewModel.h"
#include "home/UserReports.h"
#include "pose/detector/PoseDetectionConfig.h"
#include "progression/ProgressManager.h"

static constexpr int tileSpacing = 12;

// ---- The start ---------------------------------------------------------------------------------------

void HomeUISceneManager::OnStart() { Forget(Start()); }

Task<void> HomeUISceneManager::Start() {
    bool& isInitialized = GameDataStore::instance().isHomeUISceneInitialized;
    if (!isInitialized)
        StartServices();
    co_await RedirectToHomeOrOnboarding(Animated::No);
    if (!isInitialized)
        StartMeasurements();
    isInitialized = true;
}

// What the first screen needs.
void HomeUISceneManager::StartServices() {
    Logger::Initialize();
    ParseGraphQLManager::Initialize();
    ParseGraphQLManager::instance().currentUser().Subscribe(*this,
        [this, last = std::optional<std::shared_ptr<ParseCurrentUser>>()](
            const std::shared_ptr<ParseCurrentUser>& user) mutable {
            if (last != user)
                userReports_.ReportCurrentUser(last.emplace(user).get());
        });
    userReports_.StartCrashReports();
}

// What can wait until there is something to be seen.
void HomeUISceneManager::StartMeasurements() {
    Forget(DeviceSpeedChecker(PoseDetectionConfig::Shared()).RunPoseDetectionConfigAdjustment());
    CrashDetector::instance().SetLaunchParameters();
    RemoteConfigManager::instance().Initialize();
    // Who was once let into the party stays there.
    RemoteConfigManager::instance().remoteConfig.Subscribe(*this, [](const RemoteConfig& config) {
        if (!config.canAccessJambooParty)
            return;
        AnalyticsManager::shared().SetUserPropertyForJambooPartyAccess(true);
        PlayerPrefsStore::canAccessJambooParty.Set(true);
    });
}

Task<void> HomeUISceneManager::RedirectToHomeOrOnboarding(Animated animated) {
    if (Settings().Integer("isFirstInstallTracked") != 1) {
        Analytics::FirstAppOpen();
        Settings().SetInteger("isFirstInstallTracked", 1);
    }
    const std::shared_ptr<ParseCurrentUser> user = ParseGraphQLManager::instance().currentUser().value();
    const int isOnboarded = Settings().Integer("isOnboarded");
    if (!user && isOnboarded != 1) {
        Logger::Log("User is not logged in and not onboarded. Show onboarding.");
        Analytics::StartOnBoarding(isOnboarded);
        co_await OpenOnboardingView();
    } else {
        if (user) {
            Logger::Log("User is logged in. current user: " + TextOf(*user));
            AnalyticsManager::shared().LogIn(user->userId);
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
    if (scene == metadata.end() || !homeView)
        return false;
    homeView->PressTile(scene->second, true);
    return true;
}

void HomeUISceneManager::HandleDeepLinkNavigationAndUpdateDeepLinkManagerIfNeeded(
    const DeepLinkManager::Metadata& metadata) {
    if (HandleDeepLinkNavigation(metadata))
        DeepLinkManager::Instance()->branchMetadata.Set(std::nullopt);
}

// ---- The home screen ---------------------------------------------------------------------------------

Task<void> HomeUISceneManager::OpenActivityHomeView(Animated animated) {
    homeView = GetTemplate<HomeView>().Instantiate(object());
    const auto model = std::make_shared<HomeViewModel>(tileSpacing);
    homeView->SetModel(model);
    homeView->RestorePlace();

    model->onTapSettings.Subscribe(*this, WhileBusy::Drop, [this] { return OpenSettingsView(); });
    model->onTapActivityTile.Subscribe(
        *this, [this](const Ref<GameTile>& tile) { lastTapGameTile.Set(tile); });
    model->shouldEnterActivityDetail.Subscribe(
        *this, WhileBusy::Drop, [this](const Ref<GameTile>& tile) { return EnterIfWanted(tile); });
    model->onNotEnoughSpaceToDownload.Subscribe(
        *this, WhileBusy::Drop, [this](const Ref<GameTile>& tile) { return ShowNotEnoughSpacePrompt(tile); });
    model->onTapDeleteActivityCache.Subscribe(*this, WhileBusy::Drop,
        [this](const Ref<GameTile>& tile) { return ShowDeleteGameCachePrompt(tile); });
    co_await OpenView(homeView, animated);
    if (const Ref<ProgressManager> progress = ProgressManager::Instance(); progress && Utils::isModEnabled())
        progress->ShowProgressMeter(homeView->object());
    OpenVqmSurveyIfNeeded();
    TrackUserEngagementIfNeeded();
}

// A game whose download ends when its player has chosen another one stays where it is.
Task<void> HomeUISceneManager::EnterIfWanted(Ref<GameTile> tile) {
    const Ref<GameTile>& last = lastTapGameTile.value();
    const bool isWanted = !last || last->object().name == tile->object().name;
    Logger::Log(std::string("Should ") + (isWanted ? "" : "NOT") + " open game tile detail. lastTile: "
        + (last ? last->object().name : "") + ", currentTile: " + tile->object().name);
    if (isWanted)
        co_await OpenGameTileDetailsView(tile);
}

Task<void> HomeUISceneManager::ShowNotEnoughSpacePrompt(Ref<GameTile> tile) {
    const auto model = AlertDialogViewModel::AddressableSceneNotEnoughSpaceAlert(tile->primaryGame()->name);
    const Ref<AlertDialogView> dialog = co_await OpenAlertDialog(model);
    const std::string scene = tile->gameSceneName;
    Analytics::TrackSceneDownloadNotEnoughSpaceAlert(scene);
    model->onTapLeftButton.Subscribe(*dialog, [dialog, scene] {
        Analytics::TrackSceneDownloadNotEnoughSpaceAlertAction(scene, "OK");
        Forget(dialog->Close());
    });
    model->onTapRightButton.Subscribe(*dialog, [dialog, scene] {
        Analytics::TrackSceneDownloadNotEnoughSpaceAlertAction(scene, "Settings");
        Forget(dialog->Close());
        SettingsUtils::OpenSettingsApp();
    });
}

static Task<void> RemoveGame(Ref<GameTile> tile, Ref<AlertDialogView> dialog) {
    co_await AddressableSceneLoader::shared().ClearCacheAsync(tile->gameSceneName);
    if (tile)
        tile->UpdateMetadataSectionButtons();
    if (dialog)
        co_await dialog->Close();
}

Task<void> HomeUISceneManager::ShowDeleteGameCachePrompt(Ref<GameTile> tile) {
    const auto model = AlertDialogViewModel::AddressableRemoveCacheAlert();
    const Ref<AlertDialogView> dialog = co_await OpenAlertDialog(model);
    const std::string scene = tile->gameSceneName;
    Analytics::TrackRemoveAddressableSceneCacheAlert(scene);
    model->onTapLeftButton.Subscribe(*dialog, [dialog, scene] {
        Analytics::TrackRemoveAddressableSceneCacheAlertAction(scene, "Cancel");
        Forget(dialog->Close());
    });
    model->onTapRightButton.Subscribe(*dialog, WhileBusy::Drop, [dialog, tile, scene] {
        Analytics::TrackRemoveAddressableSceneCacheAlertAction(scene, "Remove");
        return RemoveGame(tile, dialog);
    });
}

// ---- To a game ---------------------------------------------------------------------------------------

Task<void> HomeUISceneManager::OpenGameTileDetailsView(Ref<GameTile> tile) {
    if (tile->gameSceneName.find_first_not_of(" \t\n\r") == std::string::npos)
        throw std::runtime_error("Unable to open game "
            + std::string(GameIdMethods::Name(tile->primaryGame()->id)) + ": gameSceneName is not defined.");
    co_await OpenStandaloneGamePlayScene(tile, nullptr);
}

namespace {

struct GameScene {
    std::string name;
    GameId game;
    bool isAddressable;
};

Task<void> Load(GameScene scene) {
    if (scene.isAddressable)
        co_await AddressableSceneLoader::shared().LoadSceneAsync(scene.name, LoadMode::Single);
    else
        co_await World::Current().scenes.Load(scene.name, LoadMode::Single);
}

// The home screen goes on the way. If it is already gone when something fails, it comes back.
Task<void> Replace(Ref<SceneObject> home, GameScene scene, Stopwatch transitionTimer) {
    const Task<void> loading = Load(scene);
    if (co_await Outcome(loading) == TaskStatus::Succeeded)
        Analytics::TransitToGameScene(GameIdMethods::StringValue(scene.game), scene.name,
            transitionTimer.milliseconds(), scene.isAddressable);
    else if (!home)
        co_await World::Current().scenes.Load("HomeUIScene", LoadMode::Single);
    co_await loading; // throws what went wrong
}

} // namespace

Task<void> HomeUISceneManager::OpenStandaloneGamePlayScene(
    Ref<GameTile> gameTile, std::shared_ptr<ActivityBase> game) {
    if (!game && !gameTile)
        co_return;
    const GameScene scene {.name = game ? game->sceneName : gameTile->gameSceneName,
        .game = game ? game->id : gameTile->primaryGame()->id,
        .isAddressable = gameTile && gameTile->isAddressable()};
    Stopwatch transitionTimer;
    transitionTimer.Start();
    SetEnabled(false); // the back key has no meaning now
    const Ref<View> transition =
        co_await PushGamePlayTransitionView(SceneTransitionView::StandardTemplate(), 1);
    if (homeView)
        homeView->SavePlace(gameTile);

    const Task<void> loading = Replace(object(), scene, transitionTimer);
    if (co_await Outcome(loading) == TaskStatus::Succeeded)
        co_return;
    SetEnabled(true);
    if (transition)
        co_await CloseView(transition);
    co_await loading; // throws
}
