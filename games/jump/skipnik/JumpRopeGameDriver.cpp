/*
 * Runs a visit as a chain of events: OnCreated subscribes to the farm and the field, whose events
 * lead through StartGame, SetupCompleted, GameStarted and EndGame to ExitScene. Farm, field and
 * summary change places behind the clouds. Since the handlers wait without blocking one another, a
 * game can end while its start is still under way; the stored indices and flags settle such
 * overlaps. The all-time jump count is noted when play begins, and its growth is what gets saved.
 */
#include "games/jump/skipnik/JumpRopeGameDriver.h"

#include "backend/ParseGraphQLManager.h"
#include "engine/async/Task.h"
#include "engine/async/Waits.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/common/RandomUtils.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/JumpGameRecords.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "gameframework/ingame/SaveSession.h"
#include "games/jump/skipnik/SkipnikScenes.h"
#include "games/jump/skipnik/animals/JumpRopeCharacter.h"
#include "games/jump/skipnik/art/CloudScreen.h"
#include "games/jump/skipnik/farm/Farm.h"
#include "games/jump/skipnik/field/JumpRopeRomparo.h"
#include "games/jump/skipnik/stats/JumpRopeSummaryScreen.h"
#include "games/jump/skipnik/stats/StatsManager.h"
#include "pose/CvDetectionManager.h"
#include "pose/tracking/HoldOnToPlayers.h"

#include <string>

