#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "foundation/common/AsyncMessageBroker.h"

#include <string>
#include <vector>

class TextField;

// Takes a pasted list of ids, one on each line.
class ImportPopup : public Component {
public:
    Ref<TextField> inputField; // set by the template

    AsyncMessageBroker<std::vector<std::string>> onTapImportButton;
    AsyncMessageBroker<> onTapCancelImportButton;

    void Focus();
    void OnTapImportButton();
    void OnTapCancelImportButton();

    // Without white space and double quotes around them. Empty lines count, too.
    std::vector<std::string> ExtractInputFieldText() const;
};

std::string_view Trimmed(std::string_view text, std::string_view characters = " \t\r\n\v\f");
