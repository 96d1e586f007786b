#pragma once

#include "engine/ui/Elements.h"

// The elements of the tools for staff and developers. They are read from near, so they are plain and dense.
namespace Tool {

constexpr glm::vec2 screenSize {2560, 1440};
constexpr float gap = 16;
constexpr float controlHeight = 64;
constexpr float textSize = 30;
constexpr float cornerRadius = 12;

// Lets a screen show all of `screenSize` on any display, on a plain ground, and be used by keys.
void SetUpScreen(SceneObject& screen);

// From the top down, each as wide as the column.
LineLayout& AddStack(ElementParent parent, const Place& place, const std::string& name);
void FillRestOfStack(const Component& element);

Label& AddHeading(ElementParent parent, const std::string& text);

// Without a place it is as wide as its text, or as its stack.
Button& AddButton(
    ElementParent parent, const std::string& text, std::function<void()> onClick, const Place& place = {});

DropDown& AddDropDown(ElementParent parent, DropDownOptions options);
TextField& AddTextField(ElementParent parent, const TextFieldOptions& options);

// The beginning of a text from outside, no more than so many bytes, on one line.
std::string OneLine(std::string_view text, std::size_t longest);

} // namespace Tool
