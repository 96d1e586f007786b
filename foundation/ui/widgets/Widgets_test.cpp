// The small things that screens are made of.

#include "engine/motion/Animator.h"
#include "engine/motion/EffectSequence.h"
#include "engine/render/Screen.h"
#include "engine/testing/InterfaceTest.h"
#include "engine/testing/TestSounds.h"
#include "engine/ui/GroupOpacity.h"
#include "foundation/configuration/Utils.h"
#include "foundation/scenetools/CameraExtension.h"
#include "foundation/scenetools/DestroySelfOnEnter.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/ui/widgets/ApplyButtonTransition.h"
#include "foundation/ui/widgets/AudioClipPlayer.h"
#include "foundation/ui/widgets/CameraFrameRenderer.h"
#include "foundation/ui/widgets/ExpandableInputField.h"
#include "foundation/ui/widgets/GradientBackground.h"
#include "foundation/ui/widgets/LoadingIndicator.h"
#include "foundation/ui/widgets/OffsetScrolling.h"
#include "foundation/ui/widgets/PlatformAwareImage.h"
#include "foundation/ui/widgets/Switch.h"
#include "foundation/ui/widgets/TintMultipleSelectableTargetGraphic.h"
#include "foundation/ui/widgets/TitleLoadingButton.h"
#include "foundation/ui/widgets/Tooltip.h"
#include "foundation/ui/widgets/TweenAnimationFeedback.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/FrameInformation.h"

using WidgetsTest = InterfaceTest;

TEST_F(WidgetsTest, ALoadingIndicatorAppearsAfterAWhileAndCanBeHidden) {
    TweenAnimation& indicator = AddLoadingIndicator(screen, {.delay = 0.5f});
    const GroupOpacity& group = *indicator.object().Find<GroupOpacity>();
    // Still within the delay of 0.5 seconds.
    world.Step(0.4f);
    EXPECT_EQ(group.alpha, 0);
    // At 0.9 seconds both the delay and the fade must be over, which leaves the fade 0.4 at most.
    world.Step(0.5f);
    EXPECT_EQ(group.alpha, 1);
    // The last child is the moving ring, which starts with nothing filled.
    EXPECT_GT(indicator.object().children().back()->Find<ShapeImage>()->fillAmount, 0);
    indicator.Do(TweenCommand::Rewind);
    // No step lies between, so the rewinding has to work at once.
    EXPECT_EQ(group.alpha, 0);
}

TEST_F(WidgetsTest, ASwitchShowsItsValueAndATapTurnsItOver) {
    Toggle& toggle = AddToggle(screen, {.label = "Save videos"});
    Switch& widget = toggle.object().Add<Switch>();
    // Subscribing reports the present value straight away, which gives the first "off" of the log.
    widget.value.Subscribe(widget, [this](bool isOn) { log.push_back(isOn ? "on" : "off"); });
    widget.value.Set(true);
    world.Step(0);
    EXPECT_TRUE(toggle.shownWhenOn->IsActive());
    input.Tap(toggle.object());
    EXPECT_TRUE(toggle.shownWhenOff->IsActive());
    // The start, the value set by the code and the tap, each told once: the toggle's silent update
    // adds no entry.
    EXPECT_EQ(TakeLog(), (Texts {"off", "on", "off"}));
}

TEST_F(WidgetsTest, AnEffectCommandsAnAnimation) {
    // The delay is far longer than the test, so only the command can bring the opacity to 1 in
    // time.
    TweenAnimation& indicator = AddLoadingIndicator(screen, {.delay = 10});
    EffectSequence& effects = screen.object().Add<EffectSequence>();
    effects.Add<TweenAnimationFeedback>([&](TweenAnimationFeedback& step) {
        step.target = indicator;
        step.mode = TweenCommand::Complete;
    });
    effects.Play();
    world.Step(0.1f);
    EXPECT_EQ(indicator.object().Find<GroupOpacity>()->alpha, 1);
}

