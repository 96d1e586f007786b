#include "engine/render/Picture.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/render/Drawing.h"
#include "engine/render/EdgedPicture.h"
#include "engine/render/RenderTarget.h"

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

static std::shared_ptr<Texture> LoadOrStandIn(std::string_view name) try {
    const std::filesystem::path file = AssetFile(std::string(name) + ".png");
    const auto load = [file] {
        try {
            return Image::Load(file);
        } catch (...) {
            LogError(std::current_exception());
            return StandIn();
        }
    };
    return std::make_shared<Texture>(Image::SizeOfPng(file), load, Mipmaps::Made);
} catch (...) {
    LogError(std::current_exception());
    return std::make_shared<Texture>(StandIn(), Mipmaps::Made);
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
    return loaded[std::string(name)] = LoadOrStandIn(name);
}

// The silhouette is drawn shifted to all sides, then the picture over it.
static PictureRef PaintEdge(const PictureRef& picture, float edge, const Color& color) {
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
        drawing.DrawPicture(glm::mat4(1), {area.min + shift, area.max + shift}, picture, color);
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

PictureRef EdgedPicture(std::string_view name, float edge, const Color& color) {
    constexpr float steps = 1000; // finer differences are not worth another picture
    edge = std::round(std::clamp(edge, 0.0f, 0.5f) * steps) / steps;
    const std::string key =
        fmt::format("{} with an edge of {} in {} {} {}", name, edge, color.red, color.green, color.blue);
    auto& loaded = LoadedPictures();
    if (const auto found = loaded.find(key); found != loaded.end())
        return found->second;
    const PictureRef edged = PaintEdge(Picture(name), edge, color);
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
