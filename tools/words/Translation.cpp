#include "words/Translation.h"

#include "base/Log.h"
#include "engine/text/Numbers.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/localisation/KoruLocalisationDB.h"

#include <sstream>

namespace {

std::vector<std::string> Split(const std::string& text, const std::string& at) {
    std::vector<std::string> parts;
    size_t from = 0;
    for (size_t to; (to = text.find(at, from)) != std::string::npos; from = to + at.size())
        parts.push_back(text.substr(from, to - from));
    parts.push_back(text.substr(from));
    return parts;
}

std::string WithCalls(std::string condition) {
    for (size_t at = 0; (at = condition.find('n', at)) != std::string::npos; at += 3)
        condition.replace(at, 1, "N()");
    return condition;
}

// One entry of the file: its keywords in order, each with the text that follows it on one or more lines.
using Entry = std::vector<std::pair<std::string, std::string>>;

std::vector<Entry> Entries(const std::string& text) {
    std::vector<Entry> entries;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        if (line.ends_with('\r')) line.pop_back();
        const size_t quote = line.find('"');
        const bool isText = quote != std::string::npos && line.size() > quote + 1 && line.ends_with('"');
        if (!isText || line.starts_with('#')) continue;
        const std::string keyword = quote == 0 ? "" : line.substr(0, quote - 1);
        const std::string value =
            KoruFormat::JavaScriptStringDecode(line.substr(quote + 1, line.size() - quote - 2));
        if (keyword == "msgid") entries.emplace_back();
        if (entries.empty()) continue;
        if (keyword.empty() && !entries.back().empty())
            entries.back().back().second += value;
        else
            entries.back().emplace_back(keyword, value);
    }
    return entries;
}

std::string Header(const std::string& headers, const std::string& name) {
    const size_t at = ("\n" + headers).find("\n" + name + ": ");
    if (at == std::string::npos) return {};
    const std::string value = headers.substr(at + name.size() + 2);
    return value.substr(0, value.find('\n'));
}

} // namespace

std::optional<PluralDef> PluralDef::Read(const std::string& header) {
    const std::string number = "nplurals=", details = "plural=(";
    const size_t end = header.find(';');
    const auto count = header.starts_with(number) && end != std::string::npos
                           ? Text::ToInt(header.substr(number.size(), end - number.size()))
                           : std::nullopt;
    if (!count) {
        Log::Error("PO: nplurals=: value is not Integer!");
        return {};
    }
    if (*count == 1) return PluralDef{1, {"All()"}};
    const size_t from = header.find(details, end), to = header.rfind(')');
    const bool hasRule = from != std::string::npos && to != std::string::npos && to > from;
    const std::vector<std::string> parts =
        hasRule ? Split(header.substr(from + details.size(), to - from - details.size()), " ? ")
                : std::vector<std::string>{};
    if (parts.size() != static_cast<size_t>(*count == 2 ? 1 : *count)) {
        Log::Error("Po: plural header has error!");
        return {};
    }
    PluralDef result{*count, {WithCalls(parts[0])}};
    for (size_t i = 1; i + 1 < parts.size(); i++)
        result.definitions.push_back(WithCalls(Split(parts[i], " : ").back()));
    result.definitions.emplace_back("Rest()");
    return result;
}

// Most editors write a code: "ru", "zh_CN". The game has names for those with plurals of their own.
static std::string LanguageOf(const std::string& header) {
    const std::string code = header.substr(0, header.find_first_of("_-"));
    return code == "ru"   ? Language::Russian
           : code == "hr" ? Language::Crotia
           : code == "zh" ? Language::Chinese
                          : header;
}

std::optional<POTranslation> POTranslation::Read(const std::string& text, bool allowEmpty) {
    POTranslation result;
    const std::vector<Entry> entries = Entries(text);
    const bool hasHeader = !entries.empty() && entries[0].size() > 1 && entries[0][0].second.empty();
    const std::string headers = hasHeader ? entries[0][1].second : "";
    const auto plurals = PluralDef::Read(Header(headers, "Plural-Forms"));
    result.language = LanguageOf(Header(headers, "Language"));
    if (result.language.empty()) Log::Error("PO: no language setting");
    if (!plurals || result.language.empty()) {
        Log::Error("PO: Po file header illegal! Could get legal plural format definition and language");
        return {};
    }
    result.pluralDef = *plurals;

    const auto complain = [&](const std::string& what) {
        Log::Error("PO: " + what);
        result.isWhole = false;
    };
    for (size_t i = 1; i < entries.size(); i++) {
        const Entry& entry = entries[i];
        POItem item{entry[0].second, {}, {}};
        bool isTranslated = false;
        for (const auto& [keyword, value] : entry) {
            if (!keyword.starts_with("msgstr")) continue;
            isTranslated |= !value.empty();
            if (keyword == "msgstr")
                item.singularTrans = value;
            else
                item.pluralTrans.push_back(value);
        }
        const auto forms = static_cast<size_t>(result.pluralDef.pluralNumber);
        if (item.id.empty())
            complain("there has empty key");
        else if (item.isPlural() && item.pluralTrans.size() != forms)
            complain("plural translation parse error! key:" + item.id);
        else {
            for (size_t form = 0; isTranslated && form < item.pluralTrans.size(); form++)
                if (item.pluralTrans[form].empty())
                    complain("no plural translation! key:" + item.id + " pluralForm" +
                             result.pluralDef.definitions[form]);
            if (!isTranslated) complain(item.id + " has no translation ");
            if (isTranslated || allowEmpty) result.translationList.push_back(std::move(item));
        }
    }
    return result;
}
