#pragma once

#include "base/EnumNames.h"
#include "engine/core/Ref.h"

#include <array>
#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

class FieldReader;
class Json;

// Tells classes apart at run time; T may be known by name only.
using ClassToken = const void*;
template<class T> inline char classToken = 0;
template<class T> ClassToken TokenOf() { return &classToken<std::remove_const_t<T>>; }

// How the values of one type are read, written and copied. A room adds a type of its own by writing
//     const FieldType& FieldTypeOf(MyType*);
// beside it.
class FieldType {
public:
    // What `from` does not mention keeps its value. Mistakes go to the reader.
    virtual void Read(void* value, const Json& from, FieldReader& reader) const = 0;
    virtual Json Write(const void* value) const = 0;
    virtual void Copy(void* to, const void* from) const = 0;
    virtual void ForEachRef(void*, const std::function<void(AnyRef&)>&) const {}

protected:
    ~FieldType() = default;
};

struct Field {
    std::string_view name;
    void* value;
    const FieldType* type;
};

// The fields of one object, those of its base first.
class FieldList {
public:
    struct Value {
        template<class T> Value(T& value);
        void* value;
        const FieldType* type;
    };
    void Add(std::string_view names, std::initializer_list<Value> values);
    const Field* Find(std::string_view name) const;

    std::vector<Field> fields;
};

// ---- The types that every room has. What follows only picks the right one. ----

// bool, all integers, float and double
template<class T>
requires std::is_arithmetic_v<T>
const FieldType& FieldTypeOf(T*);

struct Color;
struct Color32;
struct FloatRange;
struct IntRange;
struct Quaternion;
struct Rect;
struct Vector2;
struct Vector3;
struct Vector3Range;
struct Vector4;
class Curve;
const FieldType& FieldTypeOf(std::string*);
const FieldType& FieldTypeOf(std::vector<bool>*);
const FieldType& FieldTypeOf(Color*);
const FieldType& FieldTypeOf(Color32*);
const FieldType& FieldTypeOf(Curve*);
const FieldType& FieldTypeOf(FloatRange*);
const FieldType& FieldTypeOf(IntRange*);
const FieldType& FieldTypeOf(Quaternion*);
const FieldType& FieldTypeOf(Rect*);
const FieldType& FieldTypeOf(Vector2*);
const FieldType& FieldTypeOf(Vector3*);
const FieldType& FieldTypeOf(Vector3Range*);
const FieldType& FieldTypeOf(Vector4*);

template<class T>
requires std::is_enum_v<T>
const FieldType& FieldTypeOf(T*);
template<class T>
requires requires(T& record, FieldList& list) { record.ListFields(list); }
const FieldType& FieldTypeOf(T*);
template<class T> const FieldType& FieldTypeOf(Ref<T>*);
template<class T> const FieldType& FieldTypeOf(std::vector<T>*);
template<class T, size_t size> const FieldType& FieldTypeOf(std::array<T, size>*);
template<class T, size_t size> const FieldType& FieldTypeOf(T (*)[size]);
template<class T> const FieldType& FieldTypeOf(std::optional<T>*);
template<class T> const FieldType& FieldTypeOf(std::shared_ptr<T>*);
template<class T> const FieldType& FieldTypeOf(std::unique_ptr<T>*);

template<class T> FieldList::Value::Value(T& value) : value(&value), type(&FieldTypeOf(&value)) {}

class EnumType final : public FieldType {
public:
    struct Access {
        int64_t (*get)(const void* value);
        void (*set)(void* value, int64_t number);
    };
    EnumType(const EnumNames& names, Access access) : names(names), access(access) {}
    void Read(void* value, const Json& from, FieldReader& reader) const override;
    Json Write(const void* value) const override;
    void Copy(void* to, const void* from) const override { access.set(to, access.get(from)); }

    const EnumNames& names;
    const Access access;
};

template<class T>
requires std::is_enum_v<T>
const FieldType& FieldTypeOf(T*) {
    static const EnumType type(
        NamesOf(static_cast<T*>(nullptr)),
        {[](const void* value) { return static_cast<int64_t>(*static_cast<const T*>(value)); },
         [](void* value, int64_t number) { *static_cast<T*>(value) = static_cast<T>(number); }});
    return type;
}

class RecordType final : public FieldType {
public:
    using List = void (*)(void* record, FieldList& list);
    explicit constexpr RecordType(List list) : list(list) {}
    void Read(void* value, const Json& from, FieldReader& reader) const override;
    Json Write(const void* value) const override;
    void Copy(void* to, const void* from) const override;
    void ForEachRef(void* value, const std::function<void(AnyRef&)>& visit) const override;

    FieldList Fields(const void* record) const;

private:
    const List list;
};

template<class T>
requires requires(T& record, FieldList& list) { record.ListFields(list); }
const FieldType& FieldTypeOf(T*) {
    static constexpr RecordType type(
        [](void* record, FieldList& list) { static_cast<T*>(record)->ListFields(list); });
    return type;
}

// Objects and components by path, assets and templates by name.
class RefType final : public FieldType {
public:
    explicit constexpr RefType(ClassToken wanted) : wanted(wanted) {}
    void Read(void* value, const Json& from, FieldReader& reader) const override;
    Json Write(const void* value) const override;
    void Copy(void* to, const void* from) const override;
    void ForEachRef(void* value, const std::function<void(AnyRef&)>& visit) const override;

private:
    const ClassToken wanted;
};

template<class T> const FieldType& FieldTypeOf(Ref<T>*) {
    static const RefType type(TokenOf<T>());
    return type;
}

