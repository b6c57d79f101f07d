#pragma once

// Tells the player, once, on which stages friends have passed him since he last heard of them.
void TellWhoPassed();
