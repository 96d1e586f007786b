/*
 * Plays the two videos that show how to stand before the camera, one for the upper body and one
 * for the whole. FindPlace moves the player back while a BodyFrame measures the body in every
 * frame and colours itself; StretchOut then has the hands reach out to both sides. The stage draws
 * the player and converts positions, and the steps here are timed by awaiting one after the other.
 */
#include "gameframework/videos/HowToStandVideo.h"

#include "engine/async/Waits.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/ui/Look.h"
#include "gameframework/GameCatalogue.h"

using Side = VideoStage::Side;

namespace {

constexpr float pixel = 1 / Look::pixelsPerUnit;

// Follows a body: red while it doesn't fit into the picture, then white.
class BodyFrame : public Component {
public:
    Ref<VideoStage> stage;
    bool isWholeBody = false;

    // The picture reaches from 0 to 2 in height, so this leaves a margin of 0.03 above and 0.02
    // below.
    bool Fits() const {
        const Rect body = stage->Body(isWholeBody);
        return body.max.y < 1.97f && body.min.y > 0.02f;
    }

protected:
    // Measured anew in every frame, because the body shrinks as the stage's distance grows. The
    // ShapeRenderer must be on the same object.
    void OnFrame() override {
        const Rect body = stage->Body(isWholeBody);
        transform().SetLocalPosition({body.center(), 0});
        ShapeRenderer& frame = *object().Find<ShapeRenderer>();
        frame.size = body.size();
        frame.look.outlineColor = Fits() ? white : Look::red;
    }
};

} // namespace

Task<void> HowToStandVideo::FindPlace(Ref<VideoStage> stage, bool isWholeBody) {
    // Distances in metres: the upper body fits from much nearer than the whole one, so each kind
    // has its own start and end.
    const float tooClose = isWholeBody ? 1.5f : 0.95f, right = isWholeBody ? VideoStage::farEnough : 1.9f;
    stage->distance = tooClose;
    BodyFrame& frame = stage->object().parent()->Add("Frame").Add<BodyFrame>();
    frame.stage = stage;
    frame.isWholeBody = isWholeBody;
    frame.object().Add<ShapeRenderer>().look = {.color = transparent,
        .cornerRadius = 60 * pixel,
        .outline = 14 * pixel,
        .outlineColor = Look::red,
        .outlineGap = 5 * pixel,
        .gapColor = Look::ink};
    co_await Delay(0.9f);
    // Returns when the last step is done, so the sound and the check mark come after the body has
    // stopped.
    co_await stage->StepBack(tooClose, right, 2);
    stage->sounds->PlayOnce(Sound("body-found"));
    stage->ShowSign("check", {stage->Body(isWholeBody).max.x, 1.62f}, 0.3f);
    co_await Delay(1.1f);
    frame.object().Destroy();
}

// The order matters: Reach expects a player who is already far enough away. The story ends when
// the music has faded.
Task<void> HowToStandVideo::Play() {
    co_await FindPlace(stage, isWholeBody);
    co_await StretchOut();
}

// Both hands stay in the picture, and meet nothing.
Task<void> HowToStandVideo::StretchOut() {
    // Half the picture is about 1.78 wide, so hands at 1.3 stay well inside it.
    for (const Side side : {Side::Left, Side::Right})
        stage->Reach(side, {side == Side::Left ? -1.3f : 1.3f, 1.35f});
    co_await Delay(1);
    // The signs go where the hands really are by now, one side after the other, each with its own
    // sound.
    for (const Side side : {Side::Left, Side::Right}) {
        stage->sounds->PlayOnce(Sound(side == Side::Left ? "star-1" : "star-2"));
        stage->ShowSign("check", stage->Hand(side) + glm::vec2(0, 0.3f), 0.24f);
        co_await Delay(0.5f);
    }
    co_await Delay(1);
    for (const Side side : {Side::Left, Side::Right})
        stage->player.Lower(side);
    co_await stage->music->FadeOut(1);
}

static void AddVideo(SceneObject& scene, bool isWholeBody) {
    // Play needs the stage from its first line on, so both fields are filled in while the
    // component is being added.
    scene.Add("Video").Add<HowToStandVideo>([&](HowToStandVideo& video) {
        video.stage = VideoStage::AddTo(scene);
        video.isWholeBody = isWholeBody;
    });
}

void AddHowToStandVideos(GameCatalogue& games) {
    games.AddVideo("half-body-setup-animation", [](SceneObject& scene) { AddVideo(scene, false); });
    games.AddVideo("full-body-setup-animation", [](SceneObject& scene) { AddVideo(scene, true); });
}
