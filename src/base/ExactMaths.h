#pragma once

// The same bits on every machine, compiler and optimisation level, within half a unit in the last place:
// fixed arithmetic in double, rounded to single precision once. The physics uses these and never the C
// library's. Angles in radians.
namespace Exact {
float Sin(float x);
float Cos(float x);
float Tan(float x);
float Exp(float x);
float Log(float x); // natural
float Pow(float base, float exponent);
float Acos(float x);
float Asin(float x);
float Atan2(float y, float x);
} // namespace Exact
