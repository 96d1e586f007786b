/*
 * Registers four scenes, two variants each of the set-up film and the reaction film; a builder
 * gives its film a stage and the flag that picks the variant.
 */
#include "app/films/FilmScenes.h"

#include "games/drills/reaction/ReactionFilm.h"
#include "gameframework/videos/SetupFilm.h"
#include "engine/scene/Scenes.h"

void RegisterFilmScenes(Scenes& scenes) {
    // The builder copies the flag, as it runs after the loop has ended. The names must match
    // filmNames, by which the scenes are loaded.
    for (const bool isWholeBody : {false, true})
        scenes.Register(isWholeBody ? "full-body-setup-animation" : "half-body-setup-animation",
            [isWholeBody](SceneObject& scene) {
                scene.Add("Film").Add<SetupFilm>([&](SetupFilm& film) {
                    film.stage = FilmStage::AddTo(scene);
                    film.isWholeBody = isWholeBody;
                });
            });
    for (const bool isIntroduction : {false, true})
        scenes.Register(isIntroduction ? "onboarding" : "reaction", [isIntroduction](SceneObject& scene) {
            scene.Add("Film").Add<ReactionFilm>([&](ReactionFilm& film) {
                film.stage = FilmStage::AddTo(scene);
                film.isIntroduction = isIntroduction;
            });
        });
}
