#pragma once

#include "engine/data/Fields.h"

#include <string>
#include <vector>

// What somebody tells the player, line by line.
struct Story {
    struct StoryLine {
        std::string text;
        std::string speaker; // one of the career's players, or a boss by his id; nobody: the teller
        bool hasButton = false;
        std::string buttonText;
        FIELDS(StoryLine, NoBase, text, speaker, hasButton, buttonText)
    };
    std::vector<StoryLine> storyList;
    FIELDS(Story, NoBase, storyList)
};
