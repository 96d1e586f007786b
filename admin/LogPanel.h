#pragma once

#include "engine/ui/Elements.h"

// Shows a log that only grows, scrolled to its newest line. Laying out a text takes time, so a long log is
// shown without its oldest lines.
class LogPanel : public Component {
public:
    enum class Newest { First, Last };

    static LogPanel& AddTo(ElementParent parent, Newest newest, const Place& place);

    void Show(std::string_view log);

protected:
    void OnLateFrame() override;

private:
    void ScrollToNewest();

    Newest newest_ = Newest::First;
    Ref<ScrollView> list_;
    Ref<Label> label_;
    glm::vec2 scrolledSize_ {0}; // of the list, when it was last scrolled
};
