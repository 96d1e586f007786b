/*
 * Registers the scenes for staff and developers by name, together with the functions that build
 * them, and holds the settings one of them reads. The admin scene's builder looks at the password
 * digest when it runs, so a digest has to be set before that scene is loaded.
 */
#include "admin/AdminScenes.h"

#include "admin/console/AdminUISceneManager.h"
#include "admin/console/AdminUIView.h"
#include "admin/devtools/InGameProfileDevUIView.h"
#include "admin/devtools/InGameProfileDevUIViewManager.h"
#include "admin/devtools/ParseDevScene.h"
#include "admin/devtools/PasswordProtectView.h"
#include "admin/devtools/UIShowcaseView.h"
#include "engine/core/ProcessValue.h"
#include "engine/scene/Scenes.h"
#include "foundation/configuration/Utils.h"
#include "home/DevScene.h"

static ProcessValue<AdminSettings> settings;

AdminSettings& AdminSettings::Current() { return *settings; }

static void BuildAdminScene(SceneObject& scene) {
    scene.Add("AdminUISceneManager").Add<AdminUISceneManager>().adminViewTemplate =
        AdminUIView::StandardTemplate();
    // Without a digest no cover is added, and the console is open at once.
    if (const std::string& digest = AdminSettings::Current().adminPasswordDigest; !digest.empty())
        PasswordProtectView::AddTo(scene, digest);
}

void RegisterAdminScenes(Scenes& scenes) {
    scenes.Register("AdminScene", BuildAdminScene);
    scenes.Register(DevScene::sceneName, BuildParseDevScene);
    scenes.Register("DebugWidgetsScene", BuildDebugWidgetsScene);
}

void AddProfilingOverlay(Scenes& scenes) {
    // Leaves before anything is added, so in production there is no overlay object at all.
    if (Utils::isProduction())
        return;
    SceneObject& object = scenes.activeScene().Add("InGameProfileDevUI");
    object.Add<InGameProfileDevUIViewManager>().viewTemplate = InGameProfileDevUIView::StandardTemplate();
    // The object was added to the active scene and would otherwise go with it at the next load.
    scenes.KeepThroughLoads(object);
}
