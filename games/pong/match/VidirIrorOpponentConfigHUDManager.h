#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/pong/VidirIrorSetupConfig.h"
#include "games/pong/network/VidirIrorPlayersConfig.h"

class GroupOpacity;
class Label;
class SceneObject;
class UIImage;

namespace VidirIror {

// A tag with the opponent's name, and whether a friend can be heard.
class VidirIrorOpponentConfigHUDManager : public Component {
public:
    static VidirIrorOpponentConfigHUDManager& AddTo(SceneObject& screen);

    void ShowHUD(const VidirIrorSetupConfig& setupConfig, const VidirIrorPlayerConfig& playerConfig);
    void HideHUD() { FadeTo(0); }

private:
    void FadeTo(float alpha);

    Ref<GroupOpacity> canvasGroup_;
    Ref<Label> label_;
    Ref<UIImage> audioIcon_;
};

} // namespace VidirIror
