/*
 * Loads and saves the player's client settings, each under its own text key. loadCustomData
 * decodes a value and hands it to the reader registered for its key, which fills a UserVO member
 * or calls a player service. The save methods mostly change their member first, then send the
 * complete value through saveCustomData. The keys they use must match those in readers(), or a
 * saved setting won't come back into its place.
 */
#include <functional>
#include <unordered_map>

#include "engine/data.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/core/strap.h"
#include "game/data/game_settings.h"
#include "game/model/bag.h"
#include "game/model/player_services.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"

// What the player's client keeps on the server: each setting is an Amf value in Base64, sent whole whenever
// it changes and given back in his state.

using core::Amf;

namespace {

bool decode(const std::string& base64, Amf& value) {
    std::string bytes;
    // False both for bad Base64 and for bytes that don't decode to a value.
    return engine::base64Decode(base64, bytes) && value.decode(bytes.data(), int(bytes.size())) > 0;
}

template <class T>
Amf toAmf(const AmfMap<T>& map) {
    return std::map<std::string, Amf>(map.begin(), map.end());
}

/// Named by their positions; undefined when there are none.
Amf toAmf(const std::vector<long>& ids) {
    Amf list;
    // The ids 40 and 7 become "0": 40 and "1": 7; toIds drops the names again.
    for (size_t i = 0; i < ids.size(); ++i) list[std::to_string(i)] = ids[i];
    return list;
}

std::vector<long> toIds(const Amf& list) {
    std::vector<long> ids;
    for (const auto& [position, id] : AmfLongMap<long>(list)) ids.push_back(id);
    return ids;
}

struct ExpirableItem {
    RECORD(ExpirableItem)
    FIELD(std::string, id)
    FIELD(long, articleId)
};

ExpirableItem::ExpirableItem(const Amf& row) { core::readRecord(*this, row); }

/// In the global store.
std::string favoritesKey() { return std::to_string(World::sharedInstance()->getSettings().globalStoreNpc); }

using Reader = std::function<void(UserVO& user, const Amf& value)>;

template <class T>
Reader into(T UserVO::*member) {
    // The member's own type decides how the value is converted, so a new plain setting needs just
    // one line in the table.
    return [=](UserVO& user, const Amf& value) { user.*member = core::as<T>(value); };
}

Reader tell(std::function<void(bool)> PlayerServices::*service) {
    // These settings aren't kept in UserVO; the service gets them as a bool.
    return [=](UserVO&, const Amf& value) { (playerServices().*service)(value); };
}

const std::unordered_map<std::string, Reader>& readers() {
    // Built once, on the first call, and shared by all later loads.
    static const std::unordered_map<std::string, Reader> list = {
        {"linkedArticles",
         [](UserVO& user, const Amf& value) {
             user.linkedArticles = toIds(value);
             Model::sharedInstance()->scheduleEvent(EvtShortcutsChanged);
         }},
        {"storeFavorites",
         [](UserVO& user, const Amf& value) {
             // Favourites are filed under the global store's NPC id, so a list saved under a
             // different id reads as empty.
             const Amf* favorites = value.find(favoritesKey());
             user.storeFavorites = favorites ? toIds(*favorites) : std::vector<long>();
         }},
        {"targetTaskGoalId", [](UserVO& user, const Amf& value) { user.setFollowGoal(value); }},
        {"ignoreList", into(&UserVO::ignoreList)},
        {"mapSettingsMobile", into(&UserVO::mapSettings)},
        {"socShareSelectedNets", into(&UserVO::bonusNetworks)},
        {"storeSettingsMobile", into(&UserVO::storeSettings)},
        {"bottomPanelSettingsMobile", into(&UserVO::bottomPanelSettings)},
        {"chat", into(&UserVO::chatParams)},
        {"slots_mobile", into(&UserVO::slotsSeen)},
        {"fightlistSettings", into(&UserVO::fightListSettings)},
        {"playersTabsFilters", into(&UserVO::playersTabsFilters)},
        {"tutorials", into(&UserVO::tutorials)},
        {"hideFightHintsMobile", tell(&PlayerServices::hideFightHints)},
        {"myshowDeadCheck", tell(&PlayerServices::showFightAllyDeads)},
        {"oppshowDeadCheck", tell(&PlayerServices::showFightEnemyDeads)},
        {"expirableItems", [](UserVO& user, const Amf& value) { user.createExpirableItemSettings(value); }},
        {"globalSettings",
         [](UserVO& user, const Amf& value) {
             user.globalSettings = value;
             // The default must be in place before saveIntroMusicState, which does nothing while
             // the key is missing.
             if (!value.find("soundEnabled")) user.globalSettings["soundEnabled"] = true;
             user.saveIntroMusicState();
         }},
    };
    return list;
}

}  // namespace

