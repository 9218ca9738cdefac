/*
 * Builds item templates from AMF rows and answers questions about them. The base constructor fills
 * the fields first, then the template's constructor splits the spell animation text into its
 * parts. The queries about spell targets and sellers also need worldTables, and without it they
 * answer false or an empty list.
 */
#include "game/data/items.h"

#include <algorithm>
#include <cstdlib>

#include "game/data/game_settings.h"
#include "game/data/indexes.h"
#include "game/data/npcs.h"
#include "game/data/table_reader.h"
#include "game/data/tables.h"
#include "game/data/world_queries.h"

namespace {

/// Up to the mark, which is dropped; text keeps the rest.
std::string cut(std::string& text, char mark) {
    // Without the mark, find gives npos and min turns it into the length, so the whole text is the
    // piece and the rest becomes empty.
    const size_t end = std::min(text.find(mark), text.size());
    std::string piece = text.substr(0, end);
    text.erase(0, end + 1);
    return piece;
}

}  // namespace

ItemTplBase::ItemTplBase(const core::Amf& row) { core::readRecord(*this, row); }

// "cast/spellView1#hit:500/glow" gives the actor label "cast" and view "spellView1", the target
// label "hit", view "glow" and a delay of 0.5.
ItemTpl::ItemTpl(const core::Amf& row) : ItemTplBase(row) {
    if (spellAnim.empty()) return;

    std::string rest = spellAnim;
    m_ActorSpellAnim = cut(rest, '#');
    m_TargetSpellAnim = cut(rest, '#');

    rest = m_ActorSpellAnim;
    m_ActorSpellLabel = cut(rest, '/');
    m_ActorSpellView = cut(rest, '/');

    rest = m_TargetSpellAnim;
    std::string label = cut(rest, '/');
    m_TargetSpellView = cut(rest, '/');
    // After this cut `label` holds just what followed the colon, in milliseconds. With no colon it
    // is empty, strtod gives 0 and there is no delay.
    m_TargetSpellLabel = cut(label, ':');
    m_TargetSpellLabelDelay = static_cast<float>(std::strtod(label.c_str(), nullptr) / 1000);

    // These two names are placeholders that each item fills with its own view. It must come after
    // the split, and other views stay as they are.
    for (std::string* view : {&m_ActorSpellView, &m_TargetSpellView}) {
        if (*view == "spellView1") *view = spellView1Android;
        if (*view == "spellView2") *view = spellView2Android;
    }
}

double ItemTpl::getSkill(const std::string& code) const {
    const double* skill = skills.get(code);
    return skill ? *skill : 0;
}

// The numbers of the target types are looked up by name in the fight constants, not written here.
bool ItemTpl::isDirect() const {
    if (!worldTables) return false;
    return spellTargetType == numberOf(worldTables->fightConst, "spellTargetType", "opp") ||
           spellTargetType == numberOf(worldTables->fightConst, "spellTargetType", "self");
}

// The item's own sellers come first, then those of the pack that contains it. The pointers lead
// into the NPC table and must not outlive it.
std::vector<const Npc*> ItemTpl::getNpcsToBuyFrom(bool withShopOnly) const {
    std::vector<const Npc*> npcs;
    if (!worldTables) return npcs;
    // The setting lists item kinds, so this compares the kind and not the template's id.
    for (const auto& [position, kind] : worldTables->settings.questItemId)
        if (kind == kindId) return npcs;

    const auto addSellers = [&](long itemTplId) {
        for (const NpcItem* offer : worldTables->indexes.offersOfItem(itemTplId)) {
            const Npc* npc = worldTables->npcs.get(offer->npcId);
            // An offer whose NPC isn't in the table is skipped.
            if (npc && !(withShopOnly && npc->shopDescr.empty())) npcs.push_back(npc);
        }
    };
    addSellers(id);
    if (packItemTplId) addSellers(packItemTplId);
    return npcs;
}

TABLE_READER(AmfLongMap<ItemTpl>)
