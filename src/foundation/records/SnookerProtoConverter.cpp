#include "foundation/records/SnookerProtoConverter.h"

#include "base/Color.h"
#include "base/Quaternion.h"
#include "base/Range.h"
#include "records/RecordTable.h"
#include "records/models/Geometry.h"
#include "records/models/match/SpreadDefinition.h"

#include <algorithm>
#include <cassert>
#include <functional>

using namespace ProtoModels::Snooker;

namespace {

template<class T> const FieldType* TypeOf() { return &FieldTypeOf(static_cast<T*>(nullptr)); }

// Vectors and their like are plain values in the game and records of their components outside it. An absent
// record is a value of zeros.
struct ValueType {
    const FieldType* game;
    std::function<void(void* game, const void* record)> toGame;
    std::function<void(void* record, const void* game)> toRecord;
};

template<class Game, class Record, class... Names> ValueType Value(std::pair<float Game::*, Names>... names) {
    return {TypeOf<Game>(),
            [=](void* game, const void* record) {
                static const Record zeros;
                const Record& from = record ? *static_cast<const Record*>(record) : zeros;
                ((static_cast<Game*>(game)->*names.first = from.*names.second), ...);
            },
            [=](void* record, const void* game) {
                ((static_cast<Record*>(record)->*names.second = static_cast<const Game*>(game)->*names.first),
                 ...);
            }};
}

const ValueType* FindValueType(const FieldType& game) {
    using V2 = InternalVector2;
    using V3 = InternalVector3;
    using V4 = InternalVector4;
    using Range = ::ProtoModels::Snooker::SpreadDefinition::FloatRange;
    using std::pair;
    static const ValueType types[] = {
        Value<Vector2, V2>(pair(&Vector2::x, &V2::x), pair(&Vector2::y, &V2::y)),
        Value<Vector3, V3>(pair(&Vector3::x, &V3::x), pair(&Vector3::y, &V3::y), pair(&Vector3::z, &V3::z)),
        Value<Quaternion, V4>(pair(&Quaternion::x, &V4::x), pair(&Quaternion::y, &V4::y),
                              pair(&Quaternion::z, &V4::z), pair(&Quaternion::w, &V4::w)),
        Value<Color, InternalColor>(pair(&Color::r, &InternalColor::r), pair(&Color::g, &InternalColor::g),
                                    pair(&Color::b, &InternalColor::b), pair(&Color::a, &InternalColor::a)),
        Value<FloatRange, Range>(pair(&FloatRange::min, &Range::min), pair(&FloatRange::max, &Range::max)),
    };
    const auto found = std::ranges::find(types, &game, &ValueType::game);
    return found == std::end(types) ? nullptr : found;
}

// The class behind a nested object.
const RecordType& ClassOf(const FieldType& type) {
    const auto* described = dynamic_cast<const RecordType*>(&type);
    assert(described);
    return *described;
}

void* AppendTo(const RecordField& field, void* list) {
    const auto append = [](auto& elements) { return &elements.emplace_back(); };
    switch (field.kind) {
    case FieldKind::Int32:
        return append(static_cast<RecordList<int32_t>*>(list)->Elements());
    case FieldKind::Text:
        return append(static_cast<RecordList<std::string>*>(list)->Elements());
    default:
        return field.record->append(list);
    }
}

template<class T> std::vector<const void*> ElementsOf(const void* list) {
    std::vector<const void*> elements;
    for (const T& element : *static_cast<const RecordList<T>*>(list))
        elements.push_back(&element);
    return elements;
}

std::vector<const void*> ElementsOf(const RecordField& field, const void* list) {
    if (field.kind == FieldKind::Int32) return ElementsOf<int32_t>(list);
    if (field.kind == FieldKind::Text) return ElementsOf<std::string>(list);
    std::vector<const void*> elements(field.record->size(list));
    for (size_t i = 0; i < elements.size(); i++)
        elements[i] = field.record->at(list, i);
    return elements;
}

// One value of a record: a member or an element of a list.
class RecordWriter {
public:
    static void Fill(const RecordTable& table, void* record, const FieldList& game) {
        for (const RecordField& field : table.fields) {
            const Field* source = game.Find(field.name);
            assert(source);
            void* member = static_cast<std::byte*>(record) + field.offset;
            if (field.isList)
                WriteList(field, member, *source);
            else
                Write(field, member, source->value, *source->type);
        }
    }

private:
    static void WriteList(const RecordField& field, void* list, const Field& source) {
        const auto& type = dynamic_cast<const ListType&>(*source.type);
        for (size_t i = 0; i < type.access.size(source.value); i++)
            Write(field, AppendTo(field, list), type.access.at(source.value, i), type.item);
    }

