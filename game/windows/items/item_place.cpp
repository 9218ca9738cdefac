/*
 * Makes and sorts the names of places, and finds where the pieces behind a name lie.
 */
#include "game/windows/items/item_place.h"

#include "game/events/records/item_data.h"

namespace ItemPlace {

namespace {

constexpr char MountPrefix[] = "mount_";

}  // namespace

std::string mount(long mountTplId) { return MountPrefix + std::to_string(mountTplId); }

bool isBelt(const std::string& place) { return place == Belt || place == Belt2 || place == MoroksBelt; }
bool isMount(const std::string& place) { return place.starts_with(MountPrefix); }
bool isWorn(const std::string& place) { return place == Slots || place == Vurodu || isMount(place); }

std::string of(const ItemData& item, const std::string& place) {
    if (item.getPlaceCount(place) > 0) return place;
    // Reached for names that hold no pieces: an item seen at "attack" with 3 pieces in the bag
    // gives "bag".
    return item.getPlaceCount(Bag) > 0 ? Bag : item.getMyPlace();
}

}  // namespace ItemPlace
