/*
 * Shows the players of one tab as rows and runs the menu that opens beside a selected one. fill()
 * walks the tab's source through forEachPlayer and isShown and brings the rows, which are found by
 * nick, in line with it. selectUser marks a row, places the shared menu and asks the server about
 * the player; popupMenu adds the buttons once the answer is there, and onWidgetAction passes a
 * click to the extensions. The selection is kept as a nick, so it outlives refilling, and
 * closePopup ends both menu and question.
 */
#include "game/chat/players/chat_users_list.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/chat/chat_panel.h"
#include "game/chat/chat_users_data.h"
#include "game/chat/players/chat_user_actions.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/game_events.h"
#include "game/data/game_settings.h"
#include "game/events/party.h"
#include "game/gui/dialogs/action_menu.h"
#include "game/gui/kit/parts.h"
#include "game/gui/kit/resting_frame.h"
#include "game/gui/widgets/label.h"
#include "game/model/active_events.h"
#include "game/model/hero_clan.h"
#include "game/model/hero_raid.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

namespace Font = Gui::Default::Font;

namespace {

UserVO& me() { return *World::sharedInstance()->user(); }
GUIChatPanel* chat() { return world().gui() ? world().gui()->getChatPanel() : nullptr; }

/// An event lets the factions attack each other.
bool checkAssaultByUser(const BaseUser& user) {
    if (user.nick == me().nick || user.kind == me().kind) return false;
    return std::ranges::any_of(me().events.getEvents(), [&](const auto& entry) {
        const ActiveEventVO& event = entry.second;
        const Event* const record = event.getArticle();
        const long from = event.getAttrByName("minLevel"), to = event.getAttrByName("maxLevel");
        // A maxLevel of 0 means no upper limit: 10 and 0 admit level 10 and level 60, but not 9.
        // Both players have to fit the same event.
        const auto admits = [=](long level) { return level >= from && (to == 0 || level <= to); };
        return record && record->getFreeAssaults() && admits(me().level) && admits(user.level);
    });
}

}  // namespace

GUIChatUsersList* GUIChatUsersList::usersListView(TabType tab) {
    return engine::create<GUIChatUsersList>(tab);
}

// The members are set in the order of their declaration. tabType has to come first, as isInPopup()
// reads it for the title's font, and listPanel before rows, which is built on it.
GUIChatUsersList::GUIChatUsersList(TabType tab)
    : tabType(tab),
      title(Gui::Kit::createLabel("", {0, 0, 0}, isInPopup() ? Font::normalBold() : Font::hugeBold())),
      info(frame()),
      listPanel(GUIListPanel::listPanel(false)),
      buttonsFrame(engine::create<GUIRestingFrame>(10)),
      rows(listPanel),
      filter(getDefaultFilter()) {
    listPanel->setListSpace(2);
    info->setLayoutAnchor(Place::Centre)->setLayout(Column);
    Gui::Kit::stack(this, {title, info, listPanel, buttonsFrame});
    setLayoutAnchor(Place::CentreX | Place::Bottom)->setLayout(Column, 5);
    if (isInPopup()) {
        setClientMargin(10, 10, 10, 10);
        addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellowOrangeNoise()));
        // Popups bring their own commands. Other tabs rely on extensions added from outside;
        // without one, selecting a row marks it but opens no menu.
        addMenuExtension(new ChatUserActions);
        setWidthAndHeight(350, 280);
    }
    if (tab == ClanAndAllies) {
        title->setString(TRANSLATE("Союзники") + ":");
        follow({EvtClanChanged, EvtClanSignal122, EvtClanMemberRemoved, EvtClanMemberOnline,
                EvtClanMemberOffline});
    }
    if (tab == Near) {
        follow({EvtChatUsersSignal148, EvtChatUsersDiff, EvtActiveEventsChanged, EvtEventsInfo,
                EvtUserLevelChanged});
    }
}

GUIChatUsersList::~GUIChatUsersList() {
    // Rows keep a bare pointer to the list, and the menu may have it as its handler. Both are
    // taken back here, together with the pending question, whose function uses this.
    for (const auto& [nick, row] : rows) row->setParentList(nullptr);
    closePopup();
}

// Who is listed

void GUIChatUsersList::forEachPlayer(const std::function<void(const BaseUser&)>& function) const {
    const auto tell = [&](const BaseUser& user) {
        if (isShown(user)) function(user);
    };
    switch (tabType) {
        case Near:
            for (const auto& row : World::sharedInstance()->getChatUsersData()->getAllUsers()) tell(row.item);
            break;
        case Friends: std::ranges::for_each(me().friends, tell); break;
        case Raid:
            if (me().checkRaid()) std::ranges::for_each(me().raid.members, tell);
            break;
        case Party:
            if (me().checkParty()) std::ranges::for_each(me().party.members, tell);
            break;
        case Clan:
        case ClanAndAllies:
            std::ranges::for_each(me().clan.members, tell);
            if (tabType == Clan) break;
            for (const auto& [id, ally] : me().clan.alliance)
                for (const auto& [position, user] : ally.members) tell(user);
            break;
        case RaidStaff:
        case PartyStaff: std::ranges::for_each(staff, tell); break;
    }
}

