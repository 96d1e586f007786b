#include "engine/render/Texture.h"

#include "engine/render/Screen.h"
#include "engine/render/gl/FullPicture.h"
#include "engine/render/gl/OpaqueTextures.h"
#include "engine/render/gl/Shaders.h"

#include <epoxy/gl.h>
#include <opencv2/imgproc.hpp>

#include <stdexcept>

// Colours on the graphics card are multiplied by their opacity. Else transparent pixels, whose colour nobody
// chose, would show at the edges of a picture when it is drawn larger or smaller.

static bool IsOpaque(const Image& image) {
    std::uint8_t lowest = 255;
    for (std::size_t i = 3; i < image.bytes().size(); i += 4)
        lowest = std::min(lowest, image.bytes()[i]);
    return lowest == 255;
}

// Plain pointers and no division, so that many pixels are worked on at once.
static std::unique_ptr<std::uint8_t[]> MultiplyColors(const Image& image) {
    const std::size_t count = image.bytes().size() / 4;
    auto multiplied = std::make_unique_for_overwrite<std::uint8_t[]>(count * 4);
    const std::uint8_t* __restrict source = image.bytes().data();
    std::uint8_t* __restrict target = multiplied.get();
    const auto scaled = [](unsigned color, unsigned opacity) {
        const unsigned product = color * opacity + 128;
        return std::uint8_t((product + (product >> 8)) >> 8); // is product / 255, rounded
    };
    for (std::size_t i = 0; i < count; ++i) {
        const unsigned opacity = source[i * 4 + 3];
        target[i * 4] = scaled(source[i * 4], opacity);
        target[i * 4 + 1] = scaled(source[i * 4 + 1], opacity);
        target[i * 4 + 2] = scaled(source[i * 4 + 2], opacity);
        target[i * 4 + 3] = std::uint8_t(opacity);
    }
    return multiplied;
}

static void DivideColors(Image& image) {
    for (std::size_t i = 0; i < image.bytes().size(); i += 4)
        if (const int opacity = image.bytes()[i + 3]; opacity > 0 && opacity < 255)
            for (std::size_t part = i; part < i + 3; ++part)
                image.bytes()[part] = std::uint8_t(std::min(255, image.bytes()[part] * 255 / opacity));
}

// The graphics card does it: a black picture of ours would take longer than a frame to make and to send.
static void PaintBlack(unsigned texture) {
    GLint before = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &before);
    GLuint framebuffer = 0;
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    const float black[] {0, 0, 0, 1};
    glClearBufferfv(GL_COLOR, 0, black);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, GLuint(before));
    glDeleteFramebuffers(1, &framebuffer);
}

Texture::Texture(Mipmaps mipmaps) : mipmaps_(mipmaps) {
    Screen::Current().EnsureOpen();
    glGenTextures(1, &id_);
    glBindTexture(GL_TEXTURE_2D, id_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, mipmaps == Mipmaps::Made ? 1000 : 0);
    SetFilter(Filter::Linear);
    SetWrap(Wrap::Clamp);
}

Texture::Texture(glm::ivec2 size, Mipmaps mipmaps) : Texture(mipmaps) {
    Resize(glm::max(size, glm::ivec2(1)));
    PaintBlack(id_);
    UpdateMipmaps();
}

Texture::Texture(const Image& image, Mipmaps mipmaps) : Texture(mipmaps) { Upload(image); }

Texture::~Texture() {
    SetOpaque(id_, false); // the next texture may get its name
    glDeleteTextures(1, &id_);
    glDeleteTextures(int(planes_.size()), planes_.data());
}

void Texture::Upload(const Image& image) {
    const bool isOpaque = IsOpaque(image);
    if (isOpaque)
        Upload(image.size(), image.bytes());
    else
        Upload(image.size(), {MultiplyColors(image).get(), image.bytes().size()});
    SetOpaque(id_, isOpaque);
}

// The pixels are at hand: made here, they don't have to be drawn, which a software renderer does for each
// level.
static void UploadSmallerLevels(glm::ivec2 size, std::span<const std::uint8_t> rgba) {
    cv::Mat larger(size.y, size.x, CV_8UC4, const_cast<std::uint8_t*>(rgba.data()));
    for (int level = 1; larger.cols > 1 || larger.rows > 1; ++level) {
        cv::Mat smaller;
        const cv::Size half(std::max(larger.cols / 2, 1), std::max(larger.rows / 2, 1));
        cv::resize(larger, smaller, half, 0, 0, cv::INTER_AREA);
        glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, half.width, half.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
            smaller.data);
        larger = smaller;
    }
}

void Texture::Upload(glm::ivec2 size, std::span<const std::uint8_t> rgba) {
    if (size.x < 1 || size.y < 1 || rgba.size() != std::size_t(size.x) * size.y * 4)
        throw std::invalid_argument("The pixels don't fill the texture");
    Resize(size);
    SetOpaque(id_, false);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, rgba.data());
    if (mipmaps_ == Mipmaps::Made)
        UploadSmallerLevels(size, rgba);
}

void Texture::UploadPart(glm::ivec2 topLeft, const Image& image) {
    const glm::ivec2 end = topLeft + image.size();
    if (topLeft.x < 0 || topLeft.y < 0 || end.x > size_.x || end.y > size_.y)
        throw std::invalid_argument("The part doesn't lie within the texture");
    if (!IsOpaque(image))
        SetOpaque(id_, false);
    const std::unique_ptr<std::uint8_t[]> multiplied = MultiplyColors(image);
    glBindTexture(GL_TEXTURE_2D, id_);
    glTexSubImage2D(GL_TEXTURE_2D, 0, topLeft.x, topLeft.y, image.size().x, image.size().y, GL_RGBA,
        GL_UNSIGNED_BYTE, multiplied.get());
    UpdateMipmaps();
}

