#pragma once

#include "engine/scene/Ref.h"
#include "games/rhythm/app/Singleton.h"

#include <vector>

namespace Rhythm {

// The parent of the other singletons: it carries them through scene loads, and ends them all.
class SingletonManager : public Singleton<SingletonManager> {
public:
    std::vector<Ref<KillableSingleton>> allSingletons; // set by the scene

    void KillAllSingletons();

protected:
    void OnCreated() override;
};

} // namespace Rhythm
