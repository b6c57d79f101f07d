/*
 * Writes Protocol Buffers messages for content classes by walking through the fields of an object
 * made of each. AddClass looks up the record of the same name and the field counts of the bases,
 * AddFields picks a number for each field from the record or from ProtoIndex, and AddField writes
 * the line. For a field that is itself a record, AddField first writes a nested message by calling
 * AddFields again. All classes go into one text, in the order given.
 */
#include "content/Messages.h"

#include "engine/data/Fields.h"
#include "engine/text/Numbers.h"
#include "records/RecordRegistry.h"
#include "records/RecordTable.h"

#include <algorithm>
#include <cctype>

namespace {

// The next number: behind all that are used, and from 201 on one level below a base.
class ProtoIndex {
public:
    // Starts at 1. One level down with nothing used gives 201, and with 203 used it gives 204. If
    // a base already reached 250, the next level goes on at 251, so no number is given twice.
    int nextIndex() const { return std::max(levels * 200, highest) + 1; }
    void UseIndex(int number) { highest = std::max(highest, number); }
    void GoDownOneLevel() { levels++; }

private:
    int levels = 0, highest = 0;
};

// The record in which other programs know a class of this name, if there is one.
const RecordTable* RecordOf(std::string_view name) {
    // The dot makes the whole last part of the name match: "Cue" finds "models.Cue" but not
    // "models.OldCue".
    const std::string end = "." + std::string(name);
    for (const RecordRegistry::Entry& entry : RecordRegistry::Entries())
        if (entry.record && entry.name.ends_with(end)) return entry.record;
    return nullptr;
}

// A missing record gives null like a missing field, so callers need not tell the two apart.
const RecordField* Find(const RecordTable* record, std::string_view name) {
    if (!record) return nullptr;
    const auto found = std::ranges::find(record->fields, name, &RecordField::name);
    return found == record->fields.end() ? nullptr : &*found;
}

// A nested message and a field of the same scope can't share a name. So "balls" gets the message
// "Balls", while "Balls", which has its capital already, gets "BallsMessage". The name must not be
// empty.
std::string MessageFor(std::string_view field) {
    std::string name(field);
    name.front() = static_cast<char>(std::toupper(static_cast<unsigned char>(name.front())));
    return name == field ? name + "Message" : name;
}

class Description {
public:
    std::string text;

    void AddClass(const ClassInfo& info) {
        text += "message " + std::string(info.name) + " {\n";
        // AddField looks into the values of the fields, so there has to be an object. It is only
        // for looking at: what Inside adds to it is gone with it. The class must therefore be one
        // that can be made.
        const auto object = info.make();
        entries = std::string_view(info.name) == "PoolChallenges" ? RecordOf("Challenge") : nullptr;
        std::vector<size_t> levels; // how many fields each base has, the lowest first
        // Each count includes the fields inherited from further down. A base with 3 fields and a
        // class that adds 2 give {3, 5}.
        for (const ClassInfo* base = &info; base; base = ClassInfo::Find(base->base))
            levels.insert(levels.begin(), base->Fields(*object).fields.size());
        AddFields(info.Fields(*object), levels, RecordOf(info.name), "  ");
        text += "}\n\n";
    }

private:
    const RecordTable* entries = nullptr; // of what those of the catalogue are

    void AddFields(const FieldList& list, const std::vector<size_t>& levels, const RecordTable* record,
                   const std::string& indent) {
        ProtoIndex counter;
        // Counting goes on behind the record's last field, so that a field which the record lacks
        // can't take one of its numbers. This relies on the last field having the highest number.
        if (record && !record->fields.empty())
            counter.UseIndex(static_cast<int>(record->fields.back().number));
        size_t level = 0;
        for (size_t i = 0; i < list.fields.size(); i++) {
            // With {3, 5} and no record, fields 0 to 2 get 1 to 3; at i = 3 the level goes down,
            // and the last two get 201 and 202. A base without fields takes up no level.
            for (; level + 1 < levels.size() && i >= levels[level]; level++)
                if (levels[level] > 0) counter.GoDownOneLevel();
            const Field& field = list.fields[i];
            const RecordField* known = Find(record, field.name);
            const int number = known ? static_cast<int>(known->number) : counter.nextIndex();
            AddField(field, number, known, indent);
            counter.UseIndex(number);
        }
    }

