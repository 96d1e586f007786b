#include "engine/text/Encoding.h"

#include "engine/render/text/Characters.h"

#include <sodium.h>

std::size_t Utf16Length(std::string_view text) {
    constexpr char32_t lastOfOneUnit = 0xFFFF;
    std::size_t length = 0;
    for (std::size_t offset = 0; offset < text.size();)
        length += NextCharacter(text, offset) > lastOfOneUnit ? 2 : 1;
    return length;
}

std::string ToBase64(std::string_view bytes) {
    std::string text(sodium_base64_encoded_len(bytes.size(), sodium_base64_VARIANT_ORIGINAL), '\0');
    sodium_bin2base64(text.data(), text.size(), reinterpret_cast<const unsigned char*>(bytes.data()),
        bytes.size(), sodium_base64_VARIANT_ORIGINAL);
    text.pop_back(); // the terminating zero
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    std::string bytes(text.size(), '\0');
    std::size_t length = 0;
    const int result = sodium_base642bin(reinterpret_cast<unsigned char*>(bytes.data()), bytes.size(),
        text.data(), text.size(), nullptr, &length, nullptr, sodium_base64_VARIANT_ORIGINAL);
    if (result != 0)
        return std::nullopt;
    bytes.resize(length);
    return bytes;
}
