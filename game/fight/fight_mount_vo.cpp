/*
 * Models a mount as a fighter of its own, whose most health is not taken from the record when its
 * template is known.
 */
#include "game/fight/fight_mount_vo.h"

#include <boost/smart_ptr/make_shared.hpp>

#include "game/app/world.h"
#include "game/data/bots.h"
#include "game/data/items.h"
#include "game/events/records/item_data.h"
#include "game/fight/read_key.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"

boost::shared_ptr<FightMountVO> FightMountVO::create(BaseEvent* record) {
    const auto mount = boost::make_shared<FightMountVO>();
    mount->setUser(record);
    return mount;
}

void FightMountVO::setUser(BaseEvent* record) {
    // Must precede the base call, which works out the health rate through getMaxHp() and so needs
    // the template.
    m_Article = World::sharedInstance()->mountTpls.get(readKey<long>(record->getAmf(), "id"));
    m_Weapon = readKey<bool>(record->getAmf(), "weapon");
    FightUserVO::setUser(record);
}

long FightMountVO::getMaxHp() const {
    constexpr char Skill[] = "mountMaxHp";
    if (!m_Article) return FightUserVO::getMaxHp();
    // The template's value plus that of each item placed on this mount: 100 with items of 20 and
    // 30 gives 150.
    double sum = m_Article->getSkill(Skill);
    const std::string place = "mount_" + std::to_string(m_Article->getId());
    for (const auto& [id, item] : World::sharedInstance()->user()->bag.items)
        if (item.getArticle() && item.getPlaceCount(place) > 0) sum += item.getArticle()->getSkill(Skill);
    return static_cast<long>(sum);
}
