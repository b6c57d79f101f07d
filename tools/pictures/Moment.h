#pragma once

// After so many seconds a picture shows what its name promises. Whoever builds one that takes longer sets it,
// also while it plays.
inline float secondsToMoment = 1;
