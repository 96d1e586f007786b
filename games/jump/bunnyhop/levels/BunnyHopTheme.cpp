/*
 * Makes the looks of a level and shares them for the whole run of the program. ThemeOf hands out
 * finished themes, which MakeTheme derives from a set of colors: a background template and the
 * tiles for the platforms. The values of ThemeId serve as indices, so the names and the themes
 * must both stay in the order of the enum.
 */
#include "games/jump/bunnyhop/levels/BunnyHopTheme.h"

#include "games/jump/bunnyhop/art/PlatformArt.h"
#include "games/jump/bunnyhop/art/Scenery.h"

#include <array>

namespace BunnyHop {

std::string_view ThemeIdMethods::StringValue(ThemeId id) {
    // A negative id becomes a huge number in the cast, so a single comparison covers both ends of
    // the range.
    static constexpr std::array<std::string_view, 3> names {"Basic", "Jungle", "Snow"};
    return std::size_t(id) < names.size() ? names[std::size_t(id)] : "";
}

static TileRef RuleTile(decltype(Tile::draw) draw) {
    return std::make_shared<const Tile>(Tile {{}, white, std::move(draw)});
}

static std::shared_ptr<const BunnyHopTheme> MakeTheme(ThemeId id, const ThemeColors& colors) {
    const auto theme = std::make_shared<BunnyHopTheme>();
    theme->themeId = id;
    theme->colors = colors;
    // The colors are copied into the function, since the template is instantiated long after
    // MakeTheme has returned.
    theme->background = {"Background", [colors](SceneObject& object) -> SceneObject& {
                             object.Add<LevelBackground>().colors = colors;
                             return object;
                         }};
    theme->staticPlatformRuleTile = RuleTile(std::bind_front(DrawLedgeTile, colors));
    // Has only a color and no function to draw it, unlike the other three tiles.
    theme->fragilePlatformRuleTile = std::make_shared<const Tile>(Tile {{}, colors.planks, {}});
    theme->movingPlatformRuleTile = RuleTile(DrawBarTile);
    theme->blockPlatformRuleTile = RuleTile(DrawBlockTile);
    return theme;
}

const std::shared_ptr<const BunnyHopTheme>& ThemeOf(ThemeId id) {
    constexpr auto hex = Color::Hex;
    // Built on the first call and kept, so the returned references stay valid and equal ids share
    // one theme.
    static const std::array themes {MakeTheme(ThemeId::Basic,
                                        {hex(0x4FC3FF), hex(0xD5F4FF), hex(0xA6E3B8), hex(0x7ED957),
                                            hex(0x5CCB3E), hex(0xA86B42), hex(0xF2C57C), "deciduous-tree"}),
        MakeTheme(ThemeId::Jungle,
            {hex(0x0F8F86), hex(0xB8F0A8), hex(0x4DB884), hex(0x1E8A58), hex(0xB5E836), hex(0x6B4430),
                hex(0xD9C24A), "palm-tree"}),
        MakeTheme(ThemeId::Snow,
            {hex(0x5B63D6), hex(0xD9E4FF), hex(0xBCC8F5), hex(0xF2F6FF), white, hex(0x6F86C9), hex(0x9FEBFF),
                "evergreen-tree"})};
    // Throws std::out_of_range for an id without a theme, whereas StringValue answers with an
    // empty text.
    return themes.at(std::size_t(id));
}

} // namespace BunnyHop
