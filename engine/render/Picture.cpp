#include "engine/render/Picture.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/render/EdgedPicture.h"

#include <fmt/format.h>
#include <opencv2/imgproc.hpp>

#include <algorithm>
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

static Image LoadOrStandIn(const std::filesystem::path& file) try { return Image::Load(file); } catch (...) {
    LogError(std::current_exception());
    return StandIn();
}

// How much of a pixel the edge covers follows from its distance to the silhouette.
static Image AddEdge(const Image& image, int margin, float width, const Color& color) {
    const cv::Mat pixels(
        image.size().y, image.size().x, CV_8UC4, const_cast<std::uint8_t*>(image.bytes().data()));
    cv::Mat picture, opacities, distances;
    cv::copyMakeBorder(
        pixels, picture, margin, margin, margin, margin, cv::BORDER_CONSTANT, cv::Scalar::all(0));
    cv::extractChannel(picture, opacities, 3);
    cv::distanceTransform(opacities < 128, distances, cv::DIST_L2, cv::DIST_MASK_PRECISE);

    Image edged(image.size() + 2 * margin);
    for (int y = 0; y < picture.rows; ++y)
        for (int x = 0; x < picture.cols; ++x) {
            const cv::Vec4b& pixel = picture.at<cv::Vec4b>(y, x);
            const float inside = float(pixel[3]) / 255;
            const float edge = (1 - inside) * std::clamp(width + 1 - distances.at<float>(y, x), 0.f, 1.f);
            const float opacity = inside + edge;
            if (opacity == 0)
                continue;
            const glm::vec3 own(pixel[0], pixel[1], pixel[2]);
            const glm::vec3 around = 255.f * glm::vec3(color.red, color.green, color.blue);
            const glm::vec3 mixed = (own * inside + around * edge) / opacity;
            edged.SetPixel(x, y, glm::u8vec4(glm::round(glm::vec4(mixed, opacity * 255))));
        }
    return edged;
}

// On a worker. An edge's width is a share of the picture's.
static PictureRef LoadPicture(std::string_view name, float edge, const Color& edgeColor) try {
    const std::filesystem::path file = AssetFile(std::string(name) + ".png");
    const glm::ivec2 size = Image::SizeOfPng(file);
    const float width = edge * float(size.x);
    const int margin = int(std::ceil(width));
    const auto load = [=] {
        Image image = LoadOrStandIn(file);
        return margin > 0 ? AddEdge(image, margin, width, edgeColor) : image;
    };
    PictureRef picture = std::make_shared<Texture>(size + 2 * margin, load, Mipmaps::Made);
    picture.topLeft = (float(margin) - width) / glm::vec2(size + 2 * margin);
    picture.bottomRight = 1.0f - picture.topLeft;
    return picture;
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
    return loaded[std::string(name)] = LoadPicture(name, 0, {});
}

EdgedPicture WithEdge(std::string_view name, float width, float edge, const Color& color) {
    constexpr float steps = 1000; // finer differences are not worth another picture
    const float share = std::round(std::clamp(edge / width, 0.0f, 0.5f) * steps) / steps;
    const std::string key =
        fmt::format("{} with an edge of {} in {} {} {}", name, share, color.red, color.green, color.blue);
    PictureRef& picture = LoadedPictures()[key];
    if (!picture)
        picture = LoadPicture(name, share, color);
    return {picture, width + 2 * edge};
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
