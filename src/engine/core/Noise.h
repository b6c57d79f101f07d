#pragma once

// Smooth noise in two dimensions, 0 to 1, 0.5 at whole numbers. The same values on every run.
float PerlinNoise(float x, float y);
