#pragma once

#include "foundation/ui/View.h"

// A backdrop that belongs to the view above it, and is closed with it.
class HeroView : public View {};
