#pragma once

#include <vector>

struct Place {
    int x = 0, y = 0, width = 0, height = 0;
};

// Gives each rectangle its place in a picture of the given width, in rows from the top, the tallest first.
// Answers the height that is needed.
int Pack(std::vector<Place>& places, int width);
