/*
 * Holds the measures and layouts of the collages. A strategy leads to an orientation, which sets
 * the size of the picture and the camera, and to a layout that puts floor, papers and photos on
 * the canvas. Each layout returns its photos in the order in which pictures are to fill them.
 * Positions are measured from the middle, with y upwards.
 */
#include "media/collage/CollageLayout.h"

#include <array>

LayoutOrientation OrientationOf(CompositionStrategy strategy) {
    switch (strategy) {
    case CompositionStrategy::PhotoStripsLayout:
        return LayoutOrientation::Portrait;
    case CompositionStrategy::Square2X1:
        return LayoutOrientation::Square;
    default:
        return LayoutOrientation::Landscape;
    }
}

glm::ivec2 GetExportDimension(LayoutOrientation orientation) {
    switch (orientation) {
    case LayoutOrientation::Landscape:
        return {1920, 1080};
    case LayoutOrientation::Square:
        return {1080, 1080};
    default:
        return {1080, 1920};
    }
}

// Used as the camera's half height. 950 and 538 are just under half of 1920 and 1080; 400 is far
// below 540, so the wide grid is seen from closer up.
int GetCameraDepth(LayoutOrientation orientation) {
    switch (orientation) {
    case LayoutOrientation::Portrait:
        return 950;
    case LayoutOrientation::Square:
        return 538;
    default:
        return 400;
    }
}

// Has to fit the layouts: the square has 2 photos, the grid 9, the strips up to 3 times 3. With 10
// pictures the strips would ask for a fourth proportion, and at() would throw.
std::size_t SupportedNumberOfImages(CompositionStrategy strategy) {
    return strategy == CompositionStrategy::Square2X1 ? 2 : 9;
}

// --- Parts

static constexpr float edge = 12; // of white paper around a photo

static void AddFloor(ElementParent canvas, Color color, float circle) {
    AddPanel(canvas, {.color = color, .cornerRadius = 0, .name = "Floor"});
    const Color paint = white.WithAlpha(Look::courtLineOpacity);
    // Longer than the diagonal of the largest picture, about 2203, so the turned line shows no
    // ends.
    AddPanel(canvas, {.color = paint, .place = Center({}, {4000, Look::courtLineWidth}), .name = "Line"})
        .transform()
        .SetLocalAngle(45);
    AddPanel(canvas, {.color = paint, .place = Center({}, {circle, circle}), .name = "Circle"}).look = {
        .kind = ShapeKind::Arc, .thickness = Look::courtLineWidth};
}

static ShapeImage& AddPaper(ElementParent canvas, glm::vec2 center, glm::vec2 size) {
    return AddPanel(canvas,
        {.color = white,
            .cornerRadius = Look::thumbnailRadius,
            .hasShadow = true,
            .place = Center(center, size),
            .name = "Paper"});
}

static Ref<UIImage> AddPhoto(ElementParent paper, const Place& place, Color background) {
    static constexpr float cornerRadius = Look::thumbnailRadius - edge;
    ShapeImage& photo =
        AddPanel(paper, {.color = background, .cornerRadius = cornerRadius, .place = place, .name = "Photo"});
    return AddPicture(photo, {.fit = ImageFit::Cover, .cornerRadius = cornerRadius});
}

static void AddMark(ElementParent canvas, glm::vec2 center, float size) {
    AddPicture(canvas, {.picture = Picture("icons/zumalo"), .place = Center(center, {size, size})});
}

// --- Layouts

static std::vector<Ref<UIImage>> AddSquare2X1Layout(ElementParent canvas) {
    AddFloor(canvas, Look::magenta, 900);
    std::vector<Ref<UIImage>> photos;
    for (const float side : {-1.0f, 1.0f}) {
        // The first paper goes to (-62, 246), the second to (62, -246). Their centers are 492
        // apart in height, as much as a paper is high, so they meet in the middle.
        ShapeImage& paper = AddPaper(canvas, glm::vec2(62, -246) * side, {856, 492});
        paper.transform().SetLocalAngle(3);
        photos.push_back(AddPhoto(paper, Stretched(edge), Look::mat));
    }
    AddMark(canvas, {430, 60}, 150);
    return photos;
}

