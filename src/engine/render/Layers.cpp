/*
 * Lets fields of type LayerMask be read from and written to JSON as lists of layer names, so that
 * content needn't know the bit numbers. FieldTypeOf hands out the one shared instance.
 */
#include "engine/render/Layers.h"

#include "engine/data/FieldReader.h"
#include "engine/data/Json.h"

namespace {

const EnumNames& Names() { return NamesOf(static_cast<LayerName*>(nullptr)); }

class LayerMaskType final : public FieldType {
    void Read(void* value, const Json& from, FieldReader& reader) const override {
        // Gathered apart from the target, so that an unknown name leaves the old mask untouched.
        // "standard" and "ui" give 1 | 32 = 33, and repeating a name changes nothing.
        LayerMask mask;
        for (const Json& item : from.Items()) {
            const auto layer = Names().ValueOf(item.Text());
            if (!layer) return reader.Report(item, "there is no layer \"" + item.Text() + "\"");
            mask = mask | Layers::Only(static_cast<int>(*layer));
        }
        if (!from.Is(Json::Kind::List)) return reader.Report(from, "expected a list of layers in [ ]");
        *static_cast<LayerMask*>(value) = mask;
    }
    Json Write(const void* value) const override {
        // Follows the order of the enum's names, not that of the list once read; bits without a
        // name don't appear.
        Json list = Json::List();
        for (const auto& [name, layer] : Names().All())
            if (static_cast<const LayerMask*>(value)->Has(static_cast<int>(layer))) list.Add(name);
        return list;
    }
    void Copy(void* to, const void* from) const override {
        *static_cast<LayerMask*>(to) = *static_cast<const LayerMask*>(from);
    }
};

} // namespace

// The parameter has no name because only its type matters, to choose the overload.
const FieldType& FieldTypeOf(LayerMask*) {
    static const LayerMaskType type;
    return type;
}
