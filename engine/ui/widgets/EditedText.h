#pragma once

#include <algorithm>
#include <cstddef>
#include <string>
#include <string_view>

// A text in UTF-8 with a cursor, as a text field edits it. What lies between the cursor and the anchor is
// selected.
class EditedText {
public:
    std::string text;
    std::size_t cursor = 0; // byte indices
    std::size_t anchor = 0;

    std::size_t selectionBegin() const { return std::min(cursor, anchor); }
    std::size_t selectionEnd() const { return std::max(cursor, anchor); }
    std::string selection() const { return text.substr(selectionBegin(), selectionEnd() - selectionBegin()); }

    enum class Selecting { No, Yes };
    void MoveTo(std::size_t index, Selecting selecting);
    void MoveLeft(Selecting selecting);
    void MoveRight(Selecting selecting);
    void SelectAll();

    void Insert(std::string_view inserted); // in place of the selection
    void DeleteLeft();                      // or the selection
    void DeleteRight();

private:
    std::size_t PlaceBefore(std::size_t index) const;
    std::size_t PlaceAfter(std::size_t index) const;
};
