/*
 * Shows a table of any length with about as many line widgets as fit the view, handing them to
 * other rows as the list scrolls. order_ lists the element indices in row order; UpdateContent
 * rebuilds and sorts it, then marks the lines as stale. OnLateFrame makes missing lines and
 * refills those whose row has changed. A line keeps its cells until then, so UpdateContent has to
 * be called after the elements change.
 */
#include "engine/ui/widgets/TableView.h"

#include "engine/ui/Elements.h"

#include <algorithm>
#include <cmath>
#include <numeric>

static constexpr float rowHeight = 60;
static constexpr float cellMargin = 14;

// ---- The order -------------------------------------------------------------------------------------

void TableView::UpdateContent() {
    order_.resize(std::size_t(elementCount ? elementCount() : 0));
    std::iota(order_.begin(), order_.end(), 0);
    if (sortColumn_ >= 0 && sortColumn_ < int(columns.size())) {
        const TableColumn& column = columns[std::size_t(sortColumn_)];
        // A column with neither comparison nor text makes all elements equal, and the stable sort
        // leaves them in their own order.
        const auto isBefore = [&](int element, int other) {
            return column.isBefore ? column.isBefore(element, other)
                : column.text      ? column.text(element) < column.text(other)
                                   : false;
        };
        std::stable_sort(order_.begin(), order_.end(), [&](int element, int other) {
            // Swapping the arguments keeps this a strict order; negating the result would put
            // equal elements before each other.
            return isAscending_ ? isBefore(element, other) : isBefore(other, element);
        });
    }
    // Rows may now stand for other elements, so the selection is dropped and the lines are due for
    // refilling.
    selectedRow_ = -1;
    for (Line& line : lines_)
        line.row = -1;
    // The full height, although few lines exist, so the view scrolls as if all rows were there.
    if (list)
        list->content->SetSize(Axis::Vertical, float(rowCount()) * rowHeight);
}

void TableView::SortBy(int column, bool isAscending) {
    sortColumn_ = column;
    isAscending_ = isAscending;
    UpdateContent();
}

int TableView::RowOf(int element) const {
    const auto found = std::find(order_.begin(), order_.end(), element);
    return found == order_.end() ? -1 : int(found - order_.begin());
}

void TableView::SelectRow(int row) {
    // Raises nothing; rowSelected comes from a tap on a row.
    selectedRow_ = row;
    ShowSelection();
}

// ---- What is seen ----------------------------------------------------------------------------------

static std::vector<SceneObject*> AddCells(SceneObject& parent, const std::vector<TableColumn>& columns) {
    float total = 0;
    for (const TableColumn& column : columns)
        total += column.width;
    std::vector<SceneObject*> cells;
    float left = 0;
    for (const TableColumn& column : columns) {
        // Widths are shares of their sum: 1 and 3 give 0 to 0.25 and 0.25 to 1.
        const float right = left + column.width / total;
        Place place = Stretched(cellMargin, 0, cellMargin, 0);
        place.anchorMin.x = std::exchange(left, right);
        place.anchorMax.x = right;
        cells.push_back(&AddGroup(parent, {.place = place, .name = column.title}).object());
    }
    return cells;
}

static Label& AddCellText(SceneObject& cell, const std::string& text, const Color& color, FontWeight weight) {
    Label& label = AddLabel(cell,
        {.text = text,
            .size = Look::finePrint,
            .weight = weight,
            .color = color,
            .alignment = HorizontalAlignment::Left,
            .place = Stretched(),
            .name = "Text"});
    label.style.maximumLines = 1;
    label.style.marks = TextMarks::Shown;
    return label;
}

void TableView::OnStart() {
    // Titles are built from the columns as they stand here, so these must be set by now.
    AddTitles();
    UpdateContent();
}

void TableView::AddTitles() {
    const std::vector<SceneObject*> cells = AddCells(*header, columns);
    for (int i = 0; i < int(columns.size()); ++i) {
        SceneObject& cell = *cells[std::size_t(i)];
        AddCellText(cell, columns[std::size_t(i)].title, white, FontWeight::Black);
        cell.Add<ShapeImage>().color = transparent; // takes the tap
        Button& button = cell.Add<Button>();
        // Another column starts ascending; the same one turns round.
        button.clicked.Subscribe(*this, [this, i] { SortBy(i, sortColumn_ != i || !isAscending_); });
    }
}

TableView::Line TableView::AddLine() {
    const std::size_t index = lines_.size();
    Button& button = AddTile(
        *list->content, {.color = white, .cornerRadius = 0, .place = TopStrip(rowHeight), .name = "Row"});
    // Keeps the index, not a reference: lines_ may move its elements when it grows. The row is
    // looked up at the tap, as the line shows different rows over time.
    button.clicked.Subscribe(*this, [this, index] {
        const int row = lines_[index].row;
        SelectRow(row);
        rowSelected.Raise(row);
    });
    Line line {.button = button, .cells = {}};
    for (SceneObject* cell : AddCells(button.object(), columns))
        line.cells.push_back(*cell);
    return line;
}

void TableView::ShowRow(Line& line, int row) {
    line.row = row;
    line.button->rectangle().SetAnchoredPosition({0, -float(row) * rowHeight});
    for (std::size_t i = 0; i < columns.size(); ++i) {
        SceneObject& cell = *line.cells[i];
        const TableColumn& column = columns[i];
        if (column.fill) {
            // Removed at once, or the loop would never find the cell empty.
            while (!cell.children().empty())
                cell.children().front()->DestroyNow();
            column.fill(cell, ElementAt(row));
        } else if (column.text) {
            const Ref<Label> label = cell.FindInChildren<Label>();
            const std::string text = column.text(ElementAt(row));
            label ? label->SetText(text) : void(AddCellText(cell, text, Look::ink, FontWeight::Bold));
        }
    }
}

void TableView::ShowSelection() {
    for (const Line& line : lines_)
        if (line.row >= 0)
            line.button->object().Find<ShapeImage>()->color = line.row == selectedRow_ ? Look::sun
                : line.row % 2                                                         ? Look::paper
                                                                                       : white;
}

void TableView::OnLateFrame() {
    if (!list)
        return;
    const float height = list->rectangle().size().y;
    // One more than fits, since a scrolled view can cut a row at both edges: 400 high makes 7 + 1
    // = 8.
    const std::size_t wanted = std::size_t(std::ceil(height / rowHeight)) + 1;
    while (lines_.size() < std::min(wanted, order_.size()))
        lines_.push_back(AddLine());

    // Pulled past the top, the position is negative, hence at least 0.
    const int first = std::max(0, int(list->content->anchoredPosition().y / rowHeight));
    const int count = int(lines_.size());
    bool hasChanged = false;
    for (int row = first; row < first + count; ++row) {
        Line& line = lines_[std::size_t(row % count)];
        const bool exists = row < rowCount();
        line.button->object().SetActive(exists);
        if (!exists || line.row == row)
            continue;
        ShowRow(line, row);
        hasChanged = true;
    }
    if (hasChanged)
        ShowSelection();
}
