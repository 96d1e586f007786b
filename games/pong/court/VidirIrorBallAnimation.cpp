/*
 * Shows the ball from the newest simulation state at each view update. Follow is the main path: it
 * hides the ball or starts its appearance, then sets place, fading, order, tail and seam, and lets
 * SoundBounce compare the velocity with that of the update before. ShowBall runs on over several
 * frames and tweens size_, which reaches the screen only through the scale that Follow sets.
 * HideBall undoes all this, and also runs at creation and when the runner's state changes.
 */
#include "games/pong/court/VidirIrorBallAnimation.h"

#include "engine/async/Waits.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "games/pong/court/BallRenderer.h"
#include "games/pong/court/CourtLook.h"
#include "games/pong/input/VidirIrorPaddleUtils.h"
#include "games/pong/run/QuantumRunnerManager.h"

namespace VidirIror {

static constexpr float growSeconds = 1.0f / 6, glowSeconds = 1.0f / 12;
static constexpr float fadingDistance = 3; // behind a paddle's plane

void VidirIrorBallAnimation::OnCreated() {
    HideBall();
    quantumRunnerManager->viewUpdated.Subscribe(*this, [this] { Follow(); });
    quantumRunnerManager->state().Subscribe(*this, [this](QuantumRunnerState) { HideBall(); });
    quantumRunnerManager->Listen<EventVidirIrorBallStateChanged>(
        *this, [this](const auto& event) { OnBallStateChanged(event); });
}

void VidirIrorBallAnimation::OnBallStateChanged(const EventVidirIrorBallStateChanged& event) {
    const bool isOwnServe =
        IsBeingServed(event.state) && event.player == quantumRunnerManager->run()->localPlayer();
    ball->color = isOwnServe ? Look::lime : white;
}

void VidirIrorBallAnimation::Follow() {
    const SimulationRun& run = *quantumRunnerManager->run();
    const SimulationState& state = run.newest().state();
    const SphereBody& body = state.ball.body;
    if (!IsBallShown(state.ball.state)) {
        HideBall();
        return;
    }
    if (!isVisible_) {
        // HideBall has ended the lifetime of the last appearance, so each new one needs its own.
        appearance_ = Lifetime();
        Forget(ShowBall(appearance_));
    }

    const float step = ToFloat(state.deltaTime);
    // Velocity times step is the way of one tick, of which the elapsed fraction is added: 6 units
    // a second with a step of 1/60 and a fraction of 0.5 puts the ball 0.05 ahead of its simulated
    // place.
    const glm::vec3 position = ToVector(body.position) + ToVector(body.velocity) * step * run.tickFraction();
    const float beyondPlane =
        std::abs(position.z) - ToFloat(run.newest().GetGameSpec().paddleSpec.planeZPosition);
    transform().SetLocalPosition(position);
    transform().SetLocalScale(glm::vec3(2 * ToFloat(body.radius) * size_));
    // Between the planes beyondPlane is negative and the clamp keeps the ball opaque; 1.5 behind a
    // plane it is at 0.5, and from 3 on it is gone.
    ball->opacity = std::clamp(1 - beyondPlane / fadingDistance, 0.0f, 1.0f);
    // Behind the other player's plane the ball joins the far paddle's order and so goes below the
    // frames.
    ball->order = beyondPlane > 0 && PlayerOnSideOf(body.position.z) != run.localPlayer()
        ? CourtLook::farPaddle
        : CourtLook::play;
    ball->hasTail = state.ball.isPowerfulHit;
    const glm::vec3 spin = ToVector(body.angularVelocity);
    // Step times ticksPerSecond is 1 when the simulation keeps real time, and less when its step
    // is shortened, so the seam slows down with the ball. The frame's seconds make the turn
    // independent of the frame rate.
    ball->seamAngle += (spin.x + spin.y + spin.z) * step * ticksPerSecond * Now().frameSeconds();

    ballPositionIndicator->SetActive(!IsBeingServed(state.ball.state));
    ballPositionIndicator->transform().SetLocalPosition({0, 0, position.z});
    if (state.ball.state == VidirIrorBallState::Playing)
        SoundBounce(body);
    // Stored last, because SoundBounce needs the previous value, and stored outside play too, so
    // that the first update of play has one to compare with.
    lastVelocity_ = body.velocity;
}

// A paddle turns the ball round, and has a sound of its own. Spin turns it only slowly.
void VidirIrorBallAnimation::SoundBounce(const SphereBody& body) {
    // A turn from 2 to -2 gives -4 and counts; one from 0.4 to -0.4 gives -0.16 and does not,
    // which keeps slow drifts through zero silent.
    const auto hasTurned = [](Fixed before, Fixed now) { return before * now < -0.25_fx; };
    const Fixed3& velocity = body.velocity;
    const bool isPractice =
        quantumRunnerManager->run()->newest().GetGameMode() == VidirIrorGameMode::Practice;
    // A turn along z is a paddle's and stays silent here, even if x or y turned as well. In
    // practice, one that ends towards negative z came from the front wall.
    const bool isAtWall = hasTurned(lastVelocity_.z, velocity.z)
        ? isPractice && velocity.z < 0
        : hasTurned(lastVelocity_.x, velocity.x) || hasTurned(lastVelocity_.y, velocity.y);
    if (isAtWall)
        audioSourceManager->soundEffect->PlayOnce(Sound("ball-wall"));
}

Task<void> VidirIrorBallAnimation::ShowBall(CancellationToken) {
    isVisible_ = true;
    Animate(PropertyOf(*this, &VidirIrorBallAnimation::size_), 1,
        {.seconds = growSeconds, .easing = Easing::InOutQuadratic});
    // Growing takes 1/6 of a second and glowing 1/12, so after this wait of 1/12 both end
    // together.
    co_await Delay(growSeconds - glowSeconds);
    Animate(PropertyOf(*ball, &BallRenderer::glow), 1,
        {.seconds = glowSeconds, .easing = Easing::InOutQuadratic});
    audioSourceManager->soundEffect->PlayOnce(Sound("ball-appears"));
}

void VidirIrorBallAnimation::HideBall() {
    appearance_.End();
    isVisible_ = false;
    size_ = 0;
    ball->glow = 0;
    ball->hasTail = false;
    // Follow returns right after hiding the ball and sets no scale then, so size_ alone would not
    // make it vanish.
    transform().SetLocalScale(glm::vec3(0));
    ballPositionIndicator->SetActive(false);
}

} // namespace VidirIror
