#pragma once

#include "engine/text/Format.h"

#include "base/EnumNames.h"
#include "engine/core/Ref.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class L10NString;
class Label;

// Makes the texts that players read. The key of a text is the English text itself, which the product shows.
class Loc {
public:
    enum class CasingForm { None, Upper, Title, Lower, Sentence };
    friend ENUM_NAMES(CasingForm, None, Upper, Title, Lower, Sentence);

    static L10NString Str(std::string_view key);
    static L10NString StrNotLoc(std::string_view text); // names, numbers: nothing to translate
    // `key` for 1, `none` for 0 when there is one, `more` for all else.
    static L10NString StrPlural(std::string_view key, int64_t amount, std::string_view more,
                                std::string_view none = {});
    static L10NString Empty();
    static bool IsNullOrEmpty(const L10NString& value);

    // Fills placeholders: "collect {0:star_amount} stars".
    template<class... Values> static L10NString Format(std::string_view pattern, const Values&... values);
    template<class... Values> static L10NString Format(const L10NString& pattern, const Values&... values);

    static std::string GetOrdinalNumber(int amount); // "21st", or "21." in other languages than English

    // From here on the label shows this and no longer its authored text. Nothing for no label or no value.
    static void ChangeText(const Ref<Label>& label, const L10NString& value);
    static void ChangeText(const std::vector<Ref<Label>>& labels, const L10NString& value);
    static void AddText(const Ref<Label>& label, const L10NString& value); // behind what it shows
};

// A text for the player with its casing, applied when it is shown. Copies share one value: setting the casing
// of one sets that of all. One that was never set is none, and labels then keep what they show.
class L10NString {
public:
    L10NString() = default;
    explicit operator bool() const { return value != nullptr; }

    std::string ToString() const;                // with the casing
    const std::string& translatedString() const; // without
    bool isTranslated() const { return value && value->isTranslated; }
    int64_t amount() const { return value ? value->amount : 0; }
    Loc::CasingForm casingForm() const { return value ? value->casingForm : Loc::CasingForm::None; }

    const L10NString& WithCasing(Loc::CasingForm form) const;
    const L10NString& ToUpper() const { return WithCasing(Loc::CasingForm::Upper); }
    const L10NString& ToTitle() const { return WithCasing(Loc::CasingForm::Title); }
    const L10NString& ToLower() const { return WithCasing(Loc::CasingForm::Lower); }
    const L10NString& ToSentence() const { return WithCasing(Loc::CasingForm::Sentence); }

    // The texts in a row, without their casings.
    friend L10NString operator+(const L10NString& a, const L10NString& b);
    friend L10NString operator+(const L10NString& a, std::string_view b);
    friend L10NString operator+(std::string_view a, const L10NString& b);

private:
    friend class Loc;
    struct Value {
        std::string translatedString;
        bool isTranslated = false;
        int64_t amount = 0;
        Loc::CasingForm casingForm = Loc::CasingForm::None;
    };
    explicit L10NString(Value value) : value(std::make_shared<Value>(std::move(value))) {}

    std::shared_ptr<Value> value;
};

// The short form: L10N("mute").ToTitle()
inline L10NString L10N(std::string_view key) { return Loc::Str(key); }

template<class... Values> L10NString Loc::Format(std::string_view pattern, const Values&... values) {
    const auto isTranslated = [](const auto& argument) {
        if constexpr (std::is_same_v<std::decay_t<decltype(argument)>, L10NString>)
            return argument.isTranslated();
        else
            return false;
    };
    return L10NString({Text::Format(pattern, values...), (isTranslated(values) || ... || false)});
}

template<class... Values> L10NString Loc::Format(const L10NString& pattern, const Values&... values) {
    const L10NString filled = Format(std::string_view(pattern.ToString()), values...);
    filled.value->isTranslated |= pattern.isTranslated();
    return filled;
}
