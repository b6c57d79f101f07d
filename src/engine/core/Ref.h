#pragma once

#include <cstddef>
#include <functional>
#include <type_traits>
#include <utility>

class Object;

// Shared by an object and all Refs to it; outlives the object.
struct ObjectLife {
    int references = 0;
    bool alive = true;
};

// The only kept pointer to an object or component of the scene. It is empty from the moment its target is
// destroyed: missing, null and destroyed are one state. Compares by identity and serves as a map key.
template<class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : Ref(target, target ? target->Life() : nullptr) {}
    template<class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : Ref(other.pointer, other.life) {}
    Ref(const Ref& other) : Ref(other.pointer, other.life) {}
    Ref(Ref&& other) noexcept
        : pointer(std::exchange(other.pointer, nullptr)), life(std::exchange(other.life, nullptr)) {}
    ~Ref() {
        if (life && --life->references == 0 && !life->alive) delete life;
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(pointer, other.pointer);
        std::swap(life, other.life);
        return *this;
    }

    T* Get() const { return life && life->alive ? pointer : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

    // Stays the same after the target is gone, so that a key in a map can still be found and removed.
    const void* Identity() const { return life; }

private:
    template<class U> friend class Ref;
    Ref(T* target, ObjectLife* life) : pointer(target), life(life) {
        if (life) life->references++;
    }

    T* pointer = nullptr;
    ObjectLife* life = nullptr;
};

template<class T> struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return std::hash<const void*>()(ref.Identity()); }
};