TEST_F(WidgetsTest, AnObjectGoesWithTheLastStateOfItsAnimator) {
    // The Ref turns empty when its object is destroyed, which is what the test asks for in the
    // end.
    const Ref<SceneObject> spark = ActiveScene().Add("Spark");
    spark->Add<Animator>([](Animator& animator) {
        animator.states = {{.clip = {.name = "Gone"}, .onEnter = DestroySelfOnEnter}};
    });
    world.Step(0.1f);
    EXPECT_FALSE(spark);
}

TEST_F(WidgetsTest, ACameraHidesOneLayerAndKeepsTheOthers) {
    Camera& camera = ActiveScene().Add("Camera").Add<Camera>();
    CameraExtension::HideLayer(camera, "Hints");
    // Only the bit of this layer is cleared.
    EXPECT_EQ(camera.layers, ~LayerNamed("Hints"));
    CameraExtension::ShowLayer(camera, "Hints");
    EXPECT_EQ(camera.layers, allLayers);
}

TEST_F(WidgetsTest, AButtonThatLoadsKeepsItsSizeAndHidesItsTitle) {
    TitleLoadingButton& button = AddTitleLoadingButton(screen, {.label = "Submit"});
    world.Step(0);
    // Measured after a step, when the layout is done, to be compared with the size while loading.
    const glm::vec2 size = button.button->rectangle().size();
    // Can rely on the GroupOpacity, because the button is built with a call of SetLoading that
    // adds one to the label.
    const auto titleOpacity = [&] { return button.button->label->object().Find<GroupOpacity>()->alpha; };
    EXPECT_EQ(titleOpacity(), 1);
    EXPECT_FALSE(button.loadingIndicator->IsActive());

    button.SetLoading(true);
    world.Step(0);
    EXPECT_TRUE(button.loading());
    // The title is transparent but still active, so it goes on taking up its room.
    EXPECT_EQ(titleOpacity(), 0);
    EXPECT_TRUE(button.loadingIndicator->IsActive());
    EXPECT_EQ(button.button->rectangle().size(), size);

    // The button is still loading here; disabling it does not end that.
    button.SetDisabled(true);
    world.Step(0);
    EXPECT_EQ(button.button->state(), SelectableState::Disabled);
    // This is the opacity that SetDisabled hands to the button.
    EXPECT_EQ(button.button->shownOpacity(), 0.5f);
}

TEST_F(WidgetsTest, ATooltipNarrowsToFitAndGoesForGoodWithATap) {
    // The safe area begins 44 from the left and from the other edge, so the orientation makes no
    // difference to the sums below.
    Screen::Current().Pretend(96, {{44, 44}, {1900, 1000}});
    SceneObject& object = AddGroup(screen).object();
    Tooltip& tooltip = object.Add<Tooltip>([&](Tooltip& added) {
        added.tooltipAnchorPoint = AddGroup(object);
        added.tooltipRectangle = AddGroup(*added.tooltipAnchorPoint, {.place = Center({}, {260, 80})});
        added.tooltipDefaultWidth = 260;
        added.tooltipMinMargin = 16;
    });
    tooltip.ShowTooltipAtPosition({400, 0});
    // 400 - 44 - 16 leaves 340, more than the default width of 260, so nothing changes.
    EXPECT_EQ(tooltip.tooltipRectangle->sizeDelta(), glm::vec2(260, 80));
    tooltip.ShowTooltipAtPosition({300, 0});
    // 300 - 44 - 16 leaves 240, which is too little for 260, so the width shrinks to it.
    EXPECT_EQ(tooltip.tooltipRectangle->sizeDelta(), glm::vec2(240, 80));
    // Ends the pretence before the tap, and for the tests that follow.
    Screen::Current().Pretend(0, {});

    // A place far from the tooltip, as a tap anywhere shall do.
    input.Tap(glm::vec2(5));
    EXPECT_FALSE(object.IsActive());
    EXPECT_TRUE(PlayerPrefsStore::hasShownSaveVideoTooltip.value());
}

