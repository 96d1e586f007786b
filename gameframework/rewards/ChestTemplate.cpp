/*
 * Builds the screen on which the player breaks open a chest inside the live camera picture. The
 * camera's picture is laid out in the world, where pose detection moves a player body and the
 * chest has a trigger, and a second camera renders it into a texture that a screen canvas shows.
 * The visible chest, its star and its button are drawn on that canvas, so the world position and
 * the canvas position must agree. BuildChest wires the parts in a fixed order, since later steps
 * read what earlier ones stored in the view.
 */
#include "gameframework/rewards/ChestTemplate.h"

#include "engine/motion/EffectKinds.h"
#include "engine/motion/EffectSequence.h"
#include "engine/physics/CircleCollider.h"
#include "engine/render/Camera.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Look.h"
#include "engine/ui/interaction/FocusScope.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/ingame/ARInputConfig.h"
#include "gameframework/kit/body/PlayerTemplate.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/rewards/RewardArt.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/CameraFrameProvider.h"

using RewardSystem::BreakOpenChest;
using RewardSystem::ClaimRewardView;

namespace {

// With a height of 2 and its middle at y = 1, the picture covers y from 0 to 2 in the world.
constexpr glm::vec3 middleOfPicture(0, 1, 0);
// The three sizes share the ratio 16:9 (32/9 to 2, 1920 to 1080, 1280 to 720), so the picture is
// not distorted on its way from the world to the screen. Change them together.
constexpr glm::vec2 pictureInWorld(32.0f / 9, 2);
constexpr glm::vec2 pictureOnCanvas(1920, 1080);
constexpr glm::ivec2 picturePixels(1280, 720);

constexpr glm::vec2 chestPosition(0.9f, 1); // a step from the middle: nobody opens it by standing there
// The same place as chestPosition, measured from the middle of the picture. Its y is 0 because the
// chest is at the height of middleOfPicture; if either height changes, this must follow. For
// trigger and drawing to match, a world unit has to be 1080 / 2 = 540 canvas units.
constexpr glm::vec2 chestOnCanvas(chestPosition.x* Look::pixelsPerUnit, 0);
constexpr float chestSize = 520;
constexpr float chestRadius = 0.38f; // of its trigger, in the world
constexpr float starSize = 860;
constexpr float dropSeconds = 0.7f;
constexpr int burstCoinCount = 20;

// ---- The camera's picture and the player -------------------------------------------------------------

void AddPictureInWorld(SceneObject& object, ARInputConfig& input) {
    SceneObject& picture = object.Add("VideoInput");
    picture.transform().SetLocalPosition(middleOfPicture);
    input.videoInputCanvas = picture.Add<Canvas>([](Canvas& canvas) { canvas.space = CanvasSpace::World; });
    UIRectangle::On(picture).SetSize(pictureInWorld);
    input.videoInputRectTransform =
        AddGroup(picture, {.place = Center({}, pictureInWorld), .name = "VideoFrame"});
    input.videoBackground =
        AddPicture(*input.videoInputRectTransform, {.fit = ImageFit::Stretch, .color = transparent});

    input.renderTexture = std::make_shared<RenderTarget>(picturePixels);
    input.mainCamera = object.Add("Camera").Add<Camera>([&](Camera& camera) {
        // Ten units in front of the picture, on its middle line.
        camera.transform().SetLocalPosition(middleOfPicture - glm::vec3(0, 0, 10));
        camera.background = Look::ink;
        camera.layers = LayerNamed("Overlay");
        camera.target = input.renderTexture;
    });
}

void AddPlayer(SceneObject& object, ARInputConfig& input) {
    SceneObject& detection = object.Add("Detection");
    CameraFrameProvider& provider = detection.Add<CameraFrameProvider>();
    input.detectionManager = detection.Add<CvDetectionManager>([&](CvDetectionManager& manager) {
        manager.cameraFrameProvider = provider;
        manager.numOfPlayers = 1;
        // Read once, when the chest is built; a later change of the setting does not reach this
        // manager.
        manager.detectPose = GameDataStore::instance().enableCvDetection;
    });
    PoseFollower& player = PlayerTemplate({.hitsWithLegs = true}).Instantiate(object);
    // The body follows this detection and is placed by the video frame, so AddPictureInWorld must
    // have set videoInputRectTransform before.
    player.cvDetectionManager = input.detectionManager;
    player.videoFrameTransform = input.videoInputRectTransform;
}

// Returns where the picture is on the screen.
UIRectangle& AddArInput(SceneObject& object, ClaimRewardView& view) {
    ARInputConfig& input = object.Add<ARInputConfig>();
    // Comes first: it creates the frame that AddPlayer needs and the render texture that is shown
    // at the end of this function.
    AddPictureInWorld(object, input);
    AddPlayer(object, input);

    Canvas& display = AddScreen(object, {.name = "VideoDisplay"});
    display.object().Add<FocusScope>();
    // AddEntrance looks this component up on the same object and fades it in.
    display.object().Add<GroupOpacity>().alpha = 0; // until the chest comes
    AddPanel(display, {.color = Look::ink, .cornerRadius = 0, .name = "Letterbox"});
    input.videoDisplayCanvas = display;
    view.videoDisplayCanvas = display;
    view.videoInputCanvas = input.videoInputCanvas;
    return AddPicture(
        display, {.picture = input.renderTexture->texture(), .place = Center({}, pictureOnCanvas)})
        .rectangle();
}

// ---- The chest ---------------------------------------------------------------------------------------

BreakOpenChest& AddTrigger(SceneObject& arInput) {
    SceneObject& object = arInput.Add("Chest");
    object.transform().SetLocalPosition({chestPosition, 0});
    // Around (0.9, 1) a radius of 0.38 covers x from 0.52 to 1.28, well inside the picture's half
    // width of about 1.78.
    CircleCollider& trigger = object.Add<CircleCollider>();
    trigger.isTrigger = true;
    trigger.SetRadius(chestRadius);
    return object.Add<BreakOpenChest>([&](BreakOpenChest& chest) { chest.players = arInput; });
}

// Draws the chest and shows its state. It does not decide when the chest opens: it reads
// isInteractable and isOpened from BreakOpenChest, and its button calls Open on it. Set chest and
// call Build before the component starts, because OnStart and OnFrame use both without a check.
class ChestLook : public Component {
public:
    Ref<BreakOpenChest> chest;

