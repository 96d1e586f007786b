#include "engine/physics/Touches.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"

void Touches::Update(b2World& world, const ContactRules& rules) {
    std::map<Pair, Touch> before = std::exchange(touches_, Find(world, rules));

    std::vector<Pair> began, stayed;
    for (const auto& [pair, touch] : touches_) {
        const auto earlier = before.find(pair);
        const bool isNew = earlier == before.end() || earlier->second.isTrigger != touch.isTrigger;
        (isNew ? began : stayed).push_back(pair);
        if (!isNew)
            before.erase(earlier);
    }
    for (const auto& [pair, touch] : before)
        Tell(touch, &Touching::triggerExited, &Touching::contactEnded);
    for (const Pair& pair : began)
        TellIfAlive(pair, &Touching::triggerEntered, &Touching::contactBegan);
    for (const Pair& pair : stayed)
        TellIfAlive(pair, &Touching::triggerStayed, &Touching::contactStayed);
}

void Touches::End(const Collider& collider) {
    std::vector<Touch> ended;
    for (auto touch = touches_.begin(); touch != touches_.end();) {
        const bool isEnded =
            touch->first.first == collider.number_ || touch->first.second == collider.number_;
        if (isEnded)
            ended.push_back(touch->second);
        touch = isEnded ? touches_.erase(touch) : std::next(touch);
    }
    for (const Touch& touch : ended)
        Tell(touch, &Touching::triggerExited, &Touching::contactEnded);
}

std::map<Touches::Pair, Touches::Touch> Touches::Find(b2World& world, const ContactRules& rules) {
    std::map<Pair, Touch> touches;
    for (b2Contact* contact = world.GetContactList(); contact; contact = contact->GetNext()) {
        Collider& a = ColliderOf(*contact->GetFixtureA());
        Collider& b = ColliderOf(*contact->GetFixtureB());
        const bool isTrigger = contact->GetFixtureA()->IsSensor() || contact->GetFixtureB()->IsSensor();
        if (!contact->IsTouching() || (!isTrigger && !contact->IsEnabled()))
            continue;
        const bool isSwapped = b.number_ < a.number_;
        Touch& touch = touches[ContactRules::PairOf(a, b)];
        touch.one = isSwapped ? b : a;
        touch.other = isSwapped ? a : b;
        touch.isTrigger = isTrigger;
        if (!isTrigger)
            AddPoints(*contact, rules, touch, isSwapped);
    }
    return touches;
}

void Touches::AddPoints(const b2Contact& contact, const ContactRules& rules, Touch& touch, bool isSwapped) {
    b2WorldManifold manifold;
    contact.GetWorldManifold(&manifold);
    const ContactRules::Outcome outcome = rules.outcome(contact);
    // The solver looks from the first fixture to the second.
    const float sign = isSwapped ? -1 : 1;
    const glm::vec2 toOther = sign * FromSolver(manifold.normal);

    touch.forOne.other = touch.other;
    touch.forOther.other = touch.one;
    touch.forOne.relativeVelocity = sign * FromSolver(outcome.relativeVelocity);
    touch.forOther.relativeVelocity = -touch.forOne.relativeVelocity;
    for (int i = 0; i < contact.GetManifold()->pointCount; ++i) {
        const glm::vec2 position = FromSolver(manifold.points[i]);
        touch.forOne.points.push_back({position, -toOther, outcome.impulses[i]});
        touch.forOther.points.push_back({position, toOther, outcome.impulses[i]});
    }
}

template <class Value>
static void TellOne(const Ref<Collider>& collider, Event<Value> Touching::*event, const Value& value) {
    if (!collider)
        return;
    const Ref<RigidBody> body = collider->body();
    ((*collider).*event).Raise(value);
    if (body)
        ((*body).*event).Raise(value);
}

void Touches::Tell(
    const Touch& touch, Event<Ref<Collider>> Touching::*trigger, Event<Contact> Touching::*contact) {
    if (touch.isTrigger) {
        TellOne(touch.one, trigger, touch.other);
        TellOne(touch.other, trigger, touch.one);
    } else {
        TellOne(touch.one, contact, touch.forOne);
        TellOne(touch.other, contact, touch.forOther);
    }
}

// Those that were told before may have ended it.
void Touches::TellIfAlive(
    const Pair& pair, Event<Ref<Collider>> Touching::*trigger, Event<Contact> Touching::*contact) {
    const auto found = touches_.find(pair);
    if (found == touches_.end())
        return;
    const Touch touch = found->second;
    if (!touch.one->IsMarkedAsDestroyed() && !touch.other->IsMarkedAsDestroyed())
        Tell(touch, trigger, contact);
}