class ListType final : public FieldType {
public:
    struct Access {
        size_t (*size)(const void* list);
        void (*resize)(void* list, size_t size); // none for a fixed array
        void* (*at)(void* list, size_t index);
    };
    ListType(const FieldType& item, Access access) : item(item), access(access) {}
    void Read(void* value, const Json& from, FieldReader& reader) const override;
    Json Write(const void* value) const override;
    void Copy(void* to, const void* from) const override;
    void ForEachRef(void* value, const std::function<void(AnyRef&)>& visit) const override;

    const FieldType& item;
    const Access access;
};

template<class T> const FieldType& FieldTypeOf(std::vector<T>*) {
    using List = std::vector<T>;
    static const ListType type(
        FieldTypeOf(static_cast<T*>(nullptr)),
        {[](const void* list) { return static_cast<const List*>(list)->size(); },
         [](void* list, size_t size) { static_cast<List*>(list)->resize(size); },
         [](void* list, size_t index) -> void* { return &(*static_cast<List*>(list))[index]; }});
    return type;
}

template<class T, size_t size> const FieldType& FieldTypeOf(T (*)[size]) {
    static const ListType type(
        FieldTypeOf(static_cast<T*>(nullptr)),
        {[](const void*) { return size; }, nullptr,
         [](void* list, size_t index) -> void* { return static_cast<T*>(list) + index; }});
    return type;
}

template<class T, size_t size> const FieldType& FieldTypeOf(std::array<T, size>*) {
    return FieldTypeOf(static_cast<T(*)[size]>(nullptr)); // both lie in memory as `size` values in a row
}

// A value that may be absent.
class OptionalType final : public FieldType {
public:
    struct Access {
        void* (*get)(void* holder); // none when absent
        void* (*make)(void* holder);
        void (*clear)(void* holder);
    };
    OptionalType(const FieldType& item, Access access) : item(item), access(access) {}
    void Read(void* value, const Json& from, FieldReader& reader) const override;
    Json Write(const void* value) const override;
    void Copy(void* to, const void* from) const override;
    void ForEachRef(void* value, const std::function<void(AnyRef&)>& visit) const override;

    const FieldType& item;
    const Access access;
};

// An owned object whose class the content chooses: {"TweenFill": {"from": 0, "to": 1}}.
class ChosenType final : public FieldType {
public:
    struct Access {
        Object* (*get)(void* holder);
        void (*set)(void* holder, std::unique_ptr<Object> object); // of the right class
    };
    ChosenType(ClassToken wanted, Access access) : wanted(wanted), access(access) {}
    void Read(void* value, const Json& from, FieldReader& reader) const override;
    Json Write(const void* value) const override;
    void Copy(void* to, const void* from) const override;
    void ForEachRef(void* value, const std::function<void(AnyRef&)>& visit) const override;

private:
    const ClassToken wanted;
    const Access access;
};

// A shared thing that its class loads by name, such as a texture.
class LoadedType final : public FieldType {
public:
    struct Access {
        bool (*load)(void* holder, const std::string& name);
        void (*copy)(void* to, const void* from);
    };
    explicit LoadedType(Access access) : access(access) {}
    void Read(void* value, const Json& from, FieldReader& reader) const override;
    Json Write(const void* value) const override;
    void Copy(void* to, const void* from) const override { access.copy(to, from); }

private:
    const Access access;
};

template<class Holder, class T> const FieldType& HolderType() {
    if constexpr (requires { static_cast<Holder>(T::Load(std::string())); }) {
        static const LoadedType type({[](void* holder, const std::string& name) {
                                          *static_cast<Holder*>(holder) =
                                              name.empty() ? nullptr : T::Load(name);
                                          return name.empty() || *static_cast<Holder*>(holder);
                                      },
                                      [](void* to, const void* from) {
                                          *static_cast<Holder*>(to) = *static_cast<const Holder*>(from);
                                      }});
        return type;
    } else if constexpr (std::is_base_of_v<Object, T>) {
        static const ChosenType type(
            TokenOf<T>(), {[](void* holder) -> Object* { return static_cast<Holder*>(holder)->get(); },
                           [](void* holder, std::unique_ptr<Object> object) {
                               static_cast<Holder*>(holder)->reset(dynamic_cast<T*>(object.release()));
                           }});
        return type;
    } else {
        static const OptionalType type(
            FieldTypeOf(static_cast<T*>(nullptr)),
            {[](void* holder) -> void* { return static_cast<Holder*>(holder)->get(); },
             [](void* holder) -> void* {
                 *static_cast<Holder*>(holder) = std::make_unique<T>();
                 return static_cast<Holder*>(holder)->get();
             },
             [](void* holder) { static_cast<Holder*>(holder)->reset(); }});
        return type;
    }
}
template<class T> const FieldType& FieldTypeOf(std::shared_ptr<T>*) {
    return HolderType<std::shared_ptr<T>, T>();
}
template<class T> const FieldType& FieldTypeOf(std::unique_ptr<T>*) {
    return HolderType<std::unique_ptr<T>, T>();
}
template<class T> const FieldType& FieldTypeOf(std::optional<T>*) {
    using Holder = std::optional<T>;
    static const OptionalType type(
        FieldTypeOf(static_cast<T*>(nullptr)),
        {[](void* holder) -> void* {
             auto& value = *static_cast<Holder*>(holder);
             return value ? &*value : nullptr;
         },
         [](void* holder) -> void* { return &static_cast<Holder*>(holder)->emplace(); },
         [](void* holder) { static_cast<Holder*>(holder)->reset(); }});
    return type;
}
