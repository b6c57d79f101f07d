#pragma once

#include "engine/core/Object.h"
#include "engine/data/FieldType.h"

#include <memory>
#include <typeinfo>

struct NoBase {};

// Lists the fields of a class once, in its public part. From it come reading and writing JSON, copying,
// checking content and showing values in tools:
//     FIELDS(BallSpot, NoBase, position, type)      a plain record
//     FIELDS(PoolBall, Component, radius, mass)     a class that content makes by its name
// The second name is the nearest base that has FIELDS itself. A class of the second kind says
// DESCRIBED(PoolBall) in its .cpp; without that the program does not link.
#define FIELDS(Type, Base, ...)                                                                              \
    using DescribedBase = Base;                                                                              \
    static const ClassInfo classInfo;                                                                        \
    [[gnu::used]] inline static constexpr const ClassInfo* needsDescribed =                                  \
        NeedsDescribed<Base>(&classInfo);                                                                    \
    template<class List> void ListFields(List& list) {                                                       \
        ListBaseFields<Base>(*this, list);                                                                   \
        list.Add(#__VA_ARGS__, {__VA_ARGS__});                                                               \
    }

#define DESCRIBED(Type) const ClassInfo Type::classInfo = ClassInfo::Describe<Type>(#Type);

// A class with FIELDS whose objects live by themselves: a component, an asset, an action of a sequence.
class ClassInfo {
public:
    template<class T> static ClassInfo Describe(const char* name);
    ClassInfo(const ClassInfo&) = delete;

    FieldList Fields(Object& object) const;
    bool IsA(ClassToken wanted) const; // itself or below it

    static const ClassInfo* Find(std::string_view name);
    static const ClassInfo* Find(ClassToken token);
    static const ClassInfo* Of(const Object& object); // none when its own class has no FIELDS
    static std::vector<const ClassInfo*> All();       // by name

    const char* const name;
    const ClassToken token;
    const std::type_info& type;
    const ClassToken base;
    void* (*const toBase)(void* object);
    std::unique_ptr<Object> (*const make)(); // none for an abstract class

private:
    using List = void (*)(Object& object, FieldList& list);
    ClassInfo(const char* name, ClassToken token, const std::type_info& type, ClassToken base,
              void* (*toBase)(void*), std::unique_ptr<Object> (*make)(), List list);

    const List list;
};

// The object as the wanted class or base, for Refs; none when it is not one.
void* CastTo(ClassToken wanted, Object& object);

// Between two objects of the same class. Refs go on pointing where they do.
void CopyFields(const FieldList& to, const FieldList& from);

template<class T> ClassInfo ClassInfo::Describe(const char* name) {
    using Base = typename T::DescribedBase;
    std::unique_ptr<Object> (*make)() = nullptr;
    if constexpr (std::is_default_constructible_v<T>)
        make = []() -> std::unique_ptr<Object> { return std::make_unique<T>(); };
    return {name,
            TokenOf<T>(),
            typeid(T),
            TokenOf<Base>(),
            [](void* object) -> void* { return static_cast<Base*>(static_cast<T*>(object)); },
            make,
            [](Object& object, FieldList& list) { dynamic_cast<T&>(object).ListFields(list); }};
}

template<class Base> constexpr const ClassInfo* NeedsDescribed(const ClassInfo* info) {
    return std::is_base_of_v<Object, Base> ? info : nullptr;
}

template<class Base, class T> void ListBaseFields(T& object, FieldList& list) {
    if constexpr (!std::is_same_v<Base, NoBase>) static_cast<Base&>(object).ListFields(list);
}
