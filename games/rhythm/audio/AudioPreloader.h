#pragma once // not used by the application yet

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "foundation/content/AssetLoader.h"
#include "foundation/content/AssetReference.h"

namespace Rhythm {

// Loads a clip for the AudioSource on its object. If that plays when it is enabled, the clip is played once
// and released.
class AudioPreloader : public Component {
public:
    AssetReferencePtr audioRef; // set by the scene

protected:
    void OnCreated() override { Forget(Load()); }

private:
    Task<void> Load();

    AssetLoader assetLoader_;
};

} // namespace Rhythm
