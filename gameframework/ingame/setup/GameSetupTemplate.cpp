/*
 * Builds the standard view as one tree of elements. StandardTemplate lays down the shade first,
 * then the stage with a box for each player, then the texts and the close button, and stores in
 * their fields the elements that GameSetupView and SetupShade work with. The boxes sit inside a
 * container that takes the shape of the camera's picture, while the texts keep to 16:9, so a hint
 * doesn't move when the picture's shape changes. AddBox and AddCountdownDisc return components
 * that already know their images.
 */
#include "engine/audio/AudioClip.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/ClipChildren.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/AutoUpdateCanvasScalerByScreenOrientation.h"
#include "gameframework/ingame/setup/CountdownDisc.h"
#include "gameframework/ingame/setup/GameSetupBox.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "gameframework/ingame/setup/SetupHint.h"
#include "gameframework/ingame/setup/SetupShade.h"

// How the set-up looks. Its canvas is 1280 x 720 units, so lengths of the common look are made smaller.

namespace {

// The common look is measured for a height of 1080, so its lengths are taken times 2/3: a text
// size of 104 becomes about 69.
constexpr float unit = 720.0f / 1080;
constexpr float hintTextSize = 104 * unit; // to be read from three metres
constexpr float boxRadius = Look::dialogRadius * unit;
constexpr float frameWidth = Look::boxLineWidth * unit + Look::casing;

struct PlayerLook {
    const char* number;
    Color color;
    Color numberColor;
};
constexpr PlayerLook playerLooks[] {{"1", Look::sun, Look::ink}, {"2", Look::magenta, white}};

// Farther away, hands and feet no longer get to where the games put their targets. In metres.
constexpr float farthestHalfBody = 3.2f, farthestFullBody = 4;
constexpr float surelySeen = 0.4f;

// The part of the camera's picture that a box takes, from 0 to 1. One for the full body ends below the
// picture, so that feet are in it as soon as they are seen.
Place PlaceOfBox(int index, int boxCount, SetupInstructionType body) {
    const bool isFullBody = body == SetupInstructionType::FullBody;
    // Two boxes have to share the width without touching: for half bodies they take 0.07 to 0.49
    // and 0.51 to 0.93, for full bodies 0.095 to 0.465 and 0.535 to 0.905. A single full-body box
    // takes 0.28 to 0.72.
    const float width = boxCount == 1 ? (isFullBody ? 0.44f : 0.76f) : (isFullBody ? 0.37f : 0.42f);
    const float middle = boxCount == 1 ? 0.5f : (index == 0 ? 0.28f : 0.72f);
    return {.anchorMin = {middle - width / 2, isFullBody ? -0.06f : 0.022f},
        .anchorMax = {middle + width / 2, 0.845f}};
}

GameSetupBox& AddBox(ElementParent parent, int index, int boxCount, SetupInstructionType body) {
    // The remainder keeps the index within the two looks.
    const PlayerLook& look = playerLooks[index % 2];
    SceneObject& object =
        AddGroup(parent, {.place = PlaceOfBox(index, boxCount, body), .name = "Box"}).object();
    ShapeImage& success =
        AddPanel(object, {.color = Look::lime.WithAlpha(0.3f), .cornerRadius = boxRadius, .name = "Success"});
    // Empty until ShowPassAnimation fills it from the bottom up.
    success.fillFrom = FillFrom::Below;
    success.fillAmount = 0;
    AddFrame(object, {.color = look.color, .width = Look::boxLineWidth * unit, .cornerRadius = boxRadius});
    // A lone player needs no number.
    if (boxCount > 1)
        AddPill(object,
            {.text = look.number,
                .size = 74 * unit,
                .color = look.numberColor,
                .background = look.color,
                .height = Look::roundButtonSize * unit,
                .place = TopLeft(glm::vec2(18), {Look::roundButtonSize * unit, 0})});
    return object.Add<GameSetupBox>([&](GameSetupBox& box) {
        using PoseOption = GameSetupBox::PoseOption;
        box.successIndicator = success;
        box.useFullBody = body == SetupInstructionType::FullBody;
        // Both flags matter just for the full body, where ScaledSetupRect then keeps the upper and
        // lower edges of the box as limits. For half bodies it uses the four edges anyway.
        box.needHeadDetection = box.needClearGround = true;
        box.farthest = box.useFullBody ? farthestFullBody : farthestHalfBody;
        box.leastAnkleConfidence = surelySeen;
        // Read when useFullBody is false; a full body is checked by the fixed list in the view
        // model, which has the shoes too.
        box.requiredPoses = {PoseOption::Head, PoseOption::LeftHand, PoseOption::RightHand};
    });
}

CountdownDisc& AddCountdownDisc(ElementParent parent) {
    constexpr float discSize = 572 * unit;
    constexpr float ringWidth = 34 * unit;
    // Sizes are diameters, so stroke and gap count twice: 381.3 for the disc, 45.3 for the stroke
    // and 22.7 for a gap of 11.3 on each side give a ring of about 449.
    constexpr float ringSize = discSize + 2 * ringWidth + 34 * unit;
    constexpr float edgeSize = ringSize + 14 * unit;
    SceneObject& object =
        AddPanel(parent, {.color = Look::ink, .place = Center({}, glm::vec2(edgeSize)), .name = "Countdown"})
            .object();
    ShapeImage& ring =
        AddPanel(object, {.color = white, .place = Center({}, glm::vec2(ringSize)), .name = "Ring"});
    ring.look = {.kind = ShapeKind::Arc, .thickness = ringWidth};
    ShapeImage& disc =
        AddPanel(object, {.color = Look::sun, .place = Center({}, glm::vec2(discSize)), .name = "Disc"});
    // Hidden until CountdownDisc::Start makes it active.
    object.SetActive(false);
    return object.Add<CountdownDisc>([&](CountdownDisc& countdown) {
        countdown.disc = disc;
        countdown.ring = ring;
    });
}

// Covers what a wide picture of the camera covers on screens of any shape.
UIRectangle& AddContainer(ElementParent parent, const char* name) {
    UIRectangle& container = AddGroup(parent, {.name = name});
    container.object().Add<AspectRatioFitter>().aspectRatio = 16.0f / 9;
    return container;
}

} // namespace

