#pragma once

#include <string_view>

// What a text's layout must know of characters.

// Reads the character at a place of a UTF-8 text and goes on to the next. Broken bytes give U+FFFD each.
char32_t NextCharacter(std::string_view text, std::size_t& index);

bool IsChinese(char32_t character); // with its punctuation
bool IsDigit(char32_t character);

// Between two words, or between most Chinese letters.
bool MayBreakBetween(char32_t before, char32_t after);
