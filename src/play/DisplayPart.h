#pragma once

#include "engine/core/Object.h"

// A part of the match display that may be missing: calls then go to the face itself, which shows nothing and
// answers at once whoever waits for it.
template<class Face> class DisplayPart {
public:
    // The widget is an Object and wears the face. When it is destroyed, the part is missing again.
    void Set(Face* widget) {
        owner = dynamic_cast<Object*>(widget);
        face = widget;
    }
    explicit operator bool() const { return static_cast<bool>(owner); }
    Face* operator->() const {
        static Face silent;
        return owner ? face : &silent;
    }
    Face& operator*() const { return *operator->(); }

private:
    Ref<Object> owner;
    Face* face = nullptr;
};
