#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"

// Frame rate and memory, in a corner over whatever runs. It takes no input.
class InGameProfileDevUIView : public View {
public:
    Ref<GroupOpacity> baseCanvasGroup; // set by the template; another one than the view's fades act on

    static Template<InGameProfileDevUIView> StandardTemplate();

    float opacity() const;
    void SetOpacity(float opacity);
};
