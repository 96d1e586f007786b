#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class KeyboardController;

// On a button in a list: when it is selected, the list scrolls until it can be seen.
class AutoScrollOnSelect : public Component {
public:
    Ref<KeyboardController> keyboardController; // that moves the selection; it sets itself

protected:
    void OnCreated() override;

private:
    void ScrollIntoView();
};
