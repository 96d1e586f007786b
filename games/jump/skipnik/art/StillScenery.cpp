/*
 * Paints a group of shapes into a texture with a second camera and shows that texture as a single
 * sprite. AddTo builds the shapes' holder, the painting camera and the sprite; the caller then
 * fills the holder. OnFrame paints when there is no texture or the main camera's picture size has
 * changed.
 */
#include "games/jump/skipnik/art/StillScenery.h"

#include "engine/device/Standby.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Layers.h"

namespace JumpRope {

StillScenery& StillScenery::AddTo(
    SceneObject& parent, Camera& camera, const glm::vec3& viewpoint, const Color& sky, int order) {
    SceneObject& object = parent.Add("Scenery");
    StillScenery& scenery = object.Add<StillScenery>();
    scenery.camera_ = camera;
    scenery.shapes = object.Add("Shapes");
    scenery.shapes->SetActive(false);

    SceneObject& painter = object.Add("Painter");
    painter.SetActive(false); // it paints only when it is told to
    painter.transform().SetLocalPosition(viewpoint);
    scenery.painter_ = painter.Add<Camera>();
    scenery.painter_->layers = LayerNamed("StillScenery");
    scenery.painter_->background = sky;

    SceneObject& picture = object.Add("Picture");
    picture.transform().SetLocalPosition({viewpoint.x, viewpoint.y, 0});
    scenery.picture_ = picture.Add<SpriteRenderer>();
    scenery.skyAbove_ = picture.Add("SkyAbove").Add<ShapeRenderer>();
    scenery.skyAbove_->look.color = sky;
    scenery.picture_->order = scenery.skyAbove_->order = order;
    return scenery;
}

void StillScenery::OnCreated() {
    // Dropping the texture is enough, as the next frame finds none and paints again.
    Standby::Current().ended.Subscribe(*this, [this] { painted_ = nullptr; }); // it may be lost
}

void StillScenery::OnFrame() {
    if (!painted_ || painted_->size() != glm::ivec2(camera_->pictureSize()))
        Paint();
}

void StillScenery::Paint() {
    painted_ = std::make_shared<RenderTarget>(glm::ivec2(camera_->pictureSize()));
    painter_->target = painted_;
    // The view is copied only while painting, so a later change of the main camera's halfHeight
    // alone does not bring a new picture.
    painter_->halfHeight = camera_->halfHeight;
    painter_->leastAspect = camera_->leastAspect;

    // The shapes are active just for the painting. Their layer is set each time, so that those
    // added since are seen by the painting camera too.
    shapes->SetActive(true);
    for (const Ref<Renderer>& renderer : shapes->FindAllInChildren<Renderer>(Search::InactiveToo))
        renderer->object().layer = painter_->layers;
    painter_->DrawInto(*painted_);
    shapes->SetActive(false);
    picture_->picture = painted_->texture();
    picture_->size = skyAbove_->size = painter_->visibleArea().size();
    // Moved up by its full height, the sky begins exactly where the picture ends.
    skyAbove_->transform().SetLocalPosition({0, picture_->size.y, 0});
}

} // namespace JumpRope
