#pragma once

#include "engine/ui/Elements.h"

// A field for more than a line: it grows with what is typed. The place's height is that of the empty field.
TextField& AddExpandableInputField(ElementParent parent, const TextFieldOptions& options = {});
