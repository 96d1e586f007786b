/*
 * Runs a round of rope skipping for one or two players, from set-up to the stop button. Initialize
 * chooses the animals, OnStart places them, and once the players are all ready a coroutine clears
 * the instruction, raises the stage, brings the ropes and begins the counting. Jumps come from
 * detectors or developer keys and feed the players' counts, the round's count and the stored
 * total. The state decides what a jump or key may do, and the coroutines and the unlock
 * subscription are given game_, which ends when the round is stopped.
 */
#include "games/jump/skipnik/field/JumpRopeRomparo.h"

#include "engine/async/Task.h"
#include "engine/async/Waits.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Rect.h"
#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/text/TimeText.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/analytics/GameEvents.h"
#include "gameframework/kit/DeveloperKeys.h"
#include "games/jump/skipnik/JumpRopeGameDriver.h"
#include "games/jump/skipnik/animals/JumpRopeCharacter.h"
#include "games/jump/skipnik/field/NextUnlockCharacter.h"
#include "games/jump/skipnik/field/Signs.h"
#include "games/jump/skipnik/field/SkippingRope.h"
#include "games/jump/skipnik/field/UnlockCharacterCelebration.h"
#include "games/jump/skipnik/stats/StatLine.h"
#include "games/jump/skipnik/stats/StatsManager.h"

#include <algorithm>

