#include "foundation/localisation/L10NString.h"

#include "engine/text/Casing.h"
#include "engine/widgets/Label.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/core/PlayerFacts.h"
#include "foundation/localisation/KoruLocalise.h"
#include "foundation/localisation/KoruLocaliseStaticLabel.h"

L10NString Loc::Str(std::string_view key) {
    const auto found = KoruLocalise::TryGetL10NValue(key);
    return L10NString({found.text, found.isTranslated});
}

L10NString Loc::StrNotLoc(std::string_view text) { return L10NString({std::string(text)}); }

L10NString Loc::StrPlural(std::string_view key, int64_t amount, std::string_view more,
                          std::string_view none) {
    const auto found = KoruLocalise::TryGetL10NValue(TranslationRequest{key, more, none, amount});
    return L10NString({found.text, found.isTranslated, amount});
}

L10NString Loc::Empty() { return L10NString(L10NString::Value{}); }

bool Loc::IsNullOrEmpty(const L10NString& value) { return value.translatedString().empty(); }

std::string Loc::GetOrdinalNumber(int amount) {
    if (PlayerFacts::Current().Language() != "English") return Text::Format("{0}.", amount);
    if (amount < 1) return Text::Format("{0}", amount);
    const bool isTeen = amount % 100 >= 11 && amount % 100 <= 13;
    constexpr const char* endings[] = {"th", "st", "nd", "rd"};
    return Text::Format("{0}{1}", KoruFormat::FormatScore(amount),
                        isTeen || amount % 10 > 3 ? "th" : endings[amount % 10]);
}

namespace {

void ForgetAuthoredText(Label& label) {
    if (auto* localiser = label.Get<KoruLocaliseStaticLabel>()) localiser->Destroy();
}

} // namespace

void Loc::ChangeText(const Ref<Label>& label, const L10NString& value) {
    if (!label || !value) return;
    ForgetAuthoredText(*label);
    if (value.isTranslated()) return KoruLocalise::ChangeText(label, value);
    label->font = label->OriginalFont();
    label->SetText(value.ToString());
}

void Loc::ChangeText(const std::vector<Ref<Label>>& labels, const L10NString& value) {
    for (const Ref<Label>& label : labels)
        ChangeText(label, value);
}

void Loc::AddText(const Ref<Label>& label, const L10NString& value) {
    if (!label || !value) return;
    if (value.isTranslated()) return ChangeText(label, Str(label->Text()) + value);
    ChangeText(label, StrNotLoc(label->Text() + value.ToString()));
}

const std::string& L10NString::translatedString() const {
    static const std::string none;
    return value ? value->translatedString : none;
}

std::string L10NString::ToString() const {
    const std::string& text = translatedString();
    switch (casingForm()) {
    case Loc::CasingForm::Upper:
        return Text::Upper(text);
    case Loc::CasingForm::Title:
        return Text::Title(text);
    case Loc::CasingForm::Lower:
        return Text::Lower(text);
    case Loc::CasingForm::Sentence:
        return Text::Sentence(text);
    case Loc::CasingForm::None:
        break;
    }
    return text;
}

const L10NString& L10NString::WithCasing(Loc::CasingForm form) const {
    if (value) value->casingForm = form;
    return *this;
}

L10NString operator+(const L10NString& a, const L10NString& b) {
    return L10NString({a.translatedString() + b.translatedString(), a.isTranslated() || b.isTranslated()});
}

L10NString operator+(const L10NString& a, std::string_view b) {
    return L10NString({a.translatedString() + std::string(b), !Loc::IsNullOrEmpty(a) && a.isTranslated()});
}

L10NString operator+(std::string_view a, const L10NString& b) {
    return L10NString({std::string(a) + b.translatedString(), !Loc::IsNullOrEmpty(b) && b.isTranslated()});
}
