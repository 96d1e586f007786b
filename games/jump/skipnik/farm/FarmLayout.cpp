/*
 * Builds the farm in code and hands the finished parts to Farm's public references. A tilted plane
 * gets its landscape, the animals with their padlocks, and a FarmWorld that lets it be dragged; a
 * canvas then gets the title, prompts, totals and buttons. The buttons call back into Farm, and a
 * key component on the same object moves the selection between them. Farm itself is added first,
 * because the later steps write into it and their callbacks refer to it.
 */
#include "games/jump/skipnik/farm/FarmLayout.h"

#include "engine/audio/AudioClip.h"
#include "engine/input/Keys.h"
#include "engine/motion/Easing.h"
#include "engine/motion/EffectKinds.h"
#include "engine/motion/EffectSequence.h"
#include "engine/motion/Property.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/ui/widgets/Button.h"
#include "games/jump/AddMotion.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"
#include "games/jump/skipnik/animals/JumpRopeCharacter.h"
#include "games/jump/skipnik/art/Meadow.h"
#include "games/jump/skipnik/farm/Farm.h"
#include "games/jump/skipnik/farm/FarmWorld.h"
#include "games/jump/skipnik/farm/SelectionRing.h"
#include "games/jump/skipnik/stats/StatLine.h"

#include <cmath>

