#pragma once

#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

#include <string>

namespace Rhythm {

// Loads, prints, clears and test-writes the player's records.
class DevDataPanelController : public Component {
public:
    // Set by the scene
    Ref<Button> loadButton, printAllButton, clearButton, saveDumpButton;
    Ref<Label> debugText;

    void Log(const std::string& text) { debugText->SetText(debugText->text() + text + "\n"); }
    void LogAllPlayerData();

protected:
    void OnCreated() override;

private:
    void SaveDump();
};

} // namespace Rhythm
