#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>

class SceneObject;
class TextField;

// Covers a screen until the right password is typed. It only keeps passers-by out: what anybody may read, the
// backend decides.
class PasswordProtectView : public Component {
public:
    static PasswordProtectView& AddTo(SceneObject& scene, const std::string& digest);

    Ref<TextField> passwordField;
    std::string shasum; // SHA-256 of the password as ASCII, in hexadecimal

    void OnSubmitPassword(const std::string& value);

protected:
    void OnStart() override;
};
