/*
 * Makes the showcase pages loadable by name. Each name is registered with a function that fills
 * the scene it is handed, starting with a PageTurner and going on with the page's own content. The
 * first two pages get their camera here, while the others pass the bare scene on to one function.
 */
#include "app/showcase/ShowcaseScenes.h"

#include "app/showcase/DrawingComponents.h"
#include "app/showcase/ElementPages.h"
#include "app/showcase/PageTurner.h"
#include "app/showcase/Targets.h"
#include "app/showcase/TilePage.h"
#include "app/showcase/WorldPages.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Look.h"

static void AddCamera(SceneObject& scene, const Color& background) {
    scene.Add("Camera").Add<Camera>([&](Camera& camera) {
        camera.background = background;
        camera.transform().SetLocalPosition({0, 1, -10});
    });
}

void RegisterShowcaseScenes(Scenes& scenes, const std::vector<Template<GameTile>>& tiles) {
    const auto addPage = [&](const std::string& name, const SceneObject::Fill& fill) {
        // The fill is captured by copy, as the reference ends with this call and the scene may be
        // loaded much later.
        scenes.Register(name, [fill](SceneObject& scene) {
            scene.Add<PageTurner>();
            fill(scene);
        });
    };
    addPage("Showcase", [](SceneObject& scene) {
        AddCamera(scene, Color::Hex(0xCFC6B8)); // a living-room wall
        AddTargets(scene);
        AddParts(scene);
    });
    addPage("ShowcaseDrawing", [](SceneObject& scene) {
        AddCamera(scene, Look::ink);
        AddDrawingComponents(scene);
    });
    addPage("ShowcaseWidgets", AddWidgetsPage);
    addPage("ShowcaseFields", AddFieldsPage);
    addPage("ShowcaseDialog", AddDialogPage);
    addPage("ShowcaseSetup", AddSetupPage);
    addPage("ShowcaseToys", AddToysPage);
    addPage("ShowcaseSpace", AddSpacePage);
    addPage("ShowcaseTileMap", AddTileMapPage);
    // The list is copied too, since the default one is a temporary.
    addPage("ShowcaseTiles", [tiles](SceneObject& scene) { AddTilePage(scene, tiles); });
}
