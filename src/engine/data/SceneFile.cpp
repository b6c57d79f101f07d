/*
 * Builds a tree of scene objects from the JSON of a scene file. Build works in two passes:
 * AddObject and Extend first make the objects and components and note a Piece for each JSON
 * object, then ReadPiece fills in the values. References in values can thus lead to objects that
 * stand later in the file. Pieces are read in the order they were noted, so values under "change"
 * come after those of the children they apply to. `scope` is where FindPath starts and must be set
 * before a path is looked up. Parameters come last, when their targets exist.
 */
#include "engine/data/SceneFile.h"

#include "engine/data/Copy.h"
#include "engine/data/DataAsset.h"
#include "engine/data/SceneTemplate.h"
#include "engine/data/Spelling.h"
#include "engine/render/Layers.h"

#include <algorithm>

namespace {

// The keys of an object itself.
struct OwnFields {
    explicit OwnFields(const SceneObject& object)
        : name(object.name), tag(object.tag), layer(static_cast<LayerName>(object.layer)),
          active(object.IsActiveSelf()), position(object.transform.LocalPosition()),
          rotation(object.transform.LocalRotation()), scale(object.transform.LocalScale()) {}

    void WriteTo(SceneObject& object) const {
        object.name = name;
        object.tag = tag;
        // SetLayerOfTree also reaches the children, so it is called only on a real change; reading
        // just a name must not overwrite layers they set themselves.
        if (const int number = static_cast<int>(layer); number != object.layer) object.SetLayerOfTree(number);
        object.SetActive(active);
        object.transform.SetLocalPosition(position);
        object.transform.SetLocalRotation(rotation);
        object.transform.SetLocalScale(scale);
    }

    std::string name, tag;
    LayerName layer;
    bool active;
    Vector3 position;
    Quaternion rotation;
    Vector3 scale;
    FIELDS(OwnFields, NoBase, name, tag, layer, active, position, rotation, scale)
};

bool IsClassName(const std::string& key) { return !key.empty() && key[0] >= 'A' && key[0] <= 'Z'; }

bool IsStructure(std::string_view key) {
    return key == "template" || key == "children" || key == "change" || key == "parameters";
}

// One component's fields, or a list of them for several of the same class.
std::vector<const Json*> OneOrMany(const Json& fields) {
    std::vector<const Json*> all;
    if (!fields.Is(Json::Kind::List)) return {&fields};
    for (const Json& item : fields.Items())
        all.push_back(&item);
    return all;
}

// Compares the exact class; components of a derived class are not counted.
std::vector<Component*> ComponentsOf(const SceneObject& object, const ClassInfo& info) {
    std::vector<Component*> found;
    for (const auto& component : object.Components())
        if (ClassInfo::Of(*component) == &info) found.push_back(component.get());
    return found;
}

// "Caption/Label.text", or "Badge/active" without a component.
struct ParameterTarget {
    ParameterTarget(SceneObject& object, const std::string& text) {
        // For "Caption/Label.text" slash is 7, dot 13 and start 8, which gives the path "Caption",
        // component "Label" and field "text". The dot is sought after the last slash, so dots in
        // the names on the path do not count.
        const size_t slash = text.rfind('/'), dot = text.find('.', slash == text.npos ? 0 : slash);
        owner = slash == text.npos ? &object : object.FindPath(text.substr(0, slash));
        const size_t start = slash + 1; // npos + 1 is 0
        if (dot != text.npos) component = text.substr(start, dot - start);
        field = text.substr(dot == text.npos ? start : dot + 1);
    }
    SceneObject* owner;
    std::string component, field;
};

void Collect(const SceneObject& object, std::string_view path, std::vector<SceneObject*>& found) {
    if (SceneObject* match = object.FindPath(path)) found.push_back(match);
    for (const auto& child : object.Children())
        Collect(*child, path, found);
}

} // namespace

SceneFile::SceneFile(const std::string& name, Scene& shelf, FindTemplate findTemplate)
    : ContentFile("scenes/" + name), shelf(shelf), findTemplate(std::move(findTemplate)) {}

