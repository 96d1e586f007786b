#pragma once

#include <string>

std::string ClipboardText();
void SetClipboardText(const std::string& text);
