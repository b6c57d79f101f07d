#pragma once

#include "engine/core/PerGame.h"
#include "engine/core/Ref.h"

#include <cstdint>
#include <string>
#include <string_view>

class L10NString;
class Label;

// An amount with the English texts to choose from.
struct TranslationRequest {
    std::string_view key, more, none;
    int64_t amount = 0;

    std::string TranslationForAmount() const;
};

// The gate through which every text passes. Only tools for translators open it: players read the keys, which
// are the English texts.
class KoruLocalise {
public:
    struct Authoring {
        bool isOn = false;
    };
    static inline PerGame<Authoring> authoring;
    // Opens or shuts it. What code has written on a screen follows when that opens again.
    static void ShowTranslations(bool areShown);

    struct Found {
        bool isTranslated = false;
        std::string text; // without a translation the English one
    };
    static Found TryGetL10NValue(std::string_view key);
    static Found TryGetL10NValue(const TranslationRequest& request);

    // Takes the font that the language needs, too. An empty value leaves the label as it is.
    static void ChangeText(const Ref<Label>& label, const L10NString& value);
};
