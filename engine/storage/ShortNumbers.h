#pragma once

#include "engine/storage/Json.h"

// What was a float is a double in JSON: 5.3f would be written as 5.300000190734863.
Json WithShortNumbers(Json value);
