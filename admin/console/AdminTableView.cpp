#include "admin/console/AdminTableView.h"

#include "engine/ui/UIRectangle.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/ui/widgets/TableView.h"

void AdminTableView::OnCreated() {
    if (!table)
        return;
    table->rowSelected.Subscribe(*this, [this](int row) {
        if (row >= 0 && row < table->rowCount()) // the source may have been replaced in this very frame
            onSelectRow.Publish(table->ElementAt(row));
    });
}

void AdminTableView::UpdateContent() {
    if (!table)
        return;
    table->UpdateContent();
    table->list->StopMoving();
    table->list->content->SetAnchoredPosition({0, 0});
}

void AdminTableView::SetSelectedRow(int index) { table->SelectRow(table->RowOf(index)); }

void AdminTableView::CopyTable() {
    std::vector<int> indices;
    for (int row = 0; row < table->rowCount(); ++row)
        indices.push_back(table->ElementAt(row));
    onCopyTable.Publish(indices);
}
