#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/object.h"
#include "game/data/forward.h"

class Indexes;

namespace engine {
class Data;
}

// Every static table, in the order in which the files are asked for: type, name, and the file's name where
// it is another one. The source file of the records has a TABLE_READER for each; all else comes from this
// list:
//     #define MEMBER(Type, name, ...) Type& name;
//     STATIC_TABLES(MEMBER)
#define STATIC_TABLES(TABLE)                                       \
    TABLE(AmfLongMap<AreaBot>, areaBots)                           \
    TABLE(AmfLongMap<Area>, areas)                                 \
    TABLE(AmfLongMap<AreaLinkConfirmation>, areaLinkConfirmations) \
    TABLE(AmfLongMap<AreaLink>, areaLinks)                         \
    TABLE(AmfLongMap<BotTpl>, botTpls)                             \
    TABLE(AmfLongMap<Level>, levels)                               \
    TABLE(AmfLongMap<Rank>, ranks)                                 \
    TABLE(AmfLongMap<Rank2>, ranks2)                               \
    TABLE(AmfLongMap<ItemTpl>, itemTpls)                           \
    TABLE(AmfMap<AmfMap<long>>, fightConst)                        \
    TABLE(AmfLongMap<Spell>, spells)                               \
    TABLE(AmfLongMap<DmgType>, dmgTypes)                           \
    TABLE(AmfLongMap<FightStand>, stands)                          \
    TABLE(AmfLongMap<ItemKind>, itemKinds)                         \
    TABLE(ItemSubTypes, itemSubtypes)                              \
    TABLE(ItemTypes, itemTypes)                                    \
    TABLE(AmfLongMap<ItemCategory>, itemCategories)                \
    TABLE(AmfLongMap<Slot>, slots)                                 \
    TABLE(AmfMap<Skill>, skills)                                   \
    TABLE(AmfLongMap<SkillGroup>, skillGroups)                     \
    TABLE(AmfLongMap<QueueTpl>, queueTpls)                         \
    TABLE(AmfLongMap<Part>, parts)                                 \
    TABLE(AmfMap<AmfMap<long>>, enums, "enum")                     \
    TABLE(AmfLongMap<PersonalSpell>, personalSpells)               \
    TABLE(AmfLongMap<SpellGroup>, spellGroups)                     \
    TABLE(AmfLongMap<VuroduAttack>, vuroduAttacks)                 \
    TABLE(AmfLongMap<VuroduRank>, vuroduRanks)                     \
    TABLE(AmfLongMap<TaskType>, taskTypes)                         \
    TABLE(AmfLongMap<Task>, tasks)                                 \
    TABLE(AmfLongMap<TaskGoal>, taskGoals)                         \
    TABLE(AmfLongMap<Npc>, npcs)                                   \
    TABLE(AmfLongMap<AreaObject>, areaObjects)                     \
    TABLE(AmfSettings, settings)                                   \
    TABLE(AmfLongMap<Quality>, qualities)                          \
    TABLE(AmfLongMap<Event>, events)                               \
    TABLE(AmfLongMap<EventGroup>, eventGroups)                     \
    TABLE(AmfLongMap<EventCounter>, eventCounters)                 \
    TABLE(AmfLongMap<BeltPlace>, beltPlaces)                       \
    TABLE(AmfMap<Smile>, smiles)                                   \
    TABLE(AmfLongMap<Trend>, trends)                               \
    TABLE(AmfLongMap<Template::Assault>, assaults)                 \
    TABLE(AmfLongMap<Template::ClanAssault>, clanAssaults)         \
    TABLE(ClanSettings, clanSettings)                              \
    TABLE(PartySettings, partySettings)                            \
    TABLE(AmfLongMap<Reputation>, reputations)                     \
    TABLE(ReputationRanks, reputationRanks)                        \
    TABLE(AmfLongMap<PunishmentType>, punishmentTypes)             \
    TABLE(AmfLongMap<PunishmentTpl>, punishmentTpls)               \
    TABLE(AmfMap<std::string>, translations, "translation")        \
    TABLE(AmfLongMap<RepairType>, repairTypes)                     \
    TABLE(AmfLongMap<Collection>, collections)                     \
    TABLE(AmfLongMap<CollectionType>, collectionTypes)             \
    TABLE(AmfLongMap<InstanceTpl>, instanceTpls)                   \
    TABLE(AmfLongMap<QueueTeam>, queueTeams)                       \
    TABLE(AmfLongMap<MountTpl>, mountTpls)                         \
    TABLE(AmfLongMap<Notification>, notifications)                 \
    TABLE(AmfLongMap<NpcItemGroup>, npcItemGroups)                 \
    TABLE(AmfLongMap<MountEffectOffset>, mountEffectsOffset)       \
    TABLE(AmfLongMap<SpellRank>, spellRanks)                       \
    TABLE(AmfLongMap<DailyBonus>, dailyBonuses)                    \
    TABLE(AmfLongMap<LevelInfo>, levelsInfo)                       \
    TABLE(AmfMap<Url>, urls)                                       \
    TABLE(AmfLongMap<Prof>, profs)                                 \
    TABLE(AmfLongMap<Recipe>, recipes)                             \
    TABLE(AmfLongMap<RecipeGroup>, recipeGroups)                   \
    TABLE(AmfLongMap<RecipeIngredient>, recipeIngredients)         \
    TABLE(AmfLongMap<SubArea>, subareas)                           \
    TABLE(AmfMap<Socnet>, socnets)                                 \
    TABLE(AmfLongMap<ItemGroup>, itemGroups)                       \
    TABLE(AmfLongMap<MoneyType>, moneyTypes)                       \
    TABLE(AmfLongMap<Badge>, badges)                               \
    TABLE(AmfLongMap<Curse>, curses)                               \
    TABLE(AmfLongMap<NpcItem>, npcItems)                           \
    TABLE(AmfLongMap<Farm>, farms)                                 \
    TABLE(AmfLongMap<FarmBot>, farmBots)                           \
    TABLE(AmfLongMap<FarmTool>, farmTools)                         \
    TABLE(AmfLongMap<FarmSeed>, farmSeeds)                         \
    TABLE(AmfLongMap<FarmNet>, farmNets)                           \
    TABLE(AmfLongMap<FarmImprove>, farmImproves)                   \
    TABLE(AmfLongMap<FarmResource>, farmResources)                 \
    TABLE(AmfLongMap<FarmPoint>, farmPoints)                       \
    TABLE(AmfLongMap<FarmPointGroup>, farmPointGroups)             \
    TABLE(AmfLongMap<FarmPointType>, farmPointTypes)               \
    TABLE(AmfLongMap<FightIcon>, fightIcons)                       \
    TABLE(VuroduSettings, vuroduSettings)                          \
    TABLE(AmfLongMap<Template::Injury>, injuries)                  \
    TABLE(AmfLongMap<Template::Kind>, kinds)                       \
    TABLE(AmfLongMap<HealRank>, healRanks)                         \
    TABLE(AmfMap<ShareBonus>, shareBonuses)                        \
    TABLE(AmfLongMap<EnchantSlotGroup>, enchantSlotGroups)         \
    TABLE(AmfMap<EnchantSlot>, enchantSlots)                       \
    TABLE(AmfLongMap<House>, houses)                               \
    TABLE(AmfLongMap<ChatChannel>, chatChannels)                   \
    TABLE(AmfLongMap<DoubleHandUpgrade>, doubleHandUpgrades)       \
    TABLE(AmfMap<MsgType>, msgTypes)                               \
    TABLE(AmfLongMap<Map>, maps)                                   \
    TABLE(AmfLongMap<SkeletonTpl>, skeletons)                      \
    TABLE(AmfLongMap<AreaPreloader>, areaPreloaders)               \
    TABLE(AmfLongMap<Look>, looks)                                 \
    TABLE(AmfLongMap<LookGroup>, lookGroups)                       \
    TABLE(AmfLongMap<SkinTint>, skinTints)                         \
    TABLE(AmfLongMap<IntroVideo>, introVideos)                     \
    TABLE(AmfMap<MenuButton>, menuButtons)                         \
    TABLE(AmfMap<Payment>, iosPayments)                            \
    TABLE(PaymentSettings, paymentSettings)                        \
    TABLE(AmfMap<ChatPicture>, chatPictures)                       \
    TABLE(AmfMap<Attr>, attrs)                                     \
    TABLE(AmfLongMap<BgTpl>, bgTpls)                               \
    TABLE(AmfLongMap<PartyDropMode>, partyDropModes)               \
    TABLE(AmfMap<Tutorial>, tutorials)                             \
    TABLE(AmfLongMap<TutorialTip>, tutorialTips)                   \
    TABLE(AmfMap<Lang>, langs)                                     \
    TABLE(AmfLongMap<GiftTpl>, giftTpls)

