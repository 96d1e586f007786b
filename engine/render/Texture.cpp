#include "engine/render/Texture.h"

#include "engine/core/Threads.h"
#include "engine/render/Screen.h"
#include "engine/render/gl/FullPicture.h"
#include "engine/render/gl/OpaqueTextures.h"
#include "engine/render/gl/Shaders.h"

#include <epoxy/gl.h>
#include <opencv2/imgproc.hpp>

#include <mutex>
#include <optional>
#include <stdexcept>
#include <unordered_set>
#include <utility>

// Colours on the graphics card are multiplied by their opacity. Else transparent pixels, whose colour nobody
// chose, would show at the edges of a picture when it is drawn larger or smaller.

static bool IsOpaque(const Image& image) {
    std::uint8_t lowest = 255;
    for (std::size_t i = 3; i < image.bytes().size(); i += 4)
        lowest = std::min(lowest, image.bytes()[i]);
    return lowest == 255;
}

static cv::Mat MatrixOn(glm::ivec2 size, std::span<const std::uint8_t> rgba) {
    if (size.x < 1 || size.y < 1 || rgba.size() != std::size_t(size.x) * size.y * 4)
        throw std::invalid_argument("The pixels don't fill the texture");
    return {size.y, size.x, CV_8UC4, const_cast<std::uint8_t*>(rgba.data())};
}

// Plain pointers and no division, so that many pixels are worked on at once.
static cv::Mat MultiplyColors(const Image& image) {
    const std::size_t count = image.bytes().size() / 4;
    cv::Mat multiplied(image.size().y, image.size().x, CV_8UC4);
    const std::uint8_t* __restrict source = image.bytes().data();
    std::uint8_t* __restrict target = multiplied.data;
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

// What the graphics card gets of an image.
struct Texture::Pixels {
    Pixels(const cv::Mat& largest, bool isWithoutOpacity, Mipmaps mipmaps)
        : levels {largest}, isOpaque(isWithoutOpacity) {
        // Made here, the halves don't have to be drawn, which a software renderer does for each level.
        while (mipmaps == Mipmaps::Made && (levels.back().cols > 1 || levels.back().rows > 1)) {
            const cv::Size half(std::max(levels.back().cols / 2, 1), std::max(levels.back().rows / 2, 1));
            cv::Mat smaller;
            cv::resize(levels.back(), smaller, half, 0, 0, cv::INTER_AREA);
            levels.push_back(smaller);
        }
    }

    // Borrows the image's own pixels if they can stay as they are.
    static Pixels Of(const Image& image, Mipmaps mipmaps) {
        const bool isOpaque = IsOpaque(image);
        return {isOpaque ? MatrixOn(image.size(), image.bytes()) : MultiplyColors(image), isOpaque, mipmaps};
    }

    std::vector<cv::Mat> levels; // each half as large as the one before
    bool isOpaque;
};

class Texture::Loading {
public:
    Loading(glm::ivec2 expectedSize, std::function<Image()> load, Mipmaps mipmaps)
        : size(expectedSize), load_(std::move(load)), mipmaps_(mipmaps) {}

    const glm::ivec2 size;

    // Waits for the worker, or takes over its work if it has not begun.
    const Pixels& Finish() {
        std::call_once(isLoaded_, [this] {
            image_ = load_();
            pixels_ = Pixels::Of(image_, mipmaps_);
        });
        return *pixels_;
    }

private:
    std::function<Image()> load_;
    Mipmaps mipmaps_;
    std::once_flag isLoaded_;
    Image image_;
    std::optional<Pixels> pixels_;
};

static std::unordered_set<Texture*>& AllTextures() {
    static auto& textures = *new std::unordered_set<Texture*>();
    return textures;
}

Texture::Texture(Mipmaps mipmaps) : mipmaps_(mipmaps) {
    AllTextures().insert(this);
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

Texture::Texture(Image image, Mipmaps mipmaps) : Texture(mipmaps) {
    Upload(image);
    load_ = [kept = std::make_shared<const Image>(std::move(image))] { return *kept; };
}

Texture::Texture(glm::ivec2 size, std::function<Image()> load, Mipmaps mipmaps) : Texture(mipmaps) {
    load_ = std::move(load);
    StartLoading(size);
}

void Texture::StartLoading(glm::ivec2 size) {
    loading_ = std::make_shared<Loading>(size, load_, mipmaps_);
    RunOnWorker([loading = loading_] { loading->Finish(); });
}

void Texture::ReloadAll() {
    for (Texture* texture : AllTextures())
        if (texture->load_)
            texture->StartLoading(texture->size());
}

Texture::~Texture() {
    AllTextures().erase(this);
    SetOpaque(id_, false); // the next texture may get its name
    glDeleteTextures(1, &id_);
    glDeleteTextures(int(planes_.size()), planes_.data());
}

unsigned Texture::id() {
    if (const std::shared_ptr<Loading> loading = std::exchange(loading_, nullptr))
        Upload(loading->Finish());
    return id_;
}

glm::ivec2 Texture::size() const { return loading_ ? loading_->size : size_; }

// The texture gets other pixels than those of its image.
void Texture::ForgetImage() {
    load_ = nullptr;
    loading_ = nullptr;
}

void Texture::Upload(const Image& image) {
    ForgetImage();
    Upload(Pixels::Of(image, mipmaps_));
}

void Texture::Upload(glm::ivec2 size, std::span<const std::uint8_t> rgba) {
    ForgetImage();
    Upload(Pixels(MatrixOn(size, rgba), false, mipmaps_));
}

void Texture::Upload(const Pixels& pixels) {
    const cv::Mat& largest = pixels.levels.front();
    Resize({largest.cols, largest.rows});
    SetOpaque(id_, pixels.isOpaque);
    glTexSubImage2D(
        GL_TEXTURE_2D, 0, 0, 0, largest.cols, largest.rows, GL_RGBA, GL_UNSIGNED_BYTE, largest.data);
    for (std::size_t level = 1; level < pixels.levels.size(); ++level) {
        const cv::Mat& smaller = pixels.levels[level];
        glTexImage2D(GL_TEXTURE_2D, int(level), GL_RGBA8, smaller.cols, smaller.rows, 0, GL_RGBA,
            GL_UNSIGNED_BYTE, smaller.data);
    }
}

void Texture::UploadPart(glm::ivec2 topLeft, const Image& image) {
    const unsigned texture = id();
    ForgetImage();
    const glm::ivec2 end = topLeft + image.size();
    if (topLeft.x < 0 || topLeft.y < 0 || end.x > size_.x || end.y > size_.y)
        throw std::invalid_argument("The part doesn't lie within the texture");
    if (!IsOpaque(image))
        SetOpaque(id_, false);
    const cv::Mat multiplied = MultiplyColors(image);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexSubImage2D(GL_TEXTURE_2D, 0, topLeft.x, topLeft.y, image.size().x, image.size().y, GL_RGBA,
        GL_UNSIGNED_BYTE, multiplied.data);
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

Image Texture::Read() {
    FramebufferOn(id());
    Image image(size_);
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
    ForgetImage();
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
