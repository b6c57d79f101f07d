#include "engine/data/FieldType.h"

#include "engine/core/SceneObject.h"
#include "engine/data/FieldReader.h"
#include "engine/data/Json.h"

void FieldList::Add(std::string_view names, std::initializer_list<Value> values) {
    fields.reserve(fields.size() + values.size());
    for (const Value& value : values)
        fields.push_back({TakeName(names), value.value, value.type});
}

const Field* FieldList::Find(std::string_view name) const {
    for (const Field& field : fields)
        if (field.name == name) return &field;
    return nullptr;
}

void EnumType::Read(void* value, const Json& from, FieldReader& reader) const {
    auto number = from.AsInteger(); // as other programs write them
    if (from.Is(Json::Kind::Text)) number = names.ValueOf(from.Text());
    if (number) return access.set(value, *number);
    std::string known;
    for (const auto& [name, ignored] : names.All())
        known.append(known.empty() ? "" : ", ").append(name);
    reader.Report(from, "\"" + from.Text() + "\" is no " + names.type + "; there are " + known);
}

Json EnumType::Write(const void* value) const {
    const int64_t number = access.get(value);
    const std::string_view name = names.NameOf(number);
    return name.empty() ? Json(number) : Json(name);
}

FieldList RecordType::Fields(const void* record) const {
    FieldList fields;
    list(const_cast<void*>(record), fields);
    return fields;
}

void RecordType::Read(void* value, const Json& from, FieldReader& reader) const {
    reader.Read(Fields(value), from);
}

Json RecordType::Write(const void* value) const {
    Json record = Json::Object();
    for (const Field& field : Fields(value).fields)
        record.Set(std::string(field.name), field.type->Write(field.value));
    return record;
}

void RecordType::Copy(void* to, const void* from) const { CopyFields(Fields(to), Fields(from)); }

void RecordType::ForEachRef(void* value, const std::function<void(AnyRef&)>& visit) const {
    for (const Field& field : Fields(value).fields)
        field.type->ForEachRef(field.value, visit);
}

void RefType::Read(void* value, const Json& from, FieldReader& reader) const {
    AnyRef& ref = *static_cast<AnyRef*>(value);
    if (from.Is(Json::Kind::Null)) {
        ref.Point(nullptr, nullptr);
    } else if (!from.Is(Json::Kind::Text)) {
        reader.Report(from, "expected a name or path in quotes");
    } else if (Object* target = reader.FindObject(from.Text(), from, wanted)) {
        ref.Point(CastTo(wanted, *target), target->Life());
    }
}

Json RefType::Write(const void* value) const {
    const Object* target = static_cast<const AnyRef*>(value)->Target();
    return target ? Json(target->DisplayName()) : Json();
}

void RefType::Copy(void* to, const void* from) const {
    *static_cast<AnyRef*>(to) = *static_cast<const AnyRef*>(from);
}

void RefType::ForEachRef(void* value, const std::function<void(AnyRef&)>& visit) const {
    visit(*static_cast<AnyRef*>(value));
}

void ListType::Read(void* value, const Json& from, FieldReader& reader) const {
    if (!from.Is(Json::Kind::List)) return reader.Report(from, "expected a list in [ ]");
    const std::vector<Json>& items = from.Items();
    if (access.resize) {
        access.resize(value, 0); // nothing of an old item shines through
        access.resize(value, items.size());
    } else if (items.size() > access.size(value)) {
        return reader.Report(from, "at most " + std::to_string(access.size(value)) + " values fit here");
    }
    for (size_t i = 0; i < items.size(); i++)
        item.Read(access.at(value, i), items[i], reader);
}

Json ListType::Write(const void* value) const {
    Json list = Json::List();
    for (size_t i = 0; i < access.size(value); i++)
        list.Add(item.Write(access.at(const_cast<void*>(value), i)));
    return list;
}

void ListType::Copy(void* to, const void* from) const {
    const size_t size = access.size(from);
    if (access.resize) access.resize(to, size);
    for (size_t i = 0; i < size; i++)
        item.Copy(access.at(to, i), access.at(const_cast<void*>(from), i));
}

void ListType::ForEachRef(void* value, const std::function<void(AnyRef&)>& visit) const {
    for (size_t i = 0; i < access.size(value); i++)
        item.ForEachRef(access.at(value, i), visit);
}

void OptionalType::Read(void* value, const Json& from, FieldReader& reader) const {
    if (from.Is(Json::Kind::Null)) return access.clear(value);
    void* present = access.get(value);
    item.Read(present ? present : access.make(value), from, reader);
}

Json OptionalType::Write(const void* value) const {
    const void* present = access.get(const_cast<void*>(value));
    return present ? item.Write(present) : Json();
}

void OptionalType::Copy(void* to, const void* from) const {
    if (const void* present = access.get(const_cast<void*>(from)))
        item.Copy(access.make(to), present);
    else
        access.clear(to);
}

void OptionalType::ForEachRef(void* value, const std::function<void(AnyRef&)>& visit) const {
    if (void* present = access.get(value)) item.ForEachRef(present, visit);
}

void ChosenType::Read(void* value, const Json& from, FieldReader& reader) const {
    if (from.Is(Json::Kind::Null)) return access.set(value, nullptr);
    if (!from.Is(Json::Kind::Object) || from.Keys().size() != 1)
        return reader.Report(from, "expected one class with its fields: {\"Name\": {...}}");
    const std::string& name = from.Keys().front();
    const ClassInfo* chosen = ClassInfo::Find(name);
    std::unique_ptr<Object> made = chosen && chosen->make ? chosen->make() : nullptr;
    if (!made || !CastTo(wanted, *made)) {
        const ClassInfo* base = ClassInfo::Find(wanted);
        return reader.Report(from,
                             "there is no " + std::string(base ? base->name : "class") + " \"" + name + "\"");
    }
    reader.Read(*made, from.Items().front());
    access.set(value, std::move(made));
}

Json ChosenType::Write(const void* value) const {
    Object* object = access.get(const_cast<void*>(value));
    const ClassInfo* info = object ? ClassInfo::Of(*object) : nullptr;
    if (!info) return {};
    Json chosen = Json::Object(), fields = Json::Object();
    for (const Field& field : info->Fields(*object).fields)
        fields.Set(std::string(field.name), field.type->Write(field.value));
    chosen.Set(info->name, std::move(fields));
    return chosen;
}

void ChosenType::Copy(void* to, const void* from) const {
    Object* object = access.get(const_cast<void*>(from));
    const ClassInfo* info = object ? ClassInfo::Of(*object) : nullptr;
    std::unique_ptr<Object> copy = info && info->make ? info->make() : nullptr;
    if (copy) CopyFields(info->Fields(*copy), info->Fields(*object));
    access.set(to, std::move(copy));
}

void ChosenType::ForEachRef(void* value, const std::function<void(AnyRef&)>& visit) const {
    Object* object = access.get(value);
    const ClassInfo* info = object ? ClassInfo::Of(*object) : nullptr;
    if (!info) return;
    for (const Field& field : info->Fields(*object).fields)
        field.type->ForEachRef(field.value, visit);
}

void LoadedType::Read(void* value, const Json& from, FieldReader& reader) const {
    if (!from.Is(Json::Kind::Text) && !from.Is(Json::Kind::Null))
        reader.Report(from, "expected the name of a file in quotes");
    else if (!access.load(value, from.Text()))
        reader.Report(from, "\"" + from.Text() + "\" does not load");
}

Json LoadedType::Write(const void*) const { return {}; } // what is loaded does not know its name
