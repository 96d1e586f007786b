#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Place.h"

#include <vector>

class ElementParent;
class Label;
class ShapeImage;

namespace VidirIror {

// An invitation code, each character large on a tile of its own.
class CodeTiles : public Component {
public:
    static constexpr glm::vec2 size {1280, 230}; // of all six

    static CodeTiles& AddTo(ElementParent parent, const Place& place);

    void Show(const std::string& code); // or its beginning, with tiles for the shortest code that there is
    void SetIsWrong(bool isWrong);

private:
    std::vector<Ref<ShapeImage>> tiles_;
    std::vector<Ref<Label>> letters_;
};

} // namespace VidirIror
