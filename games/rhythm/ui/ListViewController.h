#pragma once // not used by the application yet

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/interaction/PointerTarget.h"

#include <vector>

namespace Rhythm {

class ListCell final : public PointerTarget {
public:
    Event<Ref<ListCell>> Clicked;

    void SetSelected(bool aSelected) { isSelected_ = aSelected; }
    bool IsSelected() const { return isSelected_; }

protected:
    void OnCreated() override;

private:
    bool isSelected_ = false;
};

// The base of lists in which one cell is selected.
class ListViewController : public Component {
public:
    // Set by the scene
    Ref<SceneObject> listHolder;
    Template<ListCell> cellTemplate;

    std::vector<Ref<ListCell>> cells;

    void RecreateAllCells();
    void RemoveAllCells();
    ListCell& CreateCell() { return cellTemplate.Instantiate(*listHolder); }
    void SelectIndex(int index) { SelectCell(*cells.at(std::size_t(index)), false); }
    void SelectCell(ListCell& cell, bool userClick);

protected:
    virtual int NumOfCells() const = 0;
    virtual ListCell& CreateCellForIndex(int index) = 0;
    virtual void OnDidCellSelect(ListCell& /*cell*/, bool /*userClick*/) {}
};

} // namespace Rhythm
