/*
 * Generates collages from small one-colour pictures and checks which colour comes out at chosen
 * pixels, so that places and order show without comparing whole images. The fixture writes the
 * pictures to disk, steps the world until the generator's task has ended and reads the texture
 * back. Other tests go through the score order, file names and reset of the best-of collage. The
 * last one drives the view that shows and exports a collage, by key taps, up to the dialog at the
 * end.
 */
#include "engine/device/Desktop.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/render/Texture.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "foundation/testing/TestReports.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/ViewManager.h"
#include "media/collage/CollageDisplayView.h"
#include "media/collage/CollageExportView.h"
#include "media/collage/CollageGenerator.h"
#include "media/collage/FirstToFivePartyCollage.h"
#include "media/files/SessionFileManager.h"

#include <gmock/gmock.h>

using enum CollageComponentType;

class Collage : public testing::Test {
protected:
    std::filesystem::path Save(const std::filesystem::path& path, glm::u8vec4 color) {
        Image image({16, 9});
        // Counts through the 144 pixels row by row: i = 17 is x = 1, y = 1.
        for (int i = 0; i < 16 * 9; ++i)
            image.SetPixel(i % 16, i / 16, color);
        // Asking for a path in the Temp folder doesn't make that folder, so SaveThumbnail depends
        // on this.
        std::filesystem::create_directories(path.parent_path());
        image.Save(path);
        return path;
    }

    // Gives back the id and not the path, since a SessionThumbnail component is named by its
    // session.
    std::string SaveThumbnail(const std::string& sessionId, glm::u8vec4 color) {
        Save(SessionFiles::GetLocalSessionVideoThumbnailPath(
                 sessionId, SceneRecorder::Quality::p720, SessionFiles::Location::Temp),
            color);
        return sessionId;
    }

    Image Generate(CompositionStrategy strategy, const std::vector<std::filesystem::path>& files) {
        ThumbnailCollageDefinition definition {strategy, {}};
        for (const std::filesystem::path& file : files)
            definition.components.push_back({CopycatPose, file});
        const auto collage = CollageGenerator::GenerateComposedThumbnailsTexture(definition);
        // The definition is a local variable and has to outlive the task, so the wait is in here.
        // A failed generation leaves this method as an exception, which the EXPECT_ANY_THROW
        // checks below count on.
        EXPECT_TRUE(world.StepUntil([&] { return !collage.IsRunning(); }));
        return collage.result()->Read();
    }

    TestWorld world;
    // Each has one channel at 200 and the others at 0, well within the limits of ColorAt.
    const glm::u8vec4 red {200, 0, 0, 255}, green {0, 200, 0, 255}, blue {0, 0, 200, 255};
};

// "r", "g" or "b"; "-" for anything else.
static std::string ColorAt(const Image& image, glm::ivec2 position) {
    const glm::ivec4 pixel = image.Pixel(position.x, position.y);
    // The other two channels together must stay below 40, which leaves some room for scaling and
    // JPEG loss. (200, 0, 0) gives "r"; white gives "-", as its other two channels add up to 510.
    for (int channel = 0; channel < 3; ++channel)
        if (pixel[channel] > 180 && pixel.r + pixel.g + pixel.b - pixel[channel] < 40)
            return std::string(1, "rgb"[channel]);
    return "-";
}

TEST_F(Collage, PutsPicturesInTheirPlaces) {
    const std::filesystem::path r = Save(world.dataFolder / "r.png", red),
                                g = Save(world.dataFolder / "g.png", green),
                                b = Save(world.dataFolder / "b.png", blue);
    const Image square = Generate(CompositionStrategy::Square2X1, {r, g, b});
    EXPECT_EQ(square.size(), glm::ivec2(1080));
    EXPECT_EQ(ColorAt(square, {300, 300}) + ColorAt(square, {700, 800}), "rg");

    const Image grid = Generate(CompositionStrategy::WideGridLayout, {r, g, b, r});
    EXPECT_EQ(grid.size(), glm::ivec2(1920, 1080));
    std::string cells;
    // Looks at nine points, row by row: x is 108, 710 or 1312, and y is 190, 540 or 890.
    for (int cell = 0; cell < 9; ++cell)
        cells += ColorAt(grid, {960 + (cell % 3 - 1) * 602 - 250, 540 + (cell / 3 - 1) * 350});
    // Green and blue, the second and third pictures, are at the centre and right of the middle
    // row. The red ones are to the left of them and above the centre. The other cells show none of
    // the three colours.
    EXPECT_EQ(cells, "-r-rgb---");

    // Only the last picture is green, so the point at the right tells where the fourth one went.
    const Image strips = Generate(CompositionStrategy::PhotoStripsLayout, {r, r, r, g});
    EXPECT_EQ(strips.size(), glm::ivec2(1080, 1920));
    EXPECT_EQ(
        ColorAt(strips, {280, 300}) + ColorAt(strips, {280, 1200}) + ColorAt(strips, {800, 700}), "rrg");
}

