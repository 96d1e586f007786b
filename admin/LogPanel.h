#pragma once

#include "engine/ui/Elements.h"

// Shows a log, scrolled to its newest line. Laying out a text takes time, so what is added to a log gets a
// label of its own.
class LogPanel : public Component {
public:
    enum class Newest { First, Last };

    static LogPanel& AddTo(ElementParent parent, Newest newest, const Place& place);

    void Show(const std::string& log);

protected:
    void OnLateFrame() override;

private:
    void AddPart(std::string text);
    void ScrollToNewest();

    Newest newest_ = Newest::First;
    Ref<ScrollView> list_;
    std::string shown_;
    glm::vec2 scrolledSize_ {0}; // of the list, when it was last scrolled
};
