#pragma once

#include "foundation/common/Singleton.h"

// An object that stays through scene changes, with all that is below it.
class SingletonRoot : public Singleton<SingletonRoot> {
protected:
    void OnCreated() override;
};

// Carries what games hand on to each other, on its object.
class ZUStandaloneGameDataPasser : public Singleton<ZUStandaloneGameDataPasser> {};
