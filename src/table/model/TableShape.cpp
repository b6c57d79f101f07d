#include "table/model/TableShape.h"

// Corner pockets of 4.2 inches and side pockets of 4.5 let about every second break pot a ball, and turn away
// about every third ball that comes in over a jaw. Wider ones pot on nearly every break.
TableShape TableShape::Pool() {
    return {
        .half = {1.27f, 0.635f},
        .corner = {.outside = 0.030f, .radius = 0.056f, .mouth = 0.076f, .slant = 1.25f, .jawRadius = 0.010f},
        .side = {.outside = 0.066f, .radius = 0.055f, .mouth = 0.057f, .slant = 0.30f, .jawRadius = 0.010f},
        .noseHeight = 0.0363f,
        .baulk = -0.635f,
        .baulkRadius = 0.3175f,
        .foot = 0.635f,
        .black = 1.05f,
        .ballRadius = 0.028575f};
}

TableShape TableShape::Snooker() {
    return {
        .half = {1.7845f, 0.889f},
        .corner = {.outside = 0.036f, .radius = 0.052f, .mouth = 0.062f, .slant = 1.0f, .jawRadius = 0.060f},
        .side = {.outside = 0.056f, .radius = 0.050f, .mouth = 0.046f, .slant = 0.0f, .jawRadius = 0.035f},
        .noseHeight = 0.0333f,
        .sights = 0,
        .baulk = -1.0475f,
        .baulkRadius = 0.292f,
        .foot = 0.89225f,
        .black = 1.4605f,
        .ballRadius = 0.02625f};
}
