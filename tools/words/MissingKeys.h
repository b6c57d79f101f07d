#pragma once

#include <string>
#include <string_view>
#include <vector>

// How often the game asked for each text, on which screens, and whether a translator has seen it.
class MissingKeysDB {
public:
    struct AccessRecord {
        std::string screenName;
        int timesAskedFor = 0;
    };
    struct KeyStats {
        std::string key; // escaped, as it stands in a file of translations
        int timesAskedFor = 0;
        bool isMissing = false;
        std::vector<AccessRecord> accessRecord;
    };
    std::vector<KeyStats> keyStatsList;

    void ReportKeyUse(std::string_view key, bool isMissing);
    void SortBasedOnFrequencyOfUse(); // the rarest first
    std::string Export() const;

private:
    static std::string CurrentScreenName();
};
