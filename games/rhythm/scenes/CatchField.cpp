/*
 * Builds the playing field of the Catch mode: the camera's picture with bars at its sides, a
 * tagged dot for each hand, the rings, and a lane for notes that are shaken away. The rings' touch
 * bars accept the hands' tag, and each ring's toggle state is also entered in the stage's switches
 * under its lane. A ring, its effects and its spawner are made together, so that they share one
 * lane and position. AddCatchField runs the steps in order and fills in parts of the stage that
 * later steps use.
 */
#include "games/rhythm/scenes/CatchField.h"

#include "engine/core/Rect.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/physics/CircleCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/Color.h"
#include "engine/render/Drawing.h"
#include "engine/render/ShapeLook.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/scene/Component.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/UIRectangle.h"
#include "games/rhythm/art/Clips.h"
#include "games/rhythm/art/MelodrixLook.h"
#include "games/rhythm/art/Rings.h"
#include "games/rhythm/art/Sheets.h"
#include "games/rhythm/beatmap/BeatmapParser.h"
#include "games/rhythm/notes/CrazyNote.h"
#include "games/rhythm/notes/InPlaceNote.h"
#include "games/rhythm/notes/Note.h"
#include "games/rhythm/notes/TargetEffectPlayer.h"
#include "games/rhythm/notes/ToggleState.h"
#include "games/rhythm/play/CatchGameCameraSizeManager.h"
#include "games/rhythm/spawning/CrazyNoteSpawner.h"
#include "games/rhythm/spawning/TargetSpawner.h"
#include "games/rhythm/stats/GameStatsComputer.h"
#include "games/rhythm/text/TableNameMethods.h"
#include "pose/body/Pose.h"
#include "pose/followers/InGamePoseNodeFollower.h"
#include "pose/followers/InGamePoseUtils.h"
#include "pose/motion/CrazyMotionDetector.h"

#include <algorithm>
#include <cmath>
#include <string>

