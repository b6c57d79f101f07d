#pragma once

#include "base/EnumNames.h"
#include "records/Record.h"

#include <cstddef>
#include <span>

// What the serializer knows about a record: one table of fields for each struct, written down beside it with
// RECORD and FIELD. Writing, reading and the .proto text for other programs all come from these tables.

struct RecordEnum {
    std::string_view name; // as in C++
    const EnumNames& (*names)();

    bool Declares(int64_t value) const { return !names().NameOf(value).empty(); }
};

enum class FieldKind : uint8_t { Bool, Int32, Int64, Float, Double, Enum, Text, Record };

struct RecordTable;

struct RecordField {
    uint32_t number = 0;
    uint32_t offset = 0;
    uint8_t size = 0;
    uint8_t alignment = 0;
    FieldKind kind = FieldKind::Record;
    bool isList = false;
    bool isRequired = false;
    double defaultValue = 0; // of a number: not written while it holds this
    std::string_view name;
    const RecordTable* record = nullptr;     // of what a nested record is
    const RecordEnum* enumeration = nullptr; // of what an enumeration value is

    // Written even when it holds its default.
    constexpr RecordField Required() const {
        RecordField field = *this;
        field.isRequired = true;
        return field;
    }
    // The struct has to start with the same value.
    constexpr RecordField Default(double value) const {
        RecordField field = *this;
        field.defaultValue = value;
        return field;
    }
    // A list of numbers that are all members of an enumeration.
    template<class Enum> constexpr RecordField Of() const;
};

struct RecordTable {
    std::string_view name; // as in C++: "ProtoModels::PlayerModel::UsageData"
    std::span<const RecordField> fields;
    std::ptrdiff_t unknownFields; // where a schema record keeps them; -1 in a plain record, which drops them

    // How others hold this record: in a std::shared_ptr<T>, alone or as an element of a RecordList<T>.
    const void* (*get)(const void* pointer); // null when absent
    void* (*getOrMake)(void* pointer);
    size_t (*size)(const void* list);
    const void* (*at)(const void* list, size_t index); // the pointer there
    void* (*append)(void* list);                       // the pointer at the new end, still absent

    bool IsSchema() const { return unknownFields >= 0; }
};

namespace TableMaking {

// The name of a type as the compiler spells it in the name of this very function.
template<class T> constexpr std::string_view NameOf() {
    const std::string_view text = __PRETTY_FUNCTION__;
    const size_t start = text.find("T = ") + 4;
    return text.substr(start, text.find_first_of(";]", start) - start);
}

template<class T> inline constexpr RecordEnum recordEnum{
    NameOf<T>(), []() -> const EnumNames& { return NamesOf(static_cast<T*>(nullptr)); }};

template<class T> struct ElementOf {
    using Type = T;
    static constexpr bool isList = false;
};
template<class T> struct ElementOf<std::shared_ptr<T>> : ElementOf<T> {};
template<class T> struct ElementOf<std::optional<T>> : ElementOf<T> {};
template<class T> struct ElementOf<RecordList<T>> {
    using Type = T;
    static constexpr bool isList = true;
};

template<class Member>
constexpr RecordField MakeField(uint32_t number, std::string_view name, size_t offset) {
    using T = typename ElementOf<Member>::Type;
    RecordField field;
    field.number = number;
    field.offset = static_cast<uint32_t>(offset);
    field.size = sizeof(Member);
    field.alignment = alignof(Member);
    field.name = name;
    field.isList = ElementOf<Member>::isList;
    if constexpr (std::is_same_v<T, bool>)
        field.kind = FieldKind::Bool;
    else if constexpr (std::is_same_v<T, int32_t>)
        field.kind = FieldKind::Int32;
    else if constexpr (std::is_same_v<T, int64_t>)
        field.kind = FieldKind::Int64;
    else if constexpr (std::is_same_v<T, float>)
        field.kind = FieldKind::Float;
    else if constexpr (std::is_same_v<T, double>)
        field.kind = FieldKind::Double;
    else if constexpr (std::is_same_v<T, std::string>)
        field.kind = FieldKind::Text;
    else if constexpr (std::is_enum_v<T>) {
        static_assert(sizeof(T) == sizeof(int32_t));
        field.kind = FieldKind::Enum;
        field.enumeration = &recordEnum<T>;
    } else
        field.record = &T::recordTable;
    return field;
}

template<class T> struct Table; // made by RECORD

template<class T> constexpr std::ptrdiff_t OffsetOfUnknownFields() {
    if constexpr (requires(T record) { record.unknownFields; })
        return offsetof(T, unknownFields);
    else
        return -1;
}

// Whether the table names every member of the struct, in the order of both: only padding lies between them.
template<class T> constexpr bool IsComplete() {
    size_t end = 0;
    uint32_t number = 0;
    for (const RecordField& field : std::span(Table<T>::fields).subspan(1)) {
        if (field.number <= number || field.offset - end >= field.alignment) return false;
        number = field.number;
        end = field.offset + field.size;
    }
    if constexpr (OffsetOfUnknownFields<T>() >= 0) end += sizeof(Bytes);
    return sizeof(T) - end < alignof(std::max_align_t);
}

template<class T> constexpr RecordTable MakeType() {
    static_assert(IsComplete<T>(),
                  "a member is missing in the table, or stands elsewhere than in the struct");
    using Pointer = std::shared_ptr<T>;
    using List = RecordList<T>;
    return {NameOf<T>(),
            std::span(Table<T>::fields).subspan(1),
            OffsetOfUnknownFields<T>(),
            [](const void* pointer) -> const void* { return static_cast<const Pointer*>(pointer)->get(); },
            [](void* pointer) -> void* {
                Pointer& record = *static_cast<Pointer*>(pointer);
                if (!record) record = std::make_shared<T>();
                return record.get();
            },
            [](const void* list) { return static_cast<const List*>(list)->size(); },
            [](const void* list, size_t index) -> const void* {
                return &(*static_cast<const List*>(list))[index];
            },
            [](void* list) -> void* { return &static_cast<List*>(list)->Elements().emplace_back(); }};
}

} // namespace TableMaking

template<class Enum> constexpr RecordField RecordField::Of() const {
    RecordField field = *this;
    field.kind = FieldKind::Enum;
    field.enumeration = &TableMaking::recordEnum<Enum>;
    return field;
}

// Describes a record, in the .cpp file beside its struct: RECORD(PlayerCards, FIELD(1, activeCardIndex),
// ...); Numbers are for ever: files written today are read by every later version, and a number once used is
// not given to another field.
#define RECORD(Struct, ...)                                                                                  \
    template<> struct TableMaking::Table<Struct> {                                                           \
        using Self = Struct;                                                                                 \
        static_assert(std::is_standard_layout_v<Self>);                                                      \
        static constexpr RecordField fields[] = {{}, __VA_ARGS__}; /* the first stands in for no fields */   \
    };                                                                                                       \
    constinit const RecordTable Struct::recordTable = TableMaking::MakeType<Struct>()

#define FIELD(number, member)                                                                                \
    TableMaking::MakeField<decltype(Self::member)>(number, #member, offsetof(Self, member))
