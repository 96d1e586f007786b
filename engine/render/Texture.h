#pragma once

#include "engine/render/Image.h"
#include "engine/render/YuvPicture.h"

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>

enum class Filter { Linear, Nearest };
enum class Wrap { Clamp, Repeat };
enum class Mipmaps { None, Made }; // made anew at every upload, for pictures that are drawn much smaller

// A picture on the graphics card, of at least one pixel. Holders share it: std::shared_ptr<Texture>. For
// the main thread.
class Texture {
public:
    explicit Texture(glm::ivec2 size, Mipmaps mipmaps = Mipmaps::None); // black and opaque
    explicit Texture(Image image, Mipmaps mipmaps = Mipmaps::None);
    // Its image is loaded on a worker, and may not fail to. Whoever needs the texture before that waits; its
    // size is known at once.
    Texture(glm::ivec2 size, std::function<Image()> load, Mipmaps mipmaps = Mipmaps::None);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    // The graphics card may have lost them all. Those that still show the image that they were made of get it
    // once more; the others wait for their next picture.
    static void ReloadAll();

    // A whole picture; a new size is taken over.
    void Upload(const Image& image);
    // The same without a copy, from somebody's buffer of size.x * size.y * 4 bytes, top row first. Where it
    // is transparent, its colours are already multiplied by the opacity.
    void Upload(glm::ivec2 size, std::span<const std::uint8_t> rgba);
    // The graphics card turns it into plain colours.
    void Upload(const YuvPicture& picture);
    // A part, whose top left corner comes to the given place.
    void UploadPart(glm::ivec2 topLeft, const Image& image);

    Image Read(); // waits for the graphics card

    glm::ivec2 size() const;
    void SetFilter(Filter filter);
    void SetWrap(Wrap wrap);

    unsigned id(); // OpenGL's name

private:
    struct Pixels;
    class Loading;

    explicit Texture(Mipmaps mipmaps); // without pixels yet

    void StartLoading(glm::ivec2 size);
    void ForgetImage();
    void Upload(const Pixels& pixels);
    void Resize(glm::ivec2 size);
    void UpdateMipmaps();

    glm::ivec2 size_ {0};
    unsigned id_ = 0;
    Mipmaps mipmaps_;
    std::array<unsigned, 3> planes_ {}; // of the last YUV picture, kept for the next
    std::function<Image()> load_;       // the image again, as long as it is shown
    std::shared_ptr<Loading> loading_;  // until somebody needs it
};