namespace Rhythm {

namespace {

constexpr const char* handTag = "Hand";
constexpr float growSeconds = 1.2f;
// Shared by the fading of a missed note and by both the appearing and vanishing of a crazy note.
constexpr float fadeSeconds = 0.4f;
constexpr float smallestNote = 0.2f;
constexpr float perfectSeconds = 0.25f; // the camera's delay alone takes half of it

// Side is -1 for the left edge of the sheet and 1 for the right. It also shifts the sine below, so
// that the two edges do not mirror each other.
void AddSideBars(const Stage& stage, SceneObject& sheet, float side) {
    SceneObject& bars =
        AddGroup(sheet, {.place = Center({side * MelodrixLook::sheetSize.x / 2, 0}, {1, 1}), .name = "Bars"})
            .object();
    // Side is captured by value, because the painting may be drawn long after this function has
    // returned.
    AddPainting(bars, "Painting", [side](Drawing& drawing, const glm::mat4& transform, const Rect&) {
        for (int i = 0; i < 9; ++i) {
            // Reaches between 50 and 140 to either side of the sheet's edge; the full width is
            // therefore twice the length. The second bar, for example, gets 50 + 90 * |sin(2.3)|,
            // about 117, on the right, and 50 + 90 * |sin(0.3)|, about 77, on the left.
            const float length = 50 + 90 * std::abs(std::sin(float(i) * 1.3f + side));
            drawing.DrawShape(transform, Rect::FromCenter({0, 260 - float(i) * 90}, {2 * length, 58}),
                {.color = i % 2 ? MelodrixLook::water : Look::pool,
                    .cornerRadius = Look::fullRound,
                    .outline = Look::casing,
                    .outlineColor = Look::ink});
        }
    });
    AddPulse(stage, bars, {1.35f, 1});
}

// Wide screens are lower than the camera's picture. They show its upper part, where the face is.
class PictureFromTheTop : public Component {
public:
    Ref<Camera> camera;

protected:
    // Half the camera's height, turned from world units into pixels, is taken from half the
    // picture's height. If the picture is 1080 high and the camera shows 900, 540 - 450 = 90
    // pixels would be cut off at the top, so the picture moves down by 90 and their upper edges
    // meet. Where the camera shows more than the picture, the maximum with 0 keeps it centred.
    // Working this out in each frame follows any change of either size.
    void OnFrame() override {
        UIRectangle& picture = UIRectangle::On(object());
        const float above = picture.size().y / 2 - camera->halfHeight / Rings::unitsPerPixel;
        picture.SetAnchoredPosition({0, -std::max(above, 0.0f)});
    }
};

void AddHands(const Stage& stage) {
    // The picture's place in world units, as the followers want it.
    UIRectangle& area = UIRectangle::On(stage.field->Add("PictureArea"));
    CoverPicture(stage, area, glm::vec2(Rings::unitsPerPixel));

    // Both hands get the same tag, so a ring does not tell left from right.
    for (const int handIndex : {Pose::kLeftIndex, Pose::kRightIndex}) {
        SceneObject& hand = stage.field->Add("Hand");
        hand.tag = handTag;
        auto& follower = hand.Add<InGamePoseNodeFollower>();
        follower.cvDetectionManager = stage.detection;
        follower.frameRectTransform = area;
        follower.type = InGamePoseUtils::PoseNodeType::Hand;
        follower.handIndex = handIndex;
        follower.hideOnStart = true;

        auto& dot = hand.Add<ShapeRenderer>();
        dot.size = glm::vec2(0.45f);
        dot.look = {.kind = ShapeKind::Ellipse, .outline = 0.06f, .outlineColor = Look::ink};
        dot.order = MelodrixLook::effectOrder + 1;
        auto& collider = hand.Add<CircleCollider>();
        collider.isTrigger = true;
        // Somewhat more than half the dot's size of 0.45, so a touch begins slightly before the
        // dot's middle part reaches the ring's trigger.
        collider.SetRadius(0.3f);
    }
}

// It grows evenly and is due when it fills its ring. If it is still there afterwards, it greys and fades.
Note& BuildNote(SceneObject& object) {
    SpriteRenderer& sprite = AddSprite(object, "melodrix-note", Rings::noteSize, MelodrixLook::noteOrder);
    // The same scale as the first key of the growing clip, so the note does not show at full size
    // before the animator has run.
    sprite.transform().SetLocalScale(glm::vec3(smallestNote));
    // The sprite is looked up on the object that is being animated. The animator must therefore
    // sit on the sprite's object, as it does below, and not on the note's.
    const auto colorOf = [](SceneObject& look) {
        return PropertyOf(*look.Find<SpriteRenderer>(), &SpriteRenderer::color);
    };
    // The colour leaves white at 0.1 s and ends at 0.4 s as a bluish grey with an alpha of 0.
    const AnimationClip fade {.name = InPlaceNote::fadeOutClip,
        .seconds = fadeSeconds,
        .tracks = {KeyTrack<Color>(colorOf, {{0.1f, white}, {fadeSeconds, {0.4f, 0.45f, 0.9f, 0}}})}};

    auto& note = object.Add<InPlaceNote>();
    note.noteAnimator = sprite.object().Add<Animator>([&](Animator& animator) {
        animator.states = {
            {ScaleClip(InPlaceNote::fadeInClip, {{0, smallestNote}, {growSeconds, 1, Easing::Linear}})},
            {fade}};
        // Leaving from any state lets the trigger work while the note is still growing, not just
        // once it is full.
        animator.fromAnyState = {{.to = fade.name, .conditions = {{InPlaceNote::fadeOutTrigger}}}};
    });
    return note;
}

// A circle with a fixed word and a percentage that starts at 0%. The scale is animated on the
// object itself, so both lines of text grow and shrink with the circle.
Note& BuildCrazyNote(SceneObject& object) {
    // Gives back the line, so that the caller can keep the one whose text changes. The order puts
    // it one above the notes.
    const auto addText = [&](const std::string& text, float y) -> TextRenderer& {
        auto& line = object.Add("Text").Add<TextRenderer>();
        line.transform().SetLocalPosition({0, y, 0});
        line.text = text;
        line.style.size = 0.95f;
        line.paint.color = Look::ink;
        line.order = MelodrixLook::noteOrder + 1;
        return line;
    };

    auto& note = object.Add<CrazyNote>();
    note.debugCircle = object.Add<ShapeRenderer>();
    note.debugCircle->size = glm::vec2(4);
    note.debugCircle->look = {.kind = ShapeKind::Ellipse, .outline = 0.09f, .outlineColor = Look::ink};
    addText(TableNameMethods::GetLocalizedString("melodrix_shake"), 0.5f);
    note.debugText = addText("0%", -0.7f);

    note.fadeInClipName = "fadeIn";
    // The clip and its trigger have the same name, as AddTriggeredAnimator below is given nothing
    // but the clips.
    note.fadeOutClipName = note.fadeOutTriggerName = "fadeOut";
    object.transform().SetLocalScale(glm::vec3(smallestNote));
    note.noteAnimator = AddTriggeredAnimator(object,
        {ScaleClip(note.fadeInClipName, {{0, smallestNote}, {fadeSeconds, 1, Easing::OutBack}}),
            ScaleClip(note.fadeOutClipName, {{0, 1}, {fadeSeconds, 0, Easing::InBack}})});
    return note;
}

// Outside of the rings, where it covers neither the face nor the next note. The combo lies beside the top
// ring, and the outermost ones leave no room.
glm::vec2 PlaceOfWord(glm::vec2 ring) {
    // The middle ring's position is exactly 0 across, so comparing floats for equality works. Its
    // word goes 2.2 below it.
    if (ring.x == 0)
        return ring - glm::vec2(0, 2.2f);
    // The word moves out to 8.6 on the ring's own side. Rings in the lower half keep their height,
    // and the others have it 1.3 lower: a ring at (-5, 2) would get (-8.6, 0.7), and one at (5,
    // -3) would get (8.6, -3).
    return {std::copysign(8.6f, ring.x), ring.y - (ring.y < 0 ? 0 : 1.3f)};
}

// The lane of the ring must have a slot in the switches already, which AddCatchField sees to.
TouchBar& AddRing(const Stage& stage, const Rings::Ring& ring) {
    const glm::vec3 position(ring.position, 0);
    SceneObject& object = stage.field->Add("Ring");
    object.transform().SetLocalPosition(position);
    auto& trigger = object.Add<CircleCollider>();
    trigger.isTrigger = true;
    trigger.SetRadius(Rings::triggerRadius);

    auto& bar = object.Add<TouchBar>();
    // One ToggleState is both the bar's and the lane's entry in the switches, so whoever reads the
    // lane sees what the bar sets. The at() throws if the lane has no slot.
    bar.toggleState = stage.switches->statesByLaneIndex.at(ring.lane) = object.Add<ToggleState>();
    bar.validStickTags = {handTag};
    bar.spriteRenderer = AddSprite(object, "melodrix-ring", Rings::pictureSize, MelodrixLook::ringOrder);
    // The plain picture is tinted away while the bar is on. The touched picture has the same size,
    // place and order, and would otherwise share the spot with it.
    bar.offTintColor = white;
    bar.onTintColor = transparent;
    bar.hoverGraphic =
        AddSprite(object, "melodrix-ring-touched", Rings::pictureSize, MelodrixLook::ringOrder);

    SceneObject& burst = stage.field->Add("Burst");
    auto& effects = burst.Add<TargetEffectPlayer>();
    effects.simpleExplodeEffect = AddFlash(burst, "melodrix-burst", 4.2f);
    effects.allExplodeEffect = AddSpray(burst, "melodrix-spark", 0.65f, 5);
    // PlaceOfWord answers in the field's coordinates, while the offset counts from the ring, hence
    // the subtraction. For a ring at (-5, 2) it is (-3.6, -1.3).
    AddJudgements(stage, effects,
        {.offset = PlaceOfWord(ring.position) - ring.position, .textSize = 0.9f, .sound = "pop-1"});
    AddSpawner<TargetSpawner>(stage, ring.lane, position).effectPlayer = effects;
    return bar;
}

// Its notes appear where the last ring is, so Rings::all must not be empty. Both wrists and both
// elbows are watched, with the same threshold for each.
void AddCrazyLane(const Stage& stage) {
    constexpr float largeMoveInInches = 4; // from one pose to the next
    auto& spawner = AddSpawner<CrazyNoteSpawner>(stage, Rings::crazyLane, {Rings::all.back().position, 0});
    spawner.crazyMotionDetector = spawner.object().Add<CrazyMotionDetector>();
    spawner.crazyMotionDetector->cvDetectionManager = stage.detection;
    for (const int node : {Pose::kLeftWristNodeIndex, Pose::kRightWristNodeIndex, Pose::kLeftElbowNodeIndex,
             Pose::kRightElbowNodeIndex})
        spawner.crazyMotionDetector->nodeConfigs.push_back({node, largeMoveInInches});
}

} // namespace

// The stage must come with its field, camera, core, detection, switches and note templates; the
// overlay and the video frame are set here.
CatchField AddCatchField(Stage& stage) {
    stage.camera->transform().SetLocalPosition({0, 0, -10});
    stage.camera->object().Add<CatchGameCameraSizeManager>().mainCamera = stage.camera;
    stage.core->targetSpawnerController->config = {
        .beatmapFormat = BeatmapFormat::Catch2, .catchNoteDelayThresholdForPerfect = perfectSeconds};

    CatchField field;
    field.backdrop = AddWorldSheet(*stage.field,
        {.name = "Picture", .unitsPerPixel = Rings::unitsPerPixel, .order = MelodrixLook::backdropOrder});
    stage.overlay = AddWorldSheet(*stage.field,
        {.name = "Overlay", .unitsPerPixel = Rings::unitsPerPixel, .order = MelodrixLook::overlayOrder});
    stage.videoFrame = AddVideoFrame(stage, *field.backdrop);
    stage.videoFrame->object().Add<PictureFromTheTop>().camera = stage.camera;
    AddSideBars(stage, *field.backdrop, -1);
    AddSideBars(stage, *field.backdrop, 1);
    AddHands(stage);

    stage.noteTemplates->noteTemplateForCatchInPlace = {"Note", BuildNote};
    stage.noteTemplates->noteTemplateForCrazy = {"CrazyNote", BuildCrazyNote};
    // Makes a slot for each lane below the crazy one, which has no ring and needs none. This has
    // to happen before the first AddRing.
    stage.switches->statesByLaneIndex.resize(Rings::crazyLane);
    for (const Rings::Ring& ring : Rings::all)
        field.rings.push_back(AddRing(stage, ring));
    AddCrazyLane(stage);
    AddCombo(stage, stage.core->object().Add<CatchStatsComputer>(), TopRight({Look::safeX, Look::safeY}));
    AddReminder(stage, MelodrixText("melodrix_catch_rule"));
    return field;
}

} // namespace Rhythm
