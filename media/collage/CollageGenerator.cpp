/*
 * Composes a collage by laying out a canvas in the active scene and drawing it with a camera of
 * its own. Images are loaded on a worker, but scene objects are made back on the main thread.
 * After a frame for the layout the camera draws into a target, the temporary objects are destroyed
 * and the pixels become a texture.
 */
#include "media/collage/CollageGenerator.h"

#include "engine/async/Waits.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "media/collage/CollageLayout.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

namespace CollageGenerator {

static std::vector<Image> LoadImages(const std::vector<std::filesystem::path>& paths, bool mayBeMissing) {
    std::vector<Image> images;
    for (const std::filesystem::path& path : paths)
        try {
            images.push_back(Image::Load(path));
        } catch (const std::exception& error) {
            // A missing file may be skipped, but one that exists and can't be read is an error
            // even for the photo strips.
            if (!mayBeMissing || std::filesystem::exists(path))
                throw;
            Log(LogLevel::Warning, fmt::format("FileNotFound: {} {}", path.string(), error.what()));
        }
    return images;
}

static void Fill(const std::vector<Ref<UIImage>>& photos, const std::vector<Image>& images) {
    static constexpr std::array figures {"trophy", "party-popper", "basketball", "star", "boxing-glove",
        "sparkles", "soccer-ball", "musical-notes", "video-game"};
    // Images come first and figures follow from the start of the list: with 9 places and 7 images,
    // places 7 and 8 get the trophy and the party popper.
    for (std::size_t i = 0; i < photos.size(); ++i)
        if (i < images.size()) {
            photos[i]->picture = std::make_shared<Texture>(images[i], Mipmaps::Made);
        } else {
            photos[i]->picture = Picture(std::string("icons/") + figures.at(i - images.size()));
            photos[i]->fit = ImageFit::Inside;
            photos[i]->rectangle().SetSizeDelta(glm::vec2(-80));
        }
}

// Only this camera sees the canvas, and draws when it is told to.
static Camera& AddCamera(SceneObject& collage, std::shared_ptr<RenderTarget> target) {
    return collage.Add<Camera>([&](Camera& camera) {
        camera.layers = collage.layer;
        camera.target = std::move(target);
        camera.SetEnabled(false);
    });
}

static Canvas& AddCanvas(SceneObject& collage, Camera& camera) {
    SceneObject& object = collage.Add("Canvas");
    object.layer = collage.layer;
    return object.Add<Canvas>([&](Canvas& canvas) {
        canvas.space = CanvasSpace::Camera;
        canvas.camera = camera;
    });
}

Task<std::shared_ptr<Texture>> GenerateComposedThumbnailsTexture(ThumbnailCollageDefinition definition) {
    const CompositionStrategy strategy = definition.compositionStrategy;
    std::vector<std::filesystem::path> paths = co_await definition.GetLocalImagePathsFromComponents();
    // Cuts off surplus paths, as 12 to 9 for the strips; min keeps it from adding empty ones.
    paths.resize(std::min(paths.size(), SupportedNumberOfImages(strategy)));
    co_await OnWorker();
    const std::vector<Image> images = LoadImages(paths, strategy == CompositionStrategy::PhotoStripsLayout);
    co_await OnMainThread();

    SceneObject& collage = ActiveScene().Add("Collage");
    // Another scene may be loaded during the wait below, which must not take the collage away.
    World::Current().scenes.KeepThroughLoads(collage);
    collage.layer = LayerNamed("Collage");
    const LayoutOrientation orientation = OrientationOf(strategy);
    const auto target = std::make_shared<RenderTarget>(GetExportDimension(orientation));
    Camera& camera = AddCamera(collage, target);
    camera.halfHeight = float(GetCameraDepth(orientation));
    Canvas& canvas = AddCanvas(collage, camera);
    // Counts paths, not images, so missing files still shape the layout: 4 paths with one missing
    // make two strips with 3 photos and 3 figures.
    Fill(AddCollageLayout(canvas, strategy, paths.size()), images);
    co_await EndOfFrame(); // it has been laid out
    camera.DrawInto(*target);
    // target is shared, so it outlives the camera and can still be read.
    collage.Destroy();
    co_return std::make_shared<Texture>(target->Read()); // which outlives a standby
}

} // namespace CollageGenerator
