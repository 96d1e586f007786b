/*
 * Lets the keyboard or a gamepad move through a list of buttons and press them. The list is kept
 * ordered by sortOrder, and selectedIndex and selectedSortOrder remember the place in it. In each
 * frame with the keys, a key goes first to the buttons bound to it, then to a selected play
 * button, and only then moves the selection. Moving works by sort order, by position on the screen
 * or by the next index, and ends in SelectCurrentButton, which does the selecting.
 */
#include "foundation/ui/KeyboardController.h"

#include "engine/input/Keys.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/FocusScope.h"
#include "engine/ui/interaction/NavigationCost.h"
#include "engine/ui/interaction/Selectable.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/Logger.h"
#include "foundation/ui/AutoScrollOnSelect.h"
#include "foundation/ui/PlayButton.h"

#include <algorithm>

static bool EnterWentDown() { return WentDown(Key::Return) || WentDown(Key::JoystickButton0); }

void KeyboardController::OnEnabled() {
    // The old selection is kept only if it can be found again; otherwise the start button is
    // chosen.
    if (!keepsSelection || !ResumeSelection())
        InitializeSelection();
}

void KeyboardController::OnStart() {
    // Buttons that were in the list from the start never went through RegisterButton, so they are
    // linked to their scrolling here.
    for (const KeyboardControlButton& entry : buttons)
        UpdateAutoScrollButton(entry, true);
    InitializeSelection();
}

void KeyboardController::OnFrame() {
    // The order matters: each handler that returns true uses up the frame, so a key that pressed a
    // button does not also move the selection.
    if (HasKeys(*this) && !HandleButtonOverrides() && !HandleGameplayButtonController())
        MoveSelection();
}

// ---- The list ----------------------------------------------------------------------------------------

static auto PlaceOf(std::vector<KeyboardControlButton>& buttons, int sortOrder) {
    // Finds the first entry whose order is not below the wanted one, which works only on a sorted
    // list. With orders 10, 20, 20, 30 and 20 wanted, it gives index 1, so a new entry goes before
    // its equals.
    return std::lower_bound(buttons.begin(), buttons.end(), sortOrder,
        [](const KeyboardControlButton& entry, int wanted) { return entry.sortOrder < wanted; });
}

void KeyboardController::RegisterButton(const KeyboardControlButton& entry) {
    buttons.insert(PlaceOf(buttons, entry.sortOrder), entry);
    UpdateAutoScrollButton(entry, true);
}

void KeyboardController::DeregisterButton(const KeyboardControlButton& entry) {
    const auto place = std::find(buttons.begin(), buttons.end(), entry);
    if (place == buttons.end())
        return;
    buttons.erase(place);
    UpdateAutoScrollButton(entry, false);
}

void KeyboardController::UpdateAutoScrollButton(const KeyboardControlButton& entry, bool enable) {
    if (!autoScrollOnSelect || !scrollRect || !entry.button)
        return;
    // An empty reference switches the scrolling off, since AutoScrollOnSelect does nothing without
    // a controller.
    if (const Ref<AutoScrollOnSelect> scrolling = entry.button->object().Find<AutoScrollOnSelect>())
        scrolling->keyboardController = enable ? Ref<KeyboardController>(*this) : Ref<KeyboardController>();
}

// ---- The selection -----------------------------------------------------------------------------------

static bool CanBeSelected(const Ref<Selectable>& button) {
    return button && button->object().IsActiveInScene() && button->CanBeUsed();
}

void KeyboardController::InitializeSelection() {
    if (!IsEnabled()) // another view has the keys
        return;
    // Cleared first, so that nothing stays selected if no entry has the initial order or its
    // button cannot be used.
    if (HasKeys(*this))
        ClearSelection();
    if (SelectButtonWithSortOrder(initialSortOrder))
        selectedSortOrder = initialSortOrder;
}

bool KeyboardController::ResumeSelection() {
    // The focus scope remembers what was selected on this screen. This only brings the index and
    // the order back in line with it, and fails if that object is gone, inactive or not in the
    // list.
    const Ref<FocusScope> screen = object().FindInParents<FocusScope>();
    if (!screen || !screen->selected || !screen->selected->IsActiveInScene())
        return false;
    const auto isSelected = [&](const KeyboardControlButton& entry) {
        return entry.button && screen->selected == Ref<SceneObject>(entry.button->object());
    };
    const auto place = std::ranges::find_if(buttons, isSelected);
    if (place == buttons.end())
        return false;
    selectedIndex = int(place - buttons.begin());
    selectedSortOrder = place->sortOrder;
    return true;
}

std::optional<KeyboardControlButton> KeyboardController::SelectButtonWithSortOrder(int sortOrder) {
    const auto place = PlaceOf(buttons, sortOrder);
    // The search may stop at a larger order: with 10 and 20 in the list, 15 finds 20, which does
    // not count.
    if (place == buttons.end() || place->sortOrder != sortOrder)
        return {};
    selectedIndex = int(place - buttons.begin());
    // Copied before selecting, so the result does not depend on the iterator if a handler of the
    // selection changes the list.
    const KeyboardControlButton selected = *place;
    SelectCurrentButton();
    return selected;
}

void KeyboardController::SelectCurrentButton() {
    if (buttons.empty())
        return;
    // Needs a list that is not empty, or the upper limit would be -1, below the lower one. With
    // three buttons, index 5 becomes 2.
    selectedIndex = std::clamp(selectedIndex, 0, int(buttons.size()) - 1);
    const Ref<Selectable> button = buttons[selectedIndex].button;
    if (!CanBeSelected(button))
        return;
    Select(button->object());
    Logger::Log("Selected button " + button->object().name);
}