Template<GameSetupView> GameSetupView::StandardTemplate(int playerCount, SetupInstructionType body) {
    const CanvasOptions canvas {.name = "GameSetup", .referenceResolution = {1280, 720}};
    // The arguments are captured by value, as the builder may run after this function has
    // returned.
    return ViewTemplate<GameSetupView>(canvas, [=](GameSetupView& view) {
        view.destroyWhenClosed = false; // the scene may begin another game
        view.object().Add<AutoUpdateCanvasScalerByScreenOrientation>([](auto& scaler) {
            scaler.portraitReferenceResolution = {720, 1280};
            scaler.landscapeReferenceResolution = {1280, 720};
        });

        SetupShade& shade = AddGroup(view, {.name = "Shade"}).object().Add<SetupShade>();
        shade.color = Look::ink.WithAlpha(Look::setupDim);
        shade.cornerRadius = boxRadius;
        view.blackBackground = shade.object();

        // The outer container stays at 16:9; FitContainerTo changes the ratio of the inner one
        // alone, which is the one stored.
        view.containerRect =
            AddContainer(AddContainer(view, "Stage"), "AspectFitContainer"); // takes the camera's shape
        UIRectangle& boxes = AddGroup(*view.containerRect, {.name = "Boxes"});
        boxes.object().Add<ClipChildren>(); // on a high screen, the picture ends above its foot
        view.boxContainer = boxes.object();
        for (int i = 0; i < playerCount; ++i) {
            GameSetupBox& box = AddBox(boxes, i, playerCount, body);
            view.boxes.push_back(box);
            // The shade works from the very boxes that the players are measured against.
            shade.boxes.push_back(UIRectangle::On(box.object()));
        }

        UIRectangle& texts = AddContainer(view, "Texts");
        // The place is cut by one frame width at its lower edge: the height shrinks by frameWidth
        // and the middle moves up by half of it, so the upper edge stays at the top.
        view.tipsLabel = AddLabel(texts,
            {.text = Localized("setup_tip_come_in"),
                .size = hintTextSize,
                .place = {.anchorMin = {0.11f, 0.85f}, // above the boxes and their frames
                    .anchorMax = {0.89f, 1},
                    .position = {0, frameWidth / 2},
                    .size = {0, -frameWidth}},
                .name = "Tips"});
        view.tipsLabel->shrinksToFit = true;
        view.tipsLabel->object().Add<SetupHint>();
        view.countdownDisc = AddCountdownDisc(texts);
        view.textLabel = AddLabel(texts, {.text = "", .place = Stretched(80), .name = "Text"});
        Button& close = AddRoundButton(view,
            {.icon = "close",
                .size = Look::roundButtonSize * unit,
                .place = TopLeft(glm::vec2(Look::safeX, Look::safeY) * unit),
                .onClick = [&view] { Forget(view.OnTapCloseButton()); }});
        view.closeButton = close.object();
        KeyboardController& keys = view.object().Add<KeyboardController>();
        keys.buttons = {{close, 0}};
        keys.initialSortOrder = -1; // nothing has the focus, or a second Return would leave the game
        view.countdownAudio = Sound("countdown");
    });
}
