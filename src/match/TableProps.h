#pragma once

class KoruPWorld;
class PoolMatch;

// Puts the things of the match's challenge onto the table, and into the world that holds it.
void PlaceProps(PoolMatch& match, KoruPWorld& world);
