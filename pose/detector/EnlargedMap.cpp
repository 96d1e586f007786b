/*
 * Reads single places or areas of a map as if it had been enlarged to another size. Set stores the
 * map and the cells for each pixel; CellPlace then turns a pixel of the large size into a cell and
 * a fraction. ReadVector blends the nearest four cells linearly, while ReadArea puts a cubic curve
 * through four cells in each direction. Cells are read as floats with their channels side by side,
 * so the map has to be of that kind.
 */
#include "pose/detector/EnlargedMap.h"

void EnlargedMap::Set(const cv::Mat& map, cv::Size size) {
    map_ = map;
    size_ = size;
    // A map 36 cells wide, enlarged to 144 pixels, gives 0.25 cells for each pixel.
    scale_ = {double(map.cols) / size.width, double(map.rows) / size.height};
}

// Where the middle of a pixel lies between the middles of two cells.
struct CellPlace {
    int cell = 0;
    float part = 0;

    CellPlace(int pixel, double scale) {
        // The halves line up the middles of pixels and cells. At a scale of 0.25, pixel 0 lies at
        // -0.375, which is cell -1 with a part of 0.625. Rounding has to go down, as a plain cast
        // would give cell 0 and a negative part.
        const double place = (pixel + 0.5) * scale - 0.5;
        cell = int(std::floor(place));
        part = float(place - cell);
    }
};

// Beyond the edge the outermost cell is repeated, so places near the border need no case of their
// own.
static int Inside(int cell, int count) { return std::clamp(cell, 0, count - 1); }

cv::Point2f EnlargedMap::ReadVector(int x, int y, int firstChannel) const {
    const CellPlace column(x, scale_.x);
    const CellPlace row(y, scale_.y);
    const auto vectorAt = [&](int rowStep, int columnStep) {
        const float* cell = map_.ptr<float>(
            Inside(row.cell + rowStep, map_.rows), Inside(column.cell + columnStep, map_.cols));
        return cv::Point2f(cell[firstChannel], cell[firstChannel + 1]);
    };
    const cv::Point2f above = vectorAt(0, 0) * (1 - column.part) + vectorAt(0, 1) * column.part;
    const cv::Point2f below = vectorAt(1, 0) * (1 - column.part) + vectorAt(1, 1) * column.part;
    return above * (1 - row.part) + below * row.part;
}

// How much the four cells around a place count in a cubic curve through them.
static std::array<float, 4> CubicWeights(float part) {
    // The weights add up to 1. A part of 0 gives {0, 1, 0, 0}, the cell itself; a part of 0.5
    // gives about {-0.094, 0.594, 0.594, -0.094}. As the outer ones can be negative, a result may
    // go beyond the values of its cells.
    constexpr float steepness = -0.75f;
    const auto near = [](float distance) {
        return ((steepness + 2) * distance - (steepness + 3)) * distance * distance + 1;
    };
    const auto far = [](float distance) {
        return ((steepness * distance - 5 * steepness) * distance + 8 * steepness) * distance - 4 * steepness;
    };
    return {far(part + 1), near(part), near(1 - part), far(2 - part)};
}

// First along the rows of cells that matter, then down the columns.
const cv::Mat1f& EnlargedMap::ReadArea(int channel, const cv::Rect& area) {
    // The curve needs one row before the cell and two after it. For pixels 8 to 11 at a scale of
    // 0.25, the cells are 1 to 2 and the rows 0 to 4. These numbers may lie outside the map and
    // are only clamped when a cell is read, so that rows keep their even spacing in wideRows_.
    const int firstRow = CellPlace(area.y, scale_.y).cell - 1;
    const int lastRow = CellPlace(area.br().y - 1, scale_.y).cell + 2;
    wideRows_.create(lastRow - firstRow + 1, area.width);
    for (int x = 0; x < area.width; ++x) {
        const CellPlace column(area.x + x, scale_.x);
        const std::array<float, 4> weights = CubicWeights(column.part);
        for (int row = 0; row < wideRows_.rows; ++row) {
            float sum = 0;
            for (int i = 0; i < 4; ++i) {
                const int cell = Inside(column.cell - 1 + i, map_.cols);
                sum += weights[i] * map_.ptr<float>(Inside(firstRow + row, map_.rows), cell)[channel];
            }
            wideRows_(row, x) = sum;
        }
    }

    values_.create(area.size());
    for (int y = 0; y < area.height; ++y) {
        const CellPlace row(area.y + y, scale_.y);
        const std::array<float, 4> weights = CubicWeights(row.part);
        // Turns a row of the map into a row of wideRows_. In the example above, pixel 11 lies in
        // cell 2 and starts at row 1, so it uses rows 1 to 4, the last one there is.
        const int first = row.cell - 1 - firstRow;
        for (int x = 0; x < area.width; ++x)
            values_(y, x) = weights[0] * wideRows_(first, x) + weights[1] * wideRows_(first + 1, x)
                + weights[2] * wideRows_(first + 2, x) + weights[3] * wideRows_(first + 3, x);
    }
    return values_;
}
