#pragma once

#include "engine/render/Color.h"

#include <glm/glm.hpp>

#include <istream>
#include <map>
#include <string>
#include <vector>

// A body made of balls and round-ended sticks. From any side a ball is a disc and a stick a line with round
// ends, so a toy turns and stands in perspective without a mesh, a light or a depth buffer.
//
// x is its right, y up, z its front; it stands on y = 0. Animals are about 1 high, people 2.
struct ToyModel {
    static constexpr std::size_t wholeBody = 0; // the joint on which all others hang, named "root"

    struct Joint {
        std::string name;
        std::size_t parent = wholeBody;
        glm::vec3 position {0}; // in the toy
    };

    struct Ball {
        glm::vec3 center {0};
        float radius = 0;
    };

    struct Lump {
        std::size_t joint = wholeBody;
        std::string paint;
        Ball from;
        Ball to;              // the same for a ball
        bool hasEdge = false; // of ink, also where it lies on other lumps
        bool isFlat = false;  // a marking: no shade, no outline
        bool isUnder = false; // a leg or an ear: never covers what it grows from
    };

    std::map<std::string, Color> paints;
    std::vector<Joint> joints {{"root"}}; // parents first
    std::vector<Lump> lumps;

    std::size_t IndexOfJoint(std::string_view name) const; // throws if there is none
};

// The format is described at the top of assets/toys.txt, beside this file. Throws for a line that it cannot
// read.
std::map<std::string, ToyModel> ReadToyModels(std::istream& text);

// One of that file: "bunny", "coach", "tree". Throws if there is none.
const ToyModel& ToyModelNamed(const std::string& name);
