#include "admin/devtools/ToggleGameDataStoreFlagButton.h"

#include "admin/devtools/GameDataStoreFields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

#include <regex>

void ToggleGameDataStoreFlagButton::OnStart() {
    if (const Ref<Button> button = object().Find<Button>())
        button->clicked.Subscribe(*this, [this] { ToggleFlag(); });
    UpdateText();
}

void ToggleGameDataStoreFlagButton::ToggleFlag() {
    bool& flag = GameDataStoreFlag(fieldName);
    flag = !flag;
    UpdateText();
}

void ToggleGameDataStoreFlagButton::UpdateText() {
    if (const Ref<Label> label = object().FindInChildren<Label>())
        label->SetText(GetTextWithState(label->text(), GameDataStoreFlag(fieldName)));
}

std::string ToggleGameDataStoreFlagButton::GetTextWithState(const std::string& text, bool state) {
    static const std::regex earlierState(R"(\(\w+\)$)");
    return std::regex_replace(text, earlierState, "") + (state ? "(on)" : "(off)");
}
