/*
 * Turns calls written in content, such as "Popup:ShowPage(2)", into an OperationCall and back, and
 * runs them. Read splits the text, asks the reader for the target and checks that the operation
 * exists. Run takes the target, or without one climbs from the caller's object with the same
 * NearestWith that Read uses for its check.
 */
#include "engine/data/OperationCall.h"

#include "engine/core/Operations.h"
#include "engine/data/FieldReader.h"
#include "engine/data/Json.h"

namespace {

const SceneObject* NearestWith(const SceneObject* object, std::string_view operation) {
    while (object && !Operations::Has(*object, operation))
        object = object->Parent();
    return object;
}

// A shared piece may call what only its users have.
bool IsKnownAnywhere(std::string_view operation) {
    for (const ClassInfo* info : ClassInfo::All()) {
        if (!info->make || !info->IsA(TokenOf<Component>())) continue;
        OperationList list;
        // The component is a temporary, made just to ask for its operations and gone after this
        // line.
        dynamic_cast<Component&>(*info->make()).ListOperations(list);
        if (list.Find(operation)) return true;
    }
    return false;
}

class OperationCallType final : public FieldType {
    void Read(void* value, const Json& from, FieldReader& reader) const override {
        OperationCall& call = *static_cast<OperationCall*>(value);
        if (!from.Is(Json::Kind::Text)) return reader.Report(from, "expected an operation in quotes");
        const std::string& text = from.Text();
        if (text.find('(') != text.npos && text.back() != ')')
            return reader.Report(from, "expected ')' at the end");
        // For "Popup:ShowPage(2)" open is 14, colon 5 and start 6, which gives "ShowPage" and "2".
        // The colon is sought before the bracket, so an argument may hold one. Without a bracket
        // open is npos, and substr runs to the end.
        const size_t open = text.find('('), colon = text.substr(0, open).find(':');
        const size_t start = colon == text.npos ? 0 : colon + 1;
        call = {nullptr, text.substr(start, open - start), {}};
        if (open != text.npos) call.argument = text.substr(open + 1, text.size() - open - 2);
        // An empty text is valid and leaves a cleared call.
        if (text.empty()) return;
        if (colon != text.npos) {
            Object* target = reader.FindObject(text.substr(0, colon), from, TokenOf<SceneObject>());
            if (!target) return;
            call.target = dynamic_cast<SceneObject*>(target);
        }
        const bool exists =
            call.target ? Operations::Has(*call.target, call.operation)
                        : NearestWith(reader.Scope(), call.operation) || IsKnownAnywhere(call.operation);
        if (!exists) reader.Report(from, "there is no operation \"" + call.operation + "\"");
    }
    Json Write(const void* value) const override {
        const OperationCall& call = *static_cast<const OperationCall*>(value);
        std::string text = call.target ? call.target->DisplayName() + ":" : "";
        text += call.operation;
        return Json(call.argument.empty() ? text : text + "(" + call.argument + ")");
    }
    void Copy(void* to, const void* from) const override {
        *static_cast<OperationCall*>(to) = *static_cast<const OperationCall*>(from);
    }
    void ForEachRef(void* value, const std::function<void(AnyRef&)>& visit) const override {
        visit(static_cast<OperationCall*>(value)->target);
    }
};

} // namespace

bool OperationCall::Run(const Component& caller) const {
    const SceneObject* object = target ? target.Get() : NearestWith(&caller.Owner(), operation);
    // When nothing above has the operation, the caller's own object gets the call, and
    // Operations::Call decides the result.
    return Operations::Call(object ? *object : caller.Owner(), operation, argument);
}

const FieldType& FieldTypeOf(OperationCall*) {
    static const OperationCallType type;
    return type;
}
