#pragma once

class UIElementPool;

// Cards in a grid beside a panel: two whole columns fit on every screen.
namespace CardGrid {

int CardWidth();                           // 248, and 224 on narrow screens
void FitCards(const UIElementPool& cards); // those in use, and the cells of their grid

} // namespace CardGrid