    void Build(UIRectangle& picture) {
        picture_ = picture;
        star_ = AddPanel(picture,
            {.color = Look::sun.WithAlpha(0.55f),
                .place = Center(chestOnCanvas, glm::vec2(starSize)),
                .name = "Star"});
        star_->look = {.kind = ShapeKind::Star, .points = 14, .inner = 0.62f};
        AddPill(picture,
            {.text = Localized("reward_hit_the_chest"),
                .size = Look::clockText,
                .height = Hud::height,
                .inside = Look::dialogInside,
                .place = TopCenter({0, Look::safeY})});
        figure_ = AddPicture(picture,
            {.picture = Picture("icons/chest"),
                .place = Center(chestOnCanvas, glm::vec2(chestSize)),
                .name = "Chest"});
        button_ = AddButton(picture,
            {.label = Localized("reward_open_chest"),
                .icon = "gift",
                .kind = ButtonKind::Quiet,
                .isSmall = true,
                .place = BottomRight({Look::safeX, Look::safeY}),
                .name = "Open chest",
                .onClick = [this] { chest->Open(); }});
        // Hidden at first; OnFrame shows it while the chest can be opened.
        button_->object().SetActive(false);
    }

    UIRectangle& figure() const { return figure_->rectangle(); }

protected:
    void OnStart() override {
        chest->isOpened.Subscribe(*this, [this](bool isOpened) {
            if (isOpened)
                Burst();
        });
    }

