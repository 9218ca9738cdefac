#pragma once

#include <boost/optional.hpp>
#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <list>
#include <map>
#include <memory>
#include <random>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "game/core/amf.h"
#include "game/data/tables.h"

class ChatMessageData;
class ChatUsersData;
class LoadController;
class MainGUI;
class MainLayer;
class Message;
class UserVO;

namespace engine {
class TouchSet;
struct Event;
}  // namespace engine

/// The game itself: the static tables (World::sharedInstance()->areas), the player, the chat, the root of the
/// screen, and the way from the splash to the game. Include the headers of what you ask it for.
class World : public Tables {
public:
    static World* sharedInstance();
    static void resetSharedInstance();

    /// The player; an empty one before the game starts.
    UserVO* user();
    /// Null before the login menu was first shown.
    MainGUI* gui() const;
    MainLayer* getMainLayer() const;
    ChatUsersData* getChatUsersData();
    ChatMessageData* getChatMessageData();

    const AmfSettings& getSettings() const { return settings; }
    void setSettings(const AmfSettings& value);
    const ClanSettings& getClanSettings() const { return clanSettings; }
    void setClanSettings(const ClanSettings& value);
    const PartySettings& getPartySettings() const { return partySettings; }
    void setPartySettings(const PartySettings& value);
    const PaymentSettings& getPaymentSettings() const { return paymentSettings; }
    void setPaymentSettings(const PaymentSettings& value);

    /// What the server tells its clients after the login.
    void setConfig(const core::Amf& config);
    const core::Amf& getConfig() const { return config; }
    long getTimezoneOffset() const { return timezoneOffset; }
    const core::Amf& getLanguages() const { return languages; }

    /// False from the second start of the installed game on.
    bool getIsFirstGameLoad() const { return firstGameLoad; }
    void setIsFirstGameLoad(bool value) { firstGameLoad = value; }

    /// A line in the chat panel, when there is one.
    static void LOG(const std::string& text);

    // The way of the game.
    void initWithScene(const boost::intrusive_ptr<MainLayer>& layer);
    void update(float dt);
    void showLoginMenu();
    void onLoginButton();
    void startGame();
    void resetForLogin();
    /// Everything that belongs to a player or a session goes; the tables stay.
    void reset();
    void stopLogo();
    void touchesBegan(engine::TouchSet* touches, engine::Event* event);
    void touchesMoved(engine::TouchSet* touches, engine::Event* event);
    void touchesEnded(engine::TouchSet* touches, engine::Event* event);

    void onMessage(Message* message);
    void checkLoginMessage(Message* message);

    // Texts. The Russian text is its own key; one without a translation is shown as it is.
    std::string translate(const std::string& text) const;
    std::wstring translate_w(const std::string& text) const;
    std::string localizedResource(const std::string& name) const;
    void setTranslations(const std::string& path, const AmfMap<std::string>& table);
    const AmfMap<std::string>& getTranslations() const { return translations; }

    // Routes. Both fill the ids of the links in the order of travel; 0 and no links: there is no way.
    void setAndReInitAreaLinks(const AmfLongMap<AreaLink>& links);
    void initAreaSearchMap();
    long agilAmountPath(long fromAreaId, long toAreaId, long kind, std::list<long>& linkIds) const;
    long costAmountPath(long fromAreaId, long toAreaId, long kind, std::list<long>& linkIds) const;
    void initAreaBots(const AmfLongMap<AreaBot>& bots);

    // Names and numbers; 0 or an empty text when unknown.
    long getEnum(const std::string& group, const std::string& name) const;
    std::string getEnum(const std::string& group, long value) const;
    long getFightConstValue(const std::string& group, const std::string& key) const;
    std::string getFightConstKey(const std::string& group, long value) const;

