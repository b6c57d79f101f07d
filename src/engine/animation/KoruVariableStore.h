#pragma once

#include "engine/core/SceneObject.h"

#include <map>
#include <memory>
#include <string>

// Where a sequence puts an object.
struct Position {
    enum class PositionType { WorldValue, LocalValue, TransformValue, Current };
    PositionType positionType = PositionType::WorldValue;
    Vector3 position;
    Ref<SceneObject> transform;
    Vector3 currentPosition; // in the world, when the action that uses `Current` began

    void SetWorldPosition(Vector3 worldPosition) {
        positionType = PositionType::WorldValue;
        position = worldPosition;
    }
    void SetLocalPosition(Vector3 localPosition) {
        positionType = PositionType::LocalValue;
        position = localPosition;
    }
    Vector3 InWorld(const SceneObject& moved) const;
};

struct KoruVariable {
    virtual ~KoruVariable() = default;
};
struct KoruVPosition : KoruVariable {
    Position value;
};
struct KoruVText : KoruVariable {
    std::string value;
};

// The named values that code gives to a sequence before playing it.
class KoruVariableStore {
public:
    std::map<std::string, std::unique_ptr<KoruVariable>> variables;

    // Made on first use. None, with an error in the log, when the name belongs to another kind.
    template<class T> T* GetVariable(const std::string& name) {
        std::unique_ptr<KoruVariable>& variable = variables[name];
        if (!variable) variable = std::make_unique<T>();
        T* found = dynamic_cast<T*>(variable.get());
        if (!found) ReportKind(name);
        return found;
    }

private:
    static void ReportKind(const std::string& name);
};
