#include "engine/render/Picture.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/render/Drawing.h"
#include "engine/render/EdgedPicture.h"
#include "engine/render/RenderTarget.h"
#include "engine/ui/Look.h"

#include <epoxy/gl.h>
#include <fmt/format.h>
#include <glm/gtc/constants.hpp>

#include <cmath>
#include <map>

glm::vec2 PictureRef::size() const {
    return texture ? glm::abs(bottomRight - topLeft) * glm::vec2(texture->size()) : glm::vec2(0);
}

static Image StandIn() {
    constexpr int size = 64, field = 16;
    Image image(glm::ivec2 {size});
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
            image.SetPixel(x, y,
                (x / field + y / field) % 2 ? glm::u8vec4(255, 0, 255, 255) : glm::u8vec4(0, 0, 0, 255));
    return image;
}

static Image LoadOrStandIn(std::string_view name) try {
    return Image::Load(AssetFile(std::string(name) + ".png"));
} catch (...) {
    LogError(std::current_exception());
    return StandIn();
}

static std::map<std::string, PictureRef, std::less<>>& LoadedPictures() {
    static auto& loaded = *new std::map<std::string, PictureRef, std::less<>>();
    return loaded;
}

PictureRef Picture(std::string_view name) {
    auto& loaded = LoadedPictures();
    const auto found = loaded.find(name);
    if (found != loaded.end())
        return found->second;
    const auto texture = std::make_shared<Texture>(LoadOrStandIn(name), Mipmaps::Made);
    return loaded[std::string(name)] = texture;
}

// The silhouette is drawn shifted to all sides, then the picture over it.
static PictureRef PaintEdge(const PictureRef& picture, float edge) {
    constexpr int copies = 16;
    const float width = edge * picture.size().x;
    const float margin = std::ceil(width);
    const Rect area = Rect::FromSize(glm::vec2(margin), picture.size());
    const RenderTarget target(glm::ivec2(picture.size() + 2 * margin));

    Drawing drawing;
    drawing.BeginPixels({target.framebuffer(), target.size()});
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    for (int i = 0; i < copies; ++i) {
        const float angle = glm::two_pi<float>() * float(i) / copies;
        const glm::vec2 shift = width * glm::vec2(std::cos(angle), std::sin(angle));
        drawing.DrawPicture(glm::mat4(1), {area.min + shift, area.max + shift}, picture, Look::ink);
    }
    drawing.DrawPicture(glm::mat4(1), area, picture);
    drawing.Finish();

    PictureRef edged = target.texture();
    glBindTexture(GL_TEXTURE_2D, edged.texture->id());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 1000);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glGenerateMipmap(GL_TEXTURE_2D);
    edged.topLeft = (area.min - width) / glm::vec2(target.size());
    edged.bottomRight = 1.0f - edged.topLeft;
    return edged;
}

PictureRef EdgedPicture(std::string_view name, float edge) {
    constexpr float steps = 1000; // finer differences are not worth another picture
    edge = std::round(std::clamp(edge, 0.0f, 0.5f) * steps) / steps;
    const std::string key = fmt::format("{} with an edge of {}", name, edge);
    auto& loaded = LoadedPictures();
    if (const auto found = loaded.find(key); found != loaded.end())
        return found->second;
    const PictureRef edged = PaintEdge(Picture(name), edge);
    return loaded[key] = edged;
}

void FreeUnusedPictures() {
    std::erase_if(LoadedPictures(), [](const auto& entry) { return entry.second.texture.use_count() == 1; });
}

static Image GlowImage() {
    constexpr int size = 128;
    Image image(glm::ivec2 {size});
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            const float fromMiddle = glm::length((glm::vec2(x, y) + 0.5f) / float(size / 2) - 1.0f);
            const float light = std::max(1 - fromMiddle, 0.0f);
            image.SetPixel(x, y, glm::u8vec4(255, 255, 255, light * light * 255));
        }
    return image;
}

const PictureRef& GlowPicture() {
    static const PictureRef& glow = *new PictureRef(std::make_shared<Texture>(GlowImage(), Mipmaps::Made));
    return glow;
}
