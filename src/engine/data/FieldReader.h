#pragma once

#include "engine/data/Fields.h"

#include <string>
#include <string_view>

class Json;
class SceneObject;

// Reads JSON into described fields. Who reads says what becomes of mistakes and what a name refers to.
class FieldReader {
public:
    virtual ~FieldReader() = default;

    void Read(const FieldList& fields, const Json& from);
    void Read(Object& object, const Json& from); // of a class with FIELDS

    virtual SceneObject* Scope() const { return nullptr; } // the object whose fields are read, in a template
    virtual void Report(const Json& at, const std::string& problem) = 0;
    virtual bool UnknownKeysAreMistakes() const { return true; }
    // What a Ref's text stands for. None, and a report at `from`, when there is no such object of that class.
    virtual Object* FindObject(std::string_view name, const Json& from, ClassToken wanted) = 0;
};
