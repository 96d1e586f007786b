#pragma once

#include "admin/devtools/GameDataStoreFields.h"
#include "engine/ui/Elements.h"

// Lists the plain fields of the GameDataStore with their values. Pressing a flag turns it over.
class GameDataStoreEditor : public Component {
public:
    static GameDataStoreEditor& AddTo(ElementParent parent, const Place& place);

    Ref<UIRectangle> contentTransform; // gets the rows

    std::vector<Ref<Label>> keyLabels;
    std::vector<Ref<Button>> valueInputs; // buttons, so that keys can pass a flag without changing it

protected:
    void OnStart() override;

private:
    void AddField(const GameDataStoreField& field);
};