// The first pictures come into the middle.
static std::vector<std::size_t> WideGridOrder(std::size_t pictureCount) {
    // Each order names the nine cells once, counted by rows from the upper left. Up to five
    // pictures form a cross of 3, 4, 5, 1 and 7 and leave the corners to figures; with eight, the
    // one figure stands in cell 7, at the bottom middle.
    if (pictureCount <= 5)
        return {3, 4, 5, 1, 7, 0, 2, 6, 8};
    if (pictureCount <= 7)
        return {0, 1, 2, 3, 4, 5, 7, 6, 8};
    return {0, 1, 2, 3, 4, 5, 6, 8, 7};
}

static std::vector<Ref<UIImage>> AddWideGridLayout(ElementParent canvas, std::size_t pictureCount) {
    static constexpr Color backgrounds[] {Look::clay, Look::grass, Look::mat, Look::magenta};
    static constexpr glm::vec2 size {588, 336};
    AddFloor(canvas, Look::pool, 1000);
    std::vector<Ref<UIImage>> photos;
    for (const std::size_t cell : WideGridOrder(pictureCount)) {
        // Cell 5 gives (1, 0) and so the center (602, 0): right column, middle row.
        const glm::vec2 fromMiddle(float(cell % 3) - 1, 1 - float(cell / 3));
        photos.push_back(AddPhoto(
            AddPaper(canvas, fromMiddle * (size + 14.0f), size), Stretched(edge), backgrounds[cell % 4]));
    }
    return photos;
}

// Strips of three, from the upper left to the lower right.
static std::vector<Ref<UIImage>> AddMultiplePhotoStripsLayout(
    ElementParent canvas, std::size_t pictureCount) {
    // Rounded up, and at least one: 0 to 3 pictures give 1 strip, 4 to 6 give 2, 7 to 9 give 3.
    const int stripCount = std::max(int(pictureCount + 2) / 3, 1);
    const glm::vec2 margins(60, 80);
    const glm::vec2 space = glm::vec2(1080, 1920) - margins * 2.0f;
    const float width = (space.x - float(stripCount - 1) * Look::gap) / float(stripCount);
    // Narrower strips get taller photos in proportion. A single strip is 960 wide, so its photos
    // are 936 by 526.5 and the paper is 1627.5 high, within the 1760 there are.
    const float photoHeight =
        (width - 2 * edge) * std::array {0.5625f, 1.0f, 1.25f}.at(std::size_t(stripCount - 1));
    const glm::vec2 size(width, 3 * photoHeight + 4 * edge);

    AddFloor(canvas, Look::mat, 1000);
    std::vector<Ref<UIImage>> photos;
    for (int strip = 0; strip < stripCount; ++strip) {
        // A single strip is centered, which also avoids dividing by 0. Otherwise share runs from 0
        // to 1 and leads from corner to corner of the space.
        const float share = stripCount == 1 ? 0.5f : float(strip) / float(stripCount - 1);
        ShapeImage& paper = AddPaper(canvas, (space - size) * glm::vec2(share - 0.5f, 0.5f - share), size);
        for (int row = 0; row < 3; ++row)
            photos.push_back(AddPhoto(
                paper, TopStrip(photoHeight, edge + float(row) * (photoHeight + edge), edge), Look::magenta));
    }
    AddMark(canvas, {-430, -800}, 180);
    return photos;
}

std::vector<Ref<UIImage>> AddCollageLayout(
    ElementParent canvas, CompositionStrategy strategy, std::size_t pictureCount) {
    switch (strategy) {
    case CompositionStrategy::PhotoStripsLayout:
        return AddMultiplePhotoStripsLayout(canvas, pictureCount);
    case CompositionStrategy::Square2X1:
        return AddSquare2X1Layout(canvas);
    default:
        return AddWideGridLayout(canvas, pictureCount);
    }
}
