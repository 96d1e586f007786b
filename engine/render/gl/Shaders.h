#pragma once

#include <string_view>

// The programs of the graphics card. All colours they give out are multiplied by their opacity.
namespace Shaders {

extern const std::string_view clipCoverage; // begins the three fragment shaders below
extern const std::string_view pictureVertex;
extern const std::string_view pictureFragment;
extern const std::string_view textVertex;
extern const std::string_view textFragment;
extern const std::string_view shapeVertex;
extern const std::string_view shapeFragment;

// These fill the whole picture.
extern const std::string_view fullVertex;
extern const std::string_view yuvFragment;
extern const std::string_view effectFragment;
extern const std::string_view blurFragment;

} // namespace Shaders
