/*
 * Shows a log as labels in a scroll view and makes a label only for the text that is new. Show
 * compares the log with the copy it kept of the last one, AddPart turns the difference into a
 * label, and ScrollToNewest brings the newest end into view. The end at which the log grows is
 * fixed in AddTo and decides what is compared, where a label goes and where the list scrolls.
 */
#include "admin/LogPanel.h"

#include "admin/ToolElements.h"

#include <algorithm>

LogPanel& LogPanel::AddTo(ElementParent parent, Newest newest, const Place& place) {
    constexpr float inside = 20;
    ShapeImage& paper = AddPanel(parent,
        {.color = black.WithAlpha(0.4f),
            .cornerRadius = Tool::cornerRadius,
            .place = place,
            .name = "MessagePanel"});
    LogPanel& panel = paper.object().Add<LogPanel>();
    panel.newest_ = newest;
    panel.list_ = AddScrollView(paper, {.place = Stretched(inside)});
    return panel;
}

void LogPanel::Show(const std::string& log) {
    const bool growsAtEnd = newest_ == Newest::Last;
    // A log that does not continue the shown one is built anew. Every text starts and ends with an
    // empty one, so the first call never comes here.
    if (!(growsAtEnd ? log.starts_with(shown_) : log.ends_with(shown_))) {
        while (!list_->content->object().children().empty())
            list_->content->object().children().back()->DestroyNow();
        shown_.clear();
    }
    // shown_ is a part of the log here, so this cannot wrap below zero. After "a\n", the log
    // "a\nb\n" has two new characters, from index 2 on.
    const std::size_t newLength = log.size() - shown_.size();
    if (newLength > 0)
        AddPart(log.substr(growsAtEnd ? shown_.size() : 0, newLength));
    shown_ = log;
    ScrollToNewest();
}

void LogPanel::AddPart(std::string text) {
    if (text.ends_with('\n'))
        text.pop_back();
    // Taken as unsigned, the bytes of UTF-8 beyond ASCII are above 127 and stay as they are.
    const auto isControl = [](unsigned char byte) { return byte < ' ' && byte != '\n'; };
    std::replace_if(text.begin(), text.end(), isControl, ' ');

    Label& label = AddLabel(*list_->content,
        {.text = "",
            .size = Look::finePrint,
            .weight = FontWeight::Bold,
            .alignment = HorizontalAlignment::Left,
            .name = "Log"});
    label.style.marks = TextMarks::Shown;
    label.SetText(std::move(text));
    if (newest_ == Newest::First)
        label.object().SetSiblingIndex(0);
}

void LogPanel::OnLateFrame() {
    if (list_->rectangle().size() != scrolledSize_)
        ScrollToNewest();
}

void LogPanel::ScrollToNewest() {
    // The sizes below would otherwise be those from before the newest label.
    LayOut(list_->object());
    scrolledSize_ = list_->rectangle().size();
    // Content 900 high in a list 300 high hides 600. Content that fits hides nothing.
    const float hidden = std::max(0.0f, list_->content->size().y - list_->rectangle().size().y);
    list_->StopMoving();
    list_->content->SetAnchoredPosition({0, newest_ == Newest::Last ? hidden : 0});
}
