#include "engine/render/RenderList.h"

#include "engine/core/UnusedAssets.h"
#include "engine/core/World.h"
#include "engine/render/Renderer.h"

RenderList& RenderList::Current() { return World::Current().services.Get<RenderList>(); }

RenderList::RenderList() {
    World& world = World::Current();
    world.services.Get<UnusedAssets>().freeing.Subscribe(world.lifetime(), FreeUnusedPictures);
}

void RenderList::Add(Renderer& renderer) {
    isSorted_ = isSorted_ && (renderers_.empty() || renderers_.back()->number_ < renderer.number_);
    renderer.index_ = renderers_.size();
    renderers_.push_back(&renderer);
}

void RenderList::Remove(Renderer& renderer) {
    renderers_[renderer.index_] = renderers_.back();
    renderers_[renderer.index_]->index_ = renderer.index_;
    renderers_.pop_back();
    isSorted_ = isSorted_ && renderer.index_ == renderers_.size();
}

void RenderList::SortRenderers() {
    if (isSorted_)
        return;
    std::sort(renderers_.begin(), renderers_.end(),
        [](const Renderer* a, const Renderer* b) { return a->number_ < b->number_; });
    for (std::size_t i = 0; i < renderers_.size(); ++i)
        renderers_[i]->index_ = i;
    isSorted_ = true;
}

void RenderList::Add(Camera& camera) { cameras_.push_back(&camera); }
void RenderList::Remove(Camera& camera) { std::erase(cameras_, &camera); }

std::vector<Camera*> RenderList::CamerasInOrder() const {
    std::vector<Camera*> cameras = cameras_;
    std::stable_sort(
        cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) { return a->order < b->order; });
    return cameras;
}

void RenderList::DrawWorld(const Surface& surface, const glm::mat4& view, const Camera& camera) {
    SortRenderers();
    const glm::vec3 forward = camera.transform().forward();
    entries_.clear();
    for (Renderer* renderer : renderers_)
        if (renderer->drawnBy == DrawnBy::Cameras && (renderer->object().layer & camera.layers) != 0) {
            const glm::vec3 position = renderer->transform().worldMatrix()[3];
            entries_.push_back({renderer->order, glm::dot(position, forward), renderer});
        }
    const Transform& eye = camera.transform();
    const bool hasPerspective = camera.projection == Projection::Perspective;
    drawing_.Begin(surface, view, {eye.position(), eye.right(), eye.up(), forward, hasPerspective});
    DrawEntries();
}

void RenderList::DrawScreen(const Surface& surface) {
    SortRenderers();
    entries_.clear();
    for (Renderer* renderer : renderers_)
        if (renderer->drawnBy == DrawnBy::Screen)
            entries_.push_back({renderer->order, 0, renderer});
    drawing_.BeginPixels(surface);
    DrawEntries();
}

bool RenderList::HasScreenRenderers() const {
    return std::any_of(renderers_.begin(), renderers_.end(),
        [](const Renderer* renderer) { return renderer->drawnBy == DrawnBy::Screen; });
}

void RenderList::DrawEntries() {
    const auto isBehind = [](const Entry& a, const Entry& b) {
        return a.order != b.order ? a.order < b.order : a.distance > b.distance;
    };
    if (!std::is_sorted(entries_.begin(), entries_.end(), isBehind))
        std::stable_sort(entries_.begin(), entries_.end(), isBehind);

    for (const Entry& entry : entries_) {
        drawing_.SetBlending(entry.renderer->blending);
        RunGuarded([&] { entry.renderer->Draw(drawing_); });
    }
    drawing_.Finish();
}
