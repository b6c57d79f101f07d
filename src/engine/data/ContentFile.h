#pragma once

#include "engine/data/FieldReader.h"
#include "engine/data/Json.h"

#include <optional>
#include <string>
#include <vector>

// A JSON file below assets/. Reads described fields strictly: every mistake goes to the log with file and
// line, the field keeps its value, and the rest is read all the same.
class ContentFile : public FieldReader {
public:
    // "data/Cues". None when there is no such file, or, after a report, when its text is broken.
    static std::optional<Json> Parse(const std::string& name);
    static std::vector<std::string> NamesIn(const std::string& folder); // without it, in order

    explicit ContentFile(std::string name) : name(std::move(name)) {}

    void Report(const Json& at, const std::string& problem) override;
    // Assets by name; templates by the name of their file, "scenes/Row".
    Object* FindObject(std::string_view name, const Json& from, ClassToken wanted) override;

protected:
    const std::string name;
};
