#include "foundation/localisation/KoruLocaliseStaticLabel.h"

#include "engine/widgets/Label.h"
#include "foundation/localisation/KoruLocalise.h"

DESCRIBED(KoruLocaliseStaticLabel)

const std::string& KoruLocaliseStaticLabel::key() {
    const Label* label = Get<Label>();
    if (key_.empty() && label) key_ = label->Text();
    return key_;
}

void KoruLocaliseStaticLabel::Localise() {
    KoruLocalise::ChangeText(Get<Label>(), Loc::Str(key()).WithCasing(casingForm));
}
