#pragma once

#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <list>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "game/core/amf.h"
#include "game/data/tables.h"

class ChatMessageData;
class ChatUsersData;
class ExpressionTree;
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
    MainGUI* gui() const { return root.get(); }
    ChatUsersData* getChatUsersData();
    ChatMessageData* getChatMessageData();

    const AmfSettings& getSettings() const { return settings; }
    const ClanSettings& getClanSettings() const { return clanSettings; }
    const PartySettings& getPartySettings() const { return partySettings; }
    const PaymentSettings& getPaymentSettings() const { return paymentSettings; }

    /// What the server tells its clients after the login.
    void setConfig(const core::Amf& value);
    const core::Amf& getConfig() const { return config; }
    /// In seconds.
    long getTimezoneOffset() const { return timezoneOffset; }

    /// A line in the chat panel, when there is one.
    static void LOG(const std::string& text);

    // The way of the game.
    void initWithScene(const boost::intrusive_ptr<MainLayer>& layer);
    void update(float dt);
    void showLoginMenu();
    /// The server has let the player in: brings the game's data up to date, and then starts the game.
    void onLoginButton();
    /// The answer to the alert that a part of the data didn't come, with this tag on its button.
    static constexpr int RetryLoadingTag = -900;
    void retryLoading();
    void startGame();
    void resetForLogin();
    /// Everything that belongs to a player or a session goes; the tables stay.
    void reset();
    void stopLogo();
    void touchesBegan(engine::TouchSet* touches, engine::Event* event);
    void touchesMoved(engine::TouchSet* touches, engine::Event* event);
    void touchesEnded(engine::TouchSet* touches, engine::Event* event);

    // Texts. The Russian text is its own key; one without a translation is shown as it is.
    std::string translate(const std::string& text) const;
    std::wstring translate_w(const std::string& text) const;
    /// The path of a picture with text in it.
    std::string localizedResource(const std::string& name) const;

    // Routes. Both fill the ids of the links in the order of travel; 0 and no links: there is no way.
    // kind: of the traveller, as some links are for one faction only.
    long agilAmountPath(long fromAreaId, long toAreaId, long kind, std::list<long>& linkIds) const;
    long costAmountPath(long fromAreaId, long toAreaId, long kind, std::list<long>& linkIds) const;

    // Names and numbers; 0 or an empty text when unknown.
    long getEnum(const std::string& group, const std::string& name) const;
    std::string getEnum(const std::string& group, long value) const;
    long getFightConstValue(const std::string& group, const std::string& key) const;
    std::string getFightConstKey(const std::string& group, long value) const;

    // Records by a field; null when there is none.
    const Trend* getTrendByCode(long code) const;
    const VuroduAttack* getVuroduAttackByCode(long code) const;
    const BeltPlace* getBeltPlaceBySrcType(long srcType) const;
    const FightStand* getFightStandByType(long type) const;
    const VuroduRank* getVuroduRankByLevel(long level) const;
    const Level* getLevelByLevel(long level) const;
    const Part* getPartByBinCode(long code) const;
    const Tutorial* getTutorialByTaskType(long taskTypeId) const;
    const TutorialTip* getTutorialTipByCode(const std::string& code) const;
    std::list<const TutorialTip*> getTipsByTutorialId(const std::string& tutorialId) const;
    const Socnet* getSocnetByCode(const std::string& code) const;
    const ChatChannel* getChannelByCode(const std::string& code) const;
    const MountEffectOffset* getMountEffectOffset(const std::string& animLabel, long gender) const;
    const SkinTint* getSkinTintByColor(long color) const;
    const HealRank* getHealRankByQuality(long quality) const;
    const ItemTpl* getHealCollectionItemTplByQuality(long quality) const;
    const Smile* getSmileById(long id) const;
    /// Unlocks it for players of any level.
    void resetMenuButtonLevel(const std::string& name);
    /// The title of a record by the name of its table.
    std::string getTplElementTitle(const std::string& kind, long id) const;
    /// The pages of the collections window that an item belongs to, or can be won on.
    std::vector<long> getCollectionTypeIdsByItemTplId(long itemTplId) const;
    std::vector<long> getCollectionTypeIdsByTargetItemTplId(long itemTplId) const;
    std::list<const EventCounter*> getEventCountersByEventId(long eventId) const;

    // Equipment slots.
    const Slot* getUserSlotByTitle(const std::string& title) const;
    const Slot* getVuroduSlotByTitle(const std::string& title) const;
    const Slot* getMountSlotByTitle(const std::string& title) const;
    const Slot* getSlotByVuroduMask(long mask) const;
    const Slot* getSlotByMountMask(long mask) const;
    const Slot* getSlotByMask(long mask) const;
    /// The hero's slots whose mask has all of these bits.
    std::vector<const Slot*> getSlotsByBitValue(long bits) const;

    // Farming. Each appends to the caller's list.
    void getFarmPointsByTypeId(long typeId, std::list<FarmPoint>& out) const;
    void getFarmPointsByGroupId(long groupId, std::list<const FarmPoint*>& out) const;
    /// The beasts that guard a point, weakest first.
    void getBotsByFarmPoint(const FarmPoint* point, std::list<FarmBot>& out) const;
    void getSeedsByFarmPoint(const FarmPoint* point, std::list<const FarmSeed*>& out) const;
    void getImprovesByFarmPoint(const FarmPoint* point, std::list<const FarmImprove*>& out) const;

    // The shops of the world.
    /// Of several offers that for real money.
    const NpcItem* getNpcItemPtrByNpcIdAndItemTplId(long npcId, long itemTplId) const;
    std::set<long> getNpcListByItemTplId(long itemTplId) const;
    /// Offers of that NPC, or with other those of everybody else; of all when npcId is negative.
    std::vector<const NpcItem*> getItemsOfNpcByArticleId(long itemTplId, long npcId, bool other) const;
    bool isAllowByRestrict(const NpcItem* item);
    /// In the global store, whether or not the player may have it.
    const NpcItem* getCheckedNpcItem(long itemTplId) const;
    bool isItemVisible(long itemTplId);
    /// What the player can buy from an NPC with a shop.
    const NpcItem* getNpcItem(long itemTplId);
    const std::vector<const Recipe*>& getRecipesByItemTplId(long itemTplId) const;

    /// An item worth getting, and the ways to get it.
    struct ItemButtonsData {
        long itemTplId = 0;
        bool inGlobalStore = false;
        bool inNpcStore = false;
        bool tradable = false;
        bool craftable = false;

        bool canBeGot() const { return inGlobalStore || inNpcStore || tradable || craftable; }
    };
    ItemButtonsData itemCanBeRecomended(long itemTplId);
    const std::set<long>& getItemsBySlotId(long slotId) const;
    /// For empty slots of the hero, the dragon or a mount: what the wearer may use next, and what comes
    /// after.
    std::vector<ItemButtonsData> getBestAmunitionForSlots(const std::vector<const Slot*>& slots);
    /// For an item, or with 0 for the hero.
    std::vector<ItemButtonsData> getBestEnchantsForSlot(const std::string& enchantSlot, long itemTplId);

