#pragma once

#include "gameframework/videos/Film.h"
#include "gameframework/videos/FilmStage.h"
#include "engine/render/Color.h"

// How to stand before the camera: first where, then with how much room.
class SetupFilm : public Film {
public:
    // Set by the scene
    Ref<FilmStage> stage;
    bool isWholeBody = false;

    // Somebody who is too close steps back, until the frame around the body fits into the picture.
    static Task<void> FindPlace(Ref<FilmStage> stage, bool isWholeBody);

protected:
    Task<void> Play() override;

private:
    Task<void> StretchOut();
};
