/*
 * Adds the developers' tools to a game scene, on a screen of their own: a controller for keys, and
 * a strip of buttons and labels next to a small settings button. The strip holds the key
 * controller, and both work on the controllers of the running game. The stage's core, with its
 * mode, and the set-up controller must therefore be complete before this is called.
 */
#include "games/rhythm/scenes/DebugTools.h"

#include "engine/core/ProcessValue.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/widgets/Button.h"
#include "games/rhythm/analytics/PerfStats.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/dev/DebugController.h"
#include "games/rhythm/dev/DebugUIController.h"
#include "games/rhythm/dev/SlashDebugUIController.h"
#include "games/rhythm/scenes/Stage.h"
#include "games/rhythm/setup/GameSetupController.h"
#include "pose/common/ConfigurableBool.h"

#include <memory>

namespace Rhythm {

static constexpr int debugOrder = 105;

// Lives outside the scene, so the strips of successive scenes share one setting.
static ProcessValue<std::shared_ptr<ConfigurableBool>> showDebugButtons;

void AddDebugTools(const Stage& stage, GameSetupController& setup) {
    Canvas& screen = AddScreen(*stage.field, {.name = "DebugTools", .order = debugOrder});
    auto& keys = screen.object().Add<DebugController>();
    keys.musicController = stage.core->musicController;
    keys.gameCoreController = stage.core;
    keys.gameSetupController = setup;
    // Read once, here, so the set-up controller must already have its action set-up.
    keys.actionSetupController = setup.actionSetupController;

    // Made at the first use only. A new one each time would cut the strip off from what was chosen
    // before.
    if (!*showDebugButtons)
        *showDebugButtons = std::make_shared<ConfigurableBool>();
    auto& strip = screen.object().Add<DebugUIController>();
    strip.showDebugButtons = *showDebugButtons;
    strip.debugController = keys;
    strip.settingsButton =
        AddRoundButton(screen, {.icon = "settings", .size = 64, .place = BottomLeft({16, 16})});

    LineLayout& row =
        AddRow(screen, {.background = Look::panel, .padding = {16, 8, 40, 8}, .place = BottomLeft({96, 16})});
    strip.layoutGroup = row.object();
    const auto addButton = [&](const char* label) -> Button& {
        return AddButton(row, {.label = label, .kind = ButtonKind::Plain, .isSmall = true});
    };
    // The capture refers to the component itself, not to the local name, so it still holds after
    // this function has returned, for as long as the component lives. The other buttons get no
    // handler here and are handed to the strip.
    addButton("Skip set-up").clicked.Subscribe(keys, [&keys] { keys.SkipSetup(); });
    strip.playButton = addButton("Play");
    strip.resetButton = addButton("Reset");
    strip.backButton = addButton("Back");
    row.object().Add<PerfStats>().label = AddLabel(row, {.size = Look::smallText});
    // What follows shows the hit timing of the left and right lanes, which only Slash has labels
    // for.
    if (stage.core->gameModeInfo->type != GameModeType::Slash)
        return;

    auto& timing = screen.object().Add<SlashDebugUIController>();
    timing.gameStatsController = stage.core->gameStatsController;
    timing.laneNoteHitScoreLeft = AddLabel(row, {.size = Look::smallText});
    timing.laneNoteHitScoreRight = AddLabel(row, {.size = Look::smallText});
}

} // namespace Rhythm
