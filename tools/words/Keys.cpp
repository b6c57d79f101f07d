#include "words/Keys.h"

#include "engine/core/SceneObject.h"
#include "engine/data/Json.h"
#include "engine/widgets/Label.h"

#include <algorithm>
#include <cctype>
#include <set>

namespace {

// The fields of content that players read.
const std::set<std::string, std::less<>> textFields{"bonusMessage",
                                                    "bonusTagMessage",
                                                    "coachSays",
                                                    "cueName",
                                                    "description",
                                                    "displayName",
                                                    "messages",
                                                    "nameSuffix",
                                                    "overrideWinMsgOnCard",
                                                    "roomName",
                                                    "stageName",
                                                    "subtitle",
                                                    "tagline",
                                                    "text",
                                                    "title",
                                                    "titleText"};

std::string PathInParent(const SceneObject& parent, const SceneObject& child) {
    if (&parent == &child) return ".";
    return PathInParent(parent, *child.Parent()) + "/" + child.name;
}

} // namespace

void KeyCollectTool::AddKey(const std::string& id, KeyContext context) {
    if (std::ranges::none_of(id, [](unsigned char c) { return std::isalpha(c) || c > 127; })) return;
    auto known = std::ranges::find(keyList, id, &CollectKey::id);
    if (known == keyList.end()) known = keyList.insert(known, {id, {}});
    if (std::ranges::find(known->contexts, context) == known->contexts.end())
        known->contexts.push_back(std::move(context));
}

void KeyCollectTool::CollectKeyFromGO(SceneObject& screen, const std::string& name) {
    for (const Label* label : screen.GetAllBelow<Label>())
        AddKey(label->Text(), {name, PathInParent(screen, label->Owner())});
}

void KeyCollectTool::CollectKeyFromData(const Json& value, const KeyContext& at, bool isText) {
    if (value.Is(Json::Kind::Text) && isText) AddKey(value.Text(), at);
    for (size_t i = 0; i < value.Items().size(); i++) {
        const std::string name = value.Is(Json::Kind::Object) ? value.Keys()[i] : std::to_string(i);
        const bool isInnerText = value.Is(Json::Kind::Object) ? textFields.contains(name) : isText;
        CollectKeyFromData(value.Items()[i], {at.parentID, at.path + "/" + name}, isInnerText);
    }
}

std::string KeyCollectTool::Export() const {
    std::string text;
    for (const CollectKey& key : keyList) {
        text += "name: \"" + key.id + "\"\n";
        std::set<std::string> parents;
        for (const KeyContext& context : key.contexts)
            if (parents.insert(context.parentID).second) text += context.parentID + "-" + context.path + "\n";
        text += "\n";
    }
    return text;
}
