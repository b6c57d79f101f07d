/*
 * Keeps a registry of described classes and uses it to list, copy and cast objects whose class is
 * known only at run time. A ClassInfo enters itself in three maps when it is constructed, and
 * lookups by name, token or dynamic type lead back to it. IsA and CastTo climb from one ClassInfo
 * to the next through base tokens. The maps hold bare pointers, so a ClassInfo has to stay at its
 * address.
 */
#include "engine/data/Fields.h"

#include "engine/core/SceneObject.h"

#include <algorithm>
#include <cassert>
#include <map>
#include <typeindex>
#include <unordered_map>

namespace {

struct Classes {
    std::map<std::string_view, const ClassInfo*> byName;
    std::unordered_map<ClassToken, const ClassInfo*> byToken;
    std::unordered_map<std::type_index, const ClassInfo*> byType;
};

Classes& Registry() { // filled before main
    // Built on first use, so ClassInfo objects in other .cpp files can register in whatever order
    // they are constructed.
    static Classes classes;
    return classes;
}

template<class Map, class Key> const ClassInfo* Lookup(const Map& map, const Key& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : found->second;
}

} // namespace

ClassInfo::ClassInfo(const char* name, ClassToken token, const std::type_info& type, ClassToken base,
                     void* (*toBase)(void*), std::unique_ptr<Object> (*make)(), List list)
    : name(name), token(token), type(type), base(base), toBase(toBase), make(make), list(list) {
    const bool isNew = Registry().byName.emplace(name, this).second;
    assert(isNew && "two classes with the same name");
    (void)isNew;
    Registry().byToken[token] = this;
    Registry().byType[type] = this;
}

const ClassInfo* ClassInfo::Find(std::string_view name) { return Lookup(Registry().byName, name); }
const ClassInfo* ClassInfo::Find(ClassToken token) { return Lookup(Registry().byToken, token); }

const ClassInfo* ClassInfo::Of(const Object& object) {
    return Lookup(Registry().byType, std::type_index(typeid(object)));
}

std::vector<const ClassInfo*> ClassInfo::All() {
    std::vector<const ClassInfo*> all;
    for (const auto& [name, info] : Registry().byName)
        all.push_back(info);
    return all;
}

FieldList ClassInfo::Fields(Object& object) const {
    // They lie at the same places in all objects of a class. A screen takes hundreds of these lists, and
    // listing is what costs.
    struct Place {
        std::string_view name;
        ptrdiff_t offset;
        const FieldType* type;
    };
    static std::unordered_map<const ClassInfo*, std::vector<Place>> known;
    // Offsets count from the Object part, not from the derived class. The first call for a class
    // stores them; later calls add them to the new object's address.
    char* start = reinterpret_cast<char*>(&object);
    const auto [found, isNew] = known.try_emplace(this);
    FieldList fields;
    if (isNew) {
        list(object, fields);
        for (const Field& field : fields.fields)
            found->second.push_back({field.name, static_cast<char*>(field.value) - start, field.type});
        return fields;
    }
    fields.fields.reserve(found->second.size());
    for (const Place& place : found->second)
        fields.fields.push_back({place.name, start + place.offset, place.type});
    return fields;
}

bool ClassInfo::IsA(ClassToken wanted) const {
    const ClassInfo* info = this;
    // The base token is compared too, since a base may have no ClassInfo that Find could lead to.
    while (info && info->token != wanted && info->base != wanted)
        info = Find(info->base);
    return info;
}

void* CastTo(ClassToken wanted, Object& object) {
    if (wanted == TokenOf<SceneObject>()) return dynamic_cast<SceneObject*>(&object);
    const ClassInfo* info = ClassInfo::Of(object);
    // Of goes by the most derived class, so the walk must start at the address of the full object;
    // each toBase then moves the pointer one class up.
    void* target = dynamic_cast<void*>(&object);
    while (info && info->token != wanted) {
        target = info->toBase(target);
        if (info->base == wanted) return target;
        info = ClassInfo::Find(info->base);
    }
    return info ? target : nullptr;
}

void CopyFields(const FieldList& to, const FieldList& from) {
    // Pairs fields by index, so both lists must come from the same class.
    for (size_t i = 0; i < to.fields.size(); i++)
        to.fields[i].type->Copy(to.fields[i].value, from.fields[i].value);
}
