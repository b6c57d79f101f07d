#pragma once

// How a shot is shown.
enum class CameraType {
    FirstPerson,
    TV,
    FirstPersonInstant,
    TopViewBase,
    TopView,
    SportTVSimple,
    SportTVAdvanced // the normal one
};
