/*
 * Turns the simulation's events into what the player sees and hears. OnCreated subscribes to the
 * runner; the handlers then read points, server and mode from the confirmed simulation and drive
 * sounds, captions, lives, scores and screen effects. The waiting caption and the serve sign are
 * worked out anew from the current state at each call, so they don't depend on which event came
 * before. When the simulation reports its end, a match between two players is rated and the end
 * manager is told how to close.
 */
#include "games/pong/match/VidirIrorGamePlayManager.h"

#include "engine/audio/AudioSource.h"
#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"
#include "engine/render/ScreenEffects.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "games/pong/PongText.h"
#include "games/pong/court/CourtLook.h"
#include "games/pong/match/VidirIrorGameEndManager.h"
#include "games/pong/match/VidirIrorOverlayTextManager.h"
#include "games/pong/network/PhotonConnectionManager.h"
#include "games/pong/run/QuantumRunnerManager.h"

namespace VidirIror {

using TextSize = VidirIrorOverlayTextManager::TextSize;

static constexpr float serveCaptionSeconds = 1.9f;
static constexpr float flashSeconds = 0.5f, shockwaveSeconds = 0.5f, hitEffectSeconds = 1;
static constexpr float shakeSecondsAfterOut = 0.2f;
static constexpr Color wonFlash = Color::Hex(0x2BD96B).WithAlpha(0.45f),
                       lostFlash = Look::red.WithAlpha(0.45f);

void VidirIrorGamePlayManager::OnCreated() {
    QuantumRunnerManager& runner = *quantumRunnerManager;
    runner.state().Subscribe(*this, [this](QuantumRunnerState state) {
        // The rule needs nothing from the run, so it can be shown this early. IsPractice reads the
        // run, which is why the practice rule waits for gameStarted.
        if (state == QuantumRunnerState::Starting)
            ShowRule();
    });
    runner.gameStarted.Subscribe(*this, [this] {
        if (IsPractice())
            overlayTextManager->SetText({PongText("vidir_iror_practice_rule").Text()});
    });
    runner.viewUpdated.Subscribe(*this, [this] { ShowWhetherItStandsStill(); });
    runner.Listen<EventVidirIrorGamePlayerScoreChanged>(
        *this, [this](const auto& event) { OnScoreChanged(event); });
    runner.Listen<EventVidirIrorGamePlayerGamePointsChanged>(
        *this, [this](const auto& event) { OnGamePointsChanged(event); });
    runner.Listen<EventVidirIrorBallStateChanged>(
        *this, [this](const auto& event) { OnBallStateChanged(event); });
    runner.Listen<EventVidirIrorBallHitPaddle>(*this, [this](const auto& event) { OnBallHitPaddle(event); });
    runner.Listen<EventVidirIrorGameStateChanged>(
        *this, [this](const auto& event) { OnGameStateChanged(event); });
}

const Simulation& VidirIrorGamePlayManager::simulation() const {
    // The handlers read the confirmed state, whereas the setup manager reads newest(). Mixing the
    // two here could pair an event with points from another tick.
    return quantumRunnerManager->run()->confirmed();
}
const VidirIrorGame& VidirIrorGamePlayManager::game() const { return simulation().state().vidirIrorGame; }
int VidirIrorGamePlayManager::localPlayer() const { return quantumRunnerManager->run()->localPlayer(); }
bool VidirIrorGamePlayManager::IsPractice() const {
    return simulation().GetGameMode() == VidirIrorGameMode::Practice;
}

// Until the match is on, however long the other machine takes.
void VidirIrorGamePlayManager::ShowRule() {
    overlayTextManager->SetText({Localized("game_space_pong_rule").Text()});
}

// After a match, or once the connection is given up, the end has a caption of its own.
void VidirIrorGamePlayManager::ShowWhetherItStandsStill() {
    const bool isWaiting = quantumRunnerManager->run()->isStandingStill()
        && connectionManager->state().value() == PhotonConnectionState::Started
        && game().state != VidirIrorGameState::Ended;
    // This runs at every view update, so it acts only when the answer changes. The optional holds
    // an id exactly while the caption is wanted, which keeps SetText from being called again and
    // again.
    if (isWaiting == waitingCaption_.has_value())
        return;
    if (isWaiting) {
        waitingCaption_ = overlayTextManager->SetText({PongText("vidir_iror_connecting").Text()});
    } else {
        // Uses the id that SetText returned, since ClearText takes none and couldn't single out
        // this caption.
        overlayTextManager->ClearTextForRequestId(*waitingCaption_);
        waitingCaption_.reset();
    }
}

void VidirIrorGamePlayManager::OnScoreChanged(const EventVidirIrorGamePlayerScoreChanged& event) {
    if (!IsPractice())
        return;
    displays.scoreboardRightLabel->text = std::to_string(game().players[0].score);
    // In practice the first controller counts the score. In the other modes OnGamePointsChanged
    // feeds it game points instead, so the two kinds are never added together.
    scoreController1->UpdateScore(event.delta);
}

void VidirIrorGamePlayManager::OnGamePointsChanged(const EventVidirIrorGamePlayerGamePointsChanged& event) {
    const VidirIrorGameSpec::GamePlaySpec& tuning = simulation().GetGameSpec().gamePlaySpec;
    // The event names the player who gained the points; the other one loses the lives.
    const bool isWon = event.player == localPlayer();
    audioSourceManager->soundEffect->PlayOnce(Sound(isWon ? "heart-won" : "heart-lost"));
    if (hasScreenEffects) {
        // The shake lasts a little longer than the ball is out: a ballOutDuration of 1 second
        // would give 1.2.
        ScreenEffects::Current().Shake(ToFloat(tuning.ballOutDuration) + shakeSecondsAfterOut);
        ScreenEffects::Current().Flash(isWon ? wonFlash : lostFlash, flashSeconds);
    }
    // Lives are placed by local player and opponent, but the score controllers below go by player
    // number. If player 1 is local and wins a point, the right lives shrink and scoreController2
    // counts it.
    const Ref<VidirIrorLifeManager>& losersLives =
        isWon ? displays.rightLifeController : displays.leftLifeController;
    // With 5 points to the end and 3 won so far, the loser has 2 lives left. Computing it from the
    // total, not by subtracting one, keeps the display right even if an event brings several
    // points.
    losersLives->SetNumberOfLives(tuning.numberOfGamePointsToEnd - game().players[event.player].gamePoints);
    if (!IsPractice())
        (event.player == 0 ? scoreController1 : scoreController2)->UpdateScore(event.delta);
}

void VidirIrorGamePlayManager::OnBallStateChanged(const EventVidirIrorBallStateChanged& event) {
    if (event.state == VidirIrorBallState::PendingServe && !IsPractice()
        && game().state != VidirIrorGameState::Ended) {
        const char* key =
            game().nextServingPlayer == localPlayer() ? "vidir_iror_your_serve" : "vidir_iror_get_ready";
        // This caption is given 1.9 seconds, while the sign set by ShowWhoServes stays for as long
        // as the ball is being served.
        overlayTextManager->SetText({PongText(key).Text(), TextSize::Large, serveCaptionSeconds});
    }
    // Called for every ball state and not just PendingServe, because the sign also has to
    // disappear once the serve is over.
    ShowWhoServes();
}

// Nobody has to hurry, so players see for whom the match waits.
void VidirIrorGamePlayManager::ShowWhoServes() {
    const Ref<TextRenderer>& sign = displays.serveLabel;
    if (!sign)
        return;
    const bool isOwnServe = game().nextServingPlayer == localPlayer();
    sign->text = PongText(isOwnServe ? "vidir_iror_swipe_to_serve" : "vidir_iror_opponent_serves").Text();
    sign->object().SetActive(IsBeingServed(simulation().state().ball.state) && !IsPractice()
        && game().state != VidirIrorGameState::Ended);
}

void VidirIrorGamePlayManager::OnBallHitPaddle(const EventVidirIrorBallHitPaddle& event) {
    const glm::vec3 position = ToVector(event.position);
    audioSourceManager->soundEffect->PlayOnce(Sound(event.isPowerfulHit ? "ball-paddle-8" : "ball-paddle-1"));
    SpreadRing(position);
    // Sound and ring come with every hit; the shockwave needs a powerful one and can be switched
    // off with the other screen effects.
    if (event.isPowerfulHit && hasScreenEffects) {
        const Ref<Camera> camera = Camera::Main();
        // Dividing by the picture size gives a place relative to the picture, such as 0.5 for the
        // middle, so it holds at any resolution.
        ScreenEffects::Current().Shockwave(
            camera->ToScreen(position) / camera->pictureSize(), shockwaveSeconds, 1);
    }
}

void VidirIrorGamePlayManager::SpreadRing(glm::vec3 position) {
    constexpr float firstDiameter = 1.2f, lastDiameter = 4.5f;
    SceneObject& effect = object().Add("HitRing");
    effect.transform().SetPosition(position);
    ShapeRenderer& ring = effect.Add<ShapeRenderer>();
    ring.order = CourtLook::effects;
    // The way runs from 0 to 1: at 0.5 the ring is 2.85 wide and half transparent. The look is
    // replaced as a whole, so kind and thickness have to be given each time.
    const auto show = [&ring](float way) {
        ring.size = glm::vec2(glm::mix(firstDiameter, lastDiameter, way));
        ring.look = {.kind = ShapeKind::Arc, .color = white.WithAlpha(1 - way), .thickness = 0.16f};
    };
    // Gives the ring its first size and look at once, without waiting for the animation's first
    // step.
    show(0);
    Animate(PropertyOf(
                ring, [] { return 0.0f; }, show),
        1, {.seconds = Look::burstSeconds, .easing = Easing::OutCubic});
    // The object has to last at least as long as the animation, or the ring would vanish before it
    // has faded out.
    effect.DestroyAfter(hitEffectSeconds);
}

void VidirIrorGamePlayManager::OnGameStateChanged(const EventVidirIrorGameStateChanged& event) {
    Logger::Log(fmt::format("VidirIrorGamePlayManager: gameState={} frame={}", NameOf(event.state),
        simulation().state().tickNumber));
    if (event.state == VidirIrorGameState::Playing) {
        // Play begins, so the rule shown during the preparation has to make way.
        overlayTextManager->ClearText();
    } else if (event.state == VidirIrorGameState::Ended) {
        // The end of the game need not come with a change of the ball's state, and without this
        // call the sign could stay on.
        ShowWhoServes();
        OnGameEnding();
    }
}

void VidirIrorGamePlayManager::OnGameEnding() {
    using enum VidirIrorGameEndManager::ScreenType;
    using GameResult = EloRatingSystem::GameResult;
    const int ownPoints = game().players[localPlayer()].gamePoints;
    const int opponentsPoints = game().players[1 - localPlayer()].gamePoints;
    const bool isLocalPlayerWin = ownPoints > opponentsPoints;
    // Rated by points alone, however the match ended, and before the end manager starts to wind
    // things up. Practice and matches against the computer are not rated.
    if (simulation().GetGameMode() == VidirIrorGameMode::PlayerVsPlayer)
        connectionManager->userEloRatingManager.SetPlayerGameResult(
            isLocalPlayerWin ? GameResult::Won : GameResult::Lost);

    // The order matters: practice has no winner to announce, and an opponent's departure outranks
    // the points. Leading 3 to 1 when the opponent ends the game gives OpponentTriggeredEnd, not
    // LocalPlayerWin. If the spec doesn't end games on a disconnection, that flag is passed over
    // and the later cases decide.
    if (IsPractice())
        gameEndManager->TriggerEndGame(NoEndScreen);
    else if (game().hasPlayerDisconnected
        && simulation().GetGameSpec().gamePlaySpec.endGameOnPlayerDisconnected)
        gameEndManager->TriggerEndGame(OpponentDisconnected);
    else if (game().hasPlayerTriggeredEndGame)
        gameEndManager->TriggerEndGame(OpponentTriggeredEnd);
    else
        gameEndManager->TriggerEndGame(isLocalPlayerWin ? LocalPlayerWin : LocalPlayerLose);
}

} // namespace VidirIror