TEST_F(Collage, LeavesOutWhatItHasNoRoomFor) {
    const std::filesystem::path r = Save(world.dataFolder / "r.png", red),
                                missing = world.dataFolder / "no.png";
    const auto strips = [&](std::size_t count) {
        return Generate(CompositionStrategy::PhotoStripsLayout, std::vector(count, r)).EncodeJpeg();
    };
    // Equal JPEG bytes mean that the tenth picture changed nothing at all.
    EXPECT_TRUE(strips(10) == strips(9));
    // The missing file is in third place, where opening it would fail. That nothing is thrown
    // shows that surplus pictures aren't needed.
    EXPECT_NO_THROW(Generate(CompositionStrategy::Square2X1, {r, r, missing}));
}

TEST_F(Collage, PassesOverAMissingFileOnlyInStrips) {
    const std::filesystem::path g = Save(world.dataFolder / "g.png", green),
                                missing = world.dataFolder / "no.png";
    // The green picture shows although the file before it is missing, and the log gets one line
    // about that.
    EXPECT_EQ(ColorAt(Generate(CompositionStrategy::PhotoStripsLayout, {missing, g}), {540, 400}), "g");
    EXPECT_THAT(world.TakeLines(), testing::ElementsAre(testing::StartsWith("FileNotFound: ")));
    EXPECT_ANY_THROW(Generate(CompositionStrategy::WideGridLayout, {missing, g}));
    // Strips forgive only a file that isn't there. One that exists but holds no picture still
    // makes them fail.
    EXPECT_ANY_THROW(
        Generate(CompositionStrategy::PhotoStripsLayout, {world.dataFolder.Write("x.png", "?")}));
}

TEST_F(Collage, OfAMatchBeginsWithItsBestMoments) {
    const std::filesystem::path pose = Save(world.dataFolder / "pose.png", red);
    const std::string guid = FirstToFivePartyCollage::GetCurrentCollageGuid();
    // These are session ids, not paths. a and d have the same score, to show that equal ones keep
    // their order.
    for (const auto& [id, score] :
        {std::pair("a", 9), std::pair("b", 7), std::pair("c", 10), std::pair("d", 9)})
        FirstToFivePartyCollage::AddImage(SessionThumbnail, id, score);
    FirstToFivePartyCollage::AddImage(CopycatPose, pose, -1);
    std::string order;
    for (const CollageComponent& component : FirstToFivePartyCollage::GetThumbnailComponents())
        order += std::filesystem::path(component.path).stem();
    // c has 10, a and d have 9 in the order of adding, b has 7, and the pose comes last with -1.
    EXPECT_EQ(order, "cadbpose");
    EXPECT_EQ(FirstToFivePartyCollage::GetFilePathForNextImage().filename(),
        guid + "_720p_005_include_overlays.jpg");

    // Only the pose is a file that belongs to the collage, so it alone is checked for deletion.
    // The new guid shows that later pictures get names of their own.
    FirstToFivePartyCollage::Reset(true);
    EXPECT_FALSE(std::filesystem::exists(pose));
    EXPECT_TRUE(FirstToFivePartyCollage::GetThumbnailComponents().empty());
    EXPECT_NE(FirstToFivePartyCollage::GetCurrentCollageGuid(), guid);
}

TEST_F(Collage, IsShownAndShared) {
    TestInput input;
    ViewManager& manager = ActiveScene().Add("Manager").Add<ViewManager>();
    CollageExportView& view = CollageExportView::StandardTemplate().Instantiate(manager.object());
    view.definition = {CompositionStrategy::Square2X1, {{SessionThumbnail, SaveThumbnail("a", red)}}};
    Forget(manager.OpenView(view));
    world.Step(0.3f);
    view.OnTapExport(); // there is nothing yet
    // The hidden loading indicator is the sign that the collage is ready. Before that there is no
    // picture whose size could be checked.
    EXPECT_TRUE(world.StepUntil([&] { return !view.loadingIndicator->object().IsActive(); }));
    EXPECT_EQ(view.collageDisplayView->imageDisplay->picture.size(), glm::vec2(1080));

    input.Tap(Key::Return);
    // The dialog comes up at the end of the export, so the file and the report are looked at only
    // after it.
    EXPECT_TRUE(world.StepUntil([&] { return bool(manager.FindTopViewOfType<AlertDialogView>()); }));
    const std::filesystem::path folder = world.services.Get<Desktop>().picturesFolder / "Zumalo";
    const std::string name = FirstToFivePartyCollage::GetCurrentCollageGuid() + "_collage_export.jpg";
    EXPECT_EQ(ColorAt(Image::Load(folder / name), {300, 300}), "r");
    EXPECT_EQ(Reported("party_share_collage_export").at(0)["sharedSuccessfully"], "notShared");
    world.Step(0.3f);
    input.Tap(Key::Return);
    // Return has closed the dialog, and only the collage view is left.
    EXPECT_EQ(manager.viewStack.size(), 1u);
}
