#pragma once

class PoolMatch;

// Starts a game as the player does, by its place on the start screen, and once it stands calls for what else
// the picture is to show.
void ShowMatch(int game, void (*moment)(PoolMatch& match) = nullptr);
