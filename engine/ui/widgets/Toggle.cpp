#include "engine/ui/widgets/Toggle.h"

#include "engine/scene/SceneObject.h"

void Toggle::Set(bool isOn) {
    if (isOn == isOn_)
        return;
    SetSilently(isOn);
    changed.Raise(isOn);
}

void Toggle::SetSilently(bool isOn) {
    isOn_ = isOn;
    if (shownWhenOn)
        shownWhenOn->SetActive(isOn);
    if (shownWhenOff)
        shownWhenOff->SetActive(!isOn);
}
