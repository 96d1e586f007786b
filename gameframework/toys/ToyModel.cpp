/*
 * Reads toy models from lines of text and hands them out by name. The first word decides what a
 * line does: it starts a toy, adds paints or a joint to the current one, or else names the joint
 * that gets a lump. A star at the end of a joint's name stands for a right and a left one,
 * mirrored in x. ToyModelNamed reads the file at its first call and keeps the result.
 */
#include "gameframework/toys/ToyModel.h"

#include "engine/core/Assets.h"

#include <algorithm>
#include <fstream>
#include <sstream>

std::size_t ToyModel::IndexOfJoint(std::string_view name) const {
    const auto found = std::ranges::find(joints, name, &Joint::name);
    if (found == joints.end())
        throw std::invalid_argument("The toy has no joint " + std::string(name));
    return std::size_t(found - joints.begin());
}

namespace {

enum class Side { Right, Left };

std::vector<Side> SidesOf(bool isPair) {
    return isPair ? std::vector {Side::Right, Side::Left} : std::vector {Side::Right};
}

std::string NameOn(Side side, const std::string& name) {
    if (name == "-")
        return "root";
    if (!name.ends_with('*'))
        return name;
    return name.substr(0, name.size() - 1) + (side == Side::Right ? "Right" : "Left");
}

glm::vec3 PointOn(Side side, glm::vec3 point) {
    return side == Side::Right ? point : glm::vec3(-point.x, point.y, point.z);
}

template <class Value> Value Read(std::istream& words) {
    Value value;
    if (!(words >> value))
        throw std::invalid_argument("Something is missing");
    return value;
}

// After the last word the stream may already be at its end, where skipping spaces would only make
// it fail. Otherwise spaces are skipped first, so that trailing ones do not count as more.
bool HasMore(std::istream& words) { return !words.eof() && !(words >> std::ws).eof(); }

glm::vec3 ReadPoint(std::istream& words) {
    // Braces guarantee evaluation from left to right, and so x, y, z; the arguments of a call in
    // parentheses have no such order.
    return {Read<float>(words), Read<float>(words), Read<float>(words)};
}

ToyModel::Ball ReadBall(std::istream& words) { return {ReadPoint(words), Read<float>(words)}; }

void ReadPaints(std::istream& words, ToyModel& toy) {
    while (HasMore(words)) {
        const auto name = Read<std::string>(words);
        toy.paints[name] = Color::Hex(std::uint32_t(std::stoul(Read<std::string>(words), nullptr, 16)));
    }
}

void ReadJoint(std::istream& words, ToyModel& toy) {
    const auto name = Read<std::string>(words);
    const auto parent = Read<std::string>(words);
    const glm::vec3 position = ReadPoint(words);
    // A starred parent resolves to the same side: "hand*" on "arm*" gives handRight on armRight
    // and handLeft on armLeft. The parent is looked up among the joints read so far, so it has to
    // come on an earlier line.
    for (const Side side : SidesOf(name.ends_with('*')))
        toy.joints.push_back(
            {NameOn(side, name), toy.IndexOfJoint(NameOn(side, parent)), PointOn(side, position)});
}

void ReadLump(const std::string& joint, std::istream& words, ToyModel& toy) {
    const auto paint = Read<std::string>(words);
    const auto flags = Read<std::string>(words);
    const auto has = [&](char flag) { return flags.find(flag) != std::string::npos; };
    const ToyModel::Ball from = ReadBall(words);
    // Without a second ball, the lump starts and ends at the same one.
    const ToyModel::Ball to = HasMore(words) ? ReadBall(words) : from;
    // With the flag m but no star, both lumps hang on the same joint and only their points are
    // mirrored.
    for (const Side side : SidesOf(joint.ends_with('*') || has('m')))
        toy.lumps.push_back({.joint = toy.IndexOfJoint(NameOn(side, joint)),
            .paint = paint,
            .from = {PointOn(side, from.center), from.radius},
            .to = {PointOn(side, to.center), to.radius},
            .hasEdge = has('e'),
            .isFlat = has('f'),
            .isUnder = has('u')});
}

} // namespace

std::map<std::string, ToyModel> ReadToyModels(std::istream& text) {
    std::map<std::string, ToyModel> toys;
    std::string current;
    for (std::string line; std::getline(text, line);) {
        std::istringstream words(line);
        std::string keyword;
        if (!(words >> keyword) || keyword.starts_with('#'))
            continue;
        try {
            if (keyword == "toy") {
                current = Read<std::string>(words);
                // A second name copies a toy read earlier, and the lines that follow add to the
                // copy or replace its paints.
                toys[current] = HasMore(words) ? toys.at(Read<std::string>(words)) : ToyModel();
            } else if (keyword == "paint") {
                ReadPaints(words, toys.at(current));
            } else if (keyword == "joint") {
                ReadJoint(words, toys.at(current));
            } else {
                ReadLump(keyword, words, toys.at(current));
            }
        } catch (const std::exception& error) {
            // A paint, joint or lump before the first toy line ends up here as well, because at()
            // throws.
            throw std::runtime_error("Cannot read the toy line \"" + line + "\": " + error.what());
        }
    }
    return toys;
}

const ToyModel& ToyModelNamed(const std::string& name) {
    // Toys keep pointers into this map, which stay valid because it is static and const.
    static const std::map<std::string, ToyModel> toys = [] {
        std::ifstream file(AssetFile("toys.txt"));
        return ReadToyModels(file);
    }();
    const auto found = toys.find(name);
    if (found == toys.end())
        throw std::invalid_argument("There is no toy " + name);
    return found->second;
}
