/*
 * Finds names that nothing uses by counting words in text, without understanding C++. The
 * constructor first reads content and sources, which fills the shared tallies made, words, asked
 * and keys. Only then can the three Find methods compare them with the registered classes, the
 * declared switches and the fields of the configuration. What they miss goes into names, and
 * switches that no test mentions go into untried.
 */
#include "content/Unused.h"

#include "engine/data/Fields.h"
#include "foundation/core/ConfigBase.h"

#include <algorithm>
#include <cctype>
#include <set>
#include <sstream>

namespace {

// The cast is needed because isalnum is undefined for negative values, which bytes outside ASCII
// can have.
bool IsOfWord(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

std::string WordAt(const std::string& text, size_t at) {
    size_t end = at;
    while (end < text.size() && IsOfWord(text[end]))
        end++;
    return text.substr(at, end - at);
}

// A file that can't be read counts as empty. A folder that doesn't exist makes the iterator throw.
template<class Take>
void ForEachText(const Files::Path& folder, const std::set<std::string>& endings, Take take) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (endings.contains(entry.path().extension())) take(Files::ReadText(entry.path()).value_or(""));
}

// What makes an object of the class between its brackets.
const std::set<std::string, std::less<>> makers{"Add",
                                                "AddAction",
                                                "AssetSingleton",
                                                "BeginTween",
                                                "BehaviourSingleton",
                                                "BehaviourSingletonInit",
                                                "CreateObject",
                                                "Find",
                                                "FindOrAdd",
                                                "GetOrAdd",
                                                "LoadedAsset",
                                                "make_shared",
                                                "make_unique",
                                                "NextElement"};

} // namespace

Unused::Unused(const Files::Path& sources, const Files::Path& assets, const Files::Path& tests) {
    for (const char* folder : {"data", "scenes"})
        ForEachText(assets / folder, {".json"}, [this](const std::string& text) { ReadContent(text); });
    ForEachText(sources, {".cpp", ".h"}, [this](const std::string& text) { ReadCode(text); });
    FindClasses();
    const Files::Path switches = sources / "foundation/switches";
    FindSwitches(Files::ReadText(switches / "KoruTest.h").value_or("") +
                     Files::ReadText(switches / "KoruTest.cpp").value_or(""),
                 tests);
    FindSettings();
}

void Unused::ReadContent(const std::string& text) {
    // Tries each quote as the start of a word and counts it only if the closing quote follows at
    // once: "Ball" counts, "a ball" doesn't. Keys count like values, so a class may be named in
    // either place.
    for (size_t at = text.find('"'); at != std::string::npos; at = text.find('"', at + 1))
        if (const std::string word = WordAt(text, at + 1); text[at + 1 + word.size()] == '"') made[word]++;
}

void Unused::ReadCode(const std::string& text) {
    std::string before; // the word in front
    for (size_t at = 0; at < text.size(); at++) {
        if (!IsOfWord(text[at])) continue;
        const std::string word = WordAt(text, at);
        const size_t end = at + word.size();
        // The character right in front of the word, which together with the word before tells how
        // the name is used.
        const char opens = at > 0 ? text[at - 1] : ' ';
        words[word]++;
        // Counts as made: Add<Ball> and the other makers, "Ball" as a whole text, Ball::classInfo
        // and Ball::Provide. At the end of the text, text[end] is a zero character, so the look
        // ahead is allowed.
        if ((opens == '<' && makers.contains(before)) || (opens == '"' && text[end] == '"') ||
            text.compare(end, 11, "::classInfo") == 0 || text.compare(end, 9, "::Provide") == 0)
            made[word]++;
        if (before == "KoruTest" && opens == ':') asked[word]++;
        // In KoruAB::IsOn("NewCue") the word is IsOn and the key begins two characters behind it,
        // after the bracket and the quote.
        if (before == "KoruAB" && text.compare(end, 2, "(\"") == 0) keys[WordAt(text, end + 2)]++;
        before = word;
        // The loop's own step then skips the character at end, which is no part of a word, so
        // nothing is missed.
        at = end;
    }
}

void Unused::FindClasses() {
    const auto classes = ClassInfo::All();
    for (const ClassInfo* info : classes) {
        // A class that others derive from is not reported, even if no object of it is made, since
        // its derived classes need it.
        const bool isBase = std::ranges::any_of(
            classes, [&](const ClassInfo* other) { return other != info && other->IsA(info->token); });
        if (info->make && !isBase && !made.contains(info->name)) names.emplace_back(info->name);
    }
}

void Unused::FindSwitches(const std::string& switches, const Files::Path& tests) {
    // The four spaces find declarations inside the class. From "    static bool HasFog();" the
    // name is what stands between the last space and the brackets: HasFog.
    for (size_t at = switches.find("    static "); at != std::string::npos;
         at = switches.find("    static ", at + 1)) {
        const size_t end = switches.find("()", at);
        const size_t begin = switches.rfind(' ', end) + 1;
        const std::string name = switches.substr(begin, end - begin);
        if (asked.contains(name)) continue;
        names.push_back(name);
        // The switch's own function reads its key, and ReadCode counted that. As nobody calls the
        // function, this reader is taken off; a key with no other reader falls to 0 and isn't
        // reported as untried as well.
        keys[WordAt(switches, switches.find('"', switches.find(name + "() {")) + 1)]--;
    }
    std::string tried;
    // All tests are joined into one text. A key counts as tried wherever it stands there in
    // quotes, whatever the test does with it.
    ForEachText(tests, {".cpp", ".h"}, [&](const std::string& text) { tried += text; });
    for (const auto& [key, readers] : keys)
        if (readers > 0 && tried.find('"' + key + '"') == std::string::npos) untried.push_back(key);
}

// Each stands in its header twice, where it is declared and where it is listed.
void Unused::FindSettings() {
    // Made only to list the fields; its values don't matter.
    ConfigBase config;
    for (const auto& field : ConfigBase::classInfo.Fields(config).fields)
        if (const auto found = words.find(field.name); found != words.end() && found->second <= 2)
            names.emplace_back(field.name);
}

// A line "kept for events: NameA NameB" gives both names the same reason. The first colon ends the
// reason, so it can't contain one itself, and a name listed twice keeps the later reason. Without
// the file the map is empty.
std::map<std::string, std::string> Unused::Reasons(const Files::Path& file) {
    std::map<std::string, std::string> reasons;
    std::istringstream lines(Files::ReadText(file).value_or(""));
    for (std::string line; std::getline(lines, line);) {
        const size_t colon = line.find(':');
        if (line.starts_with('#') || colon == std::string::npos) continue;
        std::istringstream list(line.substr(colon + 1));
        for (std::string name; list >> name;)
            reasons[name] = line.substr(0, colon);
    }
    return reasons;
}