    void OnFrame() override {
        const auto time = float(Now().gameSeconds());
        const bool isWaiting = chest->isInteractable && !chest->isOpened.value();
        star_->transform().SetLocalAngle(12 * time);
        // The swing goes from -7 to 7 and back about every 0.9 seconds (2π / 7). It stops upright
        // as soon as the chest is opened or not interactable.
        figure_->transform().SetLocalAngle(isWaiting ? 7 * std::sin(7 * time) : 0);
        // The button still has last frame's state here, so this must stay before SetActive. That
        // way the button is selected once when the wait begins, and not again in each frame, which
        // would take the focus from anything else.
        if (isWaiting && !button_->object().IsActive())
            Select(button_->object());
        button_->object().SetActive(isWaiting);
    }

private:
    // Swaps the picture on the existing figure, so the open chest keeps the place and size of the
    // closed one.
    void Burst() {
        figure_->picture = Picture("icons/chest-open");
        RewardArt::PopIn(*figure_);
        RewardArt::BurstCoins(*picture_, chestOnCanvas, burstCoinCount);
        ShapeImage& flash = AddPanel(*picture_, {.color = white, .cornerRadius = 0, .name = "Flash"});
        Animate(AlphaOf(flash), 0, {.seconds = 0.3f});
        PlaySound(Sound("reward-reveal"));
    }

    Ref<UIRectangle> picture_;
    Ref<ShapeImage> star_;
    Ref<UIImage> figure_;
    Ref<Button> button_;
};

// Makes the entrance of the chest: the screen fades in, the chest falls and a sound marks its
// landing. It needs the canvas from AddArInput and the figure from ChestLook::Build.
EffectSequence& AddEntrance(ClaimRewardView& view, UIRectangle& figure) {
    EffectSequence& effects = view.object().Add<EffectSequence>();
    auto& fade = effects.Add<PropertyStep<float>>();
    fade.property = PropertyOf(*view.videoDisplayCanvas->object().Find<GroupOpacity>(), &GroupOpacity::alpha);
    fade.to = 1;
    fade.seconds = Look::screenFadeSeconds;

    auto& drop = effects.Add<PropertyStep<glm::vec2>>();
    drop.property = PropertyOf(figure, &UIRectangle::anchoredPosition, &UIRectangle::SetAnchoredPosition);
    // One picture height above the target. The chest's lower edge is then at 1080 - 260 = 820,
    // beyond the picture's upper edge at 540.
    drop.from = chestOnCanvas + glm::vec2(0, pictureOnCanvas.y);
    drop.to = chestOnCanvas;
    drop.seconds = dropSeconds;
    drop.easing = Easing::OutBounce;

    SoundStep& landing = effects.Add<SoundStep>();
    landing.clip = Sound("land-1");
    // About 0.23 seconds, near the first touch of the bounce rather than the end of the drop. It
    // scales with dropSeconds.
    landing.delay = dropSeconds / 3;
    return effects;
}

ClaimRewardView& BuildChest(SceneObject& object) {
    ClaimRewardView& view = object.Add<ClaimRewardView>();
    SceneObject& arInput = object.Add("ARInput");
    // Switched off before its parts are added, and still off when the view is returned. The view
    // gets it as arInput.
    arInput.SetActive(false);
    view.arInput = arInput;
    UIRectangle& picture = AddArInput(arInput, view);
    view.chest = AddTrigger(arInput);
    ChestLook& look = arInput.Add<ChestLook>();
    // Must be set before the look starts, since OnStart subscribes to the chest.
    look.chest = view.chest;
    look.Build(picture);
    view.chestTransitionFeedback = AddEntrance(view, look.figure());
    return view;
}

} // namespace

Template<ClaimRewardView> ChestTemplate() { return {"ClaimRewardView", BuildChest}; }
