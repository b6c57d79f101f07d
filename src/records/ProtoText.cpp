/*
 * Prints the registered records and enumerations as one proto2 definition. ProtoText splits the
 * dotted name of each registry entry and builds a tree of scopes from the parts, then Printer
 * walks the tree and writes each scope as a block, with inner scopes before the fields. The tree
 * is needed because entries come as a flat list, while the language wants nested types inside
 * their parents.
 */
#include "records/ProtoText.h"

#include "records/RecordRegistry.h"
#include "records/RecordTable.h"

#include <algorithm>
#include <fmt/format.h>
#include <iterator>
#include <map>

namespace {

// A namespace or a type, with what stands inside it.
struct Scope {
    // Sorted by name, so the text does not depend on the order in which entries are added.
    std::map<std::string, Scope> inner;
    // Stays null for a namespace, which is then printed as a message without fields.
    const RecordRegistry::Entry* entry = nullptr;
};

std::string WithDots(std::string name) {
    std::ranges::replace(name, '/', '.');
    return name;
}

std::string_view Keyword(const RecordField& field) {
    switch (field.kind) {
    case FieldKind::Bool:
        return "bool";
    case FieldKind::Int32:
        return "int32";
    case FieldKind::Int64:
        return "int64";
    case FieldKind::Float:
        return "float";
    case FieldKind::Double:
        return "double";
    case FieldKind::Text:
        return "string";
    case FieldKind::Enum:
        return field.enumeration->name;
    case FieldKind::Record:
        return field.record->name;
    }
    return {};
}

class Printer {
public:
    std::string text = "syntax = \"proto2\";\n";

    void Print(const std::string& name, const Scope& scope) {
        const bool isEnum = scope.entry && scope.entry->enumeration;
        Line("{} {} {{", isEnum ? "enum" : "message", name);
        indent += 2;
        for (const auto& [innerName, inner] : scope.inner)
            Print(innerName, inner);
        if (isEnum)
            PrintMembers(*scope.entry->enumeration);
        else if (scope.entry)
            PrintFields(*scope.entry->record);
        indent -= 2;
        Line("}}");
    }

private:
    template<class... Args> void Line(fmt::format_string<Args...> format, Args&&... args) {
        text.append(indent, ' ');
        fmt::format_to(std::back_inserter(text), format, std::forward<Args>(args)...);
        text += '\n';
    }

    void PrintMembers(const RecordEnum& type) {
        for (const auto& [name, value] : type.names().All())
            Line("{} = {};", name, value);
    }

    void PrintFields(const RecordTable& type) {
        for (const RecordField& field : type.fields) {
            const bool isType = field.kind == FieldKind::Enum || field.kind == FieldKind::Record;
            // The leading dot makes the name start from the outermost scope, so an inner type of
            // the same name cannot be taken instead.
            const std::string kind =
                isType ? "." + WithDots(FullName(Keyword(field))) : std::string(Keyword(field));
            Line("{} {} {} = {}{};", field.isList ? "repeated" : "optional", kind, field.name, field.number,
                 field.defaultValue == 0 ? "" : fmt::format(" [default = {}]", field.defaultValue));
        }
    }

    size_t indent = 0;
};

} // namespace

std::string ProtoText() {
    Scope all;
    for (const RecordRegistry::Entry& entry : RecordRegistry::Entries()) {
        Scope* scope = &all;
        const std::string name = WithDots(entry.name);
        for (size_t start = 0; start < name.size();) {
            // For "A.BC" the parts are 0 to 1 and 2 to 4; without another dot, end becomes the
            // size and the next start lies beyond it, which ends the loop.
            const size_t end = std::min(name.find('.', start), name.size());
            scope = &scope->inner[name.substr(start, end - start)];
            start = end + 1;
        }
        // Points into the registry's list, which lasts as long as the program.
        scope->entry = &entry;
    }
    Printer printer;
    for (const auto& [name, scope] : all.inner)
        printer.Print(name, scope);
    // A member of a local is not moved on return by itself; without this the whole text would be
    // copied.
    return std::move(printer.text);
}
