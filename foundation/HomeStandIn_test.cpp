#include "engine/core/TestWorld.h"
#include "engine/input/TestInput.h"
#include "engine/text/Localization.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Selection.h"
#include "foundation/FoundationScenes.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/ViewManager.h"

// What a person with a remote does, without a pointer.
TEST(HomeStandInTest, EverythingIsReachedWithKeys) {
    TestWorld world;
    TestInput input;
    RegisterFoundationScenes(world.scenes);
    Forget(world.scenes.Load("HomeUIScene", LoadMode::Single));
    world.Step(0.02f);
    world.Step(0.02f);
    const ViewManager& home = *ViewManager::GetTopViewManager();
    const auto press = [&](Key key, int times = 1) {
        while (times-- > 0)
            input.Tap(key);
        world.Step(0.21f);
    };

    // The language
    EXPECT_EQ(SelectedObject()->name, "Language");
    press(Key::Return);
    EXPECT_EQ(SelectedObject()->Find<Button>()->label->text(), "简体中文");

    // A dialog
    press(Key::Down);
    press(Key::Return);
    EXPECT_EQ(home.FindTopViewOfType<AlertDialogView>()->titleText->text(), "Zumalo 需要使用摄像头");
    press(Key::Left);
    press(Key::Return);
    EXPECT_EQ(home.viewStack.size(), 1u);

    // A page above the page, with a dialog above it
    press(Key::Right);
    press(Key::Return);
    press(Key::Down, 100);
    press(Key::Return);
    EXPECT_EQ(home.viewStack.size(), 3u);
    press(Key::Escape, 10);
    EXPECT_EQ(home.viewStack.size(), 1u);
    EXPECT_EQ(SelectedObject()->name, "Language");
}
