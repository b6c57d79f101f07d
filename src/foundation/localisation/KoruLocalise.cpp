#include "foundation/localisation/KoruLocalise.h"

#include "engine/core/Application.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ShownText.h"
#include "foundation/localisation/KoruLocalisationDB.h"
#include "foundation/localisation/L10NString.h"

std::string TranslationRequest::TranslationForAmount() const {
    if (amount == 1) return std::string(key);
    if (amount == 0 && !none.empty()) return std::string(none);
    return std::string(amount < 0 && more.empty() ? key : more);
}

void KoruLocalise::ShowTranslations(bool areShown) {
    authoring->isOn = areShown;
    *ShownText::translate = nullptr;
    if (areShown) *ShownText::translate = [](const std::string& text) { return TryGetL10NValue(text).text; };
    for (Label* label : Application::Current().scene.FindAll<Label>()) {
        const std::string text = label->Text();
        label->SetText({}); // it is laid anew
        label->SetText(text);
    }
}

KoruLocalise::Found KoruLocalise::TryGetL10NValue(std::string_view key) {
    if (!KoruLocalisationDB::localisationEnabled()) return {false, std::string(key)};
    return KoruLocalisationDB::instance()->TryGetL10NValue(key);
}

KoruLocalise::Found KoruLocalise::TryGetL10NValue(const TranslationRequest& request) {
    if (!KoruLocalisationDB::localisationEnabled()) return {false, request.TranslationForAmount()};
    return KoruLocalisationDB::instance()->TryGetL10NValue(request);
}

void KoruLocalise::ChangeText(const Ref<Label>& label, const L10NString& value) {
    if (!label || Loc::IsNullOrEmpty(value)) return;
    label->SetText(value.ToString());
    if (value.isTranslated() && KoruLocalisationDB::localisationEnabled())
        label->font = KoruLocalisationDB::instance()->GetL10NFont(*label);
}