/// The static tables of the game. A table is only ever replaced whole, by its file; pointers to its records
/// hold until then. Include the headers of the records that you read.
class Tables {
    struct Storage;
    std::unique_ptr<Storage> storage;

public:
    Tables();
    ~Tables();
    Tables(const Tables&) = delete;
    Tables& operator=(const Tables&) = delete;

    /// What a table's file says. To read it takes long, but needs nothing of the game: a worker can do it.
    static engine::intrusive_ptr<engine::Object> read(const std::string& file, const char* bytes,
                                                      size_t size);

    /// Replaces a table by its file, named as the server names it. Answers what is wrong with the file, and
    /// then nothing has changed; an empty text when all went well.
    std::string install(const std::string& file, const char* bytes, size_t size);
    /// Takes what a worker has read of the file.
    std::string install(const std::string& file, engine::Data* data);
    /// Whether the file was installed, in this login or, but for the settings, in an earlier one.
    bool isInstalled(const std::string& file) const { return installed.contains(file); }
    /// Forgets what doesn't outlive a login: the settings, also those of the dragon, and the indexes.
    void reset();

    static std::vector<std::string> files();
    /// Settings, areas and items: without them no game can start, and empty ones are refused.
    static bool isEssential(const std::string& file);

#define MEMBER(Type, name, ...) Type& name;
    STATIC_TABLES(MEMBER)
#undef MEMBER
    Indexes& indexes;

private:
    class Content;
    std::string install(Content& content);

    std::set<std::string> installed;
};
