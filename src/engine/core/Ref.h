#pragma once

#include <cstddef>
#include <functional>
#include <type_traits>
#include <utility>

class Object;

// Shared by an object and all Refs to it; goes with the last of them.
struct ObjectLife {
    Object* object;
    int references = 1; // the object's own
    bool alive = true;
};

// A Ref whose type is not known: for what reads and copies the fields of any class.
class AnyRef {
public:
    AnyRef(const AnyRef& other) : AnyRef(other.pointer, other.life) {}
    AnyRef(AnyRef&& other) noexcept
        : pointer(std::exchange(other.pointer, nullptr)), life(std::exchange(other.life, nullptr)) {}
    ~AnyRef() {
        if (life && --life->references == 0) delete life;
    }
    AnyRef& operator=(AnyRef other) noexcept {
        std::swap(pointer, other.pointer);
        std::swap(life, other.life);
        return *this;
    }

    Object* Target() const { return IsAlive() ? life->object : nullptr; }
    explicit operator bool() const { return IsAlive(); }
    // `target` is the object as the type that this Ref was declared with.
    void Point(void* target, ObjectLife* itsLife) { *this = AnyRef(target, itsLife); }
    void PointToTwin(Object& twin); // of exactly the target's class

    // Stays the same after the target is gone, so that a key in a map can still be found and removed.
    const void* Identity() const { return life; }

protected:
    AnyRef() = default;
    AnyRef(void* target, ObjectLife* life) : pointer(target), life(life) {
        if (life) life->references++;
    }
    bool IsAlive() const { return life && life->alive; }

    void* pointer = nullptr;
    ObjectLife* life = nullptr;
};

// The only kept pointer to an object or component of the scene. It is empty from the moment its target is
// destroyed: missing, null and destroyed are one state. Compares by identity and serves as a map key.
template<class T> class Ref : public AnyRef {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : AnyRef(Erased(target), target ? target->Life() : nullptr) {}
    template<class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other)
        : AnyRef(Erased(static_cast<U*>(other.pointer)), other.life) {}

    T* Get() const { return IsAlive() ? static_cast<T*>(pointer) : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

private:
    template<class U> friend class Ref;
    static void* Erased(T* target) { return const_cast<std::remove_const_t<T>*>(target); }
};

template<class T> struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return std::hash<const void*>()(ref.Identity()); }
};
