#include "engine/async/WaitList.h"

void WaitingPlace::Leave() {
    if (!next_)
        return;
    previous_->next_ = next_;
    next_->previous_ = previous_;
    previous_ = next_ = nullptr;
}

WaitList::WaitList() { head_.previous_ = head_.next_ = &head_; }

WaitList::~WaitList() {
    while (WaitingPlace* place = First())
        place->Leave();
}

void WaitList::Add(WaitingPlace& place) {
    place.previous_ = head_.previous_;
    place.next_ = &head_;
    place.previous_->next_ = &place;
    head_.previous_ = &place;
}

void WaitList::TakeAll(WaitList& other) {
    while (WaitingPlace* place = other.First()) {
        place->Leave();
        Add(*place);
    }
}
