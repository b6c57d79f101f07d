#pragma once

#include <optional>
#include <string>
#include <vector>

// How many forms an amount takes in a language, and when: {"N() != 1", "Rest()"}.
struct PluralDef {
    int pluralNumber = 0;
    std::vector<std::string> definitions;

    // From the header "Plural-Forms" of a translation, without its name.
    static std::optional<PluralDef> Read(const std::string& header);
};

struct POItem {
    std::string id; // the English text
    std::string singularTrans;
    std::vector<std::string> pluralTrans; // one for each form; empty for a text without
    bool isPlural() const { return !pluralTrans.empty(); }
};

// What a translator sends back: a PO file, as the usual editors write it.
struct POTranslation {
    std::string language;
    PluralDef pluralDef;
    std::vector<POItem> translationList;
    bool isWhole = true; // nothing was missing or broken; the log says what was

    // None when the header lacks the language or its plural forms. Texts without a translation are left out,
    // unless `allowEmpty` keeps them.
    static std::optional<POTranslation> Read(const std::string& text, bool allowEmpty = false);
};
