#pragma once

#include "base/Files.h"

#include <string>

// What somebody reads on the screen as it is now: line by line from the top, from left to right. Bars
// read as how full they are.
std::string WordsOnScreen();

// The same of a picture, at its moment and without a window. Empty, with a line in the log, when there is
// none.
std::string WordsOf(const std::string& picture);

// A file of such texts, each below the name of its picture. Answers how many read otherwise by now, and says
// which lines; `record` writes them anew instead.
int CompareWords(const Files::Path& file, bool record);
