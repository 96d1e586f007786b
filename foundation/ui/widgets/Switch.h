#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Component.h"

// Makes the Toggle on the same object a value that a model can follow and set: a tap turns it over.
//
//     Switch& saveVideo = AddToggle(row, {.label = "Save videos"}).object().Add<Switch>();
class Switch : public Component {
public:
    ReactiveProperty<bool> value;

protected:
    void OnCreated() override;
};
