#include "app/showcase/ShowcaseScenes.h"

#include "app/showcase/DrawingComponents.h"
#include "app/showcase/DrawnParts.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Look.h"

static void AddCamera(SceneObject& scene, const Color& background) {
    scene.Add("Camera").Add<Camera>([&](Camera& camera) {
        camera.background = background;
        camera.transform().SetLocalPosition({0, 1, -10});
    });
}

void RegisterShowcaseScenes(Scenes& scenes) {
    scenes.Register("Showcase", [](SceneObject& scene) {
        AddCamera(scene, Color::Hex(0xCFC6B8)); // a living-room wall
        AddDrawnParts(scene);
    });
    scenes.Register("ShowcaseDrawing", [](SceneObject& scene) {
        AddCamera(scene, Look::ink);
        AddDrawingComponents(scene);
    });
}
