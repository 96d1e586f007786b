/*
 * Builds the displays at the near end of the court as children of its near plane, and returns
 * references to those that change during a match. Lives, score and serve sign are created
 * inactive; the setup and game play managers switch them on and fill them in later.
 */
#include "games/pong/match/MatchDisplays.h"

#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "games/pong/court/CameraWindow.h"
#include "games/pong/court/CourtLook.h"

namespace VidirIror {

static constexpr glm::vec3 topRight(5.6f, 3.8f, 0);

static VidirIrorLifeManager& AddLives(SceneObject& plane, AudioSourceManager& audio, float side) {
    SceneObject& object = plane.Add(side < 0 ? "LeftLives" : "RightLives");
    object.SetActive(false);
    // The side is -1 or 1 and mirrors x alone: -1 turns (5.6, 3.8, 0) into (-5.6, 3.8, 0).
    object.transform().SetLocalPosition(topRight * glm::vec3(side, 1, 1));
    object.transform().SetLocalScale(glm::vec3(0.26f));
    return object.Add<VidirIrorLifeManager>(
        [&](VidirIrorLifeManager& lives) { lives.audioSourceManager = audio; });
}

static TextRenderer& AddTextPill(
    SceneObject& plane, const char* name, glm::vec3 place, glm::vec2 size, float textSize) {
    SceneObject& object = plane.Add(name);
    object.SetActive(false);
    object.transform().SetLocalPosition(place);
    object.Add<ShapeRenderer>([&](ShapeRenderer& pill) {
        pill.order = CourtLook::displays;
        pill.size = size;
        pill.look = {.color = Look::ink,
            .cornerRadius = Look::fullRound,
            .outline = 0.05f,
            .outlineColor = Look::line};
    });
    return object.Add<TextRenderer>([&](TextRenderer& label) {
        // One step above the pill, so that its fill doesn't cover the text.
        label.order = CourtLook::displays + 1;
        label.style.size = textSize;
        label.paint.color = Look::sun;
    });
}

MatchDisplays AddMatchDisplays(const Court& court, ARGameCore& core) {
    AudioSourceManager& audio = *core.audioSourceManager;
    SceneObject& plane = *court.nearPlane.object;
    plane.Add("CameraWindow").Add<CameraWindow>([&](CameraWindow& window) {
        window.transform().SetLocalPosition({-5.97f, -3.37f, 0});
        window.order = CourtLook::displays;
        window.arGameCore = core;
    });
    // At (6.2, 3.6, 0) the score shares its corner with the right lives. They don't collide,
    // because practice shows the score and leaves those lives hidden, and the other modes do the
    // reverse.
    TextRenderer& score =
        AddTextPill(plane, "Scoreboard", topRight + glm::vec3(0.6f, -0.2f, 0), {2.8f, 1.24f}, 1);
    score.text = "0";
    TextRenderer& serve = AddTextPill(plane, "Serve", {0, topRight.y, 0}, {6.6f, 0.9f}, 0.56f);
    // The values go by the field order of MatchDisplays. Left and right lives have the same type,
    // as have score and serve, so a swap would still compile.
    return {AddLives(plane, audio, -1), AddLives(plane, audio, 1), score, serve};
}

} // namespace VidirIror