void KeyboardController::SelectCurrentButtonWithFallback(bool fallbackToLargerIndex) {
    int index = selectedIndex;
    // Walks from the current index in one direction until a button can be selected. If the second
    // of three is hidden, going forward from it selects the third. The walk has its own index
    // because SelectCurrentButton clamps selectedIndex: a start at -1 tries the first button once
    // and then ends.
    do {
        selectedIndex = index;
        SelectCurrentButton();
        if (buttons.empty() || CanBeSelected(buttons[selectedIndex].button))
            return;
        index += fallbackToLargerIndex ? 1 : -1;
    } while (index >= 0 && index < int(buttons.size()));
}

// ---- The keys ----------------------------------------------------------------------------------------

bool KeyboardController::HandleButtonOverrides() {
    // Without an owner the arrow bindings always apply; with one, only while it is selected.
    const bool arrowsPress =
        !arrowButtonsOwner || SelectedObject() == Ref<SceneObject>(arrowButtonsOwner->object());
    // The buttons are held by reference, so the addresses compared below tell which binding was
    // hit, even if two bindings have the same button. The first usable one in this order wins.
    const struct {
        bool wentDown;
        const Ref<Selectable>& button;
    } overrides[] {
        {arrowsPress && WentDown(Key::Up), onUpArrowButton},
        {arrowsPress && WentDown(Key::Down), onDownArrowButton},
        {arrowsPress && WentDown(Key::Left), onLeftArrowButton},
        {arrowsPress && WentDown(Key::Right), onRightArrowButton},
        {EnterWentDown(), onEnterButton},
        {WentDown(Key::Escape), onEscapeButton},
    };
    for (const auto& [wentDown, button] : overrides) {
        if (!wentDown || !button || !button->isInteractable)
            continue;
        // Escape leaves the selection as it is.
        if (&button != &onEscapeButton)
            ClearSelection();
        if (&button == &onEnterButton)
            MarkReturnAsHandled();
        button->PressByKey();
        return true;
    }
    return false;
}

bool KeyboardController::HandleGameplayButtonController() {
    if (!EnterWentDown() || selectedIndex < 0 || selectedIndex >= int(buttons.size()))
        return false;
    const Ref<Selectable> button = buttons[selectedIndex].button;
    // Only a play button is handled here, through its own method. For other buttons the result is
    // false and Return is left to whoever else handles it.
    const Ref<PlayButton> playButton = button ? button->object().Find<PlayButton>() : Ref<PlayButton>();
    if (!playButton)
        return false;
    MarkReturnAsHandled();
    playButton->PlayButtonDidClicked();
    return true;
}

void KeyboardController::MoveSelection() {
    const bool isVertical = WentDown(Key::Up) || WentDown(Key::Down);
    const bool isForward = WentDown(Key::Down) || WentDown(Key::Right);
    if (buttons.empty() || (!isVertical && !isForward && !WentDown(Key::Left)))
        return;
    const int step = isForward ? 1 : -1;
    if (followsLayout) {
        // Down goes forward in the list but towards smaller y, hence the minus: Down gives (0, -1)
        // and Right gives (1, 0).
        SelectInDirection(isVertical ? glm::vec2(0, -step) : glm::vec2(step, 0));
        return;
    }
    if (selectWithSortOrder) {
        // A delta of 0 still moves by one. From order 10 with a vertical delta of 10, Down looks
        // for 20; if no entry has exactly that, the code below goes to the neighbor in the list.
        selectedSortOrder += step * std::max(1, isVertical ? verticalButtonDelta : horizontalButtonDelta);
        if (SelectButtonWithSortOrder(selectedSortOrder))
            return;
    }
    selectedIndex += step;
    SelectCurrentButtonWithFallback(isForward);
    // Takes the order of the button that was reached, so a jump that found nothing does not
    // distort the next one.
    selectedSortOrder = buttons[selectedIndex].sortOrder;
}

void KeyboardController::SelectInDirection(glm::vec2 direction) {
    const auto isSelected = [](const KeyboardControlButton& entry) {
        return entry.button && SelectedObject() == Ref<SceneObject>(entry.button->object());
    };
    const auto from = std::ranges::find_if(buttons, isSelected);
    // With none of the listed buttons selected there is no place to measure from, so the first
    // usable one is taken.
    if (from == buttons.end()) {
        selectedIndex = 0;
        SelectCurrentButtonWithFallback(true);
        return;
    }
    // The positions compared below must be up to date, also for buttons that were just added or
    // moved.
    Interface::Current().LayOutCanvases();
    float smallestCost = std::numeric_limits<float>::infinity();
    selectedIndex = int(from - buttons.begin());
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        if (!CanBeSelected(buttons[i].button))
            continue;
        const glm::vec2 offset =
            buttons[i].button->rectangle().screenCenter() - from->button->rectangle().screenCenter();
        // The lowest cost wins, and the earlier entry on a tie. If no button has a finite cost,
        // selectedIndex stays at the current one.
        if (const float cost = NavigationCost(offset, direction); cost < smallestCost) {
            smallestCost = cost;
            selectedIndex = int(i);
        }
    }
    selectedSortOrder = buttons[selectedIndex].sortOrder;
    SelectCurrentButton();
}