namespace JumpRope {

constexpr float fadeDuration = 2;
constexpr float coveredSeconds = 0.5f;
constexpr float narrowHalfHeight = 1.2f;
constexpr int localIdLength = 10;

void JumpRopeGameDriver::OnCreated() {
    bgmAudioSource_ = AddMusic(bgmClip);
    farm->onQuit.Subscribe(*this, [this] { ExitScene(); });
    if (!romparo)
        return;

    inGameBgmAudioSource_ = AddMusic(inGameBgmClip);
    // A missing entry reads as 0 and so leads to the farm for one player.
    const bool isForTwo = PlayerPrefsStore::flexiblePlayerSettings()[GameId::Skipnik] == 2;
    farm->state = isForTwo ? FarmState::PickAnimal2PFirstPlayer : FarmState::PickAnimal1P;
    farm->onStartGame.Subscribe(*this, [this](int index0, int index1) { Forget(StartGame(index0, index1)); });
    romparo->setupCompleted.Subscribe(*this, [this] { Forget(SetupCompleted()); });
    romparo->gameStarted.Subscribe(*this, [this] { GameStarted(); });
    romparo->stopButtonClicked.Subscribe(
        *this, [this](const std::vector<int>& jumpCounts) { Forget(EndGame(jumpCounts)); });
}

void JumpRopeGameDriver::OnStart() { Forget(OpenFarm()); }

Task<void> JumpRopeGameDriver::OpenFarm() {
    Forget(CrossFade({}, bgmAudioSource_));
    co_await cloudScreen->Unmask();
    farm->PlayTransition();
}

AudioSource& JumpRopeGameDriver::AddMusic(const std::shared_ptr<AudioClip>& clip) {
    AudioSource& source = object().Add<AudioSource>();
    source.SetClip(clip);
    source.SetLooping(true);
    return source;
}

Task<void> JumpRopeGameDriver::CrossFade(Ref<AudioSource> from, Ref<AudioSource> to) {
    // Not awaited, so the old music fades out while the new one fades in. There is no old one when
    // the farm opens.
    if (from)
        Forget(from->FadeOut(fadeDuration));
    to->SetVolume(0);
    to->Play();
    co_await Outcome(to->FadeTo(bgmVolume, fadeDuration));
}

// ---- A game ------------------------------------------------------------------------------------------

Task<void> JumpRopeGameDriver::StartGame(int index0, int index1) {
    if (characterIndices_[0] != -1) // a second press
        co_return;
    // Stored before the first wait, so that a second call finds them taken.
    characterIndices_ = {index0, index1};
    farm->PlayTransition();
    arInput->SetNumPlayers(index1 == -1 ? 1 : 2);
    arInput->object().SetActive(true);
    romparo->Initialize(index0, index1);
    co_await cloudScreen->Mask();

    if (IsNarrowScreen())
        primaryCamera->halfHeight = narrowHalfHeight;
    farm->object().SetActive(false);
    romparo->object().SetActive(true);
    co_await Delay(coveredSeconds);
    // EndGame may have closed the clouds during the waits above; opening them here would uncover
    // its change of scene.
    if (!isEnded_)
        co_await cloudScreen->Unmask();
}

Task<void> JumpRopeGameDriver::SetupCompleted() {
    // Tells EndGame that the field's music has taken over and has to be faded back.
    isSetupCompleted_ = true;
    HoldOnToPlayers(*arInput->detectionManager, true);
    return CrossFade(bgmAudioSource_, inGameBgmAudioSource_);
}

// The all-time count, without what the backend has added to it.
int JumpRopeGameDriver::CountedJumps() const {
    // A correction that arrives during play then doesn't count as jumps. From 500 with 200
    // corrected to 590 with 250 corrected is 300 to 340, so 40 new ones.
    return statsManager->jumpCount.value() - statsManager->countCorrection();
}

void JumpRopeGameDriver::GameStarted() {
    // A start time set after the end would bring up a summary for a game whose record was already
    // passed over.
    if (isEnded_)
        return;
    arInput->TurnOffPreviewVideo();
    oldJumpCount_ = CountedJumps();
    startDateTime_ = DateTime::LocalNow();
    if (Utils::isModEnabled() && activityPointsCalculator)
        activityPointsCalculator->StartRunning();
}

Task<void> JumpRopeGameDriver::EndGame(std::vector<int> jumpCounts) {
    isEnded_ = true;
    const DateTime endTime = DateTime::LocalNow();
    // If play never began, the duration is zero, and both the record and the summary are left out.
    const auto duration =
        std::chrono::duration_cast<std::chrono::milliseconds>(endTime - startDateTime_.value_or(endTime));
    std::vector<JumpRopeSummaryScreen::JumpStats> stats;
    float calories = 0;
    for (std::size_t i = 0; i < jumpCounts.size(); ++i) {
        // There are two indices, so a third count would throw here.
        stats.push_back(
            {characterIndices_.at(i), jumpCounts[i], ComputeCalories(jumpCounts[i], duration), duration});
        calories += stats.back().calorie;
    }
    if (startDateTime_)
        SaveRecord(endTime, calories);
    if (isSetupCompleted_)
        Forget(CrossFade(inGameBgmAudioSource_, bgmAudioSource_));

    co_await cloudScreen->Mask();
    arInput->object().SetActive(false);
    romparo->object().SetActive(false);
    if (startDateTime_) {
        JumpRopeSummaryScreen& summary = summaryScreenTemplate.Instantiate();
        summary.Initialize(stats, *startDateTime_);
        // Not awaited, so that the clouds clear while the summary is already playing.
        Forget(cloudScreen->Clear());
        co_await summary.Play();
        if (Utils::isModEnabled() && activityPointsCalculator)
            activityPointsCalculator->StopRunning();
    }
    ExitScene();
}

void JumpRopeGameDriver::SaveRecord(const DateTime& endTime, float calories) const {
    const int newJumps = CountedJumps() - oldJumpCount_;
    if (newJumps < 1)
        return;
    // One session stands for both players: the jumps and calories are totals, and the second id is
    // empty in a game for one.
    Forget(SaveSession(ParseGraphQLManager::instance().CreateJumpRopeSession(
        RandomUtils::NewParseLocalId(localIdLength), std::string(GameIdMethods::StringValue(GameId::Skipnik)),
        *startDateTime_, endTime, (*gameConfig)[characterIndices_[0]].id,
        gameConfig->GetIdFromIndex(characterIndices_[1]), newJumps, calories)));
}

void JumpRopeGameDriver::ExitScene() {
    // Both the farm's quit and the end of a game come here; only the first call leaves.
    if (!isLeaving_)
        LeaveForHome(*gameConfig);
    isLeaving_ = true;
}

// MET x 3.5 x body mass / 200 is kilocalories a minute; the MET of skipping goes by the rate.
float JumpRopeGameDriver::ComputeCalories(int jumpCount, std::chrono::duration<double> timeSpan) {
    constexpr double kilograms = 60;
    const double minutes = timeSpan.count() / 60;
    double met = 13;
    // The last band that fits wins, so the rates have to descend. In one minute, 90 jumps end at
    // 8.8, 110 at 11.8 and 130 at 12.3, while 150 keep 13.
    for (const auto& [rateBelow, bandMet] : {std::pair {150, 12.3}, {120, 11.8}, {100, 8.8}})
        if (jumpCount < rateBelow * minutes)
            met = bandMet;
    // For 240 jumps in two minutes: 2 x 12.3 x 3.5 x 60 / 200, about 25.8.
    return float(minutes * met * 3.5 * kilograms / 200);
}

bool JumpRopeGameDriver::IsNarrowScreen() {
    const glm::ivec2 size = Screen::Current().size();
    // Compares the sides as whole numbers, in either orientation: 1024 by 768 is narrow, as 9216 <
    // 12288; 1920 by 1080 isn't, as both products are 17280.
    return std::max(size.x, size.y) * 9 < std::min(size.x, size.y) * 16;
}

} // namespace JumpRope
