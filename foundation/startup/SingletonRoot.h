#pragma once

#include "foundation/startup/Singleton.h"

// An object that stays through scene changes, with all that is below it.
class SingletonRoot : public Singleton<SingletonRoot> {
protected:
    void OnCreated() override;
};
