#include "admin/console/ImportPopup.h"

#include "engine/ui/widgets/TextField.h"

std::string_view Trimmed(std::string_view text, std::string_view characters) {
    const std::size_t first = text.find_first_not_of(characters);
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(characters) + 1 - first);
}

void ImportPopup::Focus() { inputField->Focus(); }

std::vector<std::string> ImportPopup::ExtractInputFieldText() const {
    const std::string_view text = inputField->text();
    std::vector<std::string> ids;
    for (std::size_t start = 0; start <= text.size();) {
        const std::size_t end = std::min(text.find('\n', start), text.size());
        ids.emplace_back(Trimmed(Trimmed(text.substr(start, end - start)), "\""));
        start = end + 1;
    }
    return ids;
}

void ImportPopup::OnTapImportButton() {
    onTapImportButton.Publish(ExtractInputFieldText());
    inputField->SetText("");
}

void ImportPopup::OnTapCancelImportButton() {
    onTapCancelImportButton.Publish();
    inputField->SetText("");
}
