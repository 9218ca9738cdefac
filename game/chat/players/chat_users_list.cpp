#include "game/chat/players/chat_users_list.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/chat/chat_panel.h"
#include "game/chat/chat_users_data.h"
#include "game/core/events.h"
#include "game/data/game_events.h"
#include "game/data/game_settings.h"
#include "game/events/party.h"
#include "game/gui/dialogs/action_menu.h"
#include "game/model/active_events.h"
#include "game/model/hero_clan.h"
#include "game/model/hero_raid.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

namespace {

constexpr int NewRowsPerFrame = 10;  // arriving among hundreds of players must not stop the game
constexpr int ChoiceHeight = 50, MenuMargin = 20;

UserVO& me() { return *World::sharedInstance()->user(); }
MainGUI* screen() { return World::sharedInstance()->gui(); }
GUIChatPanel* chat() { return screen() ? screen()->getChatPanel() : nullptr; }

/// An event lets the factions attack each other.
bool isFreeToAttack(const BaseUser& user) {
    if (user.nick == me().nick || user.kind == me().kind) return false;
    return std::ranges::any_of(me().events.getEvents(), [&](const auto& entry) {
        const ActiveEventVO& event = entry.second;
        const Event* const record = event.getArticle();
        const long from = event.getAttrByName("minLevel"), to = event.getAttrByName("maxLevel");
        const auto admits = [=](long level) { return level >= from && (to == 0 || level <= to); };
        return record && record->getFreeAssaults() && admits(me().level) && admits(user.level);
    });
}

}  // namespace

GUIChatUsersList* GUIChatUsersList::usersListView(TabType tab) {
    return engine::create<GUIChatUsersList>(tab);
}

GUIChatUsersList::GUIChatUsersList(TabType tab)
    : tabType(tab),
      listPanel(GUIListPanel::listPanel(false)),
      rows(listPanel),
      levelTo(World::sharedInstance()->getSettings().levelCap) {
    listPanel->setListSpace(2);
    addWidget(listPanel);
    if (tab == Near)
        follow({EvtChatUsersSignal148, EvtChatUsersDiff, EvtActiveEventsChanged, EvtUserLevelChanged});
    if (tab == ClanAndAllies)
        follow({EvtClanChanged, EvtClanSignal122, EvtClanMemberRemoved, EvtClanMemberOnline,
                EvtClanMemberOffline});
}

GUIChatUsersList::~GUIChatUsersList() {
    for (const auto& [nick, row] : rows) row->setParentList(nullptr);
    closeMenu();
}

void GUIChatUsersList::setWidthAndHeight(int width, int height) {
    Showing::setWidthAndHeight(width, height);
    listPanel->setWidthAndHeight(width, height);
}

// Who is listed

std::vector<GUIChatUsersList::Entry> GUIChatUsersList::players() const {
    std::vector<Entry> list;
    const auto add = [&](const BaseUser& user) {
        if (isShown(user)) list.push_back({user.nick, &user});
    };
    switch (tabType) {
        case Near:
            for (const auto& row : World::sharedInstance()->getChatUsersData()->getAllUsers()) add(row.item);
            break;
        case Friends: std::ranges::for_each(me().friends, add); break;
        case Raid:
            if (me().checkRaid()) std::ranges::for_each(me().raid.members, add);
            break;
        case Party:
            if (me().checkParty()) std::ranges::for_each(me().party.members, add);
            break;
        case Clan:
        case ClanAndAllies:
            std::ranges::for_each(me().clan.members, add);
            if (tabType == Clan) break;
            for (const auto& [id, ally] : me().clan.alliance)
                for (const auto& [position, user] : ally.members) add(user);
            break;
        case RaidStaff:
        case PartyStaff: std::ranges::for_each(staff, add); break;
    }
    return list;
}

bool GUIChatUsersList::isShown(const BaseUser& user) const {
    if (tabType == Near)
        return user.level >= levelFrom && user.level <= levelTo && (user.injured || !injuredOnly);
    if (areaId != 0) return user.online && user.areaId == areaId;
    return user.online || showOffline;
}

void GUIChatUsersList::fill() {
    int added = 0;
    rows.show(players(), [&](const Entry& it, GUIChatUser* row) -> GUIChatUser* {
        if (!row) {
            if (++added > NewRowsPerFrame) return nullptr;
            row = GUIChatUser::chatUser(*it.user, true);
            row->setParentList(this);
        } else if (!row->looksLike(*it.user)) {
            row->initWithChatUser(*it.user, true);
        }
        row->setVisualState(it.id == selectedNick ? GUIChatUser::SelectedLook : GUIChatUser::NormalLook);
        if (tabType == Near) isFreeToAttack(*it.user) ? row->addIconFight() : row->removeIconFight();
        return row;
    });
    if (added > NewRowsPerFrame) refresh();
    if (!selectedNick.empty() && !rows.get(selectedNick)) selectUser(nullptr);
}

void GUIChatUsersList::onNews(Evt, const EventParams&) {
    if (tabType == Near) countNear();
}

void GUIChatUsersList::countNear() const {
    if (GUIChatPanel* const panel = chat()) panel->onNearCountChange(long(players().size()));
}

void GUIChatUsersList::setStaffMembers(const AmfLongMap<BaseUser>& users) {
    staff.clear();
    for (const auto& [key, user] : users) staff.push_back(user);
    refresh();
}

