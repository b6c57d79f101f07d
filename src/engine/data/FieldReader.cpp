#include "engine/data/FieldReader.h"

#include "engine/data/Json.h"
#include "engine/data/Spelling.h"

void FieldReader::Read(const FieldList& fields, const Json& from) {
    if (!from.Is(Json::Kind::Object)) return Report(from, "expected fields in { }");
    for (size_t i = 0; i < from.Keys().size(); i++) {
        const std::string& key = from.Keys()[i];
        const Json& value = from.Items()[i];
        if (const Field* field = fields.Find(key)) {
            field->type->Read(field->value, value, *this);
        } else if (UnknownKeysAreMistakes()) {
            std::vector<std::string_view> known;
            for (const Field& each : fields.fields)
                known.push_back(each.name);
            Report(value, "unknown field \"" + key + "\"" + DidYouMean(key, known));
        }
    }
}

void FieldReader::Read(Object& object, const Json& from) {
    Read(ClassInfo::Of(object)->Fields(object), from);
}
