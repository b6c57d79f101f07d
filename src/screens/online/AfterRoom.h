#pragma once

struct GameDoneParams;

// After the result of a match in a room: on to the next there, or to all rooms when they have something new.
// Now and then an exercise is offered.
void LeadOnFromRoom(const GameDoneParams& result);
