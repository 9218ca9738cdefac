#pragma once

class GUICell;
class GUIWidget;
struct NpcItem;

/// Whether the player fulfils what the seller asks for besides money.
bool isOfferOpen(const NpcItem& offer);
/// So many pieces in what the seller takes: coins, real money or badges.
GUIWidget* createPrice(const NpcItem& offer, long count, bool big);
/// Red for an item that no shop would sell the player.
void markUnavailable(GUICell& cell);
