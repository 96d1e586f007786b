/*
 * Shows fruit and time as a row of icons and texts. The Update methods only set reactive
 * properties, from a stored record, a star's requirements or a finished game; the subscriptions
 * made in OnStart turn these into text. AddMetrics builds the row and fills the refs, which must
 * be there before OnStart runs.
 */
#include "games/jump/bunnyhop/stars/JumpMetricsView.h"

#include "engine/core/Rounding.h"
#include "engine/render/Picture.h"
#include "engine/text/LocalizedString.h"
#include "engine/text/NumberText.h"
#include "engine/text/TextSource.h"
#include "engine/text/TimeText.h"
#include "engine/ui/Layout.h"

#include <fmt/format.h>

namespace BunnyHop {

void JumpMetricsView::UpdateByRecord(
    const JumpLevelConfig& level, const std::optional<JumpLevelRecord>& record) {
    fruit.Set(record ? int(record->fruit) : 0);
    totalFruit.Set(level.totalFruitCount);
    // Halves go to the even second: 62.5 becomes 62, and 63.5 becomes 64. Without a record the row
    // shows zeros.
    time.Set(record ? RoundHalfToEven(record->duration) : 0);
}

void JumpMetricsView::UpdateByScoringScheme(const JumpScoringScheme& scheme) {
    fruit.Set(scheme.fruits);
    time.Set(int(scheme.completionTime));
    stars.Set(scheme.stars);
}

void JumpMetricsView::UpdateByGameResult(const BunnyHopGameResult& result) {
    fruit.Set(result.fruits);
    totalFruit.Set(result.fruits);
    time.Set(RoundHalfToEven(result.duration));
}

void JumpMetricsView::OnStart() {
    if (starText)
        showStarText.Subscribe(*this, [this](bool isShown) { starText->object().SetActive(isShown); });
    // AddMetrics leaves starZULocalizedString unset, so the rows it builds do not follow the star
    // count.
    if (starText && starZULocalizedString)
        stars.Subscribe(*this, [this](float count) {
            starZULocalizedString->SetSmartStringArgument("starCount", ShortText(count));
        });
    fruit.Subscribe(*this, [this](int) { ShowFruit(); });
    totalFruit.Subscribe(*this, [this](int) { ShowFruit(); });
    time.Subscribe(*this, [this](int seconds) {
        // Whole hours are dropped: 3725 seconds leave 125, shown as 2 minutes and 5 seconds.
        timeText->SetText(MinutesText(std::chrono::seconds(seconds) % std::chrono::hours(1)));
    });
}

// Shared by fruit and totalFruit, as either changes the text. A change of showTotalFruitText alone
// redraws nothing; it is read the next time one of the numbers arrives.
void JumpMetricsView::ShowFruit() {
    fruitText->SetText(showTotalFruitText.value() ? fmt::format("{}/{}", fruit.value(), totalFruit.value())
                                                  : std::to_string(fruit.value()));
}

JumpMetricsView& AddMetrics(ElementParent parent, const MetricsOptions& options) {
    LineLayout& row =
        AddRow(parent, {.spacing = options.size / 4, .place = Center(options.position), .name = "Metrics"});
    const auto addText = [&](const TextSource& text) -> Label& {
        return AddLabel(row, {.text = text, .size = options.size, .color = options.color, .name = "Text"});
    };
    const auto addFigure = [&](const char* figure) {
        AddPicture(row, {.picture = Picture(figure), .place = Center({}, glm::vec2(1.1f * options.size))});
    };

    JumpMetricsView& view = row.object().Add<JumpMetricsView>();
    view.starText = addText(Localized("bunny_hop_next_star"));
    addFigure("icons/cherries");
    view.fruitText = addText("");
    // With the row's spacing on both sides this sets the two figures apart: at size 40 it is 10 +
    // 10 + 10 units instead of 10.
    AddGroup(row, {.place = Center({}, glm::vec2(options.size / 4)), .name = "Gap"});
    addFigure("icons/stopwatch");
    view.timeText = addText("");
    view.showStarText.Set(options.isGoal);
    view.showTotalFruitText.Set(!options.isGoal);
    return view;
}

} // namespace BunnyHop