void GUIChatUsersList::onClanInfo(long area) {
    if (area != 0) areaId = area;
    refresh();
}

void GUIChatUsersList::onRaidInfo() {
    refresh();
    if (GUIChatPanel* const panel = chat()) panel->onGroupInOut("raid", true);
}

void GUIChatUsersList::onRaidDissolved() {
    refresh();
    if (GUIChatPanel* const panel = chat()) panel->onGroupInOut("raid", false);
}

void GUIChatUsersList::onPartyInfo() {
    refresh();
    if (GUIChatPanel* const panel = chat()) panel->onGroupInOut("party", true);
}

void GUIChatUsersList::onPartyDissolved() {
    refresh();
    if (GUIChatPanel* const panel = chat()) panel->onGroupInOut("party", false);
}

// The player's filters

void GUIChatUsersList::setFilterSettings() {
    static const std::map<TabType, std::string> keys = {
        {Near, "all"}, {Friends, "friends"}, {Raid, "raid"}, {Party, "party"}, {Clan, "clan"}};
    const auto key = keys.find(tabType);
    if (key == keys.end()) return;
    const core::Amf* const stored = me().playersTabsFilters.find(key->second);
    const auto value = [&](const char* name) { return stored ? stored->find(name) : nullptr; };
    if (tabType != Near) return filteredByOffline(!value("offline") || bool(*value("offline")));
    filteredByLevelsAndInjured(
        value("levelFrom") ? long(*value("levelFrom")) : 0,
        value("levelTo") ? long(*value("levelTo")) : World::sharedInstance()->getSettings().levelCap,
        value("injuredOnly") && bool(*value("injuredOnly")));
}

void GUIChatUsersList::filteredByLevelsAndInjured(long from, long to, bool onlyInjured) {
    levelFrom = std::min(from, to);
    levelTo = std::max(from, to);
    injuredOnly = onlyInjured;
    countNear();
    refresh();
}

void GUIChatUsersList::filteredByOffline(bool show) {
    showOffline = show;
    refresh();
}

// The menu

void GUIChatUsersList::addMenuExtension(IGUIChatUserExtension* extension) {
    menuExtensions.emplace_back(extension);
}

void GUIChatUsersList::selectUser(GUIChatUser* row) {
    closeMenu();
    selectedNick = row ? row->getUser().nick : "";
    for (const auto& [nick, it] : rows)
        it->setVisualState(nick == selectedNick ? GUIChatUser::SelectedLook : GUIChatUser::NormalLook);
    GUIPopup* const menu = row ? screen()->getUserMenu() : nullptr;
    if (!menu || menuExtensions.empty()) return;
    screen()->setUserMenuHandler(this);
    userMenu = menu->getWeak();
    placeMenu(*menu, *row, true);
    question.await(Vesko::Network::Default::Request::getUserPubData(selectedNick),
                   [this](const Reply& reply) {
                       const core::Amf* const user = reply.record.find("user");
                       selectedUserData = user ? BaseUser(*user) : BaseUser();
                       fillMenu();
                   });
}

GUIPopup* GUIChatUsersList::openMenu() const {
    auto* const menu = static_cast<GUIPopup*>(userMenu.lock().get());
    return menu && menu->getHandler() == this ? menu : nullptr;
}

/// Beside the row, and lower when it would leave the screen.
void GUIChatUsersList::placeMenu(GUIPopup& menu, const GUIChatUser& row, bool fits) const {
    if (!menu.getIsOpen()) menu.open(fits);
    const engine::Point point = screen()->toLocal(row.toWorld({0, 0}));
    const int room = screen()->getHeight() - menu.getHeight();
    const int y = std::clamp(int(point.y), 0, std::max(room, 0));
    menu.setPosition(int(point.x), y, Place::Right | Place::Bottom);
    menu.setArrowPosition(std::max(int(point.y) - y, 0));
}

void GUIChatUsersList::fillMenu() {
    GUIPopup* const menu = openMenu();
    const GUIChatUser* const row = rows.get(selectedNick);
    if (!menu || !row) return;
    std::vector<std::pair<long, IGUIChatUserExtension::Item>> choices;
    for (const auto& extension : menuExtensions) {
        const auto more = extension->getActionButtons(&row->getUser(), selectedUserData);
        choices.insert(choices.end(), more.rbegin(), more.rend());
    }
    const bool fits = int(choices.size()) * ChoiceHeight + MenuMargin <= screen()->getHeight();
    menu->close();
    menu->open(fits);
    for (const auto& [id, item] : choices) menu->addButton(item.title, int(id), item.icon, item.color);
    placeMenu(*menu, *row, fits);
}

void GUIChatUsersList::closeMenu() {
    question.forget();
    if (GUIPopup* const menu = openMenu()) {
        menu->setHandler(nullptr);
        menu->close();
    }
}

void GUIChatUsersList::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    if (!sender || sender != openMenu()) return;
    const GUIChatUser* const row = rows.get(selectedNick);
    if (action == Click && row) {
        const BaseUser user = row->getUser();
        for (const auto& extension : menuExtensions) extension->onExecuteAction(id, &user, selectedUserData);
    }
    if (action == Click || action == Closed) selectUser(nullptr);
}
