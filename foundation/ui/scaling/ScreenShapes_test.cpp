// What adapts screens to the devices they are shown on.

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/testing/InterfaceTest.h"
#include "engine/ui/CanvasScaler.h"
#include "foundation/ui/scaling/AutoUpateAspectRatioFitterByScreenOrientation.h"
#include "foundation/ui/scaling/AutoUpdateCanvasScalerByScreenOrientation.h"
#include "foundation/ui/scaling/BinaryCanvasScalarMatch.h"
#include "foundation/ui/scaling/CanvasFitter.h"
#include "foundation/ui/scaling/ContentSizeFitterMaxWidth.h"
#include "foundation/ui/scaling/CustomCanvasScaler.h"
#include "foundation/ui/scaling/PerspectiveCameraAspectRatioFitter.h"
#include "foundation/ui/scaling/RectTransformExtensions.h"
#include "foundation/ui/scaling/SynchronizeWidthHeight.h"

// Shows the same components on screens of different size and density, and checks what they set.
class ScreenShapesTest : public InterfaceTest {
protected:
    // The screen is shared by the tests, so the usual size and density are put back for the next
    // one.
    ~ScreenShapesTest() override {
        Screen::Current().SetSize({1920, 1080});
        Screen::Current().Pretend(0, {});
    }

    // Changes the screen and then lets one frame pass without time, in which the components notice
    // it. A density of 0 makes a scaler use its fallback.
    void Show(glm::ivec2 size, float dpi = 0) {
        Screen::Current().SetSize(size);
        Screen::Current().Pretend(dpi, {});
        world.Step(0);
    }
};

TEST_F(ScreenShapesTest, ATurnedScreenGetsOtherMeasures) {
    screen.object().Add<AutoUpdateCanvasScalerByScreenOrientation>();
    const CanvasScaler& scaler = *screen.object().Find<CanvasScaler>();
    SceneObject& picture = AddGroup(screen).object();
    const AspectRatioFitter& fitter = picture.Add<AspectRatioFitter>();
    picture.Add<AutoUpateAspectRatioFitterByScreenOrientation>().portraitAspectRatio = 0.75f;
    // Two rounds, so that the screen is turned back to portrait as well as to landscape.
    for (int turn = 0; turn < 2; ++turn) {
        Show({1080, 1920});
        EXPECT_EQ(scaler.referenceResolution, glm::vec2(375, 812));
        EXPECT_EQ(scaler.matchWidthOrHeight, 0);
        EXPECT_EQ(fitter.aspectRatio, 0.75f);
        Show({1920, 1080});
        EXPECT_EQ(scaler.referenceResolution, glm::vec2(812, 375));
        EXPECT_EQ(scaler.matchWidthOrHeight, 1);
        EXPECT_EQ(fitter.aspectRatio, 16.0f / 9);
    }
}

TEST_F(ScreenShapesTest, NarrowScreensAreFilledByTheirWidth) {
    // Every size gets a new screen, because the component looks at the shape only when it starts.
    const auto matchOn = [&](glm::ivec2 size) {
        Canvas& canvas = AddScreen(ActiveScene());
        canvas.object().Add<BinaryCanvasScalarMatch>();
        Show(size);
        return canvas.object().Find<CanvasScaler>()->matchWidthOrHeight;
    };
    EXPECT_EQ(matchOn({1024, 768}), 0);
    EXPECT_EQ(matchOn({1920, 1080}), 1);
}

TEST_F(ScreenShapesTest, ACanvasIsFittedAsLongAsItsFitterIsThere) {
    SceneObject& object = ActiveScene().Add("Fitted");
    const Canvas& canvas = object.Add<Canvas>();
    CanvasFitter& fitter = object.Add<CanvasFitter>();
    Show({1600, 900});
    // 1600 / 800 = 2 and 900 / 600 = 1.5; the smaller one counts.
    EXPECT_FLOAT_EQ(canvas.scaleFactor(), 1.5f);
    fitter.SetEnabled(false);
    world.Step(0);
    EXPECT_EQ(canvas.scaleFactor(), 1);
}

