#include "engine/render/RenderTarget.h"

#include "engine/async/Waits.h"

#include <epoxy/gl.h>

#include <cstdint>

// For a later reading, the graphics card copies the picture into a buffer of its own when it gets there. The
// buffer is looked into once in every frame, and read when the copy is complete.

RenderTarget::RenderTarget(glm::ivec2 size) : texture_(std::make_shared<Texture>(size)) {
    glGenFramebuffers(1, &framebuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_->id(), 0);
}

RenderTarget::~RenderTarget() {
    lifetime_.End();
    glDeleteFramebuffers(1, &framebuffer_);
    glDeleteBuffers(int(freeBuffers_.size()), freeBuffers_.data());
}

Image RenderTarget::Read() const { return texture_->Read(); }

namespace {

// A copy on its way, which is given up with the coroutine that waits for it.
class PictureCopy {
public:
    PictureCopy(std::vector<unsigned>& freeBuffers, unsigned framebuffer, glm::ivec2 size)
        : freeBuffers_(freeBuffers), size_(size) {
        if (freeBuffers.empty()) {
            glGenBuffers(1, &buffer_);
            glBindBuffer(GL_PIXEL_PACK_BUFFER, buffer_);
            glBufferData(GL_PIXEL_PACK_BUFFER, byteCount(), nullptr, GL_STREAM_READ);
        } else {
            buffer_ = freeBuffers.back();
            freeBuffers.pop_back();
            glBindBuffer(GL_PIXEL_PACK_BUFFER, buffer_);
        }
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
        glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        glBindBuffer(GL_PIXEL_PACK_BUFFER, 0);
        fence_ = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
        glFlush();
    }
    ~PictureCopy() {
        glDeleteSync(fence_);
        freeBuffers_.push_back(buffer_);
    }
    PictureCopy(const PictureCopy&) = delete;
    PictureCopy& operator=(const PictureCopy&) = delete;

    bool IsComplete() const { return glClientWaitSync(fence_, 0, 0) != GL_TIMEOUT_EXPIRED; }

    Image Read() const {
        std::vector<std::uint8_t> bytes;
        glBindBuffer(GL_PIXEL_PACK_BUFFER, buffer_);
        const auto* pixels = static_cast<const std::uint8_t*>(
            glMapBufferRange(GL_PIXEL_PACK_BUFFER, 0, byteCount(), GL_MAP_READ_BIT));
        if (pixels)
            bytes.assign(pixels, pixels + byteCount());
        else
            bytes.resize(std::size_t(byteCount()));
        glUnmapBuffer(GL_PIXEL_PACK_BUFFER);
        glBindBuffer(GL_PIXEL_PACK_BUFFER, 0);
        return {size_, std::move(bytes)};
    }

private:
    GLsizeiptr byteCount() const { return GLsizeiptr(size_.x) * size_.y * 4; }

    std::vector<unsigned>& freeBuffers_;
    glm::ivec2 size_;
    unsigned buffer_ = 0;
    GLsync fence_ = nullptr;
};

Task<void> WaitAndRead(
    std::shared_ptr<PictureCopy> copy, std::function<void(Image)> done, CancellationToken) {
    do
        co_await NextFrame();
    while (!copy->IsComplete());
    Image image = copy->Read();
    copy.reset(); // `done` may destroy the target
    done(std::move(image));
}

} // namespace

void RenderTarget::ReadLater(std::function<void(Image)> done) {
    Forget(WaitAndRead(
        std::make_shared<PictureCopy>(freeBuffers_, framebuffer_, size()), std::move(done), lifetime_));
}
