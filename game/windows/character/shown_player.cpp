#include "game/windows/character/shown_player.h"

#include "game/app/world.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "game/model/user_vo.h"

namespace {

const UserVO& me() { return *World::sharedInstance()->user(); }
const UserFullPubData& profile() { return me().fullPubData; }

}  // namespace

BaseUser ShownPlayer::user() const {
    BaseUser user;
    if (other) {
        user = profile();
        user.clan = {};
        user.clan.title = profile().clan.title;
        user.clan.icon = profile().clan.icon;
    } else {
        user.nick = me().nick;
        user.level = me().getLevel();
        user.rank = me().getRank();
        user.rank2 = me().getRank2();
        user.kind = me().getKind();
        user.trend = me().trend;
        user.clan.title = me().clan.getTitle();
        user.clan.icon = me().clan.getIcon();
    }
    user.online = true;
    return user;
}

long ShownPlayer::gender() const { return other ? profile().gender : me().getGender(); }
const UserLooks& ShownPlayer::looks() const { return other ? profile().getLooks() : me().looks; }
const AmfLongMap<long>& ShownPlayer::parts() const { return other ? profile().getParts() : me().parts; }
const AmfMap<double>& ShownPlayer::skills() const { return other ? profile().getSkills() : me().skills; }
const AmfMap<ItemData>& ShownPlayer::items() const { return other ? profile().getItems() : me().bag.items; }

VuroduVO ShownPlayer::vurodu() const {
    if (!other) return me().vurodu;
    VuroduVO dragon;
    dragon.updateInfo(profile().getVurodu());
    return dragon;
}
