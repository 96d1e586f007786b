#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

// Of a UTF-8 text, in UTF-16 units: most characters count as one, emoji as two.
std::size_t Utf16Length(std::string_view text);

// The standard alphabet, with padding.
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text); // none if it is not Base64
