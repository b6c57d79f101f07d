#pragma once

// The same bits on every machine, compiler and optimisation level, within half a unit in the last place:
// fixed arithmetic in double, rounded to single precision once. The physics uses these and never the C
// library's. Angles in radians; those beyond a million keep the same bits, but lose accuracy.
namespace Exact {
float Sin(float x);
float Cos(float x);
struct SineAndCosine {
    float sine, cosine;
};
SineAndCosine SinCos(float x); // both for little more than one
float Tan(float x);
float Exp(float x);
float Log(float x); // natural
float Pow(float base, float exponent);
float Acos(float x);
float Asin(float x);
float Atan2(float y, float x);
} // namespace Exact
