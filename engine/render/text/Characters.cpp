#include "engine/render/text/Characters.h"

char32_t NextCharacter(std::string_view text, std::size_t& offset) {
    constexpr char32_t broken = 0xFFFD;
    const auto byteAt = [&](std::size_t index) { return static_cast<unsigned char>(text[index]); };
    const unsigned char first = byteAt(offset++);
    if (first < 0x80)
        return first;
    const int following = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : 0;
    if (following == 0)
        return broken;
    char32_t character = first & (0x3Fu >> following);
    for (int i = 0; i < following; ++i) {
        if (offset == text.size() || (byteAt(offset) & 0xC0) != 0x80)
            return broken;
        character = character << 6 | (byteAt(offset++) & 0x3F);
    }
    return character;
}

bool IsChinese(char32_t character) {
    return (character >= 0x3000 && character <= 0x303F) || (character >= 0x3400 && character <= 0x9FFF)
        || (character >= 0xF900 && character <= 0xFAFF) || (character >= 0xFF00 && character <= 0xFFEF)
        || (character >= 0x20000 && character <= 0x3FFFF);
}

bool IsDigit(char32_t character) { return character >= '0' && character <= '9'; }

bool MayBreakBetween(char32_t before, char32_t after) {
    constexpr std::u32string_view neverFirst = U"、。，．：；！？）」』】》〉”’…,.!?:;)%";
    constexpr std::u32string_view neverLast = U"（「『【《〈“‘(";
    if (after == ' ' || neverFirst.find(after) != neverFirst.npos || neverLast.find(before) != neverLast.npos)
        return false;
    return before == ' ' || before == '-' || IsChinese(before) || IsChinese(after);
}