    void AddField(const Field& field, int number, const RecordField* inRecord, const std::string& indent) {
        constexpr size_t deepest = 12; // some records hold others of their own kind
        // The record's own description of the part comes first; the one for catalogue entries is
        // used only for a field that the record doesn't know.
        const RecordTable* known = inRecord ? inRecord->record : field.name == "entries" ? entries : nullptr;
        const bool isList = dynamic_cast<const ListType*>(field.type);
        const auto [type, value] = Inside(field.type, field.value);
        const auto* record = dynamic_cast<const RecordType*>(type);
        std::string name = NameOf(*type);
        // The indent grows by two spaces with each nesting and so serves as the depth. Parts
        // without a record are opened up to an indent of 10; from 12 on they are written as plain
        // strings, which ends the recursion.
        const bool isObject = record && value && (known || indent.size() < deepest);
        if (isObject || known) { // it is known by the name of its field
            name = MessageFor(field.name);
            text += indent + "message " + name + " {\n";
            if (isObject) {
                const FieldList inner = record->Fields(value);
                // A single count means a single level: inside a part, fields of bases and of the
                // class itself are numbered in one run.
                AddFields(inner, {inner.fields.size()}, known, indent + "  ");
            } else { // a vector, a colour: records hold its numbers
                for (const RecordField& part : known->fields)
                    text += indent + "  optional float " + std::string(part.name) + " = " +
                            std::to_string(part.number) + ";\n";
            }
            text += indent + "}\n";
        }
        text += indent + (isList ? "repeated " : "optional ") + name + " " + std::string(field.name) + " = " +
                std::to_string(number);
        // Zero is what Protocol Buffers assumes anyway, so only other defaults are written.
        if (inRecord && inRecord->defaultValue != 0)
            text += " [default = " + Text::Number(inRecord->defaultValue) + "]";
        text += ";\n";
    }

    // What a list or an optional value holds; one is made where there is none.
    static std::pair<const FieldType*, void*> Inside(const FieldType* type, void* value) {
        // Peels off one wrapper per turn, so an optional inside a list is opened too. An empty
        // list is given one item to look at. If none can be had, value becomes null and the caller
        // writes no nested fields from it.
        while (value) {
            if (const auto* list = dynamic_cast<const ListType*>(type)) {
                if (list->access.size(value) == 0 && list->access.resize) list->access.resize(value, 1);
                value = list->access.size(value) > 0 ? list->access.at(value, 0) : nullptr;
                type = &list->item;
            } else if (const auto* optional = dynamic_cast<const OptionalType*>(type)) {
                void* held = optional->access.get(value);
                value = held ? held : optional->access.make(value);
                type = &optional->item;
            } else {
                break;
            }
        }
        return {type, value};
    }

    // What is neither a number nor a text is written as content writes it.
    static std::string NameOf(const FieldType& type) {
        // Types are compared by address, as each has one description object. The null pointers
        // only choose the overload and are never read.
        const std::pair<const FieldType*, const char*> plain[] = {
            {&FieldTypeOf(static_cast<bool*>(nullptr)), "bool"},
            {&FieldTypeOf(static_cast<int*>(nullptr)), "int32"},
            {&FieldTypeOf(static_cast<int64_t*>(nullptr)), "int64"},
            {&FieldTypeOf(static_cast<float*>(nullptr)), "float"},
            {&FieldTypeOf(static_cast<double*>(nullptr)), "double"}};
        for (const auto& [known, name] : plain)
            if (known == &type) return name;
        return dynamic_cast<const EnumType*>(&type) ? "int32" : "string";
    }
};

} // namespace

std::string GetMessagesDescription(const std::vector<const ClassInfo*>& classes) {
    Description description;
    for (const ClassInfo* info : classes)
        description.AddClass(*info);
    return description.text;
}