private:
    World();
    ~World();

    // Start and end.
    void installServices();
    void removeServices();
    void onTableInstalled(const std::string& table, const std::string& file);

    // The frame.
    void deliverMessages();
    void onMessage(Message* message);
    void checkLoginMessage(Message* message);
    void prepareIntro();
    void startIntro();
    void updateIntro(float dt);

    // The shops.
    bool fulfils(const ExpressionTree& condition);
    bool itemCanBeCrafted(long itemTplId);
    bool canBeGotNow(const ItemButtonsData& item);

    static World* m_sharedInstanceRawPtr;

    core::Amf config;
    long timezoneOffset = 0;
    bool firstGameLoad;

    enum class Intro { Waiting, Requested, Playing, LoginShown, EndRequested, Ended };
    Intro intro = Intro::Waiting;
    float introTime = 0;
    bool backToLogin = false;
    /// Before the login menu, and between the login and the game.
    std::unique_ptr<LoadController> startLoading, loginLoading;
    /// The language of the login screens' pictures, when the game goes on in another one.
    std::optional<std::string> localeAtlasToRelease;

    boost::intrusive_ptr<MainLayer> mainLayer;
    boost::intrusive_ptr<MainGUI> root;
    std::unique_ptr<UserVO> player;
    std::unique_ptr<ChatUsersData> chatUsers;
    std::unique_ptr<ChatMessageData> chatMessages;
};
