/*
 * Reads a record from JSON text and writes it back as text, using a reader that tolerates mistakes
 * inside the record.
 */
#include "engine/data/JsonRecord.h"

#include "engine/data/FieldReader.h"
#include "engine/data/Json.h"

namespace {

class LenientReader final : public FieldReader {
public:
    explicit LenientReader(const Json& whole) : whole(whole) {}
    bool fits = true;

private:
    // Compared by address: a report against the root makes the read fail, one against a value
    // inside it is dropped.
    void Report(const Json& at, const std::string&) override { fits = fits && &at != &whole; }
    bool UnknownKeysAreMistakes() const override { return false; }
    Object* FindObject(std::string_view, const Json&, ClassToken) override { return nullptr; }

    const Json& whole;
};

} // namespace

bool ReadRecord(std::string_view text, const FieldList::Value& record) {
    const auto json = Json::Parse(text);
    if (!json) return false;
    LenientReader reader(*json);
    record.type->Read(record.value, *json, reader);
    return reader.fits;
}

std::string RecordToJson(const FieldList::Value& record) { return record.type->Write(record.value).ToText(); }
