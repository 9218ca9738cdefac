#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/core/amf_map.h"
#include "game/core/event_dispatcher.h"
#include "game/core/expression_tree.h"
#include "game/data/forward.h"

class ActiveEvents;
class Bag;
class FightResultsCL;
class Message;
class UserSlots;
struct BaseUser;
struct Bonus;
struct BuffData;
struct CalendarItem;
struct ClanRequestEvent;
struct FollowedQuestType;
struct GagSet;
struct GoalData;
struct GoalVO;
struct HeroClan;
struct HeroFarmPoint;
struct HeroRaid;
struct Mode;
struct Money;
struct MoneyBonus;
struct NpcDialog;
struct NpcDialogData;
struct OnlineBonus;
struct PartyInfoEvent;
struct PartyItem;
struct PartyRequestEvent;
struct PartyType;
struct ProcessQuestData;
struct ProcessQuestReply;
struct QueueData;
struct QueueRequest;
struct RaidRequestEvent;
struct RaidType;
struct TaskData;
struct TaskVO;
struct UserFarmPointVO;
struct UserFullPubData;
struct UserHouse;
struct UserInfo;
struct UserLooks;
struct UserQueue;
struct UserRecipe;
struct UserTracking;
struct VuroduVO;

// The bigger things that the player has. Include the headers of what you read.
#define PLAYER_RECORDS(MEMBER)                            \
    /* Things */                                          \
    MEMBER(Bag, bag)                                      \
    MEMBER(UserSlots, slots)                              \
    MEMBER(UserLooks, looks)                              \
    MEMBER(VuroduVO, vurodu)                              \
    MEMBER(AmfLongMap<BuffData>, buffs)                   \
    MEMBER(AmfLongMap<UserHouse>, houses)                 \
    MEMBER(AmfLongMap<UserRecipe>, recipes)               \
    /* Quests */                                          \
    MEMBER(AmfLongMap<TaskVO>, tasks)                     \
    MEMBER(AmfLongMap<FollowedQuestType>, followedQuests) \
    MEMBER(NpcDialogData, currentNpc)                     \
    MEMBER(ProcessQuestData, questProcess)                \
    /* Farming: his points, and those around him */       \
    MEMBER(AmfLongMap<UserFarmPointVO>, farmPoints)       \
    MEMBER(AmfLongMap<UserFarmPointVO>, areaFarmPoints)   \
    /* Other players */                                   \
    MEMBER(std::vector<BaseUser>, friends)                \
    MEMBER(PartyInfoEvent, party)                         \
    MEMBER(HeroRaid, raid)                                \
    MEMBER(HeroClan, clan)                                \
    MEMBER(std::vector<UserTracking>, userTracking)       \
    MEMBER(UserFullPubData, fullPubData)                  \
    /* What goes on */                                    \
    MEMBER(ActiveEvents, events)                          \
    MEMBER(AmfLongMap<CalendarItem>, calendar)            \
    MEMBER(AmfLongMap<UserQueue>, queues)                 \
    MEMBER(FightResultsCL, fightResults)                  \
    /* The account */                                     \
    MEMBER(Bonus, dailyBonus)                             \
    MEMBER(OnlineBonus, onlineBonus)                      \
    MEMBER(MoneyBonus, moneyBonus)                        \
    MEMBER(Mode, mode)                                    \
    MEMBER(GagSet, gag)                                   \
    MEMBER(AmfLongMap<PunishmentTpl>, punishments)

/// The player who is logged in: all that the client knows of his character and his account, and what he can
/// do with it. World::user() has the only one; a new login brings a new one.
///
/// Read the fields as you like. Whatever has a setter is changed through it: the setters tell the windows,
/// which hear of it at the start of the next frame.
class UserVO : public ExpressionObject, public ExpressionPlayer, public EventListener {
    struct Records;
    std::unique_ptr<Records> records;

public:
    UserVO();
    ~UserVO() override;

    /// News from the server; game/model/updates/ reads them.
    void onMessage(Message* message);
    void onServerMessageEventUserInfo(const UserInfo* info);
    /// The connection was lost. What he was waiting for isn't answered any more, and his next news are
    /// complete.
    void onSessionReset();

#define MEMBER(Type, name) Type& name;
    PLAYER_RECORDS(MEMBER)
#undef MEMBER