TEST_F(WidgetsTest, ButtonsFadeBetweenTheColoursOfTheirPreset) {
    const StateColors colors {.normal = white, .pressed = Look::red, .selected = Look::lime};
    // All presets get the same colours, so that the differences below come from how each preset is
    // treated.
    const auto config = std::make_shared<ButtonConfig>(ButtonConfig {colors, colors, colors, colors});
    const auto addButton = [&](TintPreset preset) -> Button& {
        Button& button = AddNotedButton(screen, "button");
        button.object().Add<ApplyButtonTransition>([&](ApplyButtonTransition& transition) {
            transition.tintPreset = preset;
            transition.buttonConfig = config;
        });
        return button;
    };
    // Without a preset the component returns early and leaves the button's own transition.
    EXPECT_EQ(addButton(TintPreset::None).transition, Transition::Look);
    // Grey gives selected the normal colour, so the lime is gone.
    EXPECT_EQ(addButton(TintPreset::Grey).colors.selected, white);
    const Button& picture = addButton(TintPreset::Picture);
    EXPECT_EQ(picture.transition, Transition::ColorTint);
    // The other way round for this preset: normal has taken over the selected colour.
    EXPECT_EQ(picture.colors.normal, Look::lime);
}

// Notes the tint that it is given.
class TintedGraphic : public ShapeImage {
public:
    Color shown() const { return shownColor(); }
};

TEST_F(WidgetsTest, SeveralGraphicsFollowOneButton) {
    const auto addButton = [&](Transition transition) -> TintedGraphic& {
        Button& button = AddNotedButton(screen, "button");
        button.transition = transition;
        button.colors = {.normal = white, .highlighted = Look::lime, .pressed = black, .disabled = Look::ink};
        auto& graphic = AddGroup(screen).object().Add<TintedGraphic>();
        // Otherwise the graphic could catch the pointer in place of the button.
        graphic.takesInput = false;
        button.object().Add<TintMultipleSelectableTargetGraphic>().targetGraphics = {graphic};
        // Lets the component start, which shows the first state or, for another transition, logs
        // the line and switches it off.
        world.Step(0);
        return graphic;
    };
    const TintedGraphic& untouched = addButton(Transition::Look);
    EXPECT_THAT(world.TakeLines(), testing::Contains("Only work for tint transition button"));

    const TintedGraphic& graphic = addButton(Transition::ColorTint);
    // The short step lets the component notice a new state and begin to fade; the longer one lets
    // the fade run out.
    const auto colorAfterFade = [&] {
        world.Step(0.01f);
        world.Step(0.2f);
        return graphic.shown();
    };
    EXPECT_EQ(colorAfterFade(), white);
    // The middle of a screen of 1920 x 1080, where the button is.
    input.MovePointer({960, 540});
    EXPECT_EQ(colorAfterFade(), Look::lime);
    input.Press(PointerButton::Right);
    // The right button does not press it, so it stays highlighted.
    EXPECT_EQ(colorAfterFade(), Look::lime);
    input.Release(PointerButton::Right);
    // Without an argument it is the main button that goes down, and this one counts.
    input.Press();
    EXPECT_EQ(colorAfterFade(), black);
    // Went through all the same steps, but its component had switched itself off at the start.
    EXPECT_EQ(untouched.shown(), white);
}

TEST_F(WidgetsTest, SoundsAreDrawnByTheirWeights) {
    AudioClipPlayer& player = ActiveScene().Add("Player").Add<AudioClipPlayer>();
    player.PlayRandomClip(); // nothing, without any
    // The third clip has 6 - 3 = 3 of 6 parts. The other two are missing and stay silent, so a
    // sound means that the third was drawn.
    player.clips = {{1, nullptr}, {3, nullptr}, {6, ToneClip(440, 0.01)}};
    Heard heard;
    int count = 0;
    for (int i = 0; i < 600; ++i) {
        player.PlayRandomClip();
        // As long as the clip, so that each round hears its own sound.
        world.Step(0.01f);
        count += LoudestOf(heard.Take()) > 0;
    }
    // Half of 600 is 300. The usual spread is about 12, so a margin of 60 is hardly ever missed by
    // chance.
    EXPECT_NEAR(count, 300, 60);
}

