#pragma once

#include "engine/async/Lifetime.h"
#include "engine/render/Texture.h"

#include <functional>
#include <memory>
#include <vector>

// A texture that cameras draw into, of exactly the size that was asked for.
class RenderTarget {
public:
    explicit RenderTarget(glm::ivec2 size);
    ~RenderTarget();
    RenderTarget(const RenderTarget&) = delete;
    RenderTarget& operator=(const RenderTarget&) = delete;

    glm::ivec2 size() const { return texture_->size(); }
    const std::shared_ptr<Texture>& texture() const { return texture_; }

    Image Read() const; // waits for the graphics card

    // Hands over the present picture some frames later, on the main thread and in order, without making
    // anybody wait. Pictures that are still on their way when the target goes are dropped.
    void ReadLater(std::function<void(Image)> done);

    unsigned framebuffer() const { return framebuffer_; } // OpenGL's name

private:
    std::shared_ptr<Texture> texture_;
    unsigned framebuffer_ = 0;
    std::vector<unsigned> freeBuffers_;
    Lifetime lifetime_;
};