    // The character.
    std::string nick;
    long level = 0, exp = 0;
    long gender = 0;
    long honor = 0, honor2 = 0, rank = 0, rank2 = 0;
    long repRankId = 0;  // the reputation rank that he reached last
    long kind = 0;       // his faction
    long trend = 0;      // his class
    long areaId = 0;
    long botTplId = 0;  // whose shape he has taken; 0 for his own
    bool invis = false;
    bool admin = false;
    bool mentor = false;
    bool inTrade = false;
    AmfMap<double> skills;
    AmfMap<long> attrs;
    AmfLongMap<long> parts;
    AmfLongMap<long> mounts;       // templates, by position
    AmfLongMap<long> collections;  // progress, by collection
    std::vector<long> spellIds;
    long activeFarmProf = 0;
    long profChangeCnt = 0;
    AmfLongMap<long> areaLinks;  // what quests have to say about a way
    AmfMap<bool> clanAccess;

    // Money; none while it isn't known.
    long gameCoins = 0, realCoins = 0;

    // What refills, from one time to another, in server time.
    double agilT0 = 0, agilT1 = 0;
    double hpT0 = 0, hpT1 = 0;
    double instAgilT0 = 0, instAgilT1 = 0;
    double instantKillTime = 0;

    void setExp(long value);
    void setKind(long value);
    void setLevel(long value);
    void setHonor(long value);
    void setHonor2(long value);
    void setRank(long value);
    void setRank2(long value);
    void setTrend(long value);
    void setArea(long value);
    /// Keeps the amounts that it doesn't tell.
    void setMoney(const Money& money);
    /// Keeps the attributes that it doesn't name.
    void setAttrs(const std::map<std::string, long>& values);
    void setLangsMask(long mask);
    void onMoneyIncome(long amount, bool real);

    const Area* getArea() const;
    long getRepRankId() const { return repRankId; }
    const std::vector<long>& getSpellIds() const { return spellIds; }
    const UserRecipe* getRecipeById(long id) const;
    ActiveEvents& getEvents() const { return events; }
    const UserQueue* getQueueById(long id) const;
    /// updated: the player stands in that queue.
    void updateQueueInfo(const QueueData& news, bool updated, bool notify);

    // What follows from all that.
    long getLevel() const override { return level; }
    long getKind() const override { return kind; }
    long getGender() const override { return gender; }
    long getRank() const override { return rank; }
    long getRank2() const override { return rank2; }
    long getAreaId() const override { return areaId; }
    long getBotTplId() const override { return botTplId; }
    long getHp() const override;
    long getMaxHp() const override { return getSkill("maxHp"); }
    double getAgil() const;
    /// The stamina for instances.
    double getInstAgil() const;
    double getAttr(const std::string& name) const override;
    long getSkill(const std::string& name) const;
    long getVurodu() const override;
    long getAllyArea() const override;
    long getEnemyArea() const override;
    long getMoneyWithType(long type) const;
    const BuffData* getBuffWithItemTplId(long itemTplId) const;
    /// The mount that he rides; 0 for none.
    long getMountTplId() const;
    bool getIsMountsExist(long mountTplId) const;
    /// Something on him forbids parties.
    bool isNoParty() const;
    /// His health is so low that he should eat first.
    bool shouldShowAttackWarning() const;

    // Belts, shortcuts, automatic use and favourites.
    std::string currentBelt = "belt";  // or "belt2"
    bool beltLocked = false;
    std::vector<long> linkedArticles;  // item templates
    std::vector<long> storeFavorites;  // offers of the global store
    AmfLongMap<long> autoUseItemTpls;

    const std::string& getCurrentBelt() const { return currentBelt; }
    void setActiveBelt(const std::string& belt);
    /// Only while it isn't locked.
    void switchBelt();
    void lockBelt(bool locked) { beltLocked = locked; }
    long getCurrentBeltWeight() const;
    long getCurrentBeltAvailableWeight() const;

    /// -1 when it has no shortcut.
    int getShortcutIndex(long itemTplId) const;
    void addShortcut(long itemTplId);
    void removeShortcut(long itemTplId);

