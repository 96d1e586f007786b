#pragma once

#include "engine/physics/ContactRules.h"
#include "engine/physics/Touching.h"

#include <map>

class b2World;

// All pairs that touch. After each step it is compared with what it was before, and the colliders are told.
// So a collider may be made anew, or consist of many parts, and others still notice it once.
class Touches {
public:
    void Update(b2World& world, const ContactRules& rules);

    // The collider is switched off, but still there.
    void End(const Collider& collider);

private:
    struct Touch {
        Ref<Collider> one;
        Ref<Collider> other;
        bool isTrigger = false;
        Contact forOne;
        Contact forOther;
    };
    using Pair = ContactRules::Pair;

    static std::map<Pair, Touch> Find(b2World& world, const ContactRules& rules);
    static void AddPoints(const b2Contact& contact, const ContactRules& rules, Touch& touch, bool isSwapped);
    static void Tell(
        const Touch& touch, Event<Ref<Collider>> Touching::*trigger, Event<Contact> Touching::*contact);
    void TellIfAlive(
        const Pair& pair, Event<Ref<Collider>> Touching::*trigger, Event<Contact> Touching::*contact);

    std::map<Pair, Touch> touches_;
};
