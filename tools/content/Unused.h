#pragma once

#include "base/Files.h"

#include <map>
#include <string>
#include <vector>

// What the game could do and nothing asks for: classes that no content names and no code makes, switches and
// settings that nobody reads. All are found in their texts, so this works where the sources are.
class Unused {
public:
    Unused(const Files::Path& sources, const Files::Path& assets, const Files::Path& tests);

    std::vector<std::string> names;
    std::vector<std::string> untried; // keys of switches that somebody reads and no test turns

    // What stays all the same: lines such as "on phones: KoruAmazonGameCircle adId", by name.
    static std::map<std::string, std::string> Reasons(const Files::Path& file);

private:
    void ReadContent(const std::string& text);
    void ReadCode(const std::string& text);
    void FindClasses();
    void FindSwitches(const std::string& switches, const Files::Path& tests);
    void FindSettings();

    std::map<std::string, int, std::less<>> words; // of the code, and how often they stand there
    std::map<std::string, int, std::less<>> made;  // classes by content or code
    std::map<std::string, int, std::less<>> asked; // switches
    std::map<std::string, int> keys;               // of switches, and how many read each
};
