#include "engine/render/text/TextMarks.h"

#include <algorithm>
#include <string_view>

namespace {

struct Mark {
    std::string_view name;
    std::string_view value;
    bool isEnd = false;
    std::size_t length = 0;
};

std::optional<Mark> MarkAt(std::string_view text) {
    if (!text.starts_with('<'))
        return {};
    const std::size_t length = text.find('>') + 1;
    if (length == 0)
        return {};
    Mark mark {.length = length};
    std::string_view inside = text.substr(1, length - 2);
    mark.isEnd = inside.starts_with('/');
    if (mark.isEnd)
        inside.remove_prefix(1);
    const std::size_t equals = std::min(inside.find('='), inside.size());
    mark.name = inside.substr(0, equals);
    if (equals < inside.size())
        mark.value = inside.substr(equals + 1);
    if (mark.value.size() >= 2 && mark.value.front() == '"' && mark.value.back() == '"')
        mark.value = mark.value.substr(1, mark.value.size() - 2);
    const bool isKnown = mark.name == "color" || mark.name == "link" || mark.name == "bounce";
    return isKnown ? std::optional(mark) : std::nullopt;
}

std::optional<Color> ReadColor(std::string_view text) {
    if (text.size() != 7 || text[0] != '#'
        || text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos)
        return {};
    return Color::Hex(std::uint32_t(std::stoul(std::string(text.substr(1)), nullptr, 16)));
}

} // namespace

MarkedText ReadMarks(const std::string& text) {
    MarkedText result;
    std::vector<MarkedText::Part> open;
    for (std::size_t offset = 0; offset < text.size();) {
        const std::optional<Mark> mark = MarkAt(std::string_view(text).substr(offset));
        if (!mark) {
            result.text += text[offset++];
            continue;
        }
        offset += mark->length;
        if (!mark->isEnd) {
            open.push_back({result.text.size(), 0, {}, {}, mark->name == "bounce"});
            if (mark->name == "color")
                open.back().color = ReadColor(mark->value);
            else if (mark->name == "link")
                open.back().link = mark->value;
        } else if (!open.empty()) {
            open.back().end = result.text.size();
            result.parts.push_back(std::move(open.back()));
            open.pop_back();
        }
    }
    for (MarkedText::Part& part : open) {
        part.end = result.text.size();
        result.parts.push_back(std::move(part));
    }
    return result;
}
