/*
 * Builds the template of the profiling panel: a column at the bottom right with one line for the
 * frame rate and one for each of two kinds of memory. Components on the panel write into the
 * labels. The opacity lives in a group on the panel, which the getter and the setter reach through
 * baseCanvasGroup.
 */
#include "admin/devtools/InGameProfileDevUIView.h"

#include "admin/devtools/InGameProfileStats.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/interaction/FocusScope.h"
#include "foundation/analytics/PerfStats.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"

// Without the group that the template adds, the view counts as invisible, and SetOpacity does
// nothing.
float InGameProfileDevUIView::opacity() const { return baseCanvasGroup ? baseCanvasGroup->alpha : 0; }

void InGameProfileDevUIView::SetOpacity(float opacity) {
    if (baseCanvasGroup)
        baseCanvasGroup->alpha = opacity;
}

// Of a fixed size, so that the panel stands still while the numbers change.
static Label& AddLine(ElementParent panel) {
    return AddLabel(panel,
        {.text = "",
            .size = Look::finePrint,
            .alignment = HorizontalAlignment::Right,
            .place = Center({}, {520, 36}),
            .name = "Line"});
}

Template<InGameProfileDevUIView> InGameProfileDevUIView::StandardTemplate() {
    using StatsType = InGameProfileStats::StatsType;
    static constexpr int aboveEverything = 30'000;
    return ViewTemplate<InGameProfileDevUIView>(
        {.name = "InGameProfileDevUIView", .order = aboveEverything}, [](InGameProfileDevUIView& view) {
            view.object().Add<WholeScreenScaler>();
            // The panel lies over a running game, which must still get the taps in that corner.
            view.canvasGroup().blocksInput = false;
            view.object().Find<FocusScope>()->SetEnabled(false); // the keys stay with the screen below
            LineLayout& panel = AddColumn(view,
                {.background = black,
                    .cornerRadius = 12,
                    .spacing = 0,
                    .padding = {12, 12, 20, 12},
                    .place = BottomRight({16, 16}),
                    .name = "Stats"});
            // Sits on the panel and not on the view, so that the view's transitions leave the
            // chosen opacity alone.
            view.baseCanvasGroup = panel.object().Add<GroupOpacity>();
            panel.object().Add<PerfStats>().label = AddLine(panel);
            // The order of the kinds is the order of their lines, since each pass adds its label
            // to the column.
            for (const StatsType type : {StatsType::allocatedRam, StatsType::reservedRam}) {
                InGameProfileStats& stats = panel.object().Add<InGameProfileStats>();
                stats.statsType = type;
                stats.label = AddLine(panel);
            }
        });
}
