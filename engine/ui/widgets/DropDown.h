#pragma once

#include "engine/ui/interaction/Selectable.h"

#include <string>
#include <vector>

class Label;

// Shows the chosen option; a tap opens the list of all.
class DropDown : public Selectable {
public:
    const std::vector<std::string>& options() const { return options_; }
    void SetOptions(std::vector<std::string> options); // chooses the first one, silently

    int value() const { return value_; } // an index
    void Set(int value);                 // kept inside; raises `changed` if it does change
    void SetSilently(int value);
    Event<int> changed;

    void Open();
    void Close();
    bool IsOpen() const { return bool(list_); }

    Ref<Label> label;

    void Activate() override { Open(); }

protected:
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    void Choose(int value);

    std::vector<std::string> options_;
    int value_ = 0;
    Ref<SceneObject> list_; // a screen of its own; a tap beside the options closes it
};
