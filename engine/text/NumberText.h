#pragma once

#include <cstdint>
#include <string>

// Numbers as people read them; all languages of the application write them alike. They are rounded by what
// the shortest text of the number shows, halves away from zero: 0.15 becomes "0.2".

std::string FixedText(float number, int decimals); // "3.50"
std::string FixedText(double number, int decimals);

std::string GroupedText(std::int64_t number); // "1,234"
std::string GroupedText(float number, int decimals);
std::string GroupedText(double number, int decimals);

std::string ShortText(float number); // "3.5", with as many decimals as it takes
std::string ShortText(double number);
