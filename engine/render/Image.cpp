#include "engine/render/Image.h"

#include <SDL_image.h>
#include <opencv2/imgproc.hpp>

#include <array>
#include <fstream>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string_view>

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Surface SurfaceOn(const Image& image) {
    const glm::ivec2 size = image.size();
    return {SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(image.bytes().data()), size.x,
                size.y, 32, size.x * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface};
}

Image CopyOf(SDL_Surface* surface) {
    Surface rgba(surface, SDL_FreeSurface);
    if (!rgba)
        throw std::runtime_error(IMG_GetError());
    // Converts by the formats alone; a blit would mix the colours with what is there.
    if (rgba->format->format != SDL_PIXELFORMAT_RGBA32)
        rgba.reset(SDL_ConvertSurfaceFormat(rgba.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!rgba)
        throw std::runtime_error(SDL_GetError());
    const std::size_t rowBytes = std::size_t(rgba->w) * 4;
    std::vector<std::uint8_t> bytes;
    bytes.reserve(rowBytes * std::size_t(rgba->h));
    for (int y = 0; y < rgba->h; ++y) {
        const auto* row = static_cast<const std::uint8_t*>(rgba->pixels) + std::size_t(y) * rgba->pitch;
        bytes.insert(bytes.end(), row, row + rowBytes);
    }
    return Image({rgba->w, rgba->h}, std::move(bytes));
}

std::vector<std::uint8_t> Encode(
    const Image& image, const std::function<int(SDL_Surface*, SDL_RWops*)>& write) {
    if (image.IsEmpty())
        throw std::runtime_error("An image without pixels can't be encoded");
    std::vector<std::uint8_t> file(image.bytes().size() * 2 + 65'536); // more than any picture needs
    SDL_RWops* stream = SDL_RWFromMem(file.data(), int(file.size()));
    const int result = write(SurfaceOn(image).get(), stream);
    const Sint64 length = SDL_RWtell(stream);
    SDL_RWclose(stream);
    if (result != 0)
        throw std::runtime_error(IMG_GetError());
    file.resize(std::size_t(length));
    return file;
}

cv::Mat MatrixOn(const Image& image) {
    return {image.size().y, image.size().x, CV_8UC4, const_cast<std::uint8_t*>(image.bytes().data())};
}

} // namespace

Image::Image(glm::ivec2 size, std::vector<std::uint8_t> bytes) : size_(size), bytes_(std::move(bytes)) {
    if (bytes_.size() != std::size_t(size.x) * size.y * 4)
        throw std::invalid_argument("The pixels don't fill the image");
}

Image Image::Load(const std::filesystem::path& file) try {
    return CopyOf(IMG_Load(file.c_str()));
} catch (const std::exception& error) {
    throw std::runtime_error("Can't read the picture " + file.string() + ": " + error.what());
}

glm::ivec2 Image::SizeOfPng(const std::filesystem::path& file) {
    // The signature; the length and the name of the first chunk; width and height, highest byte first.
    constexpr std::string_view signature("\x89PNG\r\n\x1a\n");
    constexpr std::size_t width = 16, height = 20;
    std::array<char, 24> start {};
    std::ifstream(file, std::ios::binary).read(start.data(), start.size());
    if (!std::string_view(start.data(), start.size()).starts_with(signature))
        throw std::runtime_error("Can't read the picture " + file.string());
    const auto number = [&](std::size_t place) {
        int value = 0;
        for (std::size_t i = place; i < place + 4; ++i)
            value = value * 256 + std::uint8_t(start[i]);
        return value;
    };
    return {number(width), number(height)};
}

Image Image::Decode(std::span<const std::uint8_t> fileBytes) {
    return CopyOf(IMG_Load_RW(SDL_RWFromConstMem(fileBytes.data(), int(fileBytes.size())), 1));
}

void Image::Save(const std::filesystem::path& file) const {
    const std::filesystem::path ending = file.extension();
    const bool isJpeg = ending == ".jpg" || ending == ".jpeg";
    const std::vector<std::uint8_t> bytes = isJpeg ? EncodeJpeg() : EncodePng();

    const std::filesystem::path unfinished = file.string() + ".part";
    std::ofstream stream(unfinished, std::ios::binary);
    stream.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    stream.close();
    if (!stream) {
        std::error_code ignored;
        std::filesystem::remove(unfinished, ignored);
        throw std::runtime_error("Can't write the picture " + file.string());
    }
    std::filesystem::rename(unfinished, file);
}

std::vector<std::uint8_t> Image::EncodePng() const {
    return Encode(
        *this, [](SDL_Surface* surface, SDL_RWops* stream) { return IMG_SavePNG_RW(surface, stream, 0); });
}

std::vector<std::uint8_t> Image::EncodeJpeg(int quality) const {
    return Encode(*this, [quality](SDL_Surface* surface, SDL_RWops* stream) {
        return IMG_SaveJPG_RW(surface, stream, 0, quality);
    });
}

glm::u8vec4 Image::Pixel(int x, int y) const {
    const std::uint8_t* bytes = &bytes_.at((std::size_t(y) * size_.x + x) * 4);
    return {bytes[0], bytes[1], bytes[2], bytes[3]};
}

void Image::SetPixel(int x, int y, glm::u8vec4 color) {
    std::uint8_t* bytes = &bytes_.at((std::size_t(y) * size_.x + x) * 4);
    for (int i = 0; i < 4; ++i)
        bytes[i] = color[i];
}

Image Image::Part(glm::ivec2 topLeft, glm::ivec2 size) const {
    Image part(size);
    MatrixOn (*this)({topLeft.x, topLeft.y, size.x, size.y}).copyTo(MatrixOn(part));
    return part;
}

Image Image::Resized(glm::ivec2 size) const {
    Image resized(size);
    cv::Mat target = MatrixOn(resized);
    const bool isSmaller = size.x < size_.x && size.y < size_.y;
    cv::resize(MatrixOn(*this), target, target.size(), 0, 0, isSmaller ? cv::INTER_AREA : cv::INTER_LINEAR);
    return resized;
}

void Image::FlipRows() {
    cv::Mat matrix = MatrixOn(*this);
    cv::flip(matrix, matrix, 0);
}