SceneTemplate SceneFile::Build(const Json& json) {
    SceneTemplate made;
    made.root = &AddObject(json, nullptr);
    // A root without a name takes the last part of the file's: "scenes/menu/Main" gives "Main".
    if (!json.Find("name")) made.root->name = name.substr(name.rfind('/') + 1);
    for (size_t i = 0; i < pieces.size(); i++)
        ReadPiece(pieces[i]);
    if (pieces.empty()) return made;
    // The first piece is the root's, since Extend notes a piece before it goes deeper. Parameters
    // of its template carry over, and AddParameters may then replace them by name.
    if (pieces.front().base) made.parameters = pieces.front().base->parameters;
    if (const Json* list = json.Find("parameters")) AddParameters(*list, made);
    return made;
}

SceneObject& SceneFile::AddObject(const Json& json, SceneObject* parent) {
    const SceneTemplate* base = nullptr;
    if (const Json* named = json.Find("template")) {
        base = findTemplate(named->Text());
        if (!base) Report(*named, "there is no template \"" + named->Text() + "\"");
    }
    // An unknown template is reported, but an object is still made, so the rest of its JSON gets
    // checked.
    SceneObject& object = base ? CopyInto(shelf, *base->root, parent) : shelf.Make("", parent);
    // Layer 0 counts as not chosen and gives way to the parent's.
    if (parent && object.layer == 0) object.SetLayerOfTree(parent->layer);
    // The name is needed already in this pass, because paths under "change" are looked up before
    // values are read.
    if (const Json* given = json.Find("name")) object.name = given->Text();
    if (object.name.empty()) {
        const auto first = std::ranges::find_if(json.Keys(), IsClassName);
        object.name = first == json.Keys().end() ? "Object" : *first;
    }
    Extend(json, object, base);
    return object;
}

void SceneFile::Extend(const Json& json, SceneObject& object, const SceneTemplate* base) {
    if (!json.Is(Json::Kind::Object)) return Report(json, "expected an object in { }");
    // Holds pointers into the JSON, so the document must live until Build has read the pieces.
    pieces.push_back({&json, &object, base});
    for (size_t i = 0; i < json.Keys().size(); i++)
        if (IsClassName(json.Keys()[i])) AddComponents(json.Keys()[i], json.Items()[i], object);
    if (const Json* layer = json.Find("layer"))
        ReadOwnField("layer", *layer, object); // children take it over
    if (const Json* children = json.Find("children")) {
        if (!children->Is(Json::Kind::List)) Report(*children, "expected a list in [ ]");
        for (const Json& child : children->Items())
            AddObject(child, &object);
    }
    const Json& change = json["change"];
    for (size_t i = 0; i < change.Keys().size(); i++) {
        // Set anew for each path, as the Extend below moves it when changes are nested.
        scope = &object;
        if (SceneObject* changed = FindPath(change.Keys()[i], change.Items()[i]))
            Extend(change.Items()[i], *changed, nullptr);
    }
}

void SceneFile::AddComponents(const std::string& className, const Json& fields, SceneObject& object) {
    const ClassInfo* info = ClassInfo::Find(className);
    if (!info || !info->make || !info->IsA(TokenOf<Component>())) {
        std::vector<std::string_view> known;
        for (const ClassInfo* each : ClassInfo::All())
            if (each->make && each->IsA(TokenOf<Component>())) known.push_back(each->name);
        return Report(fields, "there is no component \"" + className + "\"" + DidYouMean(className, known));
    }
    // Components that came with a template count: if it brought one and the JSON lists three, two
    // are attached. IsA was checked above, so the cast of the released object gives a Component.
    for (size_t count = ComponentsOf(object, *info).size(); count < OneOrMany(fields).size(); count++)
        object.Attach(std::unique_ptr<Component>(dynamic_cast<Component*>(info->make().release())));
}

void SceneFile::ReadPiece(const Piece& piece) {
    scope = piece.object;
    for (size_t i = 0; i < piece.json->Keys().size(); i++) {
        const std::string& key = piece.json->Keys()[i];
        const Json& value = piece.json->Items()[i];
        if (IsStructure(key)) continue;
        if (IsClassName(key)) {
            ReadComponents(key, value, *piece.object);
            continue;
        }
        // Parameters win over the object's own keys of the same name. A piece made by "change" has
        // no base, so its keys are not looked up as parameters.
        const auto* parameters = piece.base ? &piece.base->parameters : nullptr;
        const auto parameter = parameters ? parameters->find(key) : decltype(parameters->end()){};
        if (parameters && parameter != parameters->end())
            ReadParameter(parameter->second, value, *piece.object);
        else
            ReadOwnField(key, value, *piece.object);
    }
}

