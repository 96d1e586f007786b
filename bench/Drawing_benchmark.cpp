/*
 * Measures the processor's share of drawing 5000 sprites in two ways, by a bare OpenGL loop and
 * through scene objects, camera and render list, and separately the cost of asking for a target's
 * picture. Both sprite benchmarks use the same places, quad sizes, texture size and target size,
 * so their times can be compared. In both, rasterizing is switched off around the measured loop
 * and glFinish closes an iteration. The World is made first and the GL objects after it.
 */
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderList.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/render/gl/FullPicture.h"
#include "engine/render/gl/Shaders.h"

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

constexpr int spriteCount = 5'000;
constexpr glm::ivec2 pictureSize {1280, 720};

// Fills a grid of 100 columns and 50 rows; the integer division in index / 100 picks the row.
// Index 0 lies at (-1.65, -0.9) and index 4999 at (1.65, 0.85). Columns are 1/30 apart and the
// sprites 0.04 wide, so neighbours overlap.
static glm::vec2 PlaceOf(int index) {
    return {float(index % 100) / 30 - 1.65f, float(index / 100) / 28 - 0.9f};
}

// The same sprites without an engine: one loop over plain records, one buffer, one call.
class SpriteLoop {
public:
    SpriteLoop() {
        for (int i = 0; i < spriteCount; ++i)
            sprites_.push_back({PlaceOf(i), {0.02f, 0.02f}, 0xFFFFFFFF});
        std::vector<std::uint16_t> indices;
        // Four corners make two triangles: sprite 1 yields 4, 5, 6 and 6, 5, 7. The highest index
        // is 4999 * 4 + 3 = 19999, which fits 16 bits; above 16384 sprites the cast would wrap
        // around.
        for (int i = 0; i < spriteCount; ++i)
            for (const int corner : {0, 1, 2, 2, 1, 3})
                indices.push_back(std::uint16_t(i * 4 + corner));
        unsigned buffers[2];
        glGenBuffers(2, buffers);
        glGenVertexArrays(1, &records_);
        glBindVertexArray(records_);
        // The vertex array remembers the element buffer bound while it is itself bound, so this
        // has to follow glBindVertexArray. Draw then gets the indices back by binding the vertex
        // array alone.
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[0]);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
        buffer_ = buffers[1];
        // The attribute pointers below take hold of the buffer bound here. Draw can give it new
        // storage without setting them again, because the buffer's name stays the same.
        glBindBuffer(GL_ARRAY_BUFFER, buffer_);
        const auto place = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
        glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Corner), place(offsetof(Corner, position)));
        glVertexAttribPointer(1, 2, GL_FLOAT, false, sizeof(Corner), place(offsetof(Corner, texturePoint)));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Corner), place(offsetof(Corner, color)));
        for (const unsigned i : {0u, 1u, 2u})
            glEnableVertexAttribArray(i);
    }

    void Draw(const RenderTarget& target, Texture& texture, const glm::mat4& view) {
        corners_.clear();
        for (const Sprite& sprite : sprites_) {
            const glm::vec2 min = sprite.position - sprite.halfSize, max = sprite.position + sprite.halfSize;
            corners_.push_back({{min.x, min.y, 0}, {0, 1}, sprite.color});
            corners_.push_back({{max.x, min.y, 0}, {1, 1}, sprite.color});
            corners_.push_back({{min.x, max.y, 0}, {0, 0}, sprite.color});
            corners_.push_back({{max.x, max.y, 0}, {1, 0}, sprite.color});
        }
        glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer());
        glViewport(0, 0, target.size().x, target.size().y);
        glClear(GL_COLOR_BUFFER_BIT);
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        glBindVertexArray(records_);
        glBindBuffer(GL_ARRAY_BUFFER, buffer_);
        // 20000 corners of 24 bytes, 480000 bytes, are sent anew per call. Fresh storage can spare
        // the driver a wait for a draw that still reads the old one.
        glBufferData(
            GL_ARRAY_BUFFER, GLsizeiptr(corners_.size() * sizeof(Corner)), corners_.data(), GL_STREAM_DRAW);
        program_.Use();
        program_.Set("view", view);
        UseTexture(program_, "picture", 0, texture.id());
        glDrawElements(GL_TRIANGLES, spriteCount * 6, GL_UNSIGNED_SHORT, nullptr);
    }

private:
    struct Sprite {
        glm::vec2 position;
        glm::vec2 halfSize;
        std::uint32_t color;
    };
    struct Corner {
        glm::vec3 position;
        glm::vec2 texturePoint;
        std::uint32_t color;
    };

    std::vector<Sprite> sprites_;
    std::vector<Corner> corners_;
    unsigned records_ = 0;
    unsigned buffer_ = 0;
    GlProgram program_ {
        Shaders::pictureVertex, std::string(Shaders::clipCoverage) + std::string(Shaders::pictureFragment)};
};

// What the graphics card does with the sprites is the same on both sides, and takes most of the time where
// the processor stands in for it. So it is told to stop before any pixel.
static void LoopOf5000Sprites(benchmark::State& state) {
    World world(ClockSource::Frames);
    const RenderTarget target(pictureSize);
    Texture texture(Image({64, 64}));
    auto& camera = ActiveScene().Add("Camera").Add<Camera>();
    SpriteLoop loop;
    glEnable(GL_RASTERIZER_DISCARD);
    for (auto _ : state) {
        loop.Draw(target, texture, camera.projectionMatrix(16.0f / 9) * camera.viewMatrix());
        // Waits for the driver to finish, so that work it has put off is counted in the iteration
        // that caused it.
        glFinish();
    }
    glDisable(GL_RASTERIZER_DISCARD);
}
BENCHMARK(LoopOf5000Sprites)->Unit(benchmark::kMicrosecond)->MeasureProcessCPUTime();

// To reach: 1.5 times the time of the loop, and fewer than 10 calls to the graphics card.
static void FrameOf5000Sprites(benchmark::State& state) {
    World world(ClockSource::Frames);
    RenderTarget target(pictureSize);
    const auto texture = std::make_shared<Texture>(Image({64, 64}));
    auto& camera = ActiveScene().Add("Camera").Add<Camera>();
    for (int i = 0; i < spriteCount; ++i) {
        auto& sprite = ActiveScene().Add("Sprite").Add<SpriteRenderer>();
        sprite.picture = texture;
        // Twice the half size of 0.02 in SpriteLoop, so both sides draw quads of the same extent.
        sprite.size = {0.04f, 0.04f};
        sprite.transform().SetLocalPosition({PlaceOf(i), 0});
    }
    glEnable(GL_RASTERIZER_DISCARD);
    for (auto _ : state) {
        world.Step(0.016f);
        camera.DrawInto(target);
        glFinish();
    }
    glDisable(GL_RASTERIZER_DISCARD);
    state.counters["calls"] = RenderList::Current().callCount();
}
BENCHMARK(FrameOf5000Sprites)->Unit(benchmark::kMicrosecond)->MeasureProcessCPUTime();

// To reach: 2 ms, which is what recording may cost the main thread beyond drawing.
static void PictureReadLater(benchmark::State& state) {
    World world(ClockSource::Frames);
    RenderTarget target(pictureSize);
    int count = 0;
    for (auto _ : state) {
        // Nothing is drawn and no time passes in Step(0), so the loop measures the request and the
        // frame around it.
        target.ReadLater([&](Image image) { count += image.size().x > 0; });
        world.Step(0);
    }
    benchmark::DoNotOptimize(count);
}
BENCHMARK(PictureReadLater)->Unit(benchmark::kMicrosecond);
