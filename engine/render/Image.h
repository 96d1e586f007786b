#pragma once

#include <glm/glm.hpp>

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <span>
#include <vector>

// Pixels in memory: red, green, blue and opacity, a byte each. The first row is the top one.
class Image {
public:
    Image() = default;
    explicit Image(glm::ivec2 size) : size_(size), bytes_(std::size_t(size.x) * size.y * 4) {}
    Image(glm::ivec2 size, std::vector<std::uint8_t> bytes);

    // PNG, JPEG and whatever else the library reads. What can't be read is thrown as an error that names
    // the file.
    static Image Load(const std::filesystem::path& file);
    static glm::ivec2 SizeOfPng(const std::filesystem::path& file); // reads no more than its beginning
    static Image Decode(std::span<const std::uint8_t> fileBytes);

    // The ending of the name says which: .png, .jpg. A file is either written whole or not at all.
    void Save(const std::filesystem::path& file) const;
    std::vector<std::uint8_t> EncodePng() const;
    std::vector<std::uint8_t> EncodeJpeg(int quality = 75) const; // without the opacity

    glm::ivec2 size() const { return size_; }
    bool IsEmpty() const { return bytes_.empty(); }
    std::span<std::uint8_t> bytes() { return bytes_; }
    std::span<const std::uint8_t> bytes() const { return bytes_; }
    std::vector<std::uint8_t> TakeBytes() { return std::move(bytes_); }

    glm::u8vec4 Pixel(int x, int y) const; // y counts from the top
    void SetPixel(int x, int y, glm::u8vec4 color);

    Image Part(glm::ivec2 topLeft, glm::ivec2 size) const;
    Image Resized(glm::ivec2 size) const;
    void FlipRows();

private:
    glm::ivec2 size_ {0};
    std::vector<std::uint8_t> bytes_;
};
