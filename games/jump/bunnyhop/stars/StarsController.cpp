/*
 * Builds a row of three stars and shows a number on it. A change of numberOfStars reaches Show,
 * which either fills the stars directly or plays a sequence prepared for that number. Such a
 * sequence calls Fill for one star after the other, and each star then plays its own drop. The
 * sequences exist only if the row was built with animation.
 */
#include "games/jump/bunnyhop/stars/StarsController.h"

#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/render/ShapeLook.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ShapeImage.h"
#include "games/jump/AddMotion.h"
#include "games/jump/bunnyhop/art/Effects.h"

#include <fmt/format.h>

namespace BunnyHop {

constexpr int starCount = 3;
constexpr float dropInterval = 0.35f; // seconds

// Takes what is left of the number when it reaches this star, so it may be above 1 or below 0. For
// 1.5 the three stars get 1.5, 0.5 and -0.5: full, half and cleared.
static void Fill(StarController& star, float amount, bool animate) {
    if (amount >= 1)
        star.FillUpFullStar(animate);
    else if (amount == 0.5f)
        star.FillUpHalfStar(animate);
    else
        star.ClearStar(animate);
}

void StarsController::OnStart() {
    numberOfStars.Subscribe(*this, [this](float stars) { Show(stars); });
}

void StarsController::Show(float stars) {
    if (!animate) {
        // Goes through the whole row, so a lower number also clears stars that were filled before.
        for (std::size_t i = 0; i < starControllers.size(); ++i)
            Fill(*starControllers[i], stars - float(i), false);
    } else if (feedbacksByCount.contains(stars)) {
        // Counts without a sequence, 0 among them, leave the row as it is. Looking up a float key
        // works because multiples of a half are exact.
        feedbacksByCount.at(stars)->Play();
    }
}

static ShapeImage& AddStarShape(ElementParent parent, const Color& color, float outline) {
    ShapeImage& shape = AddPanel(parent, {.color = color, .name = "Shape"});
    shape.look = {.kind = ShapeKind::Star,
        .cornerRadius = outline / 2,
        .inner = 0.55f,
        .outline = outline,
        .outlineColor = Look::ink};
    shape.takesInput = false;
    return shape;
}

static EffectSequence& AddDrop(Graphic& star, int index, float fill) {
    EffectSequence& feedbacks = AddFeedbacks(star.object(), fmt::format("star-{}", index + 1));
    // The fill is there after a hundredth of a second, so what the player sees is the star
    // shrinking from 2.2 times its size and bouncing.
    AddMotion(feedbacks, PropertyOf(star, &Graphic::fillAmount), 0.0f, fill, 0.01f);
    AddMotion(feedbacks, LocalScaleOf(star.object()), glm::vec3(2.2f), glm::vec3(1), 0.3f, Easing::OutBounce);
    return feedbacks;
}

static StarController& AddStar(ElementParent row, int index, const StarsOptions& options) {
    const float size = options.size;
    // The index less 1 centres the row: at size 120 the stars are at x -126, 0 and 126, and the
    // middle one is moved by 18.
    const glm::vec2 position(float(index - 1) * 1.05f * size, index == 1 ? 0.15f * size : 0);
    // Grows with the star but stays at 5 or more: size 120 gives 5, and size 220 about 9.2.
    const float outline = std::max(5.0f, size / 24);
    StarController& star = AddGroup(row, {.place = Center(position, glm::vec2(size)), .name = "Star"})
                               .object()
                               .Add<StarController>();
    star.backgroundStar = AddStarShape(star, Look::line, outline);
    star.foregroundStar = AddStarShape(star, Look::sun, 0);
    star.foregroundStar->fillAmount = 0;
    // Without these sequences a star can only be filled with animate false, which is how Show
    // fills it in a row that is not animated.
    if (options.animate) {
        star.halfStarFeedbacks = AddDrop(*star.foregroundStar, index, 0.5f);
        star.fullStarFeedbacks = AddDrop(*star.foregroundStar, index, 1);
    }
    return star;
}

static EffectSequence& AddDrops(StarsController& row, float stars) {
    EffectSequence& feedbacks = AddFeedbacks(row.object());
    for (int i = 0; float(i) < stars; ++i)
        AddCall(feedbacks, float(i) * dropInterval,
            [star = row.starControllers[std::size_t(i)], amount = stars - float(i)] {
                Fill(*star, amount, true);
            });
    return feedbacks;
}

StarsController& AddStars(ElementParent parent, const StarsOptions& options) {
    // Three stars 1.05 sizes apart span 2 * 1.05 + 1 = 3.1 sizes.
    const glm::vec2 size = options.size * glm::vec2(3.1f, 1.2f);
    StarsController& row = AddGroup(parent, {.place = Center(options.position, size), .name = "Stars"})
                               .object()
                               .Add<StarsController>();
    row.animate = options.animate;
    for (int i = 0; i < starCount; ++i)
        row.starControllers.push_back(AddStar(row, i, options));
    // Six sequences, for 0.5 to 3. Counting in whole halves keeps the keys exact.
    for (int halves = 1; options.animate && halves <= 2 * starCount; ++halves)
        row.feedbacksByCount[float(halves) / 2] = AddDrops(row, float(halves) / 2);
    return row;
}

} // namespace BunnyHop
