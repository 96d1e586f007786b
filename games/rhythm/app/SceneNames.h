/*
 * Keeps the names of the scenes in one place, for the code that loads them by name.
 */
#pragma once

namespace Rhythm {

namespace SceneNames {

constexpr const char* menu = "MelodrixMain";
constexpr const char* slashGame = "MelodrixSlash";
constexpr const char* catchGame = "MelodrixCatch";
constexpr const char* previewer = "PreviewerMain";
constexpr const char* devMenu = "DevMenu";
constexpr const char* sceneIndex = "MasterSceneDemo";

} // namespace SceneNames

} // namespace Rhythm
