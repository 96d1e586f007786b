#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <functional>
#include <string>
#include <vector>

class Button;
class ScrollView;

// A column says what it shows of an element of the list, which it gets by its index.
struct TableColumn {
    std::string title;
    float width = 1; // compared with the other columns

    std::function<std::string(int element)> text;
    // For a picture or a button in place of a text; the cell is empty before.
    std::function<void(SceneObject& cell, int element)> fill;
    // Whether an element belongs before another one; otherwise the texts decide.
    std::function<bool(int element, int other)> isBefore;
};

// Shows a list of any length, whose owner says what is in it. A tap on a column's title sorts by it, a
// second one the other way round; so the place of a row and the index of its element are two things.
class TableView : public Component {
public:
    std::vector<TableColumn> columns;
    std::function<int()> elementCount;

    // Reads the list again. The order by which it was sorted stays.
    void UpdateContent();
    void SortBy(int column, bool isAscending);

    int rowCount() const { return int(order_.size()); }
    int ElementAt(int row) const { return order_.at(std::size_t(row)); }
    int RowOf(int element) const; // -1 if it isn't in the list

    // A tap marks a row alone, then tells its place.
    Event<int> rowSelected;
    void ClearSelection() { SelectRow(-1); }
    void SelectRow(int row);
    int selectedRow() const { return selectedRow_; }

    Ref<SceneObject> header;
    Ref<ScrollView> list;

protected:
    void OnStart() override;
    void OnLateFrame() override;

private:
    // Only as many lines exist as can be seen; they are used again while the list is scrolled.
    struct Line {
        Ref<Button> button;
        std::vector<Ref<SceneObject>> cells;
        int row = -1;
    };

    void AddTitles();
    Line AddLine();
    void ShowRow(Line& line, int row);
    void ShowSelection();

    std::vector<int> order_; // the elements as they are shown
    std::vector<Line> lines_;
    int sortColumn_ = -1;
    bool isAscending_ = true;
    int selectedRow_ = -1;
};
