/*
 * Follows the sleep timeout through a component's life, from creation to destruction.
 */
#include "foundation/scenetools/ScreenDimmingDisabler.h"

#include "engine/device/Desktop.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestWorld.h"

TEST(ScreenDimmingDisabler, LeavesTheScreenAsItWas) {
    TestWorld world;
    const Desktop& desktop = world.services.Get<Desktop>();
    SceneObject& view = ActiveScene().Add("View");
    view.Add<ScreenDimmingDisabler>();
    // Being enabled a second time must not replace the remembered timeout with Desktop::never.
    view.SetActive(false); // below another view, for a while
    view.SetActive(true);
    EXPECT_EQ(desktop.sleepTimeout(), Desktop::never);
    view.Destroy();
    world.Step(0);
    EXPECT_EQ(desktop.sleepTimeout(), Desktop::asTheSystemSays);
}
