/*
 * Gathers the settings of the whole game in one flat record. It is read as a single AmfSettings,
 * not as a map of rows, so it has no id and is used by field name. Nothing is computed here:
 * whoever uses a value has to know its unit.
 */
#pragma once

#include <string>

#include "game/core/amf_map.h"
#include "game/core/record.h"

/// Prices, rates, limits and special ids that hold for the whole game. The four id lists matter by their
/// values.
struct AmfSettings {
    // Search the id lists by value, not by key: with 0 => 15 and 1 => 27, get(15) finds nothing
    // though 15 is listed. Units differ between neighbours: injuryHealBaseCost is for an hour,
    // injuryHealTax is a percentage, and the delays marked so are in seconds. levelCap also exists
    // in ClanSettings, and a party's level difference in PartySettings; those are separate fields,
    // so changing one doesn't change the other.
    RECORD(AmfSettings)
    FIELD(std::string, allowedDomains)
    FIELD(long, healerItemKindId)
    FIELD(long, botVuroduGroupId)
    FIELD(double, brokenItemMult)
    FIELD(long, vuroduRenamePrice)
    FIELD(std::string, enMapPicture)
    FIELD(long, finishRecipeCost)
    FIELD(long, friendListMaxSize)
    FIELD(std::string, gameInfo)
    FIELD(long, globalStoreNpc)
    FIELD(long, interKindClan)
    FIELD(long, invisBotTplId)
    FIELD(long, invisVuroduBotTplId)
    FIELD(long, invisItemTplId)
    FIELD(long, invisMarkItemKind)
    FIELD(double, joinClanCost)
    FIELD(long, joinClanLevel)
    FIELD(long, levelCap)
    FIELD(long, hairLookGroupId)
    FIELD(std::string, mapSrc)
    FIELD(long, minAssaultLevel)
    FIELD(long, minTeleportLevel)
    FIELD(long, offlineDelay)  // seconds that a character stays after its player has left
    FIELD(long, partyMaxLevelDiff)
    FIELD(long, prisonArea)
    FIELD(double, refundRate)
    FIELD(std::string, ruMapPicture)
    FIELD(long, teleportItemTplId)
    FIELD(long, tradeMinLevel)
    FIELD(long, userVuroduGroupId)
    FIELD(long, injuryHealBaseCost)  // for each hour
    FIELD(double, injuryHealK)
    FIELD(double, injuryHealTax)  // percent
    FIELD(double, removeEnchantRefundRate)
    FIELD(long, freeProfChangeCnt)
    FIELD(double, profChangePrice)
    FIELD(long, changeAreaDelay)
    FIELD(AmfLongMap<long>, vuroduCharGroup)     // skill groups
    FIELD(AmfLongMap<long>, noTeleportItemTpls)  // item templates
    FIELD(long, mainMapId)
    FIELD(long, instantKillCooldown)  // seconds
    FIELD(long, recomendedItemsLevelCap)
    FIELD(AmfLongMap<long>, questItemId)  // item kinds
    FIELD(std::string, dailyBonusPicture, "dailyBonusPicture", "dailyBonusPictureRetina")
    FIELD(std::string, openGraphURI)
    FIELD(std::string, fightResultURI)
    FIELD(std::string, eventResultURI)
    FIELD(std::string, clanInfoURI)
    FIELD(std::string, mobileFBAppName)
    FIELD(std::string, bugReportToken)
    FIELD(long, lowHpWarningLevelCap)
    FIELD(long, lowHpWarningPercent)
    FIELD(long, foodAutoUseGroupId)
    FIELD(long, localNotificationTime)
    FIELD(AmfLongMap<long>, forceLinkedItemTpls)  // item templates
    FIELD(std::string, iosRateGame)
    FIELD(std::string, androidRateGame)
};