    bool getIsAutocharge(long itemTplId) const;
    void enableAutocharge(long itemTplId);
    void disableAutocharge(long itemTplId);
    bool foodInAutoUse() const;

    bool isLikeNpcItem(long npcItemId) const;
    void setLikeNpcItem(long npcItemId, bool like);

    // What his client keeps on the server, each setting by itself.
    AmfMap<bool> ignoreList;
    AmfMap<bool> mapSettings;
    AmfMap<bool> bonusNetworks;
    AmfMap<long> expirableItems;  // item templates, by item
    core::Amf storeSettings, bottomPanelSettings, chatParams, slotsSeen, fightListSettings,
        playersTabsFilters, tutorials, globalSettings;
    bool veryFirstLogin = false;
    bool veryFirstLoginApplied = false;

    void loadCustomData(const std::string& key, const std::string& base64);
    void saveCustomData(const core::Amf& value, const std::string& key);
    /// A new player gets shortcuts to what he starts with.
    void checkVeryFirstLogin(const AmfMap<std::string>& customData);

    void addIgnore(const std::string& nick);
    void removeIgnore(const std::string& nick);
    bool isIgnored(const std::string& nick) const { return ignoreList.contains(nick); }
    void addMapSettings(const std::string& name, bool value);
    bool getMapSettings(const std::string& name) const;
    /// Until the next login.
    void resetMapSettings() { mapSettings.clear(); }
    void addBonusNetworksSettings(const std::string& network, bool value);
    bool getBonusNetworksSettings(const std::string& network) const;
    void saveStoreSettings(bool hide, long trend);
    const core::Amf& getStoreSettings() const { return storeSettings; }
    void saveBeltSettings(const std::string& belt);
    void saveSlidersSettings(long left, long right);
    /// Counts from the next login on.
    void saveChatParams(const core::Amf& tabs);
    const core::Amf& getChannelTabsParams() const { return chatParams; }
    void setChatSettings(const std::string& tab, const core::Amf& filters);
    void saveSlotWithoutQuestionMark(const std::string& group, const std::string& slot);
    bool isSlotWithQuestionMark(const std::string& group, const std::string& slot) const;
    void saveFightListSettings(const std::string& name, bool value);
    void saveHideFightHints(bool hide);
    /// prefix: "my" for the allies' list, "opp" for the opponents'.
    void saveShowDeads(bool show, const std::string& prefix);
    void setTutorialDone(const std::string& code);
    void createExpirableItemSettings(const core::Amf& value);
    void saveExpirableItemSettings();
    void saveGlobalSettings();
    void saveIntroMusicState();
    bool isMusicEnabled() const;

    // Quests.
    /// Null when he hasn't got it.
    const TaskVO* getTaskVOById(long taskId) const;
    const GoalVO* getGoalVOById(long goalId) const;
    void updateTask(const TaskData& news);
    void updateGoal(const GoalData& news);
    void setTaskNew(long taskId, bool value);
    void setTaskWasShown(long taskId, bool value);
    void setTaskProgressState(long taskId, bool value);
    /// The goal that he follows on the map; 0 for none.
    long getFollowGoal() const;
    void setFollowGoal(long goalId);
    /// Answers the first quest, and follows its next goal; 0 without quests.
    long getFirstTaskIdAndActivateFollow();

    // Talking to an NPC.
    void updateCurrentNpc(const NpcDialog* dialog);
    void updateQuestProcess(const ProcessQuestReply* reply);
    /// Both answer the number of the command; -1 when it wasn't sent.
    long processQuest(long questId);
    long processQuestSubpoint(long questId, long subpointId);

