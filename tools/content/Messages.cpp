#include "content/Messages.h"

#include "engine/data/Fields.h"
#include "records/ProtoText.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <sstream>

namespace {

// The next number: behind all that are used, and from 201 on one level below a base.
class ProtoIndex {
public:
    int nextIndex() const { return std::max(levels * 200, highest) + 1; }
    void UseIndex(int number) { highest = std::max(highest, number); }
    void GoDownOneLevel() { levels++; }

private:
    int levels = 0, highest = 0;
};

// The numbers that fields have in the record of that name, as other programs know them.
std::map<std::string, int, std::less<>> NumbersInRecord(const std::string& name) {
    std::map<std::string, int, std::less<>> numbers;
    const std::string text = ProtoText();
    const size_t at = text.find("message " + name + " {");
    if (at == std::string::npos) return numbers;
    std::istringstream lines(text.substr(text.find('\n', at)));
    int depth = 1; // of the messages inside
    for (std::string line; depth > 0 && std::getline(lines, line);) {
        std::istringstream words(line);
        std::string label, type, field, equals;
        int number = 0;
        if (depth == 1 && words >> label >> type >> field >> equals >> number && equals == "=")
            numbers[field] = number;
        depth += static_cast<int>(std::ranges::count(line, '{') - std::ranges::count(line, '}'));
    }
    return numbers;
}

std::string InCapitals(std::string_view field) {
    std::string name(field);
    name.front() = static_cast<char>(std::toupper(static_cast<unsigned char>(name.front())));
    return name;
}

class Description {
public:
    std::string text;

    void AddClass(const ClassInfo& info) {
        text += "message " + std::string(info.name) + " {\n";
        const auto object = info.make();
        std::vector<size_t> levels; // how many fields each base has, the lowest first
        for (const ClassInfo* base = &info; base; base = ClassInfo::Find(base->base))
            levels.insert(levels.begin(), base->Fields(*object).fields.size());
        AddFields(info.Fields(*object), levels, NumbersInRecord(info.name), "  ");
        text += "}\n\n";
    }

private:
    void AddFields(const FieldList& list, const std::vector<size_t>& levels,
                   const std::map<std::string, int, std::less<>>& known, const std::string& indent) {
        ProtoIndex counter;
        size_t level = 0;
        for (size_t i = 0; i < list.fields.size(); i++) {
            for (; level + 1 < levels.size() && i >= levels[level]; level++)
                if (levels[level] > 0) counter.GoDownOneLevel();
            const Field& field = list.fields[i];
            const auto number = known.find(field.name);
            const int used = number == known.end() ? counter.nextIndex() : number->second;
            AddField(field, used, indent);
            counter.UseIndex(used);
        }
    }

    void AddField(const Field& field, int number, const std::string& indent) {
        constexpr size_t deepest = 12; // some records hold others of their own kind
        const bool isList = dynamic_cast<const ListType*>(field.type);
        const auto [type, value] = Inside(field.type, field.value);
        const auto* record = dynamic_cast<const RecordType*>(type);
        std::string name = NameOf(*type);
        if (record && value && indent.size() < deepest) { // it is known by the name of its field
            name = InCapitals(field.name);
            text += indent + "message " + name + " {\n";
            const FieldList inner = record->Fields(value);
            AddFields(inner, {inner.fields.size()}, {}, indent + "  ");
            text += indent + "}\n";
        }
        text += indent + (isList ? "repeated " : "optional ") + name + " " + std::string(field.name) + " = " +
                std::to_string(number) + ";\n";
    }

    // What a list or an optional value holds; one is made where there is none.
    static std::pair<const FieldType*, void*> Inside(const FieldType* type, void* value) {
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
