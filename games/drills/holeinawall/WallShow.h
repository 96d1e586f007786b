#pragma once

class SceneObject;

// What is seen of the game, with the animations that the Stage drives and is called by.
namespace Tarn::HoleInAWall {

SceneObject& AddWallShow(SceneObject& game); // the wall and the words over it; inactive
SceneObject& AddCoach(SceneObject& show);

} // namespace Tarn::HoleInAWall
