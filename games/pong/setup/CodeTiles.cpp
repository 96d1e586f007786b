/*
 * Shows an invitation code as a row of tiles with one letter each. AddTo makes as many tiles as
 * the longest code needs, and Show and SetIsWrong then only change those.
 */
#include "games/pong/setup/CodeTiles.h"

#include "engine/ui/Elements.h"
#include "games/pong/network/PhotonConnectionInvitationCode.h"

#include <algorithm>

namespace VidirIror {

CodeTiles& CodeTiles::AddTo(ElementParent parent, const Place& place) {
    constexpr int count = PhotonConnectionInvitationCode::maxNumberOfCharactersToEncode;
    // What the gaps leave of the width is shared equally; n tiles have n - 1 gaps between them.
    constexpr glm::vec2 tileSize((size.x - (count - 1) * Look::gap) / count, size.y);
    LineLayout& row = AddRow(parent, {.place = place, .name = "Code"});
    CodeTiles& code = row.object().Add<CodeTiles>();
    for (int index = 0; index < count; ++index) {
        ShapeImage& tile =
            AddPanel(row, {.color = white, .cornerRadius = Look::fieldRadius, .place = Center({}, tileSize)});
        code.tiles_.push_back(tile);
        code.letters_.push_back(
            AddLabel(tile, {.text = "", .size = Look::titleText, .color = Look::ink, .place = Stretched()}));
    }
    return code;
}

void CodeTiles::Show(const std::string& code) {
    // A short or empty code still shows the fewest tiles a code can have, the rest of them blank.
    // Characters beyond the last tile are not shown.
    const auto tileCount =
        std::max<std::size_t>(code.size(), PhotonConnectionInvitationCode::minNumberOfCharactersToEncode);
    for (std::size_t index = 0; index < tiles_.size(); ++index) {
        tiles_[index]->object().SetActive(index < tileCount);
        letters_[index]->SetText(index < code.size() ? code.substr(index, 1) : "");
    }
}

void CodeTiles::SetIsWrong(bool isWrong) {
    // Colours the hidden tiles too, so that they match if a longer code brings them out.
    for (std::size_t index = 0; index < tiles_.size(); ++index) {
        tiles_[index]->color = isWrong ? Look::red : white;
        letters_[index]->color = isWrong ? white : Look::ink;
    }
}

} // namespace VidirIror
