#pragma once

class Component;
class PoolMatchUI;

// Lets the match reach what its screen shows.
void ConnectMatchWidgets(const Component& screen, PoolMatchUI& ui);
