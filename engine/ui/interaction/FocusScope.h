#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class Canvas;

// Who has the keys? The front screen, and nobody else.
//
// A screen is a canvas with a FocusScope on its object; every view is one. Screens are stacked as they are
// drawn, by the order of their canvases. The front one has the keys and the taps, and whatever is drawn
// behind it has neither. When it goes, the next one has them again: nobody has to hand them over.
//
// Each screen has a focus of its own, which counts while the screen is in front. So Select() may be called at
// any time, also where a screen is built, to say what has the focus when it opens:
//
//     Canvas& question = AddScreen(scene, {.order = 1000});
//     question.object().Add<FocusScope>();
//     Select(AddButton(question, {.label = "Yes"}).object());
//
// Arrows, Return and the back key follow this by themselves. A component that reads other keys of its screen
// asks first: `if (HasKeys(*this) && WentDown(Key::Left))`.
class FocusScope : public Component {
public:
    Ref<SceneObject> selected;

    static Ref<FocusScope> Front(); // none if no screen is shown

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool IsShown() const;

    Ref<Canvas> canvas_;
};

// Whether the component's screen is in front. What stands on no screen has the keys while none is shown.
bool HasKeys(const Component& component);
