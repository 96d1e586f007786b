/*
 * Builds the scene objects that the two game modes have in common and wires their components
 * together through the references in a Stage. AddStage has to run first: it fills in core, music,
 * detection, camera, field, hud and controls, and its later steps read what the earlier ones have
 * set. The mode's own builder then calls the other functions, which hang video, effects, counters
 * and hints on that skeleton. AddVideoFrame returns its frame without storing it, while
 * CoverPicture reads stage.videoFrame, so the caller has to store it in between.
 */
#include "games/rhythm/scenes/Stage.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/BeatListener.h"
#include "engine/motion/Easing.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/TextSource.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/Selectable.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/ui/KeyboardController.h"
#include "gameframework/ingame/ShowCameraFrame.h"
#include "gameframework/kit/hud/Hud.h"
#include "games/rhythm/art/Clips.h"
#include "games/rhythm/art/MelodrixLook.h"
#include "games/rhythm/art/Sheets.h"
#include "games/rhythm/audio/GameTimeController.h"
#include "games/rhythm/audio/KeySoundController.h"
#include "games/rhythm/audio/MusicController.h"
#include "games/rhythm/beat/AudioBeatBasedScaleChanger.h"
#include "games/rhythm/beat/AudioBeatDetector.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/notes/NoteEvent.h"
#include "games/rhythm/notes/TargetEffectPlayer.h"
#include "games/rhythm/notes/ToggleStateManager.h"
#include "games/rhythm/play/CatchGameCameraSizeManager.h"
#include "games/rhythm/play/GameControlsManager.h"
#include "games/rhythm/play/GameCoreController.h"
#include "games/rhythm/play/GameUIController.h"
#include "games/rhythm/scenes/Content.h"
#include "games/rhythm/spawning/NoteTemplateManager.h"
#include "games/rhythm/spawning/TargetSpawnerController.h"
#include "games/rhythm/stats/GameStatsComputer.h"
#include "games/rhythm/stats/GameStatsController.h"
#include "games/rhythm/text/TableNameMethods.h"
#include "games/rhythm/ui/AnimationUtils.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/CameraFrameProvider.h"
#include "pose/frames/FrameInformation.h"

#include <string>
#include <utility>

