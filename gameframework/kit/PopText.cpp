/*
 * Writes its text into a TextRenderer found among its object's children.
 */
#include "gameframework/kit/PopText.h"

#include "engine/render/TextRenderer.h"

void PopText::Show() { object().FindInChildren<TextRenderer>()->text = text; }
