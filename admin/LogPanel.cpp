#include "admin/LogPanel.h"

#include "admin/ToolElements.h"

#include <algorithm>

static constexpr std::size_t mostShownBytes = 6000;
static constexpr std::size_t longestLine = 400;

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
    panel.label_ = AddLabel(*panel.list_->content,
        {.text = "",
            .size = Look::finePrint,
            .weight = FontWeight::Bold,
            .alignment = HorizontalAlignment::Left,
            .name = "Log"});
    panel.label_->style.marks = TextMarks::Shown;
    return panel;
}

static std::vector<std::string_view> LinesOf(std::string_view text) {
    std::vector<std::string_view> lines;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find('\n'), text.size() - 1);
        lines.push_back(text.substr(0, text[end] == '\n' ? end : end + 1));
        text.remove_prefix(end + 1);
    }
    return lines;
}

void LogPanel::Show(std::string_view log) {
    std::vector<std::string_view> lines = LinesOf(log);
    if (newest_ == Newest::Last)
        std::reverse(lines.begin(), lines.end());
    std::string shown;
    for (const std::string_view line : lines) {
        if (shown.size() > mostShownBytes)
            break;
        shown.insert(newest_ == Newest::Last ? 0 : shown.size(), Tool::OneLine(line, longestLine) + "\n");
    }
    label_->SetText(shown);
    ScrollToNewest();
}

void LogPanel::OnLateFrame() {
    if (list_->rectangle().size() != scrolledSize_)
        ScrollToNewest();
}

void LogPanel::ScrollToNewest() {
    LayOut(list_->object());
    scrolledSize_ = list_->rectangle().size();
    const float hidden = std::max(0.0f, list_->content->size().y - list_->rectangle().size().y);
    list_->StopMoving();
    list_->content->SetAnchoredPosition({0, newest_ == Newest::Last ? hidden : 0});
}
