/*
 * Builds the place where a fight happens: a round hall made of coloured rings with a drawn crowd
 * behind them, a player with pose tracking, and a screen with the camera's picture and a
 * short-lived hint. AddHall makes these together and hands back references to the parts.
 * AddStrokeDetector takes that result, so it can be called only after AddHall, and ties its wrist
 * detectors to the same pose source. ImpactTemplate and ToyMove need no hall: they return
 * descriptions from which effects and animations are made later.
 */
#include "games/drills/melee/hall/Hall.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/Rotation.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/render/Drawing.h"
#include "engine/render/components/MeshRenderer.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/ingame/ShowCameraFrame.h"
#include "gameframework/kit/BillBoard.h"
#include "gameframework/kit/body/PlayerTemplate.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/toys/Toy.h"
#include "games/drills/melee/detection/SlayingAttackDetector.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/Pose.h"
#include "pose/frames/CameraFrameProvider.h"
#include "pose/frames/FrameInformation.h"
#include "pose/motion/DirectionalMotionDetector.h"

namespace Game::SlayAttack {

namespace {

constexpr float hallRadius = 8;
constexpr float hintSeconds = 5;

// The share is a part of a full turn, with 0 on the z axis and a quarter on the x axis: a share of
// 0.25 with radius 8 and height 0 gives about (8, 0, 0).
glm::vec3 AroundHall(float share, float radius, float height) {
    const float angle = glm::radians(360 * share);
    return {radius * std::sin(angle), height, radius * std::cos(angle)};
}

// A band all around, from one circle to another. Each is a radius and a height.
void AddBand(SceneObject& hall, glm::vec2 inner, glm::vec2 outer, const Color& innerColor,
    const Color& outerColor, int order) {
    constexpr int pieceCount = 64;
    MeshRenderer& band = hall.Add("Band").Add<MeshRenderer>();
    band.order = order;
    band.sortsTriangles = false;
    // The loop includes pieceCount itself, so the last pair of vertices lies on the first one and
    // closes the ring. Share 1 is the same direction as share 0.
    for (int i = 0; i <= pieceCount; ++i) {
        const float share = float(i) / pieceCount;
        band.vertices.push_back({.position = AroundHall(share, inner.x, inner.y), .color = innerColor});
        band.vertices.push_back({.position = AroundHall(share, outer.x, outer.y), .color = outerColor});
    }
    // From the third vertex on, each forms a triangle with the two before it. The 65 pairs make
    // 130 vertices and so 128 triangles, two for each piece, and the indices fit easily into 16
    // bits.
    for (std::size_t i = 2; i < band.vertices.size(); ++i)
        band.indices.insert(
            band.indices.end(), {std::uint16_t(i - 2), std::uint16_t(i - 1), std::uint16_t(i)});
}

// Three rows of heads, which bob.
class Crowd : public Renderer {
    void Draw(Drawing& drawing) override {
        // In the front row, at radius 8.3, this puts the heads about 0.47 apart, a little more
        // than the 0.38 that a head is wide, so neighbours do not overlap.
        constexpr int headsInRow = 110;
        constexpr Color colors[] = {Look::mat, Look::line, Look::pool, Color::Hex(0x8C3A9B)};
        Random whim(1); // the same crowd in every frame
        // The farthest row is drawn first, so that nearer heads cover those behind them when seen
        // from inside the hall.
        for (int row = 2; row >= 0; --row)
            for (int i = 0; i < headsInRow; ++i) {
                // The random phase covers nearly a whole cycle of about 6.28, which keeps
                // neighbours from bobbing in step.
                const float bob = 0.04f * std::sin(5 * float(Now().gameSeconds()) + whim.Between(0, 6));
                // Each row is shifted by half a head's step, so row 1 shows in the gaps of row 0,
                // and row 2 lines up with row 0 again.
                const float share = (float(i) + 0.5f * float(row)) / headsInRow;
                const glm::vec3 place = AroundHall(
                    share, hallRadius + 0.3f + 0.4f * float(row), 0.85f + 0.55f * float(row) + bob);
                // Both random draws for a head come before the view test. If a skipped head did
                // not use up its numbers, the heads after it would change colour and rhythm
                // whenever the camera turns.
                const Color& color = colors[whim.Below(std::size(colors))];
                if (!drawing.IsInView(place, 0.2f))
                    continue;
                // Turning by the same angle that gave the place makes the flat ellipse face the
                // middle of the hall.
                const glm::mat4 facing =
                    glm::rotate(glm::translate(glm::mat4(1), place), glm::radians(360 * share), {0, 1, 0});
                drawing.DrawShape(facing, Rect::FromCenter({0, 0}, glm::vec2(0.38f)),
                    {.kind = ShapeKind::Ellipse, .color = color});
            }
    }
};

void AddBuilding(SceneObject& scene) {
    SceneObject& hall = scene.Add("Hall");
    // The orders build the picture from back to front: stands, crowd, floor, then wall and lines.
    // With hallOrder at -5 they run from -9 to -6 and so stay behind toyOrder and effectOrder.
    AddBand(hall, {hallRadius, 0.5f}, {hallRadius + 1.5f, 2.4f}, Color::Hex(0x342B7B), Color::Hex(0x221B58),
        hallOrder - 4);
    hall.Add<Crowd>().order = hallOrder - 3;
    // An inner radius of 0 makes the band a full disc, since its inner vertices meet in the
    // centre. The next band has equal radii and different heights instead, which makes it an
    // upright wall.
    AddBand(hall, {0, 0}, {hallRadius, 0}, Look::clay, Color::Hex(0x8F3418), hallOrder - 2);
    AddBand(hall, {hallRadius, 0}, {hallRadius, 0.5f}, Look::mat, Look::mat, hallOrder - 1);
    AddBand(hall, {hallRadius, 0.5f}, {hallRadius, 0.57f}, white, white, hallOrder - 1);
    for (const float radius : {1.9f, 3.8f})
        AddBand(hall, {radius, 0}, {radius + 0.08f, 0}, white.WithAlpha(0.35f), white.WithAlpha(0.35f),
            hallOrder - 1);

    hall.Add<AudioListener>();
    AudioSource& music = hall.Add<AudioSource>();
    music.SetClip(Sound("play-chase"));
    music.SetLooping(true);
    music.playsWhenEnabled = true;
}

void AddCameraWindow(const Hall& hall) {
    constexpr glm::vec2 size(400, 225);
    UIRectangle& window = AddGroup(
        *hall.screen, {.place = BottomRight({Look::safeX, Look::safeY}, size), .name = "CameraWindow"});
    UIImage& picture =
        AddPicture(window, {.fit = ImageFit::Stretch, .color = transparent, .cornerRadius = 24});
    AddFrame(window, {.width = 8, .cornerRadius = 24});
    // The handler keeps plain references, so the picture and the window must live as long as the
    // subscription, which is made in the picture's name.
    hall.detection->captureCameraFrame.Subscribe(picture,
        [&picture, &window](const FrameInformation& frame) { ShowCameraFrame(frame, picture, window); });
}

void AddImpactStar(SceneObject& impact, float size, const Color& color, float outline) {
    ShapeRenderer& star = impact.Add<ShapeRenderer>();
    star.order = effectOrder;
    star.size = glm::vec2(size);
    star.look = {.kind = ShapeKind::Star,
        .color = color,
        .points = 9,
        .inner = 0.55f,
        .outline = outline,
        .outlineColor = Look::ink};
}

SceneObject& BuildImpact(SceneObject& impact, const std::string& sound) {
    constexpr float seconds = 0.3f;
    impact.Add<BillBoard>();
    AddImpactStar(impact, 0.9f, Look::sun, 0.02f);
    AddImpactStar(impact, 0.5f, white, 0);
    // The scale belongs to the object, so both stars shrink together. The object is destroyed
    // after the same time, when nothing of it is left to see.
    Animate(LocalScaleOf(impact), glm::vec3(0), {.seconds = seconds, .easing = Easing::InBack});
    impact.DestroyAfter(seconds);
    PlaySound(Sound(sound));
    return impact;
}

} // namespace

Hall AddHall(SceneObject& scene, const std::string& hintKey) {
    AddBuilding(scene);
    SceneObject& player = scene.Add("Player");
    Hall hall {.screen = AddScreen(scene),
        .detection = player.Add<CvDetectionManager>(),
        .videoFrame = UIRectangle::On(player.Add("VideoFrame")),
        .body = PlayerTemplate({.hitsWithHands = false}).Instantiate(player)};
    hall.detection->cameraFrameProvider = player.Add<CameraFrameProvider>();
    // This is 16:9, the same shape as the camera window of 400 by 225.
    hall.videoFrame->SetSize({32.0f / 9, 2});
    hall.body->cvDetectionManager = hall.detection;
    hall.body->videoFrameTransform = hall.videoFrame;

    AddCameraWindow(hall);
    const Ref<SceneObject> hint = AddPill(*hall.screen,
        {.text = Localized(hintKey),
            .size = Look::bodyText,
            .height = Look::smallButtonHeight,
            .inside = Hud::inside,
            .place = BottomLeft({Look::safeX, Look::safeY})})
                                      .surface->object();
    hint->DestroyAfter(hintSeconds);
    // The notice gets a question that it can ask later, after this function has returned: is the
    // hint still there? That is why the lambda holds its own copy of the Ref.
    AddCameraNotice(scene, *hall.detection, [hint] { return bool(hint); });
    return hall;
}

int WristNodeOf(OwnHand hand) {
    return hand == OwnHand::Left ? Pose::kRightWristNodeIndex : Pose::kLeftWristNodeIndex;
}

// Each call adds a new object with a pair of components: one follows the wrist, the other refers
// to it and carries the attack type. Several strokes can so be watched side by side. As y points
// downwards, a direction of (0, 1) stands for a downward stroke.
SlayingAttackDetector& AddStrokeDetector(
    SceneObject& scene, const Hall& hall, OwnHand hand, glm::vec2 direction, AttackActionType type) {
    SceneObject& object = scene.Add("StrokeDetector");
    DirectionalMotionDetector& motion = object.Add<DirectionalMotionDetector>();
    motion.cvDetectionManager = hall.detection;
    motion.nodeIndex = WristNodeOf(hand);
    motion.direction = direction;
    motion.validTimeWindow = 0.25;
    motion.moveLengthThresholdInInches = 12;

    SlayingAttackDetector& detector = object.Add<SlayingAttackDetector>();
    detector.directionalMotionDetector = motion;
    detector.attackActionType = type;
    detector.detectionThreshold = 120; // longer than from one pose to the next, also on a slow machine
    return detector;
}

// The lambda copies the sound's name, because impacts are built from the template long after the
// caller's string may be gone.
Template<SceneObject> ImpactTemplate(const std::string& sound) {
    return {"Impact", [sound](SceneObject& impact) -> SceneObject& { return BuildImpact(impact, sound); }};
}

AnimatorState ToyMove(
    const std::string& name, std::vector<TrackKey<ToyPose>> poses, std::vector<AnimationEvent> events) {
    // The last key sets the length of the clip, so the poses must not be empty and the latest must
    // come last: keys at 0, 0.2 and 0.5 give 0.5 seconds. It has to be read here, before the poses
    // are moved into the track.
    const float seconds = poses.back().seconds;
    return {.clip = {.name = name,
                .seconds = seconds,
                .tracks = {PoseTrack(std::move(poses))},
                .events = std::move(events)},
        .transitions = {{.to = "Idle", .waitsForEnd = true, .blendSeconds = 0.1f}}};
}

} // namespace Game::SlayAttack
