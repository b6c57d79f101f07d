#pragma once

// The opponent who rules a city of the career.
struct BossDefinition {
    enum class FirstBreakType { Always, Never, Random };

    FirstBreakType firstBreakType = FirstBreakType::Always; // whether the boss breaks
};
