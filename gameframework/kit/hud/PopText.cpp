/*
 * Puts the text into a TextRenderer found below the object.
 */
#include "gameframework/kit/hud/PopText.h"

#include "engine/render/components/TextRenderer.h"

void PopText::Show() { object().FindInChildren<TextRenderer>()->text = text; }
