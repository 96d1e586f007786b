#include "engine/render/Picture.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"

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
