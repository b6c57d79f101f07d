#pragma once

#include "engine/core/Scene.h"
#include "engine/data/ContentFile.h"

#include <functional>
#include <map>

// What other files see of a template.
struct SceneTemplate {
    SceneObject* root = nullptr;
    // "text" stands for "Caption/Label.text", "shown" for "Badge/active".
    std::map<std::string, std::string, std::less<>> parameters;
};

// Builds one template from its file: first all objects and components, then their fields, so that a reference
// may point anywhere in the file.
class SceneFile final : public ContentFile {
public:
    using FindTemplate = std::function<const SceneTemplate*(const std::string& name)>;
    SceneFile(const std::string& name, Scene& shelf, FindTemplate findTemplate);
    SceneTemplate Build(const Json& json);

    // A path from the object that names it or from one above it; its beginning may be left out where the rest
    // is found only once in the file.
    Object* FindObject(std::string_view path, const Json& from, ClassToken wanted) override;

    SceneObject* Scope() const override { return scope; }

private:
    struct Piece { // a part of the file, and the object that it describes
        const Json* json;
        SceneObject* object;
        const SceneTemplate* base;
    };
    SceneObject& AddObject(const Json& json, SceneObject* parent);
    void Extend(const Json& json, SceneObject& object, const SceneTemplate* base);
    void AddComponents(const std::string& className, const Json& fields, SceneObject& object);

    void ReadPiece(const Piece& piece);
    void ReadComponents(const std::string& className, const Json& fields, SceneObject& object);
    void ReadOwnField(const std::string& key, const Json& value, SceneObject& object);
    void ReadParameter(const std::string& target, const Json& value, SceneObject& object);
    void AddParameters(const Json& list, SceneTemplate& made);
    void CheckParameter(const std::string& target, const Json& from, SceneObject& object);

    SceneObject* FindPath(std::string_view path, const Json& from);

    Scene& shelf;
    const FindTemplate findTemplate;
    std::vector<Piece> pieces;
    SceneObject* scope = nullptr; // whose fields are being read
};
