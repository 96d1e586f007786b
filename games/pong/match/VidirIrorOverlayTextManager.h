#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <optional>

class Graphic;
class Label;
class SceneObject;

namespace VidirIror {

// Shows one caption at a time over the court. Requests are numbered, and only the newest may change what is
// seen, so those of the match, its end and the set-up can overlap without leaving a stale one.
class VidirIrorOverlayTextManager : public Component {
public:
    enum class TextSize { Small, Large };

    struct Caption {
        std::string text = {}; // empty for none
        TextSize textSize = TextSize::Small;
        std::optional<float> duration = {}; // with its fades; without one it stays
        bool enableBackground = true;
    };

    static VidirIrorOverlayTextManager& AddTo(SceneObject& parent);

    float showAnimationDuration = 0.25f;
    float hideAnimationDuration = 0.25f;

    int SetText(const Caption& caption); // gives the request's number
    Task<void> SetTextAsync(Caption caption);
    void ClearText() { Forget(ClearTextAsync()); }
    Task<void> ClearTextAsync() { return SetTextAsync({.enableBackground = false}); }
    void ClearTextForRequestId(int requestId); // unless a newer one has come

    Task<void> WaitForAnimation();

    std::string shownText() const;

private:
    enum class State { Hidden, Animating, Shown };

    struct Element {
        Ref<Graphic> graphic;
        float opacity = 1;
        State state = State::Hidden;
    };

    Task<void> ShowLabel(bool shouldShow) { return Show(&label_, shouldShow); }
    Task<void> ShowBackground(bool shouldShow) { return Show(&background_, shouldShow); }
    Task<void> Show(Element* element, bool shouldShow);
    Task<bool> IsStillNewest(int requestId);

    Ref<Label> text_;
    Element label_, background_;
    int currentRequestId_ = 0;
};

} // namespace VidirIror
