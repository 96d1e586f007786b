#include "engine/render/text/Font.h"

#include "engine/render/text/Characters.h"
#include "engine/render/text/FontFile.h"

FontFace FaceFor(std::string_view text) {
    const FontFile& latin = FontFile::For(FontFace::Latin, FontWeight::Black);
    for (std::size_t offset = 0; offset < text.size();) {
        const char32_t character = NextCharacter(text, offset);
        // The Latin face has Chinese glyphs, too, but in their Japanese forms.
        if (IsChinese(character) || (character >= ' ' && !latin.HasGlyph(character)))
            return FontFace::Chinese;
    }
    return FontFace::Latin;
}