namespace Rhythm {

namespace {

constexpr float effectVolume = 0.5f; // the sounds of a hit come late, so they are soft
constexpr float judgementSeconds = 0.6f;
constexpr int controlsOrder = 50;

// A frame that is cut short after a hiccup must not leave the notes behind the music.
constexpr double clockTolerance = 0.02;

// Needs stage.core. Music and clock refer to each other, and the core gets both, so later builders
// such as AddSpawner can take the clock from the core.
void AddMusic(SceneObject& scene, Stage& stage) {
    SceneObject& object = scene.Add("Music");
    auto& music = object.Add<MusicController>();
    auto& clock = object.Add<GameTimeController>();
    music.audioSource = object.Add<AudioSource>();
    music.timeController = clock;
    clock.musicController = music;
    clock.timeResetThreshold = clockTolerance;
    stage.core->musicController = music;
    stage.core->gameTimeController = clock;

    // AddPulse reads this detector from the core, so it has to be set before anything is made to
    // pulse.
    stage.core->audioBeatDetector = object.Add<AudioBeatDetector>();
    stage.core->audioBeatDetector->audioEventListener = object.Add<BeatListener>();

    // The click has an audio source of its own, apart from the music's, so that playing it does
    // not touch the song.
    stage.keySound = object.Add<KeySoundController>();
    stage.keySound->audioSource = object.Add<AudioSource>();
    stage.keySound->keySound = Sound("click");
    // A third source, so that the lower volume holds for the effects and leaves music and key
    // clicks as loud as they were.
    stage.effectSounds = object.Add<AudioSource>();
    stage.effectSounds->SetVolume(effectVolume);
}

void AddDetection(SceneObject& scene, Stage& stage) {
    SceneObject& object = scene.Add("Detection");
    auto& provider = object.Add<CameraFrameProvider>();
    stage.detection = object.Add<CvDetectionManager>();
    // StrokeKeys finds the camera through this same reference, so it has to be set before the
    // first frame.
    stage.detection->cameraFrameProvider = provider;
    // The core gets the object that carries both provider and manager, not one of the two
    // components.
    stage.core->detectionRoot = object;
}

// A tap anywhere shows the buttons. The rings of Catch can be pressed, too, so there the board lies behind
// them in the world.
Button& AddActivationBoard(const Stage& stage, Canvas& screen) {
    // Reads the mode from the core, so gameModeInfo has to be set before the controls are built.
    const bool isBehindRings = stage.core->gameModeInfo->type == GameModeType::Catch;
    // In Catch the board is an object of its own in the field. Otherwise the button goes straight
    // onto the canvas object, which already carries the GameControlsManager.
    SceneObject& object = isBehindRings ? stage.field->Add("ActivationBoard") : screen.object();
    if (isBehindRings) {
        auto& area = object.Add<BoxCollider>();
        area.isTrigger = true;
        // One number serves for both sides, so the area is a square, three visible widths wide and
        // just as high.
        area.SetSize(glm::vec2(3 * CatchGameCameraSizeManager::visibleWidth)); // also on an upright screen
    } else {
        AddInputBlocker(screen);
    }
    Button& board = object.Add<Button>();
    // The board is only there to be pressed and has no look that should change with its state.
    board.transition = Transition::None;
    return board;
}

// Comes last in AddStage, because it reads the field, the mode in the core and the source for the
// effects. The canvas hangs on the field and so goes together with it.
void AddControls(Stage& stage) {
    Canvas& screen = AddScreen(*stage.field, {.name = "Controls", .order = controlsOrder});
    auto& controls = screen.object().Add<GameControlsManager>();
    controls.activationBoard = AddActivationBoard(stage, screen);

    controls.autoHidingLayer = AddHiddenGroup(screen, "Buttons");
    // Leaves room for one pill as high as a button, which is the height AddHint uses, at the top
    // margin. The row starts half a gap below that.
    constexpr float belowHints = Look::safeY + Look::buttonHeight + Look::buttonGap / 2;
    LineLayout& row =
        AddRow(*controls.autoHidingLayer, {.spacing = Look::buttonGap, .place = TopCenter({0, belowHints})});
    controls.retryButton = AddButton(row,
        {.label = Localized("button_play_again"),
            .icon = "replay",
            .kind = ButtonKind::Plain,
            .name = "Retry"});
    controls.exitButton = AddButton(row,
        {.label = Localized("button_stop_game"), .icon = "stop", .kind = ButtonKind::Plain, .name = "Exit"});
    // Retry has number 0 and Exit number 1, so with an initial order of 1 the keyboard starts at
    // Exit.
    row.object().Add<KeyboardController>([&](KeyboardController& keys) {
        keys.buttons = {{controls.retryButton, 0}, {controls.exitButton, 1}};
        keys.initialSortOrder = 1;
    });
    // Shares the source of the effects, so the sound of a retry is played at effectVolume, too.
    controls.audioSource = stage.effectSounds;
    controls.retryClickClip = Sound("ready");
    stage.core->gameControlsManager = controls;
}

// Makes two nested objects. The effect is given the anchor to move, while the animator works on
// the word below it. So the word keeps its offset from wherever the anchor is put, and the pop
// does not disturb the position. The key is both the name of the anchor and the key of the
// localized text.
EffectDefinition AddJudgement(
    const Stage& stage, const std::string& key, const Color& color, const JudgementLook& look) {
    // The animator is built with this name and the effect fires it, so both take it from one
    // constant. With different names the word would not pop up.
    static constexpr const char* trigger = "show";
    SceneObject& anchor = stage.field->Add(key);
    SceneObject& word = anchor.Add("Word");
    word.transform().SetLocalPosition({look.offset, 0});
    word.Add<TextRenderer>([&](TextRenderer& text) {
        text.text = TableNameMethods::GetLocalizedString(key);
        text.style.size = look.textSize;
        // The outline grows with the text: a size of 0.5 gets an outline of 0.07.
        text.paint = {.color = color, .outline = look.textSize * 0.14f, .outlineColor = Look::ink};
        // One above the order that AddBurst gives its particles, so the word stays readable in
        // front of them.
        text.order = MelodrixLook::effectOrder + 1;
    });
    return {.animator = AddPopAnimator(word, trigger, judgementSeconds),
        .animatorTriggerName = trigger,
        .clip = Sound(look.sound),
        .audioSource = stage.effectSounds,
        .transformForModification = anchor};
}

// Copies size and position in every frame instead of once, because the picture can change after
// the cover was made. The two do not have to share a parent. The picture has to be set before the
// first frame.
class PictureCover : public Component {
public:
    Ref<UIRectangle> picture;
    // Width and height are scaled separately: a share of {1, 0.5} on a picture of 1600 by 900
    // gives 1600 by 450. The default covers all of it.
    glm::vec2 share {1};

protected:
    void OnFrame() override {
        UIRectangle::On(object()).SetSize(picture->size() * share);
        // Uses the position in the world, not the local one, since the element and the picture can
        // have different parents.
        transform().SetPosition(picture->transform().position());
    }
};

// The common base of AddFlash and AddSpray, which add speed, rotation and the values at the end.
// The icon names both the child object and its picture under "icons/".
ParticleSystem& AddBurst(SceneObject& parent, const std::string& icon, float size, int count) {
    auto& particles = parent.Add(icon).Add<ParticleSystem>();
    particles.picture = Picture("icons/" + icon);
    particles.size = {size, size};
    particles.burst = count;
    // Both ends of the range are equal, so all pictures of a burst vanish at the same time.
    particles.lifetime = {Look::burstSeconds, Look::burstSeconds};
    // The system is built along with the scene, long before there is a hit to show.
    particles.playsAtStart = false;
    particles.order = MelodrixLook::effectOrder;
    return particles;
}

} // namespace

Stage AddStage(SceneObject& scene, GameModeType mode) {
    AddSingletons(scene);
    Stage stage;
    SceneObject& coreObject = scene.Add("Core");
    stage.core = coreObject.Add<GameCoreController>();
    // Set before AddControls, which chooses the place of the activation board by the mode.
    stage.core->gameModeInfo = Content::Current().Mode(mode);
    stage.core->gameStatsController = coreObject.Add<GameStatsController>();
    AddMusic(scene, stage); // before the notes, which read the clock of this frame
    AddDetection(scene, stage);

    stage.camera = scene.Add("Camera").Add<Camera>();
    stage.camera->background = Look::ink;
    stage.camera->object().Add<AudioListener>();

    // The field is also the core's game root. Hud, controls, spawners and judgements hang below it
    // and go with it, while music, detection and camera are added to the scene and stay.
    stage.field = stage.core->gameRoot = scene.Add("Field");
    stage.noteTemplates = stage.field->Add<NoteTemplateManager>();
    stage.switches = stage.field->Add<ToggleStateManager>();
    stage.core->targetSpawnerController = stage.field->Add<TargetSpawnerController>();

    stage.hud = AddScreen(*stage.field, {.name = "Hud", .order = MelodrixLook::hudOrder});
    stage.hud->space = CanvasSpace::Camera;
    stage.core->gameUIController = stage.field->Add<GameUIController>();
    // AddCombo and AddReminder put their elements into this group, so they can only run after
    // AddStage and are hidden as long as the group is.
    stage.core->gameUIController->gameUIRoot = AddHiddenGroup(*stage.hud, "GameUI").object();
    AddControls(stage);
    // videoFrame and overlay are still unset here; the mode's builder has to fill them.
    return stage;
}

UIRectangle& AddVideoFrame(const Stage& stage, SceneObject& sheet) {
    UIRectangle& frame =
        AddGroup(sheet, {.place = Center({}, MelodrixLook::sheetSize), .name = "VideoFrame"});
    // The image starts out transparent, with an ink panel over it, so that no empty picture shows
    // before the camera delivers.
    UIImage& image = AddPicture(frame, {.fit = ImageFit::Stretch, .color = transparent, .name = "Image"});
    ShapeImage& blank = AddPanel(frame, {.color = Look::ink, .cornerRadius = 0, .name = "NoPictureYet"});
    image.takesInput = blank.takesInput = false; // the rings over it can be pressed
    // The lambda captures the elements but not the stage, which may be a local of the caller.
    // Image and panel are children of the frame, so the references hold as long as the frame does.
    stage.detection->captureCameraFrame.Subscribe(
        frame, [&frame, &image, &blank](const FrameInformation& picture) {
            // Runs for each picture, but only the first makes a difference; nothing here switches
            // the panel on again.
            blank.object().SetActive(false);
            ShowCameraFrame(picture, image, frame);
        });
    return frame;
}

void CoverPicture(const Stage& stage, UIRectangle& element, glm::vec2 share) {
    auto& cover = element.object().Add<PictureCover>();
    cover.picture = stage.videoFrame;
    cover.share = share;
}

void AddCombo(const Stage& stage, GameStatsComputer& computer, const Place& place) {
    // Starts without text. The minimum width keeps the pill from growing with each digit while the
    // number is short.
    const Pill pill = AddPill(*stage.core->gameUIController->gameUIRoot,
        {.text = "",
            .size = Look::scoreText,
            .color = Look::sun,
            .height = Hud::height,
            .inside = Hud::inside,
            .minWidth = 200,
            .place = place,
            .name = "Combo"});
    pill.surface->look.outline = Look::casing;
    computer.comboText = pill.label;
    // Rests in "still" until the trigger comes. Then the scale jumps to 1.25 and eases back to 1
    // within scorePunchSeconds. The animator sits on the label, so the number punches while the
    // pill around it keeps its size.
    computer.comboTextAnimator = AddTriggeredAnimator(pill.label->object(),
        {{.name = "still"},
            ScaleClip(GameStatsComputer::addComboTrigger,
                {{0, 1.25f}, {Look::scorePunchSeconds, 1, Easing::OutCubic}})});
    stage.core->gameStatsController->gameStatsComputer = computer;
}

// Both words share offset, size and sound; only text and color tell them apart.
void AddJudgements(const Stage& stage, TargetEffectPlayer& player, const JudgementLook& look) {
    player.perfectEffect = AddJudgement(stage, "melodrix_perfect", Look::lime, look);
    player.goodEffect = AddJudgement(stage, "melodrix_good", white, look);
}

ParticleSystem& AddFlash(SceneObject& parent, const std::string& icon, float size, float degrees) {
    ParticleSystem& flash = AddBurst(parent, icon, size, 1);
    // Without speed the single picture stays where it was played and just grows to 1.5 times its
    // size.
    flash.speed = {0, 0};
    flash.rotation = {degrees, degrees};
    flash.endSize = 1.5f;
    return flash;
}

ParticleSystem& AddSpray(SceneObject& parent, const std::string& icon, float size, int count) {
    ParticleSystem& spray = AddBurst(parent, icon, size, count);
    // The speed follows the size, so small and large sprays keep their proportions: a size of 0.5
    // flies at 6 to 9, a size of 1 at 12 to 18.
    spray.speed = {12 * size, 18 * size};
    spray.drag = 3;
    spray.rotation = {-40, 40};
    spray.endSize = 0.6f;
    spray.endOpacity = 0.6f;
    return spray;
}

SpriteRenderer& AddSprite(SceneObject& parent, const std::string& icon, float size, int order) {
    auto& sprite = parent.Add(icon).Add<SpriteRenderer>();
    sprite.picture = Picture("icons/" + icon);
    sprite.size = glm::vec2(size);
    sprite.order = order;
    return sprite;
}

void AddPulse(const Stage& stage, SceneObject& object, glm::vec2 beatScale) {
    object.Add<AudioBeatBasedScaleChanger>([&](AudioBeatBasedScaleChanger& changer) {
        changer.audioBeatDetector = stage.core->audioBeatDetector;
        // The third number stays 1, so the beat changes width and height but not the depth.
        changer.beatScale = {beatScale, 1};
        changer.timeToBeat = 0.05f;
        changer.restSmoothTime = 6;
    });
}

// Returns the group for fading and the label so that the caller can change the text later. Nothing
// shows until the group is faded in.
Hint AddHint(ElementParent parent, const TextSource& text, const Place& place) {
    GroupOpacity& group = AddHiddenGroup(parent, "Hint");
    const Pill pill = AddPill(group,
        {.text = text,
            .size = Look::tileText,
            .height = Look::buttonHeight,
            .inside = Look::buttonInside,
            .place = place});
    return {group, pill.label};
}

void AddReminder(const Stage& stage, const TextSource& rule) {
    constexpr int missesInARow = 4;
    const Hint hint =
        AddHint(*stage.core->gameUIController->gameUIRoot, rule, BottomCenter({0, Look::safeY}));
    // The count lives in the lambda, which is why it is mutable, and each reminder has its own.
    stage.core->gameStatsController->NoteEventReceived.Subscribe(
        *hint.group, [group = hint.group, misses = 0](const NoteEvent& event) mutable {
            // Misses are counted only when the event is no hit. The test is for equality, so the
            // fourth miss fades the hint in and a fifth does not start the fade again.
            if (!event.hit && ++misses == missesInARow)
                Forget(AnimationUtils::FadeIn(*group, AnimationUtils::defaultFastAnimationDuration));
            // Any hit sets the count back to 0, but the hint fades out only if it had been shown:
            // a hit after five misses sees 5 and hides it, a hit after three sees 3 and leaves it
            // alone.
            if (event.hit && std::exchange(misses, 0) >= missesInARow)
                Forget(AnimationUtils::FadeOut(group, AnimationUtils::defaultFastAnimationDuration));
        });
}

} // namespace Rhythm