bool GUIChatUsersList::isShown(const BaseUser& user) const {
    if (tabType == Near)
        return user.level >= filter.levelFrom && user.level <= filter.levelTo &&
               (user.injured || !filter.injuredOnly);
    // An area, once given by onClanInfo, replaces the filter for offline players: only those
    // online in that area remain.
    if (areaId != 0) return user.online && user.areaId == areaId;
    return user.online || filter.showOffline;
}

void GUIChatUsersList::fill() {
    // These point to the records that forEachPlayer hands out, not to copies, so the records must
    // stay in place until rows.show is done.
    std::vector<const BaseUser*> players;
    forEachPlayer([&](const BaseUser& user) { players.push_back(&user); });
    rows.show(players, [&](const BaseUser& user, GUIChatUser* row) {
        // A player who already has a row comes with it; only for a new one is a row created. Look
        // and icon are set for both, because a reused row still has those of the last time.
        if (!row) {
            row = engine::create<GUIChatUser>();
            row->setIsHidden(true);  // until the list has found its place
            row->setParentList(this);
        }
        row->initWithChatUser(user, true);
        row->setVisualState(user.nick == selectedNick ? GUIChatUser::SelectedLook : GUIChatUser::NormalLook);
        if (tabType == Near) checkAssaultByUser(user) ? row->addIconFight() : row->removeIconFight();
        return row;
    });
    // The selected player may have dropped out of the list; then his menu has to go too, as
    // popupMenu needs his row.
    if (!selectedNick.empty() && !rows.get(selectedNick)) selectUser(nullptr);
    updateButtonsFrame();
    if (isInPopup()) fitRows();
}

void GUIChatUsersList::onNews(Evt, const EventParams&) {
    if (tabType == Near) countNear();
}

void GUIChatUsersList::countNear() const {
    long count = 0;
    forEachPlayer([&](const BaseUser&) { ++count; });
    if (GUIChatPanel* const panel = chat()) panel->onNearCountChange(count);
}

bool GUIChatUsersList::getColorByNick(const std::string& nick, engine::Rgb& color) const {
    const GUIChatUser* const row = userByNick(nick);
    if (row) color = GUIChatUser::colorOf(nick, row->getUser().kind);
    return row != nullptr;
}

void GUIChatUsersList::setStaffMembers(const AmfLongMap<BaseUser>& users) {
    staff.clear();
    for (const auto& [key, user] : users) staff.push_back(user);
    fill();
}

void GUIChatUsersList::onClanInfo(long area) {
    if (area != 0) areaId = area;
    isInPopup() ? fill() : refresh();
}

void GUIChatUsersList::onRaidInfo() { onGroup("raid", me().checkRaid()); }

void GUIChatUsersList::onPartyInfo() { onGroup("party", me().checkParty()); }

void GUIChatUsersList::onGroup(const std::string& group, bool in) {
    refresh();
    if (GUIChatPanel* const panel = chat()) panel->onGroupInOut(group, in);
}

// The player's filters

static const std::string& filterKey(GUIChatUsersList::TabType tab) {
    // Indexed by the number of the tab, so the order must be that of TabType: Near is 0 and yields
    // "all", Clan is 4 and yields "clan".
    static const std::string keys[] = {"all", "friends", "raid", "party", "clan", "", "", ""};
    return keys[tab];
}

GUIChatUsersList::Filter GUIChatUsersList::getDefaultFilter() const {
    return {.levelTo = World::sharedInstance()->getSettings().levelCap};
}

void GUIChatUsersList::setFilterSettings() {
    const core::Amf* const stored = me().playersTabsFilters.find(filterKey(tabType));
    Filter wanted = getDefaultFilter();
    const auto read = [&](const char* name, auto& value) {
        // A value that wasn't stored keeps its default, and so does each of them when nothing is
        // stored for this tab.
        if (const core::Amf* const found = stored ? stored->find(name) : nullptr) value = *found;
    };
    read("levelFrom", wanted.levelFrom);
    read("levelTo", wanted.levelTo);
    read("injuredOnly", wanted.injuredOnly);
    read("offline", wanted.showOffline);
    if (tabType == Near)
        filteredByLevelsAndInjured(wanted.levelFrom, wanted.levelTo, wanted.injuredOnly);
    else
        filteredByOffline(wanted.showOffline);
}

void GUIChatUsersList::saveFilterSettings() const {
    using core::Amf;
    const auto record = tabType == Near ? std::map<std::string, Amf>{{"levelFrom", filter.levelFrom},
                                                                     {"levelTo", filter.levelTo},
                                                                     {"injuredOnly", filter.injuredOnly}}
                                        : std::map<std::string, Amf>{{"offline", filter.showOffline}};
    if (!isInPopup()) me().setChatSettings(filterKey(tabType), record);
}

