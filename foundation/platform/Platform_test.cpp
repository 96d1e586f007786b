/*
 * Checks the camera permission, the reading of Android's API level and the opening of links, with
 * the device's side under the test's control. Each test first creates a TestWorld, then prepares
 * what the device will say: a permission answer, a system name or a browser callback. After that
 * it calls the code or taps the screen and compares the outcome.
 */
#include "foundation/platform/PermissionsManager.h"

#include "engine/device/Desktop.h"
#include "engine/device/Device.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "foundation/platform/AndroidUtils.h"
#include "foundation/platform/OpenLink.h"

TEST(PermissionsManager, AsksAgainUntilThePlayerAgrees) {
    TestWorld world;
    Permissions& system = world.services.Get<Permissions>();
    PermissionsManager& manager = PermissionsManager::instance();
    const auto request = [&] {
        // The request is a task, so the world has to be stepped until it ends; only then is there
        // a result to read.
        const Task<bool> answer = manager.RequestCameraPermissionIfNeeded();
        world.StepUntil([&] { return !answer.IsRunning(); });
        return answer.result();
    };
    // Even this answer is reported as plain Denied, and the microphone's state stays untouched by
    // a camera request.
    system.answers[Permission::Camera] = PermissionAnswer::DeniedForGood;
    EXPECT_FALSE(request());
    EXPECT_EQ(manager.cameraPermission.value(), PermissionsManager::PermissionState::Denied);
    EXPECT_EQ(manager.microphonePermission.value(), PermissionsManager::PermissionState::Unknown);

    system.answers[Permission::Camera] = PermissionAnswer::Granted;
    EXPECT_TRUE(request());
    system.answers[Permission::Camera] = PermissionAnswer::Denied; // not asked any more
    EXPECT_TRUE(request());
}

TEST(AndroidUtils, FindsTheLevelInTheSystemsName) {
    using enum AndroidUtils::APILevelCompatibility;
    TestWorld world;
    struct Case {
        const char* system;
        AndroidUtils::APILevelCompatibility compatibility;
    };
    // Level 29 passes and 28 warns. A number counts only with a space behind it, so the bare
    // "API-29" at the end is Unknown; "API-x" is skipped in favour of the API-30 that follows.
    // Zero and a number too large for 32 bits are Unknown as well.
    const Case cases[] = {{"Android OS 10 / API-29 (QP1A/1)", Pass}, {"Android OS 9 / API-28 (PPR1/2)", Warn},
        {"API-x API-30 ", Pass}, {"Android / API-29", Unknown}, {"API-0 ", Unknown},
        {"API-99999999999 ", Unknown}, {"System 12", Unknown}};
    for (const auto& [system, compatibility] : cases) {
        ThisDevice().machine.system = system;
        EXPECT_EQ(AndroidUtils::GetAPILevelCompatibility(), compatibility) << system;
    }
}

TEST(OpenLink, OpensTheAddressUnderThePress) {
    TestWorld world;
    TestInput input;
    std::vector<std::string> opened;
    world.services.Get<Desktop>().browser = [&](const std::string& address) { opened.push_back(address); };
    const Canvas& screen = AddScreen(ActiveScene());
    Label& label =
        AddLabel(screen, {.text = "<link=https://example.com/a?b=1>WWWWWW</link>\nno link at all"});
    label.object().Add<OpenLink>();
    world.Step(0);
    const glm::vec2 center = label.rectangle().screenCenter();
    // One tap lands on the line with the link and the other on the plain line, so exactly one
    // address may arrive.
    input.Tap(center + glm::vec2(0, 20));
    input.Tap(center - glm::vec2(0, 20));
    EXPECT_EQ(opened, (std::vector<std::string> {"https://example.com/a?b=1"}));
}
