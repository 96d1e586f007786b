/*
 * Turns the description of a minigame into an activity, a playable scene and a demo. A scene
 * starts as a MinigameStage with everything the games share, and the game's own build function
 * fills it. The demo is that same scene with two demo players, and it loads itself again on exit.
 */
#include "games/party/kit/Minigame.h"

#include "engine/async/Task.h"
#include "engine/core/World.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/render/Picture.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/text/LocalizedString.h"
#include "gameframework/Activities.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchImage.h"
#include "games/party/core/PartyGameUIManager.h"
#include "games/party/core/Players.h"
#include "games/party/kit/MinigameStage.h"
#include "games/party/match/RoulettePocket.h"

namespace Bomblin {

static Template<SceneObject> RockingFigure(const std::string& figure) {
    static constexpr float swing = 8; // degrees to either side
    return {
        "RockingFigure", [figure](SceneObject& object) -> SceneObject& {
            SceneObject& picture = AddSketchImage(object, Sketch().Figure(figure, {0, 0}, 270)).object();
            picture.transform().SetLocalAngle(-swing);
            // The picture starts at -8 degrees, turns to 8 and comes back, without end.
            Animate(LocalAngleOf(picture), swing,
                {.easing = Easing::InOutSine, .loops = TweenOptions::endless, .loop = Loop::BackAndForth});
            return object;
        }};
}

std::shared_ptr<ActivityBase> Minigame::activity() const {
    return EnsureActivity(std::string(GameIdMethods::DisplayName(id)), [this](ActivityBase& game) {
        game.id = id;
        game.sceneName = sceneName();
        game.thumbnail = game.playButtonIcon = Picture("icons/" + figure);
        game.floorColor = game.playButtonColor = color;
        game.playButtonTextColor = white;
        game.localizedTitle = game.playButtonLocalizedText = Localized(textKey);
        game.localizedShortRule = Localized(textKey + "_rule");
        game.setupAnimation = RockingFigure(figure);
        game.pocketTemplate = Landing::RoulettePocket::StandardTemplate(figure, color);
        game.gameSummaryType = GameSummaryType::TwoPlayerGameSummary;
        game.sessionHistoryTileStyle = SessionTileStyle::TwoPlayerScoreBottom;
        game.showBestRecord = false;
    });
}

void Minigame::BuildScene(SceneObject& scene) const {
    // The stage lives only until this function returns. What a game needs later must be held by
    // objects in the scene, not by a reference to the stage.
    MinigameStage stage(scene, activity());
    build(stage);
}

void Minigame::BuildDemo(SceneObject& scene) const {
    // Has to come first, because the stage adds the PartyGameUIManager that is looked up and
    // dereferenced below.
    BuildScene(scene);
    AddDemoPlayers(scene);
    PartyGameUIManager& screens = *scene.FindInChildren<PartyGameUIManager>();
    screens.autoDismissSummary = true;
    screens.onExitGame.Subscribe(screens,
        [demo = sceneName() + "Demo"] { Forget(World::Current().scenes.Load(demo, LoadMode::Single)); });
}

void Minigame::AddDemoPlayers(SceneObject& scene) const {
    scene.Add("DemoPlayers", [this](SceneObject& object) {
        // Both demo players are components of one object and are told apart by playerIndex alone,
        // which is set after each has been added.
        for (const int playerIndex : bothPlayers)
            addDemoPlayer(object).playerIndex = playerIndex;
    });
}

} // namespace Bomblin
