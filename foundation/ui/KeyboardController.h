#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/glm.hpp>

#include <optional>
#include <vector>

class ScrollView;
class Selectable;

// An element that keys can reach, and its place in their order.
struct KeyboardControlButton {
    Ref<Selectable> button;
    int sortOrder = 0;

    bool operator==(const KeyboardControlButton&) const = default;
};

// Lets people use a view with the arrow keys or a TV remote, in an order that the view says. Views without
// one can use the engine's ArrowNavigation. A view enables its controller while it is the front one, which
// selects the initial button.
class KeyboardController : public Component {
public:
    // Set by the scene. The buttons are in ascending order; several may share one.
    std::vector<KeyboardControlButton> buttons;

    // Pressed by their keys, which then move no selection.
    Ref<Selectable> onUpArrowButton;
    Ref<Selectable> onDownArrowButton;
    Ref<Selectable> onLeftArrowButton;
    Ref<Selectable> onRightArrowButton;
    Ref<Selectable> onEnterButton;
    Ref<Selectable> onEscapeButton;
    // If set, the arrows press theirs only while this has the focus, and else move that.
    Ref<Selectable> arrowButtonsOwner;

    // In a grid whose buttons are numbered row by row, up and down move by a whole row.
    bool selectWithSortOrder = false;
    int verticalButtonDelta = 1;
    int horizontalButtonDelta = 1;

    // For buttons that stand in no row or grid: an arrow leads to the nearest one in its direction.
    bool followsLayout = false;

    int initialSortOrder = 0;

    // For a screen that opens dialogs: when it is in front again, it has the focus where it was.
    bool keepsSelection = false;

    // A selected button that is out of sight is scrolled into view.
    bool autoScrollOnSelect = false;
    Ref<ScrollView> scrollRect;
    float scrollPadding = 0;

    int selectedIndex = 0;
    int selectedSortOrder = 0;

    void RegisterButton(const KeyboardControlButton& entry);
    void DeregisterButton(const KeyboardControlButton& entry);

    void InitializeSelection();
    std::optional<KeyboardControlButton> SelectButtonWithSortOrder(int sortOrder);
    void SelectCurrentButton(); // if it can be used
    void SelectCurrentButtonWithFallback(bool fallbackToLargerIndex);

protected:
    void OnEnabled() override;
    void OnStart() override;
    void OnFrame() override;

private:
    bool ResumeSelection();
    bool HandleButtonOverrides();
    bool HandleGameplayButtonController();
    void MoveSelection();
    void SelectInDirection(glm::vec2 direction);
    void UpdateAutoScrollButton(const KeyboardControlButton& entry, bool enable);
};