void Texture::Resize(glm::ivec2 size) {
    glBindTexture(GL_TEXTURE_2D, id_);
    if (size == size_)
        return;
    size_ = size;
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
}

void Texture::UpdateMipmaps() {
    if (mipmaps_ == Mipmaps::Made)
        glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::SetFilter(Filter filter) {
    const int larger = filter == Filter::Linear ? GL_LINEAR : GL_NEAREST;
    glBindTexture(GL_TEXTURE_2D, id_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, larger);
    glTexParameteri(
        GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, mipmaps_ == Mipmaps::Made ? GL_LINEAR_MIPMAP_LINEAR : larger);
}

void Texture::SetWrap(Wrap wrap) {
    const int mode = wrap == Wrap::Clamp ? GL_CLAMP_TO_EDGE : GL_REPEAT;
    glBindTexture(GL_TEXTURE_2D, id_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, mode);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, mode);
}

Image Texture::Read() const {
    Image image(size_);
    FramebufferOn(id_);
    glReadPixels(0, 0, size_.x, size_.y, GL_RGBA, GL_UNSIGNED_BYTE, image.bytes().data());
    DivideColors(image);
    return image;
}

// ---- Pictures of cameras and videos -------------------------------------------------------------------

namespace {

struct Plane {
    glm::ivec2 size;
    int bytesPerPixel;
};

std::vector<Plane> PlanesOf(const YuvPicture& picture) {
    const glm::ivec2 full = picture.size;
    const glm::ivec2 half = (full + 1) / 2;
    switch (picture.layout) {
    case YuvLayout::Yuyv:
        return {{{half.x, full.y}, 4}};
    case YuvLayout::Nv12:
        return {{full, 1}, {half, 2}};
    case YuvLayout::Yuv420:
        return {{full, 1}, {half, 1}, {half, 1}};
    case YuvLayout::Yuv422:
        return {{full, 1}, {{half.x, full.y}, 1}, {{half.x, full.y}, 1}};
    case YuvLayout::Yuv444:
        return {{full, 1}, {full, 1}, {full, 1}};
    }
    return {};
}

void UploadPlane(unsigned texture, const Plane& plane, const std::uint8_t* pixels, int rowBytes) {
    static constexpr GLenum formats[] = {0, GL_RED, GL_RG, 0, GL_RGBA};
    static constexpr int storedFormats[] = {0, GL_R8, GL_RG8, 0, GL_RGBA8};
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, rowBytes / plane.bytesPerPixel);
    glTexImage2D(GL_TEXTURE_2D, 0, storedFormats[plane.bytesPerPixel], plane.size.x, plane.size.y, 0,
        formats[plane.bytesPerPixel], GL_UNSIGNED_BYTE, pixels);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
}

const GlProgram& ProgramFor(YuvLayout layout) {
    static const GlProgram yuyv(Shaders::fullVertex, Shaders::yuvFragment, "#define YUYV\n");
    static const GlProgram nv12(Shaders::fullVertex, Shaders::yuvFragment, "#define NV12\n");
    static const GlProgram planar(Shaders::fullVertex, Shaders::yuvFragment);
    return layout == YuvLayout::Yuyv ? yuyv : layout == YuvLayout::Nv12 ? nv12 : planar;
}

// Brightness is a weighted sum of red, green and blue; the two others say how far blue and red differ from
// it.
glm::mat3 MatrixFor(const YuvPicture& picture) {
    const bool isBt601 = picture.matrix == YuvMatrix::Bt601;
    const float redWeight = isBt601 ? 0.299f : 0.2126f;
    const float blueWeight = isBt601 ? 0.114f : 0.0722f;
    const float greenWeight = 1 - redWeight - blueWeight;
    const bool isLimited = picture.range == YuvRange::Limited;
    const float bright = isLimited ? 255.0f / 219 : 1;
    const float blue = (isLimited ? 255.0f / 224 : 1) * 2 * (1 - blueWeight);
    const float red = (isLimited ? 255.0f / 224 : 1) * 2 * (1 - redWeight);
    return {{bright, bright, bright}, {0, -blue * blueWeight / greenWeight, blue},
        {red, -red * redWeight / greenWeight, 0}};
}

} // namespace

void Texture::Upload(const YuvPicture& picture) {
    if (planes_[0] == 0)
        glGenTextures(int(planes_.size()), planes_.data());
    const std::vector<Plane> planes = PlanesOf(picture);
    for (std::size_t i = 0; i < planes.size(); ++i)
        UploadPlane(planes_[i], planes[i], picture.planes[i], picture.rowBytes[i]);
    Resize(picture.size);
    SetOpaque(id_, true);

    const GlProgram& program = ProgramFor(picture.layout);
    program.Use();
    UseTexture(program, "first", 0, planes_[0]);
    UseTexture(program, "second", 1, planes_[1]);
    UseTexture(program, "third", 2, planes_[2]);
    program.Set("black", glm::vec3(picture.range == YuvRange::Limited ? 16 : 0, 128, 128) / 255.0f);
    program.Set("toRgb", MatrixFor(picture));
    FillPicture(program, FramebufferOn(id_), size_);

    glBindTexture(GL_TEXTURE_2D, id_);
    UpdateMipmaps();
}
