#include "engine/core/Guid.h"

#include <fmt/format.h>
#include <sodium.h>

#include <array>

std::string MakeGuid() {
    std::array<unsigned char, 16> bytes;
    randombytes_buf(bytes.data(), bytes.size());
    bytes[6] = (bytes[6] & 0x0f) | 0x40; // version 4: random
    bytes[8] = (bytes[8] & 0x3f) | 0x80;

    std::string text;
    for (const unsigned char byte : bytes) {
        if (text.size() == 8 || text.size() == 13 || text.size() == 18 || text.size() == 23)
            text += '-';
        text += fmt::format("{:02x}", byte);
    }
    return text;
}
