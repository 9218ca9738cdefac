#pragma once

#include "game/data/bots.h"
#include "game/data/items.h"

/// Whether a mount can wear an item.
enum class MountFit { Fits, WrongGroup, TooGood };

inline MountFit fitOf(const ItemTpl& item, const MountTpl& mount) {
    if (item.mountGroupId && item.mountGroupId != mount.getGroupId()) return MountFit::WrongGroup;
    return mount.getQuality() < item.quality ? MountFit::TooGood : MountFit::Fits;
}
