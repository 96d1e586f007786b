#pragma once

#include "engine/render/Texture.h"

#include <functional>
#include <memory>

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
    // anybody wait. Those still on their way when the target goes are dropped.
    void ReadLater(std::function<void(Image)> done);

private:
    friend class Graphics;
    struct Reads;

    std::shared_ptr<Texture> texture_;
    unsigned framebuffer_ = 0;
    std::unique_ptr<Reads> reads_;
};
