/*
 * Builds and fills one row of the history: one or two animals at the left, then jumps, duration
 * and calories, and the start time at the right. The template creates the widgets with empty
 * labels and stores references to them in the entry. Initialize then has to be called on each new
 * row, as it writes the texts and picks the slots by the number of players.
 */
#include "games/jump/skipnik/stats/JumpRopeHistoryEntry.h"

#include "engine/render/text/Font.h"
#include "engine/render/text/TextBlock.h"
#include "engine/text/TimeText.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/text/DateTimeFormatterUtils.h"
#include "gameframework/kit/hud/Hud.h"
#include "games/jump/skipnik/stats/StatLine.h"

namespace JumpRope {

static JumpRopeHistoryEntry& BuildHistoryEntry(SceneObject& object, const ConfigRef& config) {
    constexpr glm::vec2 size(1640, 170);
    constexpr float animalSize = 150;
    UIRectangle::On(object).SetSize(size);
    // The row tells a surrounding layout the same height, 170, that its rectangle has.
    object.Add<LayoutElement>().preferredHeight = size.y;
    ShapeImage& panel = AddPanel(object, {.cornerRadius = Look::tileRadius, .place = Center({}, size)});

    JumpRopeHistoryEntry& entry = object.Add<JumpRopeHistoryEntry>();
    entry.gameConfig = config;
    const auto addSlot = [&](float left) -> SceneObject& {
        return AddGroup(panel, {.place = MiddleLeft({left, 6}, glm::vec2(animalSize)), .name = "Slot"})
            .object();
    };
    // Initialize relies on this order. A lone animal stands at 85, halfway between the 30 and 140
    // of a pair. The slots of a pair are 150 wide but 110 apart, so they overlap by 40.
    entry.slots = {addSlot(85), addSlot(30), addSlot(140)};

    LineLayout& numbers =
        AddRow(panel, {.horizontal = HorizontalAlignment::Left, .place = MiddleLeft({320, 0})});
    // The label widths of 230, 190 and 120 are fixed, so that the figures line up from row to row
    // however long the numbers are.
    entry.jumpCountLabel = AddStat(numbers, "jump-rope", Look::headingText, 230);
    entry.jumpCountLabel->color = Look::sun;
    entry.durationLabel = AddStat(numbers, "stopwatch", Look::tileText, 190);
    entry.calorieLabel = AddStat(numbers, "fire", Look::tileText, 120);
    entry.startTimeLabel = AddLabel(panel,
        {.text = "",
            .size = Look::smallText,
            .weight = FontWeight::Bold,
            .place = MiddleRight({Hud::inside, 0}),
            .name = "Start"});
    return entry;
}

Template<JumpRopeHistoryEntry> JumpRopeHistoryEntry::StandardTemplate(ConfigRef config) {
    // The config reference is captured by value, since the parameter is gone by the time the
    // template is instantiated.
    return {"HistoryEntry",
        [config](SceneObject& object) -> JumpRopeHistoryEntry& { return BuildHistoryEntry(object, config); }};
}

void JumpRopeHistoryEntry::Initialize(const std::string& characterId0, const std::string& characterId1,
    int jumpCount, float calories, const DateTime& startTime, const DateTime& endTime) {
    // A row fills either slot 0 or slots 1 and 2; the slots left over stay as empty groups and
    // show nothing.
    if (characterId1.empty()) {
        InstantiateCharacter(characterId0, *slots[0]);
    } else {
        InstantiateCharacter(characterId0, *slots[1]);
        InstantiateCharacter(characterId1, *slots[2]);
    }
    jumpCountLabel->SetText(WholeNumberText(jumpCount));
    calorieLabel->SetText(WholeNumberText(calories));
    durationLabel->SetText(MinutesText(
        std::chrono::duration_cast<std::chrono::milliseconds>(endTime - startTime) % std::chrono::hours(1)));
    startTimeLabel->SetText(DateTimeFormatterUtils::ToLocaleFormat(startTime.InLocalTime()));
}

void JumpRopeHistoryEntry::InstantiateCharacter(const std::string& id, SceneObject& slot) const {
    // Without characters there is nothing that an index could point to, so the slot stays empty
    // while the numbers are still shown.
    if (!gameConfig->characters.empty())
        AddAnimalImage(slot, *gameConfig, gameConfig->GetIndexFromId(id));
}

} // namespace JumpRope
