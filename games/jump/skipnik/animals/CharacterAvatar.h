#pragma once // not used by the application yet

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"

#include <string>

namespace JumpRope {

// A player's animal, small, with a name and a tick.
class CharacterAvatar : public Component {
public:
    // Set by the scene
    ConfigRef gameConfig;
    Ref<SceneObject> checkedIcon;
    Ref<Label> playerLabel;

    void SetActiveCharacter(int index); // -1 shows none
    void SetPlayerName(const std::string& name) { playerLabel->SetText(name); }
    void SetIsChecked(bool isChecked) { checkedIcon->SetActive(isChecked); }

private:
    Ref<SceneObject> currAnimalObject_;
    int currCharacterIndex_ = -1;
};

} // namespace JumpRope
