#pragma once

#include <type_traits>
#include <typeinfo>

// Something that an event is about, of a class that the event need not know. It may be none.
class Subject {
public:
    Subject() = default;
    Subject(std::nullptr_t) {}
    template<class T> Subject(const T* thing) : thing(thing), type(&typeid(T)) {}

    // None when it is of another class than exactly this.
    template<class T> const T* As() const {
        return type && *type == typeid(T) ? static_cast<const T*>(thing) : nullptr;
    }

private:
    const void* thing = nullptr;
    const std::type_info* type = nullptr;
};
