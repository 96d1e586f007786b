#pragma once

#include "gameframework/videos/ScriptedVideo.h"
#include "gameframework/videos/VideoStage.h"

class GameCatalogue;
#include "engine/render/Color.h"

// How to stand before the camera: first where, then with how much room.
class HowToStandVideo : public ScriptedVideo {
public:
    // Set by the scene
    Ref<VideoStage> stage;
    bool isWholeBody = false;

    // Somebody who is too close steps back, until the frame around the body fits into the picture.
    static Task<void> FindPlace(Ref<VideoStage> stage, bool isWholeBody);

protected:
    Task<void> Play() override;

private:
    Task<void> StretchOut();
};

// One for games of the upper body, and one for those of the whole body.
void AddHowToStandVideos(GameCatalogue& games);
