#pragma once

#include "engine/ui/interaction/Selectable.h"

class Label;

class Button : public Selectable {
public:
    // A tap, or Return while it is selected. `co_await button.clicked.Next()` waits for the first one.
    Event<> clicked;

    void Click() { clicked.Raise(); } // from code, interactable or not
    void Activate() override { Click(); }

    Ref<Label> label; // if it has one
};
