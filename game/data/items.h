#pragma once

#include <string>
#include <vector>

#include "game/core/amf_map.h"
#include "game/core/expression_tree.h"
#include "game/core/record.h"

struct Npc;

/// What an item is. Its instances in bags and on belts name it by their article id.
struct ItemTplBase {
    RECORD(ItemTplBase)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(bool, noParty)
    FIELD(bool, noAssault)
    FIELD(bool, noTeleport)
    FIELD(long, autoCharge)
    FIELD(long, maxCharge)
    FIELD(long, autoUseGroupId)
    FIELD(bool, denyDrop)
    FIELD(std::string, description)
    FIELD(long, dropPrice)
    FIELD(long, durability)
    FIELD(bool, fightUsable)
    FIELD(bool, haveSpell)
    FIELD(bool, hidePrice)
    FIELD(bool, spellVurodu)
    FIELD(long, kindId)
    FIELD(long, level)
    FIELD(long, maxDurability)
    FIELD(long, maxLevel)
    FIELD(bool, morok)
    FIELD(bool, noWeight)
    FIELD(std::string, picture, "picture", "pictureRetina")
    FIELD(std::string, wPicture, "wPicture", "wPictureRetina")
    FIELD(std::string, pictureSpell, "pictureSpell", "pictureSpellRetina")
    FIELD(long, price)
    FIELD(long, quality)
    FIELD(long, realPrice)
    FIELD(AmfMap<double>, skills)  // by skill code
    FIELD(std::string, spellAnim)
    FIELD(long, spellChargable)
    FIELD(long, spellDmgType)
    FIELD(AmfLongMap<long>, spellGroup)  // rounds, by spell group
    FIELD(long, spellManaCost)
    FIELD(bool, spellMergeOnly)
    FIELD(ExpressionTree, spellRestrict)
    FIELD(long, spellTargetType)
    FIELD(std::string, spellView1Android)
    FIELD(std::string, spellView2Android)
    FIELD(bool, stacked)
    FIELD(bool, toBelt)
    FIELD(bool, tradable)
    FIELD(bool, usable)
    FIELD(double, validity)  // seconds
    FIELD(long, weaponType)
    FIELD(long, weight)
    FIELD(long, slotId)  // 0 for what is not worn
    FIELD(long, trend)
    FIELD(long, recomendedTrend)
    FIELD(bool, pureTrend)
    FIELD(long, mountId)
    FIELD(long, mountGroupId)
    FIELD(bool, canDestruct)
    FIELD(long, enchantSlotGroupId)
    FIELD(std::string, enchantSlot)
    FIELD(long, enchantTrendMask)
    FIELD(AmfMap<long>, enchantAttrRequirements)  // by attribute code
    FIELD(std::string, effectDescription)
    FIELD(std::string, pack)
    FIELD(std::string, fPack)
    FIELD(std::string, packMobile)
    FIELD(std::string, fPackMobile)
    FIELD(std::string, oppSpellAnim)
    FIELD(long, packItemTplId)
    FIELD(bool, uniqueItem)
    FIELD(long, repairCost)
    FIELD(bool, helmHair)
    FIELD(bool, spellFinishTurn)
};

struct ItemTpl : ItemTplBase {
    RECORD(ItemTpl)

    // The parts of spellAnim: "label/view#label:delay/view", the fighter's own before the "#", its target's
    // after.
    MADE_PROPERTY(std::string, ActorSpellAnim)
    MADE_PROPERTY(std::string, ActorSpellLabel)
    MADE_PROPERTY(std::string, ActorSpellView)
    MADE_PROPERTY(std::string, TargetSpellAnim)
    MADE_PROPERTY(std::string, TargetSpellLabel)
    MADE_PROPERTY(std::string, TargetSpellView)
    MADE_PROPERTY(float, TargetSpellLabelDelay)  // seconds

    /// 0 for a skill that the item doesn't touch.
    double getSkill(const std::string& code) const;
    /// Whether its spell goes to the fighter or the opponent, not to a whole side.
    bool isDirect() const;
    /// Whoever sells it, once for each offer; quest items are never bought.
    std::vector<const Npc*> getNpcsToBuyFrom(bool withShopOnly) const;
};
