#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Elements.h"

// Gives an object a canvas, as AddScreen does with a new one, and the keys while it is in front.
void MakeScreen(SceneObject& object, const CanvasOptions& options);

// A view as a scene writes it down: its object gets all that a screen needs, then `fill` puts the elements on
// it.
//
//     ViewTemplate<SettingsView>({.name = "Settings"}, [](SettingsView& view) {
//         AddLabel(view, {.text = Localized("settings"), .place = TopCenter({0, 54})});
//         view.closeButton = AddRoundButton(view, {.icon = "close", .place = TopRight({96, 54})});
//     });
template <class T> Template<T> ViewTemplate(const CanvasOptions& options, std::function<void(T&)> fill = {}) {
    return Template<T>(options.name, [options, fill](SceneObject& object) -> T& {
        MakeScreen(object, options);
        T& view = object.Add<T>();
        if (fill)
            fill(view);
        return view;
    });
}
