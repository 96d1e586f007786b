/*
 * Turns a text file into a series of levels. ReadLevels reads a header line and the rows of signs
 * below it, MakeLevel counts the cherries in them and derives the needs of the three stars, and
 * LoadGrid later makes the grid's template from the same rows. Nothing is built in the scene here.
 */
#include "games/jump/bunnyhop/levels/BunnyHopLevels.h"

#include "engine/core/Assets.h"
#include "foundation/content/AssetReference.h"
#include "games/jump/bunnyhop/levels/JumpLevelGrid.h"
#include "games/jump/bunnyhop/levels/LevelGridTemplate.h"

#include <algorithm>
#include <fstream>
#include <memory>
#include <sstream>

namespace BunnyHop {

// MakeLevel adds 99 before it divides by 100, which rounds the need up: 7 cherries give (420 + 99)
// / 100 = 5.
constexpr int percentOfCherriesForTwoStars = 60;

// Takes the rows by value, as a coroutine keeps such parameters in its own frame, where a
// reference could outlive what it refers to.
static Task<std::any> LoadGrid(std::vector<std::string> rows) {
    co_return LevelGridTemplate(std::move(rows));
}

LevelRef MakeLevel(const std::string& name, LevelStarTimes times, const std::vector<std::string>& rows) {
    int cherries = 0;
    // These signs must stay the ones for which AddItemOf places a cherry, or three stars would ask
    // for more or fewer than the level holds.
    for (const std::string& row : rows)
        cherries += int(
            std::ranges::count_if(row, [](char sign) { return sign == 'c' || sign == 'y' || sign == 'o'; }));

    const auto level = std::make_shared<JumpLevelConfig>();
    level->id = "level-" + name;
    level->name = name;
    // The loader holds a copy of the rows, because `rows` belongs to the caller and may be gone
    // when the grid is loaded.
    level->levelGrid =
        std::make_shared<const AssetReference>(AssetReference {level->id, [rows] { return LoadGrid(rows); }});
    level->timerType = JumpTimerType::CountDown;
    level->timeLimit = times.limit;
    level->totalFruitCount = cherries;
    // A finish must earn a star even in the last frame, or a stopped run could outrank it as the level's
    // record.
    level->scoringScheme = {{1, times.limit + 1, 0},
        {2, times.twoStars, (cherries * percentOfCherriesForTwoStars + 99) / 100},
        {3, times.threeStars, cherries}};
    return level;
}

JumpLevelSeries ReadLevels() {
    JumpLevelSeries series {"Levels", {}};
    std::ifstream file(AssetFile("bunny-hop-levels.txt"));
    for (std::string line; std::getline(file, line);) {
        std::istringstream words(line);
        std::string keyword, name;
        LevelStarTimes times;
        // Whatever is not a full header is passed over, including blank lines and the rows below a
        // header that fails to parse. A file that can't be opened gives an empty series.
        if (!(words >> keyword >> name >> times.limit >> times.twoStars >> times.threeStars)
            || keyword != "level")
            continue;

        std::vector<std::string> rows;
        // The empty line that ends a level is consumed here. Without one, the next header would be
        // taken for a row of this level.
        while (std::getline(file, line) && !line.empty())
            rows.push_back(line);
        series.levels.push_back(MakeLevel(name, times, rows));
    }
    return series;
}

} // namespace BunnyHop
