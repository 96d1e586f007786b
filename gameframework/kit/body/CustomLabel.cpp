/*
 * Keeps the labels in a plain list that is searched from its start. AddLabel refuses what is there
 * already, which is why RemoveLabel can stop at the first match.
 */
#include "gameframework/kit/body/CustomLabel.h"

#include <algorithm>

bool CustomLabel::HasLabel(Key key) const {
    return std::find(labels.begin(), labels.end(), key) != labels.end();
}

CustomLabel::Key CustomLabel::GetLabelAtIndex(int index) const {
    return index >= 0 && index < int(labels.size()) ? labels[std::size_t(index)] : Key::Player1;
}

void CustomLabel::AddLabel(Key key) {
    if (!HasLabel(key))
        labels.push_back(key);
}

void CustomLabel::RemoveLabel(Key key) {
    const auto found = std::find(labels.begin(), labels.end(), key);
    if (found != labels.end())
        labels.erase(found);
}