void UserVO::loadCustomData(const std::string& key, const std::string& base64) {
    Amf value;
    // An unreadable value changes nothing and raises no event.
    if (!decode(base64, value)) return;
    const auto reader = readers().find(key);
    // A key without a reader is still announced as loaded.
    if (reader != readers().end()) reader->second(*this, value);
    Model::sharedInstance()->scheduleEvent(EvtCustomSettingsLoaded, {{"key", key}});
}

// The value replaces what was stored under the key, so callers pass the full setting and not just
// the changed part.
void UserVO::saveCustomData(const Amf& value, const std::string& key) {
    core::Strap strap;
    value.encode(strap);
    // The size is known only after encoding, hence the two steps through the strap.
    std::string bytes(strap.size(), '\0');
    strap.output(bytes.data());
    Vesko::Network::Default::Request::storeCustomData(key, engine::base64Encode(bytes));
}

// Decides whether this is a new player's first entry and, if so, fills his shortcuts. No stored
// value counts as pending; a stored false or an unreadable value ends the check with
// veryFirstLogin false.
void UserVO::checkVeryFirstLogin(const AmfMap<std::string>& customData) {
    veryFirstLogin = false;
    if (const std::string* stored = customData.get("veryFirstLogin")) {
        Amf pending;
        if (!decode(*stored, pending) || !pending.operator bool()) return;
    }
    // Saved before the look at level and honor, so a player who is already past the start is
    // marked as well and not checked again on later entries.
    saveCustomData(false, "veryFirstLogin");
    veryFirstLogin = level == 1 && exp == 0 && honor == 0 && honor2 == 0;
    // veryFirstLogin may come out true again on a repeated call, but the shortcuts are filled once
    // per UserVO.
    if (!veryFirstLogin || veryFirstLoginApplied) return;

    veryFirstLoginApplied = true;
    // Adds only items that are in the bag and not yet among the shortcuts.
    for (const auto& [order, itemTplId] : World::sharedInstance()->getSettings().forceLinkedItemTpls)
        if (getShortcutIndex(itemTplId) < 0 && bag.getItemDataByItemTplId(itemTplId, ""))
            linkedArticles.push_back(itemTplId);
    saveLinkedCells();
    Model::sharedInstance()->scheduleEvent(EvtShortcutsChanged);
}

void UserVO::saveLinkedCells() { saveCustomData(toAmf(linkedArticles), "linkedArticles"); }

void UserVO::saveStoreFavorites() {
    Amf favorites;
    favorites[favoritesKey()] = toAmf(storeFavorites);
    saveCustomData(favorites, "storeFavorites");
}

// The nick is the key, so ignoring someone twice leaves one entry.
void UserVO::addIgnore(const std::string& nick) {
    ignoreList[nick] = true;
    saveCustomData(toAmf(ignoreList), "ignoreList");
}

void UserVO::removeIgnore(const std::string& nick) {
    ignoreList.erase(nick);
    saveCustomData(toAmf(ignoreList), "ignoreList");
}

void UserVO::addMapSettings(const std::string& name, bool value) {
    mapSettings[name] = value;
    saveCustomData(toAmf(mapSettings), "mapSettingsMobile");
}

bool UserVO::getMapSettings(const std::string& name) const {
    const bool* value = mapSettings.get(name);
    // A name never set reads as false.
    return value && *value;
}

void UserVO::addBonusNetworksSettings(const std::string& network, bool value) {
    bonusNetworks[network] = value;
    saveCustomData(toAmf(bonusNetworks), "socShareSelectedNets");
}

