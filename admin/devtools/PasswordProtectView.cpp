#include "admin/devtools/PasswordProtectView.h"

#include "admin/ToolElements.h"
#include "engine/storage/Checksum.h"
#include "engine/ui/interaction/FocusScope.h"

#include <strings.h>

PasswordProtectView& PasswordProtectView::AddTo(SceneObject& scene, const std::string& digest) {
    constexpr int aboveAllViews = 1000;
    SceneObject& screen = AddScreen(scene, {.name = "PasswordProtectView", .order = aboveAllViews}).object();
    screen.Add<FocusScope>();
    AddPanel(screen, {.color = Look::ink, .cornerRadius = 0, .name = "Cover"});
    PasswordProtectView& cover = screen.Add<PasswordProtectView>();
    cover.shasum = digest;
    cover.passwordField = AddTextField(screen,
        {.placeholder = "Password",
            .contentKind = ContentKind::Password,
            .name = "Password",
            .onSubmit = [&cover](const std::string& value) { cover.OnSubmitPassword(value); }});
    return cover;
}

void PasswordProtectView::OnStart() {
    if (passwordField)
        passwordField->Focus();
}

// Every other character becomes a question mark.
static std::string AsAscii(const std::string& text) {
    std::string ascii;
    for (const unsigned char byte : text)
        if ((byte & 0xC0) != 0x80) // not within a UTF-8 character
            ascii += byte < 0x80 ? char(byte) : '?';
    return ascii;
}

void PasswordProtectView::OnSubmitPassword(const std::string& value) {
    if (strcasecmp(ChecksumOf(AsAscii(value)).c_str(), shasum.c_str()) == 0) {
        object().Destroy();
        return;
    }
    if (!passwordField)
        return;
    passwordField->SetText("");
    passwordField->Focus();
}
