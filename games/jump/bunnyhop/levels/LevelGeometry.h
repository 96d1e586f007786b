#pragma once

namespace BunnyHop {

// The grid on which levels are laid out, in world units.
constexpr int columnCount = 7;
constexpr float columnWidth = 0.32f;
constexpr float rowHeight = 0.4f;
constexpr float groundHeight = 0.15f;

constexpr float ColumnMiddle(float column) { return (column - (columnCount - 1) / 2.0f) * columnWidth; }
constexpr float RowTop(int row) { return groundHeight + float(row) * rowHeight; } // the ground is row 0

// What is drawn over what.
enum DrawOrder {
    backgroundOrder = -20,
    platformOrder = -5,
    itemOrder = -3,
    puffOrder = -1,
    heroOrder = 1,
    sparkOrder = 2
};

} // namespace BunnyHop