    // Farming.
    using FarmPointsById = std::map<long, UserFarmPointVO>;
    UserFarmPointVO* getUserFarmPointById(long id);
    UserFarmPointVO* getAreaFarmPointById(long id);
    /// Null when his clan isn't at war.
    const HeroFarmPoint* getClanWarUserFarmPoint(long id) const;
    /// He has set a net.
    void addUserFarmPoint(long farmPointId, const std::string& netItemId);
    /// He has improved the ground.
    void addUserFarmPoint(long farmPointId, long improveId, double improveTime);
    void removeUserFarmPoint(long id);
    /// Where he has something to do, by areas.
    std::map<long, FarmPointsById> getActiveUserFarmPointsByAreas() const;
    long getActiveUserFarmPointsCount() const;
    long getUsedUserFarmPointsCount() const;
    long getClanWarUsedUserFarmPointsCount() const;
    bool checkNewFarmPointsAvailable() const;
    /// Whether he is good enough for it.
    bool checkFarmPointAvailable(const FarmPoint* point) const;
    long getQualityByFarmPoint(const FarmPoint* point) const;
    long getCurQualityByFarm(const Farm* farm) const;
    /// What he still lacks.
    long getRepAttrRemained(const Reputation* reputation, long quality) const;
    long getRepAttrRemainedByFarmPoint(const FarmPoint* point) const;

    // Other players, told apart by nick.
    bool isMe(const BaseUser* user) const;
    void addFriend(const BaseUser& user);
    void removeFriend(const std::string& nick);
    bool isFriend(const BaseUser& user) const;
    void setParty(const PartyType& news);
    void setRaid(const RaidType& news);
    void dissolveParty();
    void dissolveRaid();
    void dissolveClan();
    bool isPartyMember(const BaseUser* user) const;
    bool isRaidMember(const BaseUser* user) const;
    bool isClanMember(const BaseUser* user) const;
    bool isRaidLeader(const BaseUser* user) const;
    bool isMePartyLeader() const;
    bool isMeRaidLeader() const;
    bool isMeClanLeader() const;
    /// Loot of the party; null when there is no such item.
    const PartyItem* getPartyItemById(const std::string& id) const;
    /// "chest_out_money": taking the clan's money.
    bool getClanAccess(const std::string& right) const;
    /// Their clan is at war with his.
    bool canClanAttack(const BaseUser* user) const;
    bool areCursesAtBag() const;

    // Invitations, shown as notices; not those of ignored players.
    void onServerMessageEventFriendRequest(const BaseUser& sender);
    void onServerMessageEventPartyRequestEvent(const PartyRequestEvent* request);
    void onServerMessageEventRaidRequestEvent(const RaidRequestEvent* request);
    void onServerMessageEventClanRequestEvent(const ClanRequestEvent* request);
    void onServerMessageEventQueueRequest(const QueueRequest* request);

    // Who may write in a channel of the chat. exact: he has reached the level just now.
    bool checkTrade(bool exact) const;
    bool checkPartySearch(bool exact) const;
    bool checkClan() const;
    bool checkParty() const;
    bool checkRaid() const;
    bool checkMentor() const { return mentor; }

    // Shopping.
    /// Counts of what he has bought, by NPC and group.
    AmfLongMap<AmfLongMap<long>> npcItemGroups;

    /// False when nothing was sent. An alert has told him why; for want of money it has the given text.
    bool buyNpcItem(const NpcItem& item, long count, const std::string& shortageText);
    void waitNpcItemResult(long seq, const NpcItem& item, long count);
    void onNpcItemResult(long seq, bool result, const AmfLongMap<NpcItem>& items);
    long getNpcItemGroupsCount(const NpcItem& item) const;
    void setNpcItemGroupsCount(const NpcItem& item, long count);
    /// How many more he may buy; -1 without a limit.
    long getNpcItemMaxCount(const NpcItem& item) const;
    long getBadges(long badgeId) const;

    // Conditions about him.
    long itemCount(long itemTplId, const std::string& place) const override;
    long collectionItemCount(long targetItemTplId) const override;
    bool isAdmin() const override { return admin; }
    bool hasMount(long mountTplId) const override { return getIsMountsExist(mountTplId); }
    bool isTaskFinished(long taskId) const override;
    bool isTaskGoalInProgress(long goalId) const override;
    bool isRecipeLearned(long recipeId) const override { return getRecipeById(recipeId); }

    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    /// What he has bought and the server hasn't confirmed yet.
    struct NpcItemResult {
        long npcItemId, npcId, npcItemGroupId, count;
    };

    void saveLinkedCells();
    void saveStoreFavorites();
    /// Unless he follows a goal already.
    void followNextGoal(const TaskVO& task);

    std::map<long, NpcItemResult> npcItemResults;  // by the number of the command
    bool isRealMoneyKnown = false;
};