bool UserVO::getBonusNetworksSettings(const std::string& network) const {
    const bool* value = bonusNetworks.get(network);
    return value && *value;
}

void UserVO::saveStoreSettings(bool hide, long trend) {
    // Replaces both fields together, so nothing of the earlier setting survives.
    storeSettings = std::map<std::string, Amf>{{"hide", hide}, {"trend", trend}};
    saveCustomData(storeSettings, "storeSettingsMobile");
}

void UserVO::saveBeltSettings(const std::string& belt) {
    // The belt and the sliders share one setting. Each method changes its own fields and sends the
    // whole, or it would erase the other's.
    bottomPanelSettings["belt"] = belt;
    saveCustomData(bottomPanelSettings, "bottomPanelSettingsMobile");
}

void UserVO::saveSlidersSettings(long left, long right) {
    bottomPanelSettings["sliderLeftX"] = left;
    bottomPanelSettings["sliderRightX"] = right;
    saveCustomData(bottomPanelSettings, "bottomPanelSettingsMobile");
}

void UserVO::saveChatParams(const Amf& tabs) {
    saveCustomData(std::map<std::string, Amf>{{"tabs", tabs}}, "chat");
}

void UserVO::setChatSettings(const std::string& tab, const Amf& filters) {
    // Filters of the other tabs stay as they were and are sent along.
    playersTabsFilters[tab] = filters;
    saveCustomData(playersTabsFilters, "playersTabsFilters");
}

void UserVO::saveSlotWithoutQuestionMark(const std::string& group, const std::string& slot) {
    slotsSeen[group][slot] = true;
    saveCustomData(slotsSeen, "slots_mobile");
}

// The question mark stays until the slot is recorded as seen. Only the presence of the entry
// counts, not its value.
bool UserVO::isSlotWithQuestionMark(const std::string& group, const std::string& slot) const {
    const Amf* slots = slotsSeen.find(group);
    return !slots || !slots->find(slot);
}

void UserVO::saveFightListSettings(const std::string& name, bool value) {
    fightListSettings[name] = value;
    saveCustomData(fightListSettings, "fightlistSettings");
}

void UserVO::saveHideFightHints(bool hide) { saveCustomData(hide, "hideFightHintsMobile"); }

void UserVO::saveShowDeads(bool show, const std::string& prefix) {
    // The readers know the prefixes "my" and "opp"; "my" gives "myshowDeadCheck".
    saveCustomData(show, prefix + "showDeadCheck");
}

void UserVO::setTutorialDone(const std::string& code) {
    tutorials[code] = true;
    saveCustomData(tutorials, "tutorials");
}

// Merges into expirableItems: a known id gets the new articleId, entries not named here stay, and
// rows without an id are skipped.
void UserVO::createExpirableItemSettings(const Amf& value) {
    for (const auto& [position, item] : AmfLongMap<ExpirableItem>(value))
        if (!item.id.empty()) expirableItems[item.id] = item.articleId;
    // Depends on the whole map, so the service is told even when this value added nothing to a map
    // already filled.
    if (!expirableItems.empty()) playerServices().onExpirableItemsLoaded();
}

void UserVO::saveExpirableItemSettings() {
    Amf list(Amf::Type::Array);
    // Field names must match ExpirableItem, which reads these rows back.
    for (const auto& [id, itemTplId] : expirableItems)
        list.add(std::map<std::string, Amf>{{"id", id}, {"articleId", itemTplId}});
    saveCustomData(list, "expirableItems");
}

void UserVO::saveGlobalSettings() {
    saveCustomData(globalSettings, "globalSettings");
    saveIntroMusicState();
}

void UserVO::saveIntroMusicState() {
    // Without the key the music is left as it is; isMusicEnabled would report false here and
    // silence it.
    if (globalSettings.find("soundEnabled")) playerServices().setIntroMusicDisabled(!isMusicEnabled());
}

bool UserVO::isMusicEnabled() const {
    const Amf* enabled = globalSettings.find("soundEnabled");
    // Both a missing key and a stored false mean no music.
    return enabled && *enabled;
}
