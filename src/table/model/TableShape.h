#pragma once

#include "base/Vector.h"

// The measures that a table's look is built from, in metres. Heights count from the bed.
struct TableShape {
    struct Pocket {
        float outside; // how far the middle of the hole lies outside the playing field, along each axis it is
                       // at
        float radius;  // of the hole
        float mouth;   // from the corner, or the middle of the side, to where the cushion's nose would end
        float slant;   // how far the end of the cushion runs on along the rail for each metre outwards
        float jawRadius; // of the turn between nose and end
    };

    Vector2 half; // of the playing field, from nose to nose; the length runs along x
    Pocket corner, side;
    float noseHeight;           // where a ball touches the cushion
    float cushionDepth = 0.05f; // from the nose to the wood
    float railWidth = 0.098f;   // the flat part of it
    int sights = 3;             // between two pockets

    // Spots from the middle of the table towards the end where racks lie, which is at +x.
    float baulk;       // the line that a game begins behind
    float baulkRadius; // of the D, half as wide as the line's spots stand apart
    float foot;        // pool's spot for the first ball of a rack, snooker's for the pink
    float black;
    float ballRadius; // of the balls that it is made for

    float RailTop() const { return noseHeight + 0.0067f; }

    static TableShape Pool();    // nine feet
    static TableShape Snooker(); // twelve feet
};
