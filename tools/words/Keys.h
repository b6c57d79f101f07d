#pragma once

#include <string>
#include <vector>

class Json;
class FieldList;
class SceneObject;

// The texts that players read on screens and out of content, with the places where they stand.
class KeyCollectTool {
public:
    struct KeyContext {
        std::string parentID, path; // the screen or the file, and where in it
        bool operator==(const KeyContext&) const = default;
    };
    struct CollectKey {
        std::string id;
        std::vector<KeyContext> contexts;
    };
    std::vector<CollectKey> keyList;

    void AddKey(const std::string& id, KeyContext context);
    void CollectKeyFromGO(SceneObject& screen, const std::string& name);
    void CollectKeyFromData(const Json& value, const KeyContext& at, bool isText = false);
    std::string Export() const;

private:
    void CollectKeyFromFields(const FieldList& list, const KeyContext& at);
};
