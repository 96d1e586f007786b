/*
 * Builds a list's cells through the subclass and marks the chosen one. A tap travels from the
 * cell's Clicked to SelectCell with userClick true, while SelectIndex passes false.
 */
#include "games/rhythm/ui/ListViewController.h"

namespace Rhythm {

void ListCell::OnCreated() {
    tapped.Subscribe(*this, [this](const PointerEvent&) { Clicked.Raise(*this); });
}

void ListViewController::RecreateAllCells() {
    // Without this the new cells would be added to the old ones.
    RemoveAllCells();
    for (int index = 0; index < NumOfCells(); ++index) {
        ListCell& cell = CreateCellForIndex(index);
        cell.Clicked.Subscribe(*this, [this](const Ref<ListCell>& clicked) { SelectCell(*clicked, true); });
        cells.push_back(cell);
    }
}

void ListViewController::RemoveAllCells() {
    for (const Ref<ListCell>& cell : cells)
        cell->object().Destroy();
    cells.clear();
}

void ListViewController::SelectCell(ListCell& cell, bool userClick) {
    // Clearing all first leaves one cell selected. Choosing the selected cell again still calls
    // OnDidCellSelect.
    for (const Ref<ListCell>& other : cells)
        other->SetSelected(false);
    cell.SetSelected(true);
    OnDidCellSelect(cell, userClick);
}

} // namespace Rhythm
