/*
 * Builds a level out of text: SpawnFromTileMap picks the map that fits numberOfTile and goes
 * through its characters, PlatformAt and ObjectAt turn each one into a template, and Spawn places
 * and scales it below the generator's parent. An empty template stands for an empty place, so
 * blanks need no case of their own.
 */
#include "games/jump/ownphysics/PlatformGenerator.h"

#include "engine/core/Random.h"

#include <map>
#include <string>

namespace BunnyHop {

// clang-format off
constexpr PlatformGenerator::MapLine builtInThreeTileMap[] {
    {" _ ", " g "},
    {"___", "ccc"},
    {" H ", "   "},
    {"_ _", "c  "},
    {"___", "  c"},
    {"  _", "  c"},
    {"___", " c "},
    {"_  ", "c  "},
    {"_  ", "   "},
    {" __", "  c"},
    {"h  ", "  c"},
    {" H ", "c  "},
    {"  h", "   "},
    {" __", "  c"},
    {"__ ", " c "},
    {"_  ", "c  "},
    {"___", "   "},
    {"  _", "   "},
    {" __", "  c"},
    {"_ _", "c  "},
    {" __", "   "},
    {"__ ", " c "},
    {"  _", "   "},
    {" __", "   "},
    {"_ _", "s  "},
    {"  _", "  c"},
    {"___", "   "},
    {" __", "  c"},
    {"__ ", " c "},
    {"___", "   "},
};

// The first line is the top of the level, with the goal; the last is a full floor.
constexpr PlatformGenerator::MapLine builtInFiveTileMap[] {
    {"  _  ", "  g  "},
    {"_____", "ccccc"},
    {"  H  ", "     "},
    {"_   _", "c   c"},
    {"_____", "c   c"},
    {"   __", "    c"},
    {"___  ", "  c  "},
    {"_ _ _", "  c  "},
    {"__   ", "     "},
    {" _ __", "    c"},
    {"h    ", "    c"},
    {"  H  ", "c    "},
    {"    h", "     "},
    {"   __", "    c"},
    {"  __ ", "   c "},
    {" __  ", "  c  "},
    {"__   ", " c   "},
    {" __  ", "     "},
    {" ___ ", "    s"},
    {"_  __", "c    "},
    {"  ___", "     "},
    {"__   ", " c   "},
    {"  ___", "     "},
    {" ____", "     "},
    {"_ ___", "s    "},
    {"  _ _", "    c"},
    {"_____", "     "},
    {"___  ", " c   "},
    {" ___ ", "  c  "},
    {"_____", "     "},
};
// clang-format on

std::vector<PlatformGenerator::MapLine> PlatformGenerator::BuiltInMap(TileCountType width) {
    // Copies only the views; the text that they point to is in string literals, which live as long
    // as the program.
    if (width == TileCountType::Five)
        return {std::begin(builtInFiveTileMap), std::end(builtInFiveTileMap)};
    return {std::begin(builtInThreeTileMap), std::end(builtInThreeTileMap)};
}

void PlatformGenerator::SpawnFromTileMap() {
    if (numberOfTile != TileCountType::Three && numberOfTile != TileCountType::Five)
        return;
    const std::vector<MapLine>& map = numberOfTile == TileCountType::Five ? fiveTileMap : threeTileMap;
    for (std::size_t row = 0; row < map.size(); ++row) {
        // The map is written from the top but built from the bottom: row 0 takes the last line, at
        // initialY.
        const MapLine& line = map[map.size() - 1 - row];
        for (std::size_t column = 0; column < line.platforms.size(); ++column) {
            // The middle of the tile, with the level centred on x = 0. With three tiles in a width
            // of 1.125, a tile is 0.375 wide and the columns are at -0.375, 0 and 0.375.
            const glm::vec2 position(
                tileWidth() * (float(column) + 0.5f) - levelWidth / 2, initialY + ySpacing * float(row));
            Spawn(PlatformAt(line.platforms, column), position);
            Spawn(ObjectAt(line.objects, column), position + glm::vec2(0, yObjectSpacing));
        }
    }
}

Template<SceneObject> PlatformGenerator::PlatformAt(std::string_view row, std::size_t column) const {
    if (row[column] == 'H' || row[column] == 'h')
        return movingPlatform;
    const std::map<std::string, Template<SceneObject>> pieces {
        {" _ ", singlePlatform}, {" __", leftPlatform}, {"___", middlePlatform}, {"__ ", rightPlatform}};
    // The blanks at both ends let the outer columns have neighbours too, and shift the text so
    // that the three characters from `column` have the wanted one in their middle. "__ " gives "
    // __" for column 0, a left end, then "__ " for column 1, a right end. What is not among the
    // pieces, such as "_  " for the blank in column 2, stays empty.
    const std::string withNeighbours = (" " + std::string(row) + " ").substr(column, 3);
    return pieces.contains(withNeighbours) ? pieces.at(withNeighbours) : Template<SceneObject>();
}

Template<SceneObject> PlatformGenerator::ObjectAt(std::string_view row, std::size_t column) const {
    // A line of objects may be shorter than its platforms; the rest counts as blank.
    switch (column < row.size() ? row[column] : ' ') {
    case 'c':
        return coin;
    case 's':
        return star;
    case 'g':
        return goal;
    default:
        return {};
    }
}

void PlatformGenerator::Spawn(const Template<SceneObject>& piece, glm::vec2 position) const {
    if (piece)
        ScaleObject(piece.InstantiateAt({position, 0}, *object().parent()));
}

void PlatformGenerator::ScaleObject(SceneObject& placed) const {
    // Multiplies, so that a template keeps its own proportions.
    placed.transform().SetLocalScale(placed.transform().localScale() * tileWidth());
}

void PlatformGenerator::SpawnRandomly() const {
    float height = 0;
    for (int i = 0; i < numberOfPlatforms; ++i) {
        // Each gap adds to the last height: gaps of 0.4 and 1 put platforms at 0.4 and 1.4.
        height += Rng().Between(minY, maxY);
        singlePlatform.InstantiateAt({Rng().Between(-levelWidth, levelWidth), height, 0}, *object().parent());
    }
}

} // namespace BunnyHop
