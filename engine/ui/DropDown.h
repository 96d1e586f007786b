#pragma once

#include "engine/ui/Selectable.h"

#include <string>
#include <vector>

class Label;

// Shows the chosen option; a tap opens the list of all.
class DropDown final : public Selectable {
public:
    const std::vector<std::string>& options() const { return options_; }
    void SetOptions(std::vector<std::string> options);

    int value() const { return value_; } // an index
    void Set(int value);                 // also raises `changed`, if it does change
    void SetSilently(int value);
    Event<int> changed;

    void Open();
    void Close();

    Ref<Label> label;

private:
    std::vector<std::string> options_;
    int value_ = 0;
};