namespace JumpRope {

constexpr float playedAnimalHeight = 0.75f;
constexpr float besideTheAnimal = 530; // pixels
constexpr float stageMovementDuration = 1;
constexpr float raisedLabelY = -30; // nearly out of the picture
constexpr float swapSeconds = 0.3f; // between the players' animals and a new one
constexpr float savingInterval = 10;
constexpr double minKeyboardThreshold = 0.2;

// Must run before OnStart, which reads the indices. A negative second index means a single player,
// who also gets a different reference game for the analytics.
void JumpRopeRomparo::Initialize(int firstCharacterIndex, int secondCharacterIndex) {
    characterIndices_ = {firstCharacterIndex};
    if (secondCharacterIndex >= 0)
        characterIndices_.push_back(secondCharacterIndex);
    currentGame_ = referenceGames[secondCharacterIndex < 0 ? 1 : 0];

    if (secondCharacterIndex < 0)
        MakeRoomInTheMiddle();
    if (JumpRopeGameDriver::IsNarrowScreen()) { // which shows more below the animals
        constexpr glm::vec2 raised(0, 20);
        // Added to the present position, so it combines with the sideways shift for a single
        // player instead of undoing it.
        instructionLabelTransform->SetAnchoredPosition(
            instructionLabelTransform->anchoredPosition() + raised);
    }
}

// Where the animal of a single player stands.
void JumpRopeRomparo::MakeRoomInTheMiddle() const {
    // Without a separate timer panel and camera window there is nothing to clear away, and the
    // layout stays as it is.
    if (!timerPanel || !cameraWindow)
        return;
    UIRectangle& clock = *timerPanel->Find<UIRectangle>();
    TopLeft({Look::safeX, Look::safeY}, clock.size()).ApplyTo(clock);
    for (const Ref<UIRectangle>& moved : {cameraWindow, instructionLabelTransform})
        moved->SetAnchoredPosition(moved->anchoredPosition() - glm::vec2(besideTheAnimal, 0));
}

void JumpRopeRomparo::ShowTimer(bool isShown) const {
    (timerPanel ? *timerPanel : timerLabel->object()).SetActive(isShown);
}

std::vector<int> JumpRopeRomparo::characterJumpCounts() const {
    std::vector<int> counts;
    for (const Player& player : players_)
        counts.push_back(player.jumpCount);
    return counts;
}

// ---- Set-up ------------------------------------------------------------------------------------------

void JumpRopeRomparo::OnStart() {
    startSetupTime_ = Now().realSeconds();
    if (cameraWindow)
        cameraWindow->object().SetActive(true);
    if (characterIndices_.size() == 1) {
        AddPlayer(characterIndices_[0], 0);
    } else {
        AddPlayer(characterIndices_.at(0), -twoPlayerX);
        AddPlayer(characterIndices_.at(1), twoPlayerX);
    }
    Analytics::StartGameSetup(*currentGame_);
}

void JumpRopeRomparo::AddPlayer(int characterIndex, float x) {
    // Taken before the player is appended, so it is the place that this player will have.
    const std::size_t index = players_.size();
    JumpRopeCharacter& animal =
        (*config)[characterIndex].template_.InstantiateAt({x, stageFinalY, 0}, *dynamicObjectRoot);
    // Brings animals of different heights to the same one: with a height of 1.5 the scale is 0.5.
    animal.transform().SetLocalScale(glm::vec3(playedAnimalHeight / animal.height));
    // Holds the index and not a reference to the player, since a growing vector may move its
    // elements. It must not be called before the player is appended below, or StartJump finds no
    // such entry and throws.
    animal.StartSetup([this, index] { StartJump(int(index)); });
    players_.push_back({animal});

    jumpDetectors[index]->SetActive(true);
    // A detector is required for each player, but the mat may be unset.
    if (mats[index]) {
        mats[index]->SetActive(true);
        mats[index]->transform().SetLocalPosition({x, 0, 0});
    }
}

void JumpRopeRomparo::StartJump(int playerIndex) {
    Player& player = players_.at(std::size_t(playerIndex));
    // A player can become ready just once. So the check below succeeds only for the last one, and
    // the game is not started twice.
    if (state_ != State::Setup || player.readyMarker)
        return;

    player.readyMarker = object().Add("ReadyMarker").Add<ReadyMarker>();
    player.readyMarker->transform().SetPosition(player.character->transform().position());
    player.readyMarker->Initialize(player.character->shownHeight(), playerIndex == 0);
    PlaySound(Sound(playerIndex == 0 ? "player-one-ready" : "player-two-ready"));
    if (std::ranges::all_of(players_, [](const Player& each) { return bool(each.readyMarker); }))
        Forget(StartGamePlay(game_));
}

Task<void> JumpRopeRomparo::StartGamePlay(CancellationToken) {
    state_ = State::StageAnimation;
    Analytics::CompleteGameSetup(*currentGame_, float(Now().realSeconds() - startSetupTime_));
    setupCompleted.Raise();
    // Moves only the second component, y, and leaves the sideways position as Initialize set it.
    co_await Animate(PartOf(PropertyOf(*instructionLabelTransform, &UIRectangle::anchoredPosition,
                                &UIRectangle::SetAnchoredPosition),
                         1),
        raisedLabelY, {.seconds = stageMovementDuration, .easing = Easing::InBack})
        ->Finished();
    instructionLabelTransform->object().SetActive(false);

    RaiseStage();
    // RaiseStage starts its tweens and returns at once, so their duration is waited for here.
    co_await Delay(stageMovementDuration);

    // The ropes are optional; without a template the counting begins right after the stage is up.
    if (poleTemplate) {
        for (const Player& player : players_) {
            SkippingRope& rope =
                poleTemplate.InstantiateAt(player.character->transform().position(), *dynamicObjectRoot);
            rope.animal = player.character->animalAnimator;
        }
        co_await Delay(stageMovementDuration);
    }
    BeginCounting();
}

void JumpRopeRomparo::RaiseStage() {
    const TweenOptions movement {.seconds = stageMovementDuration, .easing = Easing::OutCubic};
    for (const Player& player : players_)
        player.readyMarker->object().Destroy();
    stage->SetActive(true);
    Animate(PartOf(PositionOf(*stage), 1), stageFinalY, movement);
    // Turns the animals' common root to the rotation of the plane, in step with the rising stage.
    Animate(LocalRotationOf(*dynamicObjectRoot), plane->transform().rotation(), movement);
}

void JumpRopeRomparo::BeginCounting() {
    for (const Player& player : players_)
        player.character->StartGamePlay(celebrationPeriod, celebrationParticleSystem);
    // From here on jumps are counted and the clock runs; those made during the stage animation
    // were ignored.
    state_ = State::Running;
    Analytics::StartRecordingGame(*currentGame_);
    gameStarted.Raise();

    ShowTimer(true);
    // The first player's animal alone decides which particles surround the stage.
    environmentParticles.at(std::size_t(players_.front().character->effect))->SetActive(true);
    CreateNextUnlockCharacterIfNeeded();
    // Saves between times, so that little is lost if the round does not end by the stop button. A
    // round without jumps is not saved here.
    CallEvery(savingInterval, [this] {
        if (totalJumpCount_ > 0)
            SaveTotals();
    });
}

// ---- Play --------------------------------------------------------------------------------------------

void JumpRopeRomparo::OnFrame() {
    if (state_ == State::Running) {
        totalTime_ += Now().frameSeconds();
        // Only the display wraps at the hour: 3725 seconds are shown as 2 minutes and 5 seconds,
        // while totalTime_ keeps the full value.
        timerLabel->SetText(MinutesText(std::chrono::seconds(int(totalTime_)) % std::chrono::hours(1)));
    }
    if (state_ != State::Stopped)
        HandleKeys();
}

void JumpRopeRomparo::HandleKeys() {
    static constexpr struct {
        Key key;
        int player;
        int jumps;
    } shortcuts[] {
        {Key::D, 0, 1}, {Key::S, 0, 20}, {Key::A, 0, 100}, {Key::J, 1, 1}, {Key::K, 1, 20}, {Key::L, 1, 100}};

    const bool isConfirmKey = WentDown(Key::Return) || WentDown(Key::JoystickButton0);
    // Escape toggles the end button at any time, a confirm key only while it is hidden. Once it is
    // shown and selected, confirming has to press it and not hide it again.
    if (WentDown(Key::Escape) || (isConfirmKey && !endGameButton->object().IsActive())) {
        // Keeps the same key press from also triggering the button that is about to be selected.
        MarkReturnAsHandled();
        UnderlyingButtonClicked();
    }

    // The keys are read as held, so this pause sets the repeat rate: about five times a second,
    // which with A makes some 500 jumps.
    if (!DeveloperKeys::Current().areOn || Now().realSeconds() - lastKeyTime_ < minKeyboardThreshold)
        return;
    for (const auto& shortcut : shortcuts)
        if (IsHeld(shortcut.key)) {
            JumpDetected(shortcut.player, shortcut.jumps);
            lastKeyTime_ = Now().realSeconds();
            return;
        }
}

void JumpRopeRomparo::DetectorReported(int playerIndex) {
    // While a new animal is celebrated the players' animals are shrunk away, so real jumps do not
    // count. The developer keys call JumpDetected directly and are not held back by this.
    if (!showingUnlockCelebration_)
        JumpDetected(playerIndex, 1);
}

void JumpRopeRomparo::JumpDetected(int index, int count) {
    // The index check also drops the second player's keys in a game for one.
    if ((state_ != State::Setup && state_ != State::Running) || index >= std::ssize(players_))
        return;

    JumpRopeCharacter& animal = *players_[std::size_t(index)].character;
    // Played once for the whole call, even if it stands for 100 jumps.
    PlaySoundAt(animal.transform().position(), jumpSound);
    for (int i = 0; i < count; ++i) {
        animal.JumpDetected();
        // During set-up a jump reaches the animal but is not counted.
        if (state_ == State::Running)
            AccumulateAndShowBubble(index);
    }
}

void JumpRopeRomparo::AccumulateAndShowBubble(int index) {
    Player& player = players_[std::size_t(index)];
    ++player.jumpCount;
    ++totalJumpCount_;
    // Raised by one even when many jumps come at once, so the stored count passes through each
    // value and no goal is leapt over.
    statsManager->jumpCount.Set(statsManager->jumpCount.value() + 1);

    if (player.bubble)
        player.bubble->Unpin();
    player.bubble = countingBubbleTemplate.Instantiate(*dynamicObjectRoot);
    // Local positions can be copied, as the bubble and the animal share the same parent.
    player.bubble->transform().SetLocalPosition(player.character->transform().localPosition());
    player.bubble->SetText(WholeNumberText(player.jumpCount), index);
}

// Only what is new is added, so a correction that the backend has sent meanwhile stays.
void JumpRopeRomparo::SaveTotals() {
    // With 30 seconds played and 20 saved before, 10 are added. Setting savedTime_ afterwards
    // makes a repeated call add nothing.
    statsManager->totalTime.Set(statsManager->totalTime.value() + float(totalTime_ - savedTime_));
    savedTime_ = totalTime_;
    statsManager->SavePrefs();
}

void JumpRopeRomparo::UnderlyingButtonClicked() {
    Forget(endGameButton->ToggleVisibility());
    if (endGameButton->object().IsActive())
        Select(endGameButton->object());
}

void JumpRopeRomparo::StopButtonClicked() {
    // A second click must not save, report and raise the event again.
    if (state_ == State::Stopped)
        return;
    state_ = State::Stopped;
    game_.End();
    // Ends the regular saving; the call below stores what has come since the last one.
    CancelCalls();

    SaveTotals();
    overlayCanvas->SetActive(false);
    Analytics::EndRecordingGame(*currentGame_, nullptr, totalJumpCount_ > 0, int(totalTime_), false);
    stopButtonClicked.Raise(characterJumpCounts());
}

// ---- New animals -------------------------------------------------------------------------------------

void JumpRopeRomparo::CreateNextUnlockCharacterIfNeeded() {
    constexpr glm::vec2 roomOfAPlayer(1.65f, 1.5f);
    const int count = statsManager->jumpCount.value();
    const auto [previous, next] = config->GetNextUnlockPair(count);
    // -1 means that no animal is left to unlock. Otherwise the next one appears only after a share
    // of the way: between goals of 100 and 200, a ratio of 0.5 asks for 150 jumps.
    if (next == -1 || count < int(std::lerp(float(previous), float(next), nextTargetThresholdRatio)))
        return;

    NextUnlockCharacter& wanderer = nextUnlockCharacterTemplate.Instantiate(*plane);
    wanderer.Initialize(*statsManager, config->GetNumUnlockedCharacters(count),
        Rect::FromCenter({0, 0}, roomOfAPlayer * glm::vec2(players_.size(), 1)));
    // Bound to game_, so that no celebration begins after the round has ended.
    wanderer.characterUnlocked.Subscribe(
        game_, [this](int characterIndex) { Forget(CelebrateUnlock(characterIndex, game_)); });
}

Task<void> JumpRopeRomparo::CelebrateUnlock(int characterIndex, CancellationToken) {
    // Set before the first wait, so that detector reports are ignored from the start. The state
    // remains Running, so the hidden clock goes on counting.
    showingUnlockCelebration_ = true;
    ShowTimer(false); // the title is wider
    // Just above zero, because a scale of exactly 0 has no inverse.
    co_await Animate(LocalScaleOf(*dynamicObjectRoot), glm::vec3(0.001f), {.seconds = swapSeconds})
        ->Finished();

    UnlockCharacterCelebration& celebration = object().Add("Celebration").Add<UnlockCharacterCelebration>();
    celebration.transform().SetPosition({0, 0.35f, -2});
    celebration.Initialize(*config, characterIndex);
    co_await celebration.Play();

    // Not awaited: the animals grow back while the celebration disappears over the same time.
    Animate(LocalScaleOf(*dynamicObjectRoot), glm::vec3(1), {.seconds = swapSeconds});
    co_await celebration.Disappear(swapSeconds);
    showingUnlockCelebration_ = false;
    ShowTimer(true);
    // Looks for the following animal only now, after the celebrated one has made room.
    CreateNextUnlockCharacterIfNeeded();
}

} // namespace JumpRope