    static void Write(const RecordField& field, void* value, void* game, const FieldType& type) {
        switch (field.kind) {
        case FieldKind::Record:
            return WriteRecord(field, value, game, type);
        case FieldKind::Int32:
            if (const auto* names = dynamic_cast<const EnumType*>(&type))
                *static_cast<int32_t*>(value) = static_cast<int32_t>(names->access.get(game));
            else
                Copy<int32_t>(value, game, type);
            return;
        case FieldKind::Text: {
            assert(&type == TypeOf<std::string>());
            const auto& text = *static_cast<const std::string*>(game);
            if (field.isList)
                *static_cast<std::string*>(value) = text;
            else
                *static_cast<std::optional<std::string>*>(value) = text;
            return;
        }
        case FieldKind::Bool:
            return Copy<bool>(value, game, type);
        case FieldKind::Int64:
            return Copy<int64_t>(value, game, type);
        case FieldKind::Float:
            return Copy<float>(value, game, type);
        case FieldKind::Double:
            return Copy<double>(value, game, type);
        case FieldKind::Enum:
            assert(!"converted records keep their enumerations as numbers");
        }
    }

    static void WriteRecord(const RecordField& field, void* value, void* game, const FieldType& type) {
        if (const ValueType* plain = FindValueType(type))
            return plain->toRecord(field.record->getOrMake(value), game);
        const auto* optional = dynamic_cast<const OptionalType*>(&type);
        void* const object = optional ? optional->access.get(game) : game;
        if (!object) return;
        Fill(*field.record, field.record->getOrMake(value),
             ClassOf(optional ? optional->item : type).Fields(object));
    }

    template<class T> static void Copy(void* value, const void* game, const FieldType& type) {
        assert(&type == TypeOf<T>());
        *static_cast<T*>(value) = *static_cast<const T*>(game);
    }
};

// The way back. An absent value is zero, so a nested object that the game holds by value is zero throughout
// when its record is absent.
class GameWriter {
public:
    static void Fill(const FieldList& game, const RecordTable& table, const void* record) {
        for (const RecordField& field : table.fields) {
            const Field* target = game.Find(field.name);
            assert(target);
            const void* member = record ? static_cast<const std::byte*>(record) + field.offset : nullptr;
            if (field.isList)
                WriteList(*target, field, member);
            else
                Write(target->value, *target->type, field, member);
        }
    }

private:
    static void WriteList(const Field& target, const RecordField& field, const void* list) {
        const auto& type = dynamic_cast<const ListType&>(*target.type);
        const auto elements = list ? ElementsOf(field, list) : std::vector<const void*>();
        type.access.resize(target.value, 0);
        type.access.resize(target.value, elements.size());
        for (size_t i = 0; i < elements.size(); i++)
            Write(type.access.at(target.value, i), type.item, field, elements[i]);
    }

    static void Write(void* game, const FieldType& type, const RecordField& field, const void* value) {
        switch (field.kind) {
        case FieldKind::Record:
            return WriteObject(game, type, field, value);
        case FieldKind::Int32:
            if (const auto* names = dynamic_cast<const EnumType*>(&type))
                WriteEnum(game, *names, value ? *static_cast<const int32_t*>(value) : 0);
            else
                Copy<int32_t>(game, type, value);
            return;
        case FieldKind::Text: {
            assert(&type == TypeOf<std::string>());
            auto& text = *static_cast<std::string*>(game);
            if (!value)
                text.clear();
            else if (field.isList)
                text = *static_cast<const std::string*>(value);
            else
                text = static_cast<const std::optional<std::string>*>(value)->value_or("");
            return;
        }
        case FieldKind::Bool:
            return Copy<bool>(game, type, value);
        case FieldKind::Int64:
            return Copy<int64_t>(game, type, value);
        case FieldKind::Float:
            return Copy<float>(game, type, value);
        case FieldKind::Double:
            return Copy<double>(game, type, value);
        case FieldKind::Enum:
            assert(!"converted records keep their enumerations as numbers");
        }
    }

    static void WriteEnum(void* game, const EnumType& type, int32_t number) {
        if (type.names.NameOf(number).empty()) throw SnookerProtoConverter::CantConvertException();
        type.access.set(game, number);
    }

    static void WriteObject(void* game, const FieldType& type, const RecordField& field, const void* value) {
        const void* record = value ? field.record->get(value) : nullptr;
        if (const ValueType* plain = FindValueType(type)) return plain->toGame(game, record);
        const auto* optional = dynamic_cast<const OptionalType*>(&type);
        if (!optional) return Fill(ClassOf(type).Fields(game), *field.record, record);
        optional->access.clear(game);
        if (record) Fill(ClassOf(optional->item).Fields(optional->access.make(game)), *field.record, record);
    }

    template<class T> static void Copy(void* game, const FieldType& type, const void* value) {
        assert(&type == TypeOf<T>());
        *static_cast<T*>(game) = value ? *static_cast<const T*>(value) : T();
    }
};

} // namespace

void SnookerProtoConverter::FillRecord(const RecordTable& table, void* record, const FieldList& game) {
    RecordWriter::Fill(table, record, game);
}

void SnookerProtoConverter::FillGame(const FieldList& game, const RecordTable& table, const void* record) {
    GameWriter::Fill(game, table, record);
}
