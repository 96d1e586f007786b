#include "games/pong/PongDemoPlayer.h"

#include "engine/render/Camera.h"
#include "games/pong/court/BallRenderer.h"
#include "games/pong/court/CourtLook.h"
#include "games/pong/input/VidirIrorPaddleUtils.h"
#include "games/pong/setup/VidirIrorSetupBodyAndHandView.h"
#include "games/pong/simulation/VidirIrorGameSpec.h"

namespace VidirIror {

static constexpr auto playingHand = DemoPlayerBase::Side::Right;
static constexpr glm::vec2 pictureSize(32.0f / 9, 2),
    pictureMiddle(0, 1);                              // in the world of the camera's picture
static constexpr glm::vec2 restingPlace(2.6f, -0.7f); // in the court
static constexpr float glanceSeconds = 0.1f;          // over which a speed is judged

static const VidirIrorGameSpec tuning;

void PongDemoPlayer::GetReady() {
    if (object().FindInChildren<VidirIrorSetupBodyAndHandView>())
        Reach(playingHand, {0.5f, 1.7f});
}

void PongDemoPlayer::Play() {
    const Ref<BallRenderer> ball = object().FindInChildren<BallRenderer>();
    if (!ball)
        return;
    const double now = Now().realSeconds();
    sights_.push_back({Camera::Main()->transform().ToLocal(ball->transform().position()), now});
    while (sights_.size() > 2 && now - sights_[1].seconds >= skill().secondsToReact / 2 + glanceSeconds)
        sights_.pop_front();

    const bool isShown = ball->transform().localScale().x > 0;
    if (isShown && ball->color == Look::lime) {
        Serve(sights_.back().ball);
        return;
    }
    serveStart_.reset();
    HoldPaddleAt(isShown ? ExpectedArrival() : restingPlace);
}

// Out to the side and through the ball, again and again until it flies.
void PongDemoPlayer::Serve(glm::vec2 ball) {
    constexpr double swingSeconds = 2.4;
    if (!serveStart_)
        serveStart_ = Now().realSeconds();
    const bool isWindingUp = std::fmod(Now().realSeconds() - *serveStart_, swingSeconds) < swingSeconds / 2;
    HoldPaddleAt(ball + glm::vec2(isWindingUp ? 3.8f : -1.5f, 0));
}

// One who follows a ball with the eyes is only half as late as one who is surprised.
glm::vec2 PongDemoPlayer::ExpectedArrival() const {
    const Sight& earlier = sights_.front();
    const auto later =
        std::ranges::lower_bound(sights_, earlier.seconds + glanceSeconds / 2, {}, &Sight::seconds);
    if (later == sights_.end() || later->ball.z >= earlier.ball.z)
        return restingPlace;
    const glm::vec3 way = later->ball - earlier.ball;
    const float planeDistance = CourtLook::cameraDistance - ToFloat(tuning.paddleSpec.planeZPosition);
    const glm::vec2 arrival = later->ball + way * ((planeDistance - later->ball.z) / way.z);

    const glm::vec2 wall =
        ToVector(tuning.environmentSpec.environmentSize) / 2.0f - ToFloat(tuning.ballSpec.radius);
    const glm::vec2 bounced = 2.0f * glm::clamp(arrival, -wall, wall) - arrival;
    return glm::clamp(bounced, 1.0f - wall, wall - 1.0f); // the paddle's edge will do there
}

// The paddle is held a forearm's length beyond the wrist. The player allows for that, but slowly, or
// the arm would chase itself.
void PongDemoPlayer::HoldPaddleAt(glm::vec2 place) {
    constexpr float secondsToAdjust = 0.2f;
    const glm::vec2 elbow = body().PointOf(virtualplayer::Bone::RightForearm);
    const glm::vec2 forearm =
        (elbow - body().PointOf(virtualplayer::Bone::RightHand)) * pictureSize; // as in a mirror
    bat_ = glm::mix(bat_, forearm, 1 - std::exp(-Now().frameSeconds() / secondsToAdjust));
    Reach(playingHand,
        pictureMiddle + place / ToVector(tuning.environmentSpec.environmentSize) * pictureSize - bat_);
}

} // namespace VidirIror