void GUIChatUsersList::filteredByLevelsAndInjured(long from, long to, bool onlyInjured) {
    // The limits may come in either order: 20 and 10 are kept as 10 and 20. Saving is a separate
    // call.
    filter.levelFrom = std::min(from, to);
    filter.levelTo = std::max(from, to);
    filter.injuredOnly = onlyInjured;
    countNear();
    refresh();
}

void GUIChatUsersList::filteredByOffline(bool show) {
    filter.showOffline = show;
    refresh();
}

// The menu

void GUIChatUsersList::addMenuExtension(IGUIChatUserExtension* extension) {
    menuExtensions.emplace_back(extension);
}

void GUIChatUsersList::removeMenuExtension(IGUIChatUserExtension* extension) {
    const auto it =
        std::ranges::find_if(menuExtensions, [=](const auto& own) { return own.get() == extension; });
    if (it == menuExtensions.end()) return;
    it->release();
    menuExtensions.erase(it);
}

void GUIChatUsersList::selectUser(GUIChatUser* row) {
    // Has to come first: it drops the question about the previous player, whose answer would
    // otherwise arrive under the new selection, and gives up the menu before it is taken again.
    closePopup();
    selectedNick = row ? row->getUser().nick : "";
    for (const auto& [nick, it] : rows)
        it->setVisualState(nick == selectedNick ? GUIChatUser::SelectedLook : GUIChatUser::NormalLook);
    GUIPopup* const menu = row ? world().gui()->getUserMenu() : nullptr;
    if (!menu || menuExtensions.empty()) return;
    world().gui()->setUserMenuHandler(this);
    userMenu = menu->getWeak();
    placeMenu(*menu, *row);
    // The menu is placed before the answer and gets its buttons after it. A reply without "user"
    // leaves an empty record, and the choices are then made from that and the row.
    question.await(Vesko::Network::Default::Request::getUserPubData(selectedNick),
                   [this](const Reply& reply) {
                       const core::Amf* const user = reply.record.find("user");
                       selectedUserData = user ? BaseUser(*user) : BaseUser();
                       popupMenu();
                   });
}

GUIPopup* GUIChatUsersList::openMenu() const {
    auto* const menu = static_cast<GUIPopup*>(userMenu.lock().get());
    // The menu is shared: once something else handles it, this list must not touch it any more and
    // gets null, as it does when the menu no longer exists.
    return menu && menu->getHandler() == this ? menu : nullptr;
}

/// Beside the row, and lower when it would leave the screen.
void GUIChatUsersList::placeMenu(GUIPopup& menu, const GUIChatUser& row) const {
    if (!menu.getIsOpen()) menu.open();
    const engine::Point point = world().gui()->toLocal(row.toWorld({0, 0}));
    // With a screen of 600 and a menu of 200, room is 400: a row at 450 puts the menu at 400 and
    // its arrow at 50. A menu higher than the screen makes room negative; max() then gives 0,
    // since std::clamp needs a lower bound not above the upper.
    const int room = world().gui()->getHeight() - menu.getHeight();
    const int y = std::clamp(int(point.y), 0, std::max(room, 0));
    menu.setPosition(int(point.x), y, Place::Right | Place::Bottom);
    menu.setArrowPosition(std::max(int(point.y) - y, 0));
}

void GUIChatUsersList::popupMenu() {
    GUIPopup* const menu = openMenu();
    const GUIChatUser* const row = rows.get(selectedNick);
    if (!menu || !row) return;
    std::vector<std::pair<long, IGUIChatUserExtension::Item>> choices;
    for (const auto& extension : menuExtensions) {
        const auto more = extension->getActionButtons(&row->getUser(), selectedUserData);
        // Backwards, so higher action numbers are added first: 120, 138 and 141 go in as 141, 138,
        // 120. The extensions themselves keep their order.
        choices.insert(choices.end(), more.rbegin(), more.rend());
    }
    menu->close();
    menu->open();
    for (const auto& [id, item] : choices) menu->addButton(item.title, int(id), item.icon, item.color);
    placeMenu(*menu, *row);
}

void GUIChatUsersList::closePopup() {
    question.forget();
    if (GUIPopup* const menu = openMenu()) {
        // The handler goes before the menu closes. openMenu() then returns null, so a Closed
        // action sent meanwhile is ignored in onWidgetAction instead of entering selectUser again.
        menu->setHandler(nullptr);
        menu->close();
    }
}

void GUIChatUsersList::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    // A null sender is sorted out first, as openMenu() may be null too and the two would match.
    if (!sender || sender != openMenu()) return;
    const GUIChatUser* const row = rows.get(selectedNick);
    if (action == Click && row) {
        // Copied, because a command may refill the list and change the row. The id goes to each
        // extension, so an extension has to ignore numbers it doesn't know.
        const BaseUser user = row->getUser();
        for (const auto& extension : menuExtensions) extension->onExecuteAction(id, &user, selectedUserData);
    }
    if (action == Click || action == Closed) selectUser(nullptr);
}
