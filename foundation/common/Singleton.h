#pragma once

#include "engine/core/Log.h"
#include "engine/core/Names.h"
#include "engine/core/ProcessValue.h"
#include "engine/scene/SceneObject.h"

// A component that a scene brings along and that the whole process shares from then on: the first one counts,
// later ones destroy their objects. It must stay through scene changes, by itself or below a root that does.
//
//     class Farm : public Singleton<Farm> { ... };
//     if (const Ref<Farm> farm = Farm::Instance()) ...
template <class T> class Singleton : public Component {
public:
    static const Ref<T>& Instance() { return registration_->instance; }

    // Another one was there before.
    bool willKillItself() const { return willKillItself_; }

protected:
    void OnCreated() override {
        if (registration_->isTaken) {
            willKillItself_ = true;
            object().Destroy();
            return;
        }
        *registration_ = {.isTaken = true, .instance = static_cast<T&>(*this)};
        Log(LogLevel::Line, "Set " + std::string(TypeName<T>()) + " singleton");
    }

private:
    struct Registration {
        bool isTaken = false; // for good
        Ref<T> instance;
    };

    static inline ProcessValue<Registration> registration_;

    bool willKillItself_ = false;
};
