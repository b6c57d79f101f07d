#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/FieldType.h"

#include <string>

// A call that content binds to a button or an event: "Close" or "ShowPage(2)" goes to the nearest object
// above that has such an operation, "Popup:Hide" to the object of that path.
struct OperationCall {
    Ref<SceneObject> target; // none: the nearest above the caller
    std::string operation, argument;

    explicit operator bool() const { return !operation.empty(); }
    bool Run(const Component& caller) const; // false, with a line in the log, when it could not be done
};
const FieldType& FieldTypeOf(OperationCall*);