TEST_F(ScreenShapesTest, ThingsAreLargerOnATabletThanOnAPhone) {
    SceneObject& object = ActiveScene().Add("Scaled");
    const Canvas& canvas = object.Add<Canvas>();
    CustomCanvasScaler& scaler = object.Add<CustomCanvasScaler>();
    scaler.fallbackScreenDpi = 192;
    Show({2048, 1536}, 264);
    // 264 / 96 = 2.75 is the scale for the density, and 2.75 * 1.5 = 4.125 the one for a tablet.
    // The pixels per unit grow by the same factor, from 100 to 150.
    EXPECT_FLOAT_EQ(canvas.scaleFactor(), 4.125f);
    EXPECT_FLOAT_EQ(canvas.referencePixelsPerUnit, 150);
    Show({2400, 1080}, 480);
    // A phone gets the plain 480 / 96 = 5. That the factor for the tablet is gone shows that the
    // scale is computed afresh.
    EXPECT_FLOAT_EQ(canvas.scaleFactor(), 5);
    EXPECT_THAT(world.TakeLines(), testing::Contains("Detected device changed."));
    Show({2400, 1080}, 0);
    // Without a density the fallback counts: 192 / 96 = 2.
    EXPECT_FLOAT_EQ(canvas.scaleFactor(), 2);
}

TEST_F(ScreenShapesTest, ATextIsWrappedAtItsLargestWidth) {
    Label& label = AddLabel(screen, {.text = "a few words"});
    world.Step(0);
    const glm::vec2 size = label.rectangle().size();
    auto& limit = label.object().Add<ContentSizeFitterMaxWidth>();
    // The limit is exactly the present width. Only wider content is cut, so nothing changes yet.
    limit.maxWidth = size.x;
    world.Step(0);
    EXPECT_EQ(label.rectangle().size(), size);
    label.SetText("a few words, and then some more of them");
    world.Step(0);
    EXPECT_EQ(label.rectangle().size().x, size.x);
    // The width stays at the limit, so the longer text needs more lines and grows in height.
    EXPECT_GT(label.rectangle().size().y, 1.5f * size.y);
    label.SetText("a word");
    world.Step(0);
    // A short text makes the label narrow again: the limit is not a fixed width.
    EXPECT_LT(label.rectangle().size().x, size.x);
}

TEST_F(ScreenShapesTest, AnElementIsAsLargeAsAnother) {
    UIRectangle& source = AddGroup(screen, {.place = Center({}, {300, 200})});
    UIRectangle& follower = AddGroup(screen, {.place = TopLeft({}, {10, 10})});
    follower.object().Add<SynchronizeWidthHeight>().source = source;
    world.Step(0);
    // The follower began at 10 x 10 and takes both measures from its source within one frame.
    EXPECT_EQ(follower.size(), glm::vec2(300, 200));
}

TEST_F(ScreenShapesTest, ACameraSeesNoLessAtTheSidesOfANarrowScreen) {
    SceneObject& object = ActiveScene().Add("Camera");
    const Camera& camera =
        object.Add<Camera>([](Camera& added) { added.projection = Projection::Perspective; });
    object.Add<PerspectiveCameraAspectRatioFitter>();
    Show({1024, 768});
    EXPECT_NEAR(camera.fieldOfView, 75.2f, 0.1f);
    // This point lies 10 units ahead on the right edge of what 60 degrees show at 16 : 9. On the
    // narrow screen it must still fall on the right edge, at 1024.
    const glm::vec3 side(10 * std::tan(glm::radians(30.0f)) * 16 / 9, 0, 10);
    EXPECT_NEAR(camera.ToScreen(side).x, 1024, 0.5f);
    Show({2100, 900});
    // 2100 / 900 = 2.33 is wider than 16 : 9, so the camera has its first angle again.
    EXPECT_FLOAT_EQ(camera.fieldOfView, 60);
}

TEST_F(ScreenShapesTest, AnElementMovesToANamedPartOfItsParent) {
    using RectTransformExtensions::SetAnchor;
    UIRectangle& rectangle = AddGroup(screen, {.place = Center({}, {100, 100})});
    SetAnchor(rectangle, AnchorPresets::BottomRight, -50, 50);
    world.Step(0);
    // The anchor is the corner (1920, 0) of the parent, and the offset of -50 and 50 leads to
    // (1870, 50).
    EXPECT_EQ(rectangle.screenCenter(), glm::vec2(1870, 50));
    SetAnchor(rectangle, AnchorPresets::StretchAll, 10, -5);
    EXPECT_EQ(rectangle.anchorMax() - rectangle.anchorMin(), glm::vec2(1));
    EXPECT_EQ(rectangle.anchoredPosition(), glm::vec2(10, -5));
    // The presets end at 15, so 16 is the first number without a row in the table.
    EXPECT_THROW(SetAnchor(rectangle, AnchorPresets(16)), std::out_of_range);
}
