#pragma once

#include "engine/scene/SceneObject.h"

#include "engine/core/Log.h"
#include "engine/core/Names.h"
#include "engine/core/ProcessValue.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <fmt/format.h>

namespace Rhythm {

class KillableSingleton : public Component {
public:
    virtual void KillCurrentSingleton() = 0;
};

// A service that lives while the player is in the game. Every scene brings one; the first stays, and the
// later ones destroy themselves.
template <class T> class Singleton : public KillableSingleton {
public:
    static Ref<T> Instance() { return *sharedInstance_; }

    bool willKillItself = false; // a duplicate, which must not set anything up

    void KillCurrentSingleton() override {
        object().Destroy();
        *sharedInstance_ = {};
    }

    T& GetThis() { return static_cast<T&>(*this); }

protected:
    void OnCreated() override {
        if (Instance()) {
            willKillItself = true;
            object().Destroy();
            return;
        }
        *sharedInstance_ = GetThis();
        Log(LogLevel::Line, fmt::format("Set {} singleton", TypeName<T>()));
    }

private:
    static inline ProcessValue<Ref<T>> sharedInstance_;
};

} // namespace Rhythm
