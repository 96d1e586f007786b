#include "engine/render/text/TextBlock.h"

#include "engine/render/text/TextLayout.h"

#include <algorithm>

static int workCount = 0;

int TextBlock::workCount() { return ::workCount; }

void TextBlock::Set(const std::string& text, const TextStyle& style) {
    if (text == text_ && style == style_ && lineCount_ > 0)
        return;
    ++::workCount;
    text_ = text;
    style_ = style;
    glyphs_.clear();
    gaps_.clear();
    links_.clear();
    TextLayout(*this).Run();
}

std::string TextBlock::LinkAt(glm::vec2 point) const {
    for (const Link& link : links_)
        if (link.bounds.Contains(point))
            return link.name;
    return {};
}

std::size_t TextBlock::IndexAt(glm::vec2 point) const {
    const float halfLine = style_.size * style_.lineHeight / 2;
    const auto distance = [&](const Gap& gap) { // first the right line, then the place in it
        return std::pair(std::abs(gap.position.y + halfLine - point.y), std::abs(gap.position.x - point.x));
    };
    const auto nearest = std::min_element(
        gaps_.begin(), gaps_.end(), [&](const Gap& a, const Gap& b) { return distance(a) < distance(b); });
    return nearest == gaps_.end() ? 0 : nearest->byte;
}

glm::vec2 TextBlock::PlaceOf(std::size_t index) const {
    for (const Gap& gap : gaps_)
        if (gap.byte >= index)
            return gap.position;
    return gaps_.empty() ? glm::vec2(0) : gaps_.back().position;
}
