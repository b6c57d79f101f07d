#include "table/model/TableShape.h"

TableShape TableShape::Pool() {
    return {
        .half = {1.27f, 0.635f},
        .corner =
            {.outside = 0.0212f, .radius = 0.060f, .mouth = 0.082f, .slant = 1.28f, .jawRadius = 0.006f},
        .side = {.outside = 0.048f, .radius = 0.058f, .mouth = 0.064f, .slant = 0.25f, .jawRadius = 0.006f},
        .noseHeight = 0.0363f};
}

TableShape TableShape::Snooker() {
    return {
        .half = {1.7845f, 0.889f},
        .corner = {.outside = 0.026f, .radius = 0.054f, .mouth = 0.064f, .slant = 1.0f, .jawRadius = 0.060f},
        .side = {.outside = 0.046f, .radius = 0.052f, .mouth = 0.046f, .slant = 0.0f, .jawRadius = 0.035f},
        .noseHeight = 0.0333f,
        .sights = 0};
}
