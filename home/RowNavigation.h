#pragma once

#include "engine/scene/Ref.h"
#include "engine/ui/interaction/ArrowNavigation.h"

#include <functional>
#include <vector>

class Selectable;

// Moves the selection through rows of elements. Left and right go through all of them in reading order; up
// and down go to the nearest one of the next row. On its way down, the selection first stops at a button
// within the selected element, such as the one that downloads the game of a tile. From what stands in no row,
// the arrows lead to what lies in their direction.
class RowNavigation : public ArrowNavigation {
public:
    using Row = std::vector<Ref<Selectable>>;

    std::function<std::vector<Row>()> rows; // from the top; asked at every key, so they may change
    Ref<Selectable> current;                // stays when the selection is lost, which then comes back to it
    float scrollPadding = 0;

protected:
    void OnFrame() override;

private:
    void FollowSelection();
    bool IsInRow() const;
    Ref<Selectable> NextInReadingOrder(int step) const;
    Ref<Selectable> NearestInRow(int step) const;
    void MoveTo(const Ref<Selectable>& element);
};
