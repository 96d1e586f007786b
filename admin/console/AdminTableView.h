#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "foundation/common/AsyncMessageBroker.h"

#include <vector>

class TableView;

// One table of the console. It speaks of rows by their indices in its source, however they are sorted.
class AdminTableView : public Component {
public:
    Ref<TableView> table; // set by the template

    AsyncMessageBroker<int> onSelectRow;
    AsyncMessageBroker<std::vector<int>> onCopyTable; // all rows, as they are shown

    void UpdateContent(); // reads the source again, and goes to its top
    void SetSelectedRow(int index);
    void CopyTable();

protected:
    void OnCreated() override;
};
