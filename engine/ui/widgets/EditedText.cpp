/*
 * Edits UTF-8 text by whole letters while counting in bytes. Insert makes each change to the text
 * by replacing the selection; deleting first selects a neighbouring letter if nothing is selected.
 * MoveTo takes the anchor along unless a selection is being extended.
 */
#include "engine/ui/widgets/EditedText.h"

#include <algorithm>

static bool IsInsideLetter(char byte) { return (byte & 0xC0) == 0x80; }

std::size_t EditedText::PlaceBefore(std::size_t offset) const {
    // Steps back over continuation bytes to a letter's first byte: in "aé", 3 passes 2 and gives
    // 1. At 0 it stays.
    while (offset > 0 && IsInsideLetter(text[--offset])) {
    }
    return offset;
}

std::size_t EditedText::PlaceAfter(std::size_t offset) const {
    while (offset < text.size() && ++offset < text.size() && IsInsideLetter(text[offset])) {
    }
    return offset;
}

void EditedText::MoveTo(std::size_t offset, Selecting selecting) {
    cursor = std::min(offset, text.size());
    if (selecting == Selecting::No)
        anchor = cursor;
}

void EditedText::MoveLeft(Selecting selecting) {
    // A plain arrow first collapses a selection to its edge instead of stepping a letter.
    const bool leavesSelection = selecting == Selecting::No && cursor != anchor;
    MoveTo(leavesSelection ? selectionBegin() : PlaceBefore(cursor), selecting);
}

void EditedText::MoveRight(Selecting selecting) {
    const bool leavesSelection = selecting == Selecting::No && cursor != anchor;
    MoveTo(leavesSelection ? selectionEnd() : PlaceAfter(cursor), selecting);
}

void EditedText::SelectAll() {
    anchor = 0;
    cursor = text.size();
}

void EditedText::Insert(std::string_view inserted) {
    const std::size_t begin = selectionBegin();
    text.replace(begin, selectionEnd() - begin, inserted);
    MoveTo(begin + inserted.size(), Selecting::No);
}

void EditedText::DeleteLeft() {
    // At the very start nothing gets selected, so Insert removes nothing.
    if (cursor == anchor)
        MoveLeft(Selecting::Yes);
    Insert("");
}

void EditedText::DeleteRight() {
    if (cursor == anchor)
        MoveRight(Selecting::Yes);
    Insert("");
}
