/*
 * Shows a drawn player in a painted room and tells where parts of that player are seen. AddTo
 * builds the camera, the picture and the sound; from then on OnFrame moves the player and redraws
 * the picture at the current distance. Stories change the distance and the player, and ask Body or
 * Hand where to put frames and signs. Picture coordinates run from 0 to 1 with y downwards, while
 * the world of the video has its floor at 0 and x = 0 in the middle, so Reach and Seen convert
 * between them, mirrored like the sprite.
 */
#include "gameframework/videos/VideoStage.h"

#include "engine/async/Waits.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/camera/virtualplayer/Room.h"
#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/ui/Look.h"

using virtualplayer::Bone;
using virtualplayer::CameraView;

// 32/9 by 2 has the same 16:9 shape as the pixels, 360 of them to the unit.
static constexpr glm::vec2 worldSize(32.0f / 9, 2); // of the picture, whose floor is at 0
static constexpr glm::ivec2 pixelSize(1280, 720);
static constexpr float musicVolume = 0.5f;

VideoStage& VideoStage::AddTo(SceneObject& scene) {
    scene.Add("Camera", [](SceneObject& object) {
        object.transform().SetLocalPosition({0, 1, -10});
        object.Add<Camera>();
        object.Add<AudioListener>();
    });
    VideoStage& stage = scene.Add("Stage").Add<VideoStage>();
    // The room never changes, so it is painted once and kept for OnFrame.
    stage.room_ = virtualplayer::PaintRoom({}, pixelSize);
    stage.picture_ = std::make_shared<Texture>(pixelSize);
    SpriteRenderer& sprite = stage.object().Add<SpriteRenderer>();
    // At height 1, half of the picture's 2 units, its lower edge lies at 0.
    stage.transform().SetLocalPosition({0, 1, 0});
    sprite.order = -10;
    sprite.picture = stage.picture_;
    sprite.size = worldSize;
    // This makes the picture a mirror. Reach and Seen reverse x to match, so the three must change
    // together.
    sprite.isFlippedSideways = true;

    stage.music = scene.Add("Music").Add<AudioSource>([](AudioSource& music) {
        music.SetClip(Sound("home"));
        music.SetVolume(musicVolume);
        music.playsWhenEnabled = true;
    });
    stage.sounds = scene.Add("Sounds").Add<AudioSource>();
    return stage;
}

void VideoStage::OnFrame() {
    player.Step(Now().frameSeconds());
    // Starts from the empty room, so that the figure of the last frame leaves no trace.
    Image picture = room_;
    painter_.Draw(picture, {.distance = distance}, player.figure());
    picture_->Upload(picture);
}

// ---- What the player does ----------------------------------------------------------------------------

// Going to and fro a little makes the drawn legs walk.
Task<void> VideoStage::StepBack(float from, float to, float seconds) {
    constexpr float secondsPerStep = 0.35f;
    const double start = Now().gameSeconds();
    // The first pass runs at once. The last has way = 1, which sets the distance to exactly `to`
    // and brings the player back to the middle before the loop ends. The seconds must be above
    // zero, as they are divided by.
    for (float way = 0; way < 1; co_await NextFrame()) {
        const float time = float(Now().gameSeconds() - start);
        way = std::min(time / seconds, 1.0f);
        distance = glm::mix(from, to, Ease(Easing::InOutQuadratic, way));
        // The side changes every 0.35 seconds: after 0.5 seconds int(0.5 / 0.35) is 1, which is
        // odd, so the step goes to -0.13.
        player.StepTo(way < 1 ? (int(time / secondsPerStep) % 2 == 0 ? 0.13f : -0.13f) : 0);
    }
}

void VideoStage::Reach(Side side, glm::vec2 position) {
    // The inverse of the conversion in Seen: (1.3, 1.35) becomes about (0.134, 0.325), and Seen's
    // formula leads back to (1.3, 1.35).
    player.Reach(side, {0.5f - position.x / worldSize.x, 1 - position.y / worldSize.y});
}

// ---- Where things are --------------------------------------------------------------------------------

glm::vec2 VideoStage::Seen(const glm::vec3& point) const {
    const glm::vec2 seen = CameraView {.distance = distance}.PicturePoint(point);
    return {(0.5f - seen.x) * worldSize.x, (1 - seen.y) * worldSize.y};
}

Rect VideoStage::Body(bool isWhole) const {
    const virtualplayer::Figure figure = player.figure();
    const glm::vec3 head = figure.skeleton.Joint(Bone::Head), hips = figure.skeleton.Joint(Bone::Pelvis);
    // The joint lies inside the head, so 0.3 metres are added to take in the hair.
    const glm::vec2 top = Seen(head + glm::vec3(0, 0.3f, 0));
    // A whole body ends slightly below the floor, to include the feet; otherwise it ends a little
    // under the hips.
    const glm::vec2 bottom = Seen({hips.x, isWhole ? -0.08f : hips.y - 0.15f, 0});
    // 0.46 metres as seen at the hips, so the width shrinks with the distance like the body. Being
    // a length, it is not negative despite the mirrored x, and min stays left of max.
    const float halfWidth = glm::distance(Seen(hips), Seen(hips + glm::vec3(0.46f, 0, 0)));
    const float middle = Seen(hips).x;
    return {{middle - halfWidth, bottom.y}, {middle + halfWidth, top.y}};
}

glm::vec2 VideoStage::Hand(Side side) const {
    const virtualplayer::Skeleton skeleton = player.figure().skeleton;
    return Seen(skeleton.Joint(side == Side::Left ? Bone::LeftHand : Bone::RightHand));
}

// ---- Signs -------------------------------------------------------------------------------------------

void VideoStage::ShowSign(const char* sign, glm::vec2 position, float size) {
    // Added beside the stage, not below it, so that the stage's own height of 1 is not added to
    // the position.
    SceneObject& disc = object().parent()->Add("Sign", [&](SceneObject& added) {
        added.transform().SetLocalPosition({position, 0});
        ShapeRenderer& surface = added.Add<ShapeRenderer>();
        surface.order = 20;
        surface.size = glm::vec2(size);
        surface.look = {
            .kind = ShapeKind::Ellipse, .color = Look::lime, .outline = size / 20, .outlineColor = Look::ink};
        SpriteRenderer& drawing = added.Add("Drawing").Add<SpriteRenderer>();
        drawing.order = 21;
        drawing.picture = Picture(std::string("signs/") + sign);
        drawing.color = Look::ink;
        drawing.size = glm::vec2(size * 0.75f);
    });
    Animate(
        LocalScaleOf(disc), glm::vec3(0), {.seconds = 0.3f, .easing = Easing::OutBack, .to = TweenTo::From});
    // The sign removes itself; callers needn't keep it.
    disc.DestroyAfter(1.6f);
}
