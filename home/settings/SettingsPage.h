#pragma once

#include "engine/ui/Elements.h"

class View;

// What the settings and the screens behind them share: a floor, a header with the way back, and a list below
// that scrolls where the screen is too small for it.
namespace SettingsPage {

constexpr float cardWidth = 850; // two side by side, or one on an upright screen

// Returns the list.
LineLayout& Add(View& view, const TextSource& title, std::function<void()> onClose);

// As many columns as fit two cards, or one card on an upright screen.
GridLayout& AddCells(ElementParent list, glm::vec2 cellSize, const std::string& name);

} // namespace SettingsPage
