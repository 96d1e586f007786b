/*
 * Keeps the state even if there is no object to show it.
 */
#include "foundation/ui/widgets/OnOffState.h"

void OnOffState::SetIsOn(bool isOn) {
    isOn_ = isOn;
    if (onObject)
        onObject->SetActive(isOn);
    if (offObject)
        offObject->SetActive(!isOn);
}
