#pragma once

#include "engine/data/Fields.h"

#include <string>

// Content that is not a place: settings, catalogues, prices. assets/data/NAME.json holds its fields, and its
// class under "class" unless the file is named after the class.
class DataAsset : public Object {
public:
    const std::string& Name() const { return name; }
    std::string DisplayName() const override { return name; }
    void ListFields(FieldList&) {}

protected:
    virtual void OnLoaded() {} // all fields are read

private:
    friend class DataAssets;
    std::string name;
};

namespace Assets {

// One name gives one shared object for the whole run; what the game writes into it stays there and never goes
// to disk. None when there is no such file or it holds another class.
DataAsset* Find(const std::string& name, ClassToken wanted);
template<class T> T* Find(const std::string& name) {
    DataAsset* found = Find(name, TokenOf<T>());
    return found ? static_cast<T*>(CastTo(TokenOf<T>(), *found)) : nullptr;
}
template<class T> T* Find() { return Find<T>(T::classInfo.name); } // the file is named after the class

} // namespace Assets