    // Records by a field; null when there is none.
    const Trend* getTrendByCode(long code) const;
    const VuroduAttack* getVuroduAttackByCode(long code) const;
    const BeltPlace* getBeltPlaceBySrcType(long srcType) const;
    FightStand* getFightStandByType(long type);
    VuroduRank* getVuroduRankByLevel(long level);
    Level* getLevelByLevel(long level);
    const Part* getPartByBinCode(long code);
    const Tutorial* getTutorialByTaskType(long taskTypeId) const;
    const TutorialTip* getTutorialTipByCode(const std::string& code) const;
    std::list<const TutorialTip*> getTipsByTutorialId(const std::string& tutorialId) const;
    const Socnet* getSocnetByCode(const std::string& code) const;
    const ChatChannel* getChannelByCode(const std::string& code) const;
    const MountEffectOffset* getMountEffectOffset(const std::string& animLabel, long gender);
    const SkinTint* getSkinTintByColor(long color) const;
    const HealRank* getHealRankByQuality(long quality) const;
    const ItemTpl* getHealCollectionItemTplByQuality(long quality) const;
    const Smile* getSmileById(long id);
    void resetMenuButtonLevel(const std::string& name);
    std::string getTplElementTitle(const std::string& kind, long id) const;
    std::vector<long> getCollectionTypeIdsByItemTplId(long itemTplId) const;
    std::vector<long> getCollectionTypeIdsByTargetItemTplId(long itemTplId) const;
    std::list<const EventCounter*> getEventCountersByEventId(long eventId) const;
    void setIntroVideos(const AmfLongMap<IntroVideo>& videos);

    // Equipment slots.
    const Slot* getUserSlotByTitle(const std::string& title);
    const Slot* getVuroduSlotByTitle(const std::string& title);
    const Slot* getMountSlotByTitle(const std::string& title);
    const Slot* getSlotByVuroduMask(long mask);
    const Slot* getSlotByMountMask(long mask);
    const Slot* getSlotByMask(long mask);
    /// Slots whose mask has all of these bits.
    std::vector<const Slot*> getSlotsByBitValue(long bits);

    // Farming. Each appends to the caller's list.
    void getFarmPointsByTypeId(long typeId, std::list<FarmPoint>& out) const;
    void getFarmPointsByGroupId(long groupId, std::list<const FarmPoint*>& out) const;
    void getBotsByFarmPoint(const FarmPoint* point, std::list<FarmBot>& out) const;
    void getSeedsByFarmPoint(const FarmPoint* point, std::list<const FarmSeed*>& out);
    void getImprovesByFarmPoint(const FarmPoint* point, std::list<const FarmImprove*>& out);

    // The shops of the world.
    using NpcItems = std::unordered_map<long, const NpcItem*>;  // by item template
    void setNpcItemData();
    NpcItem* getNpcItemPtrByNpcIdAndItemTplId(long npcId, long itemTplId);
    const std::unordered_map<long, NpcItems>& getNpcIdToItemTplIdToNpcItemPtrMapMap() const;
    std::set<long> getNpcListByItemTplId(long itemTplId) const;
    std::vector<NpcItem*> getItemsOfNpcByArticleId(long itemTplId, long npcId, bool other);
    bool checkVisibleCondition(NpcItem* item);
    bool checkBuyCondition(NpcItem* item);
    bool isAllowByRestrict(NpcItem* item);
    NpcItem* getCheckedNpcItem(long itemTplId);
    bool isItemVisible(long itemTplId);
    NpcItem* getNpcItem(long itemTplId);
    std::vector<const Recipe*> getRecipesByItemTplId(long itemTplId);
    bool itemCanBeCrafted(const ItemTpl* tpl);

    /// An item worth getting, and the ways to get it.
    struct ItemButtonsData {
        long itemTplId = 0;
        bool inGlobalStore = false;
        bool inNpcStore = false;
        bool tradable = false;
        bool craftable = false;
    };
    ItemButtonsData itemCanBeRecomended(long itemTplId);
    const std::set<long>& getItemsBySlotId(long slotId);
    const std::set<long>& getItemsByEnchantSlotId(const std::string& enchantSlot);
    static void weakAdd(std::vector<ItemButtonsData>& list, const ItemButtonsData& item);
    std::vector<ItemButtonsData> getBestAmunitionForSlots(std::vector<const Slot*> slots);
    std::vector<ItemButtonsData> getBestEnchantsForSlot(const std::string& enchantSlot, long itemTplId);

private:
    World();
    ~World();
    struct Flow;     // loading queues, intro, what the login screens left to release
    struct Indices;  // derived from the tables, emptied whenever one of them is installed

    static World* m_sharedInstanceRawPtr;
    std::unique_ptr<Flow> flow;
    std::unique_ptr<Indices> indices;
    core::Amf config, languages;
    long timezoneOffset = 0;
    bool firstGameLoad = true;
    std::mt19937 random;
    boost::intrusive_ptr<MainLayer> mainLayer;
    std::unique_ptr<UserVO> player;
    boost::intrusive_ptr<MainGUI> root;
    std::unique_ptr<ChatUsersData> chatUsers;
    std::unique_ptr<ChatMessageData> chatMessages;
};

template <size_t N>
std::string TRANSLATE(const char (&text)[N]) {
    return World::sharedInstance()->translate(std::string(text));
}