namespace JumpRope {

namespace {

constexpr float farmTilt = 22;
constexpr glm::vec3 farmMiddle(0, 0.85f, 0);
constexpr float farmAnimalScale = 0.2f;
constexpr Color sand = Color::Hex(0xF2D9A0);

struct Stand {
    // Goes through Meadow::PointSeenAt to become a position on the plane, so it is not a local
    // position itself.
    glm::vec2 seen;
    float yaw;
};

// In the order of the animals. The later ones are farther out, so that one wants to drag.
constexpr Stand stands[] {{{-0.35f, -0.1f}, 170}, {{-1.05f, 0.14f}, 150}, {{0.36f, -0.24f}, 190},
    {{1.05f, -0.02f}, 205}, {{0.05f, 0.27f}, 165}, {{0.72f, 0.36f}, 200}, {{1.65f, 0.3f}, 210},
    {{1.65f, -0.34f}, 200}, {{-1.15f, -0.5f}, 150}, {{-1.95f, -0.08f}, 155}, {{2.4f, 0.04f}, 205},
    {{-2.5f, 0.34f}, 150}};

// Is seen for as long as its animal is locked.
class Padlock : public Component {
public:
    Ref<JumpRopeCharacter> animal;
    Ref<SpriteRenderer> sprite;

protected:
    // Asked anew in each late frame, so an unlocked or hidden animal loses its padlock without any
    // event. Only the renderer is switched; the object that carries this component is left active,
    // so the padlock can come back.
    void OnLateFrame() override { sprite->SetEnabled(animal->object().IsActive() && animal->isLocked()); }
};

void AddPath(const Meadow& meadow) {
    constexpr int stepCount = 60;
    for (int i = 0; i < stepCount; ++i) {
        // The ovals are 0.045 apart but 0.24 in size, so they merge into one winding band. It runs
        // from y = 0.56 down to 0.56 - 0.045 * 59 = -2.095. At the first step the sine gives about
        // -0.19, which the added 0.19 cancels, so the path begins at x = -0.85, where the barn
        // stands.
        const float down = 0.045f * float(i);
        meadow.AddOval({-0.85f + 0.25f * down + 0.2f * std::sin(2.2f * down - 1.2f) + 0.19f, 0.56f - down},
            glm::vec2(0.24f), patchOrder, sand);
    }
}

void AddLandscape(const Meadow& meadow) {
    meadow.AddOval({0, -0.05f}, {3.1f, 1.35f}, grassOrder, Color::Hex(0x92E267));
    AddPath(meadow);
    meadow.AddTufts({{-3.6f, -2}, {3.6f, 1.8f}}, 360);
    // The pond: the sand is 0.1 wider and 0.07 higher than the blue oval, which leaves a rim of
    // shore around the water.
    meadow.AddOval({1.25f, -0.24f}, {1.07f, 0.41f}, tuftOrder, sand);
    meadow.AddOval({1.25f, -0.23f}, {0.97f, 0.34f}, tuftOrder, Color::Hex(0x4FC3FF), 0.008f);

    meadow.AddFence(0.76f, 4);
    meadow.AddFigure("barn", {-0.85f, 0.54f}, 0.61f);
    meadow.AddFigure("sunflower", {-0.72f, -0.72f}, 0.24f);
    meadow.AddFigure("sunflower", {2.2f, -0.7f}, 0.24f);
    meadow.AddFigure("tulip", {0.7f, -0.55f}, 0.15f);
    meadow.AddFigure("tulip", {-2.1f, -0.6f}, 0.15f);
    meadow.AddProp("hay", {-0.42f, 0.5f}, 0.35f);
    for (const glm::vec2 foot : {glm::vec2(-1.65f, 0.44f), {1.2f, 0.64f}, {2.1f, 0.66f}, {-3.0f, 0.1f},
             {3.05f, -0.3f}, {0.2f, 1.15f}, {-2.2f, 1.1f}})
        meadow.AddProp("tree", foot, 0.33f);
    for (const glm::vec2 foot :
        {glm::vec2(-2.4f, -0.45f), {0.4f, 0.62f}, {2.3f, -0.38f}, {0.9f, -1.1f}, {-1.5f, -1.15f}})
        meadow.AddProp("bush", foot, 0.38f);
}

FarmWorld& AddWorld(SceneObject& farm, Camera& camera, const JumpRopeGameConfig& config) {
    SceneObject& plane = farm.Add("Meadow");
    plane.transform().SetLocalPosition(farmMiddle);
    // Meadow is given the same tilt that turns the plane. Both take it from farmTilt, since its
    // positions would no longer fit the plane if the two differed.
    plane.transform().SetLocalRotation(Meadow::Tilt(farmTilt));
    const Meadow meadow(plane, farmTilt);
    AddLandscape(meadow);

    // The index pairs a character with its stand, so the config may list at most twelve
    // characters; a further one needs a new entry in stands first.
    for (std::size_t i = 0; i < config.characters.size(); ++i) {
        JumpRopeCharacter& animal = config.characters[i].template_.Instantiate(plane);
        animal.transform().SetLocalPosition(meadow.PointSeenAt(stands[i].seen));
        animal.transform().SetLocalScale(glm::vec3(farmAnimalScale));
        animal.SetYaw(stands[i].yaw);
        // A little to the right of the animal's feet and slightly lower, in the same seen
        // coordinates as the stand. The padlock is a child of the meadow and not of the animal, so
        // it keeps its own scale and does not turn with the yaw.
        SpriteRenderer& sprite = meadow.AddFigure("locked", stands[i].seen + glm::vec2(0.13f, -0.02f), 0.12f);
        Padlock& padlock = sprite.object().Add<Padlock>();
        padlock.animal = animal;
        padlock.sprite = sprite;
    }

    FarmWorld& world = plane.Add<FarmWorld>();
    world.farmCamera = camera;
    // Replaces the default of 20, which would let this small meadow rest far out of the picture.
    world.farmRadius = 1.6f;
    // The same point at which the plane was placed above, so with the farm's parents at the origin
    // an offset of 0 leaves the meadow where it was built.
    world.anchorPoint = farmMiddle;
    return world;
}

// Returns the object of the pill's surface rather than its label, so that hiding it takes the
// background along with the text.
Ref<SceneObject> AddHint(Canvas& screen, const char* textKey, const Place& place) {
    return AddPill(
        screen, {.text = Localized(textKey), .size = 38, .height = 76, .inside = 40, .place = place})
        .surface->object();
}

void AddInvalidPrompt(Farm& farm, Canvas& screen) {
    farm.invalidPrompt = AddHint(screen, "skipnik_skip_more", BottomCenter({0, 36}));
    // The sequence sits on the farm's object and not on the prompt, so it does not depend on
    // whether the prompt is active. It joins the error sound with a bounce of the prompt's scale
    // from 1.3 back to 1.
    farm.invalidPromptFeedbacks = farm.object().Add<EffectSequence>();
    farm.invalidPromptFeedbacks->Add<SoundStep>().clip = Sound("error");
    AddMotion(*farm.invalidPromptFeedbacks, LocalScaleOf(*farm.invalidPrompt), glm::vec3(1.3f), glm::vec3(1),
        0.4f, Easing::OutBounce);
}

void AddTotals(Farm& farm, Canvas& screen) {
    constexpr Margins inside {.left = 40, .top = 18, .right = 40, .bottom = 18};
    LineLayout& progress = AddRow(screen,
        {.background = Look::panel, .padding = inside, .place = BottomCenter({0, 190}), .name = "Progress"});
    // Farm gets the panel apart from the bar and the label, so it can hide the whole row or change
    // just its contents.
    farm.progressBarPanel = progress.object();
    farm.progressBarForeground = AddProgressBar(progress, {.color = Look::lime});
    farm.progressBarLabel = AddLabel(progress, {.text = "", .size = Look::smallText, .name = "Share"});

    LineLayout& totals = AddRow(screen, {.place = BottomCenter({0, Look::safeY}), .name = "Totals"});
    // Wraps a figure and its number in a panel of their own within the row, and returns the label
    // into which the number is written.
    const auto addTotal = [&](const char* figure) -> Label& {
        return AddStat(
            AddRow(totals, {.background = Look::panel, .padding = inside}), figure, Look::headingText);
    };
    farm.statsPanel = totals.object();
    farm.totalJumpLabel = addTotal("jump-rope");
    farm.totalTimeLabel = addTotal("stopwatch");
    farm.unlockedLabel = addTotal("toy-cat");
}

void AddFarmScreen(Farm& farm) {
    Canvas& screen = AddScreen(farm.object(), {.name = "FarmScreen"});
    farm.titleLabel = AddPill(screen,
        {.text = " ",
            .size = 58,
            .height = Look::buttonHeight,
            .inside = 72,
            .place = TopCenter({0, 40}),
            .name = "Title"})
                          .label;
    AddInvalidPrompt(farm, screen);
    AddTotals(farm, screen);
    // The callback holds the farm by reference, so the farm must outlive the button. The canvas is
    // built on the farm's own object, which ties the two together.
    farm.backButton = AddRoundButton(screen,
        {.icon = "back", .place = TopLeft({Look::safeX, Look::safeY}), .name = "Back", .onClick = [&farm] {
             farm.BackButtonClicked();
         }});
    farm.actionButton = AddButton(screen,
        {.label = Localized("skipnik_start"),
            .icon = "play",
            .place = BottomRight({Look::safeX, Look::safeY}),
            .name = "Start",
            .onClick = [&farm] { farm.StartButtonClicked(); }});
    // Shares the corner with the action button, raised by the height of that button and a gap so
    // that the two do not overlap.
    farm.stepBackHint = AddHint(screen, "setup_instruction_then_step_back",
        BottomRight({Look::safeX, Look::safeY + Look::buttonHeight + Look::gap}));
}

// Left and right belong to the animals; up and down go between the two buttons.
class FarmKeys : public Component {
protected:
    // Handles one key a frame, with Escape before Up and Up before Down. It looks for Farm on its
    // own object, so it has to be added to the object that carries Farm.
    void OnLateFrame() override {
        const Farm& farm = *object().Find<Farm>();
        // The action button can be hidden; then Down leads to the back button, as an inactive one
        // must not be selected.
        const Button& main = farm.actionButton->object().IsActive() ? *farm.actionButton : *farm.backButton;
        if (WentDown(Key::Escape))
            farm.backButton->PressByKey();
        else if (WentDown(Key::Up))
            Select(farm.backButton->object());
        else if (WentDown(Key::Down) || !SelectedObject())
            Select(main.object());
    }
};

} // namespace

Farm& AddFarm(SceneObject& parent, Camera& camera, StatsManager& stats) {
    SceneObject& object = parent.Add("Farm");
    Farm& farm = object.Add<Farm>();
    farm.statsManager = stats;
    // Set before the world is built, and from the same stats manager whose config AddWorld reads,
    // so Farm's characters and the animals on the meadow follow one list.
    farm.gameConfig = stats.gameConfig;
    farm.selectionRingTemplate = SelectionRing::StandardTemplate();
    farm.world = AddWorld(object, camera, *stats.gameConfig);
    AddFarmScreen(farm);
    object.Add<FarmKeys>();
    return farm;
}

} // namespace JumpRope
