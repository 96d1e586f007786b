#pragma once

// A setting that several components share: a change made through one is seen by all.
class ConfigurableBool {
public:
    bool value = false;
};
