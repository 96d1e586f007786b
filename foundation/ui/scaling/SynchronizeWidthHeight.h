#pragma once // not used by the application yet

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class UIRectangle;

// Keeps an element as large as another one that stands elsewhere.
class SynchronizeWidthHeight : public Component {
public:
    Ref<UIRectangle> source; // set by the scene

protected:
    void OnFrame() override;
};
