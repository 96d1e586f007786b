#pragma once

#include "games/pong/setup/VidirIrorPlayWithFriendsView.h"

namespace VidirIror {

class CodeTiles;

// Shows the code of a new room, and waits there for the friend.
class VidirIrorPlayWithFriendsInviteView : public VidirIrorPlayWithFriendsView {
private:
    void Build() override;
    void OnPresented(const CancellationToken& presentation) override;

    Task<void> Main(CancellationToken presentation);
    void ShowCode(const std::string& code);
    void CopyCode();

    std::string gameCode_;
    Ref<SceneObject> formContent_, formContentLoading_, copyIndicator_;
    Ref<CodeTiles> tiles_;
    Ref<Button> copyButton_;
};

} // namespace VidirIror