TEST_F(WidgetsTest, AFieldGrowsWithItsText) {
    TextField& field = AddExpandableInputField(screen, {.place = Center({}, {500, 110})});
    world.Step(0);
    // An empty field has the height of its place, which the container keeps as its minimum.
    EXPECT_EQ(field.rectangle().size(), glm::vec2(500, 110));
    // Three line breaks make four lines, the last of them empty, and that one must count as well.
    field.SetText("one\ntwo\nthree\n");
    world.Step(0);
    const float height = field.rectangle().size().y;
    EXPECT_GT(height, 4 * Look::bodyText);
    // Has no line breaks, so the height can only come from wrapping at the field's width.
    field.SetText("These are so many words that they need more than one line, or two, or even three of them");
    world.Step(0);
    EXPECT_GE(field.rectangle().size().y, height);
    // The field grows in height alone.
    EXPECT_EQ(field.rectangle().size().x, 500);
}

TEST_F(WidgetsTest, APatternScrollsWithoutAnEnd) {
    UIImage& image = AddPicture(screen, {.picture = Picture("icons/zumalo")});
    image.object().Add<OffsetScrolling>().offsetSpeed = {0.5f, 0};
    // Runs OnStart, so that the start time is taken before the clock moves on.
    world.Step(0);
    world.Step(2.5f);
    // 0.5 x 2.5 is 1.25 widths, of which the whole one is dropped. The right edge stays one width
    // further on.
    EXPECT_FLOAT_EQ(image.picture.topLeft.x, 0.25f);
    EXPECT_FLOAT_EQ(image.picture.bottomRight.x, 1.25f);
}

TEST_F(WidgetsTest, TheCamerasPictureIsShownAsAMirror) {
    CvDetectionManager& manager = ActiveScene().Add("Detection").Add<CvDetectionManager>();
    UIImage& image = AddPicture(screen, {});
    image.object().Add<CameraFrameRenderer>().cvDetectionManager = manager;
    // The renderer subscribes in OnStart, so a frame raised before this step would not reach it.
    world.Step(0);
    const auto texture = std::make_shared<Texture>(glm::ivec2(16, 9));
    manager.captureCameraFrame.Raise({texture, true});
    // No step is needed: the picture changes while the event is raised.
    EXPECT_EQ(image.picture.texture, texture);
    EXPECT_EQ(image.transform().localScale().x, -1);
    manager.captureCameraFrame.Raise({texture, false});
    // The scale is -1 from the frame before, so this shows that the mirroring can be undone.
    EXPECT_EQ(image.transform().localScale().x, 1);
}

TEST_F(WidgetsTest, PicturesAreFilledByAGradientOrByTheSystem) {
    // Draws a frame first, then reads a pixel from the middle column; y counts from the top.
    const auto shownAt = [&](int y) {
        world.Step(0);
        return Screen::Current().Screenshot().Pixel(960, y);
    };
    UIImage& gradient = AddPicture(screen, {.place = Stretched()});
    gradient.object().Add<GradientBackground>([](GradientBackground& added) {
        added.startColor = black;
        added.endColor = Color::Bytes(200, 100, 0);
    });
    // Near the top it is the end colour, near the bottom the start colour.
    EXPECT_EQ(shownAt(10), glm::u8vec4(200, 100, 0, 255));
    // Halfway between 0 and 200, give or take one for rounding.
    EXPECT_NEAR(shownAt(540).r, 100, 1);
    EXPECT_EQ(shownAt(1070), glm::u8vec4(0, 0, 0, 255));

    const PictureRef phone = Picture("icons/zumalo"), other = GlowPicture();
    // Any system but Android gets iosSprite, whatever it is.
    Utils::build().isAndroid = false;
    UIImage& image = AddPicture(screen, {});
    image.object().Add<PlatformAwareImage>([&](PlatformAwareImage& added) {
        added.androidSprite = phone;
        added.iosSprite = other;
    });
    world.Step(0);
    EXPECT_EQ(image.picture, other);
    // Joins the first component on the same image and replaces its picture. It takes androidSprite
    // even though the build is said not to be for Android.
    image.object().Add<PlatformImageSelector>().androidSprite = phone;
    world.Step(0);
    EXPECT_EQ(image.picture, phone);
}
