#pragma once

#include "engine/render/Image.h"

struct Challenge;

// The position from above, for those who look for a stage to play.
Image StagePicture(const Challenge& position, Color cloth, int width = 640);
