#include "engine/data/JsonRecord.h"

#include "engine/data/FieldReader.h"
#include "engine/data/Json.h"

namespace {

class LenientReader final : public FieldReader {
    void Report(const Json&, const std::string&) override {}
    bool UnknownKeysAreMistakes() const override { return false; }
    Object* FindObject(std::string_view, const Json&, ClassToken) override { return nullptr; }
};

} // namespace

bool ReadRecord(std::string_view text, const FieldList::Value& record) {
    const auto json = Json::Parse(text);
    if (!json || !json->Is(Json::Kind::Object)) return false;
    LenientReader reader;
    record.type->Read(record.value, *json, reader);
    return true;
}

std::string RecordToJson(const FieldList::Value& record) { return record.type->Write(record.value).ToText(); }
