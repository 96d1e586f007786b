#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Drawing.h"

#include <vector>

class Renderer;

// All that can be seen in a World, and the cameras that see it.
class RenderList {
public:
    static RenderList& Current();

    RenderList();

    void Add(Renderer& renderer);
    void Remove(Renderer& renderer);
    void Add(Camera& camera);
    void Remove(Camera& camera);

    std::vector<Camera*> CamerasInOrder() const;

    void DrawWorld(const Surface& surface, const glm::mat4& view, const Camera& camera);
    void DrawScreen(const Surface& surface);
    bool HasScreenRenderers() const;

    int callCount() const { return drawing_.callCount(); } // to the graphics card, for the last picture

private:
    struct Entry {
        int order;
        float distance;
        Renderer* renderer;
    };

    void SortRenderers();
    void DrawEntries();

    std::vector<Renderer*> renderers_;
    bool isSorted_ = true; // by creation
    std::vector<Camera*> cameras_;
    std::vector<Entry> entries_; // of the picture being drawn
    Drawing drawing_;
};
