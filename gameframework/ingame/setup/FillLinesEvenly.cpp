/*
 * Sets a label's maximum width to about the smallest that keeps the line count it has at full
 * width.
 */
#include "gameframework/ingame/setup/FillLinesEvenly.h"

#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"

// Bisection for the narrowest width that doesn't need another line.
void FillLinesEvenly(Label& label) {
    TextStyle style = label.style;
    const auto linesAt = [&](float width) {
        style.maximumWidth = width;
        TextBlock block;
        block.Set(label.text(), style);
        return block.lineCount();
    };
    float tooNarrow = 0, enough = label.rectangle().size().x;
    const int lineCount = linesAt(enough);
    // Ten halvings narrow the gap to 1/1024 of the full width: about one unit for a label 1000
    // wide.
    for (int tries = 0; tries < 10; ++tries) {
        const float middle = (tooNarrow + enough) / 2;
        (linesAt(middle) > lineCount ? tooNarrow : enough) = middle;
    }
    label.style.maximumWidth = enough;
}