void SceneFile::ReadComponents(const std::string& className, const Json& fields, SceneObject& object) {
    const ClassInfo* info = ClassInfo::Find(className);
    if (!info) return; // reported when it was to be added
    const std::vector<Component*> components = ComponentsOf(object, *info);
    const std::vector<const Json*> all = OneOrMany(fields);
    // The n-th JSON goes to the n-th component; components beyond the list keep their values.
    for (size_t i = 0; i < all.size() && i < components.size(); i++)
        FieldReader::Read(*components[i], *all[i]);
}

void SceneFile::ReadOwnField(const std::string& key, const Json& value, SceneObject& object) {
    // Layer, active state and transform go through setters, so the values are copied out, read
    // into the copy and written back. The object with one key limits the reading to that field,
    // and the copied value keeps its line for reports.
    OwnFields own(object);
    FieldList fields;
    own.ListFields(fields);
    Json single = Json::Object();
    single.Set(key, value);
    FieldReader::Read(fields, single);
    own.WriteTo(object);
}

void SceneFile::ReadParameter(const std::string& target, const Json& value, SceneObject& object) {
    const ParameterTarget found(object, target);
    if (!found.owner) return; // reported where the parameter stands
    if (found.component.empty()) return ReadOwnField(found.field, value, *found.owner);
    Json single = Json::Object();
    single.Set(found.field, value);
    // A single object goes to the first component of that class.
    ReadComponents(found.component, single, *found.owner);
}

void SceneFile::AddParameters(const Json& list, SceneTemplate& made) {
    for (size_t i = 0; i < list.Keys().size(); i++) {
        const Json& target = list.Items()[i];
        made.parameters[list.Keys()[i]] = target.Text();
        CheckParameter(target.Text(), target, *made.root);
    }
}

void SceneFile::CheckParameter(const std::string& target, const Json& from, SceneObject& object) {
    const ParameterTarget found(object, target);
    if (!found.owner) return Report(from, "\"" + target + "\" leads to no object");
    FieldList fields;
    // `fields` may hold pointers into `own`, so `own` is made out here rather than inside the
    // branch.
    OwnFields own(*found.owner);
    const ClassInfo* info = ClassInfo::Find(found.component);
    const auto components = info ? ComponentsOf(*found.owner, *info) : std::vector<Component*>();
    if (found.component.empty())
        own.ListFields(fields);
    else if (!components.empty())
        fields = info->Fields(*components.front());
    // The list is still empty when the object lacks the component, so that is reported here as
    // well.
    if (!fields.Find(found.field)) Report(from, "there is no field \"" + target + "\"");
}

Object* SceneFile::FindObject(std::string_view path, const Json& from, ClassToken wanted) {
    const ClassInfo* info = ClassInfo::Find(wanted);
    // Data assets and scene files are looked up by ContentFile; other paths are searched among the
    // objects of this tree.
    if (path.starts_with("scenes/") || (info && info->IsA(TokenOf<DataAsset>())))
        return ContentFile::FindObject(path, from, wanted);
    SceneObject* object = FindPath(path, from);
    if (!object) return nullptr;
    Object* part = PartOfClass(*object, wanted);
    if (!part) Report(from, object->DisplayName() + " has no " + (info ? info->name : "such component"));
    return part;
}

SceneObject* SceneFile::FindPath(std::string_view path, const Json& from) {
    if (path == ".") return scope;
    const SceneObject* root = scope;
    // The nearest match wins: at each step up, the object itself and then what FindPath finds from
    // it. `root` ends as the topmost object.
    for (SceneObject* object = scope; object; object = object->Parent()) {
        if (object->name == path) return object;
        if (SceneObject* found = object->FindPath(path)) return found;
        root = object;
    }
    std::vector<SceneObject*> found;
    // Last try, from every object of the tree. It counts only when exactly one match turns up, as
    // there is no nearest one to prefer.
    Collect(*root, path, found);
    if (found.size() == 1) return found.front();
    const std::string quoted = "\"" + std::string(path) + "\"";
    if (found.empty())
        Report(from, "there is no object " + quoted);
    else
        Report(from, quoted + " is in several places, the first two are " + found[0]->DisplayName() +
                         " and " + found[1]->DisplayName() + "; write more of the path");
    return nullptr;
}
