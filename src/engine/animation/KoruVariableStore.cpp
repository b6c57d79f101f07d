#include "engine/animation/KoruVariableStore.h"

#include "base/Log.h"

Vector3 Position::InWorld(const SceneObject& moved) const {
    switch (positionType) {
    case PositionType::WorldValue:
        return position;
    case PositionType::LocalValue:
        return moved.Parent() ? moved.Parent()->transform.PointToWorld(position) : position;
    case PositionType::TransformValue:
        return transform ? transform->transform.Position() : moved.transform.Position();
    case PositionType::Current:
        return currentPosition;
    }
    return position;
}

void KoruVariableStore::ReportKind(const std::string& name) {
    Log::Error("Variable of different type with same name " + name);
}
