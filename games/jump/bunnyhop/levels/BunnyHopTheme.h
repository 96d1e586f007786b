/*
 * Describes the look of a level as shared data that is not changed once made: the colors, and the
 * background and tiles derived from them.
 */
#pragma once

#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/tiles/TileMap.h"

#include <memory>
#include <string>

namespace BunnyHop {

// The values index arrays in the source file, so they must count up from 0, and a new one needs
// both a name and a theme there.
enum class ThemeId { Basic, Jungle, Snow };

namespace ThemeIdMethods {
std::string_view StringValue(ThemeId id); // empty for any other number
}

// ThemeOf fills this by position, so a change in the order of the fields would silently swap
// colors.
struct ThemeColors {
    Color skyTop;
    Color skyFoot;
    Color farHills;
    Color nearHills;
    Color cap; // of a ledge
    Color earth;
    Color planks;
    std::string tree; // a figure
};

// How a level looks.
struct BunnyHopTheme {
    ThemeId themeId = ThemeId::Basic;
    ThemeColors colors;
    Template<SceneObject> background;
    TileRef staticPlatformRuleTile;
    TileRef fragilePlatformRuleTile;
    TileRef movingPlatformRuleTile;
    TileRef blockPlatformRuleTile;
};

const std::shared_ptr<const BunnyHopTheme>& ThemeOf(ThemeId id);

} // namespace BunnyHop
