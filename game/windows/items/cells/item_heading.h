#pragma once

class GUIFrame;
class GUILabel;
struct ItemTpl;

/// An item's title in the colour of its quality. width: where it wraps; 0 for nowhere.
GUILabel* createItemTitle(const ItemTpl& article, int width = 0);
/// Which item a window is about: its cell, its title and its type.
GUIFrame* createItemHeading(const ItemTpl& article, int width);
