#include "foundation/content/AddressableURLEvaluation.h"

#include "engine/core/ProcessValue.h"

static ProcessValue<AddressableURLEvaluation::Buckets> knownBuckets;

AddressableURLEvaluation::Buckets& AddressableURLEvaluation::buckets() { return *knownBuckets; }
