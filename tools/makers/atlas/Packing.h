#pragma once

#include <vector>

struct Place {
    int x = 0, y = 0, width = 0, height = 0;
};

// Gives each rectangle its place in a picture of the given width, the tallest first, each as high up as it
// fits. Answers the height that is needed.
int Pack(std::vector<Place>& places, int width);
