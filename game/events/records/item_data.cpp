#include "game/events/records/item_data.h"

#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/data/tables.h"
#include "game/data/world_queries.h"
#include "game/events/items.h"

ItemPlaceType::ItemPlaceType(const core::Amf& place) {
    for (const auto& [name, count] : place) counts[name] = core::as<long>(count);
    stockable = !counts.empty();
    if (!stockable) counts[core::as<std::string>(place)] = 1;
}

EnchantsInfo::EnchantsInfo(const core::Amf& row) { core::readRecord(*this, row); }
ItemTarget::ItemTarget(const core::Amf& row) { core::readRecord(*this, row); }
ItemState::ItemState(const core::Amf& row) : m_Place(core::Amf()) { core::readRecord(*this, row); }

ItemData::ItemData(const core::Amf& row) : ItemState(row) {
    core::readRecord(*this, row);
    if (const core::Amf* id = row.find("itemTplId")) refreshArticle(core::as<long>(*id));
    if (const core::Amf* value = row.find("tradable"))
        m_Tradable = core::as<bool>(*value);
    else if (m_Article)
        m_Tradable = m_Article->tradable;
}

ItemData::ItemData(const ItemInfo& news) : m_Id(news.id) { updateWithItemInfo(news); }

void ItemData::updateWithItemInfo(const ItemInfo& news) {
    ItemState::operator=(news);
    refreshArticle(news.itemTplId);
    if (news.tradable)
        m_Tradable = *news.tradable;
    else if (m_Article)
        m_Tradable = m_Article->tradable;
    if (news.target) m_Target = *news.target;
}

void ItemData::clear() {
    ItemData empty;
    empty.m_Trade = m_Trade;
    empty.m_Place.stockable = m_Place.stockable;
    *this = std::move(empty);
}

void ItemData::refreshArticle(long itemTplId) {
    m_Article = worldTables ? worldTables->itemTpls.get(itemTplId) : nullptr;
}

long ItemData::getArticleMaxDurability() const {
    if (!m_Article) return 0;
    if (!m_Broken || !worldTables) return m_Article->maxDurability;
    return core::as<long>(m_Article->maxDurability * worldTables->settings.brokenItemMult);
}

long ItemData::getPlaceCount(const std::string& place) const {
    const auto found = m_Place.counts.find(place);
    return found == m_Place.counts.end() ? 0 : found->second;
}

void ItemData::setPlaceCount(const std::string& place, long count) {
    const auto found = m_Place.counts.find(place);
    if (found != m_Place.counts.end()) found->second = count;
}

void ItemData::changePlaceCount(const std::string& place, long difference) {
    setPlaceCount(place, getPlaceCount(place) + difference);
}

std::string ItemData::getMyPlace() const {
    for (const auto& [place, count] : m_Place.counts)
        if (count > 0) return place;
    return {};
}
