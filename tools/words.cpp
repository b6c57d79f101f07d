#include "CommandLine.h"
#include "OwnFolder.h"
#include "ScreenOptions.h"
#include "base/Files.h"
#include "base/Log.h"
#include "engine/core/Application.h"
#include "engine/data/Json.h"
#include "engine/data/SceneTemplate.h"
#include "engine/input/Input.h"
#include "engine/text/Utf8.h"
#include "engine/widgets/Interface.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/core/RecordFolder.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "words/Keys.h"
#include "words/MissingKeys.h"
#include "words/Translation.h"

#include <algorithm>
#include <cstdio>
#include <map>

namespace {

constexpr const char* use = R"(For translators.
  words                   every text of the screens and of content, and where it stands
  words check FILE.po     what is wrong with a translation
  words letters FILE.po   the letters it needs, the most frequent first
  words import FILE.po    its texts, for a file in assets/data/languages/
  ... --allow-empty       keeps the texts that have no translation yet
  words missing LANGUAGE [PICTURE...]
                          how often those pictures ask for each text, and whether it is translated)";

std::vector<Files::Path> JsonBelow(const Files::Path& folder) {
    std::vector<Files::Path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".json") files.push_back(entry.path());
    std::ranges::sort(files);
    return files;
}

std::string NameIn(const Files::Path& folder, const Files::Path& file) {
    return file.lexically_relative(folder).replace_extension().generic_string();
}

int PrintKeys() {
    const Files::Path assets = Application::ShippedAssets();
    const OwnFolder storage("words");
    Application application({assets, storage.path});
    RecordFolder::Open();
    Log::Capture log;
    KeyCollectTool keys;
    for (const Files::Path& file : JsonBelow(assets / "scenes")) {
        const std::string name = NameIn(assets / "scenes", file);
        if (SceneObject* screen = SceneTemplates::Find(name)) keys.CollectKeyFromGO(*screen, name);
    }
    for (const Files::Path& file : JsonBelow(assets / "data"))
        if (const auto content = Json::Parse(Files::ReadText(file).value_or("")))
            keys.CollectKeyFromData(*content, {NameIn(assets / "data", file), "."});
    std::fputs(keys.Export().c_str(), stdout);
    return 0;
}

// Code writes some texts in the chosen language already; the label that shows them asks once more.
bool IsTranslation(std::string_view text) {
    const KoruLocalisationDB& db = *KoruLocalisationDB::instance();
    const LanguageLocalisation* language = db.GetLanguageLocalisation(db.currentLanguage());
    return language && std::ranges::any_of(language->strings, [&](const StringLocalisation& string) {
               for (size_t form = 0; form < std::max<size_t>(1, string.pluralForms.size()); form++)
                   if (string.Translation(form) == text) return true;
               return false;
           });
}

// Shows the pictures as `picture` does, and listens to what they ask for.
int PrintMissing(const std::string& language, std::vector<std::string> pictures) {
    if (pictures.empty()) pictures = RegisteredPicture::Names();
    const Log::Capture log;
    MissingKeysDB keys;
    for (const std::string& name : pictures) {
        const OwnFolder storage("words");
        Application application({Application::ShippedAssets(), storage.path});
        const Screen screen{1280, 720};
        Input input;
        application.AddPart(input);
        const Interface interface(application, input);
        if (!ScreenOptions{.language = language}.Speak()) return 2;
        *KoruLocalisationDB::ReportKeyUse = [&](std::string_view key, bool isMissing) {
            if (!isMissing || !IsTranslation(key)) keys.ReportKeyUse(key, isMissing);
        };
        if (!ShowPicture(name)) return std::fprintf(stderr, "there is no picture %s\n", name.c_str()), 2;
        for (float time = 0; time < secondsToMoment; time += 1.0f / 30)
            application.Frame(1.0f / 30);
    }
    keys.SortBasedOnFrequencyOfUse();
    std::fputs(keys.Export().c_str(), stdout);
    return 0;
}

void PrintLetters(const POTranslation& translation) {
    std::map<char32_t, int> counts;
    const auto count = [&](const std::string& text) {
        for (size_t at = 0; at < text.size();)
            if (const char32_t letter = Text::Next(text, at); letter > ' ' && letter != '\\')
                counts[letter]++;
    };
    for (const POItem& item : translation.translationList) {
        count(item.singularTrans);
        for (const std::string& form : item.pluralTrans)
            count(form);
    }
    std::vector<std::pair<char32_t, int>> order(counts.begin(), counts.end());
    std::ranges::stable_sort(order, std::greater{}, &std::pair<char32_t, int>::second);
    for (const auto& [letter, times] : order) {
        std::string line;
        Text::Append(line, letter);
        std::printf("%s %d\n", line.c_str(), times);
    }
}

void PrintForContent(const POTranslation& translation) {
    const auto saved = [](const std::string& text) {
        return KoruFormat::JavaScriptStringEncode(text, false);
    };
    Json definitions = Json::List(), strings = Json::List();
    for (const std::string& definition : translation.pluralDef.definitions)
        definitions.Add(definition);
    for (const POItem& item : translation.translationList) {
        Json entry = Json::Object(), forms = Json::List();
        entry.Set("savedKey", saved(item.id));
        for (const std::string& text : item.pluralTrans) {
            Json form = Json::Object();
            form.Set("savedTranslation", saved(text));
            forms.Add(std::move(form));
        }
        if (item.isPlural())
            entry.Set("pluralForms", std::move(forms));
        else
            entry.Set("savedTranslation", saved(item.singularTrans));
        strings.Add(std::move(entry));
    }
    Json language = Json::Object();
    language.Set("class", "LanguageFile");
    language.Set("language", translation.language);
    language.Set("pluralDef", std::move(definitions));
    language.Set("strings", std::move(strings));
    std::puts(language.ToText(true).c_str());
}

} // namespace

int main(int count, char** words) {
    if (TellsUse(count, words, use)) return 0;
    if (count == 1) return PrintKeys();
    const std::string task = words[1];
    if (task == "missing" && count > 2) return PrintMissing(words[2], {words + 3, words + count});
    const bool allowEmpty = count == 4 && std::string(words[3]) == "--allow-empty";
    if ((count != 3 && !allowEmpty) || (task != "check" && task != "letters" && task != "import")) {
        std::fprintf(stderr, "%s\n", use);
        return 2;
    }
    const auto text = Files::ReadText(words[2]);
    if (!text || text->empty()) {
        Log::Error(std::string("PO: Po Data loading from file fail!  File path:") + words[2]);
        return 1;
    }
    const auto translation = POTranslation::Read(*text, allowEmpty);
    if (!translation) return 1;
    if (task == "letters") PrintLetters(*translation);
    if (task == "import") PrintForContent(*translation);
    if (task == "check") std::printf("%zu texts\n", translation->translationList.size());
    return translation->isWhole ? 0 : 1;
}
