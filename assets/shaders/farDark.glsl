// Where floor and walls meet, both are this dark, so that nobody sees an edge.
#ifdef FRAGMENT
const vec3 farDark = vec3(0.006, 0.004, 0.004);
#endif
