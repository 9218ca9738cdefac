#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/chat/players/chat_user.h"
#include "game/core/amf_map.h"
#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/model/player_services.h"
#include "game/net/replies.h"

class GUIPopup;

/// What the player can do with another one: choices for the menu beside his row.
class IGUIChatUserExtension {
public:
    struct Item {
        std::string title, icon;
        engine::Rgb color;
    };

    virtual ~IGUIChatUserExtension() = default;
    /// By their ids; 0 is none. userData: what the server says of him now.
    virtual std::map<long, Item> getActionButtons(const BaseUser* user, const BaseUser& userData) = 0;
    virtual void onExecuteAction(long actionId, const BaseUser* user, const BaseUser& userData) = 0;
};

/// Players of one kind, each with a menu of what can be done with him.
class GUIChatUsersList : public Gui::Showing<GUIFrame>, public PlayersView {
public:
    enum TabType { Near, Friends, Raid, Party, Clan, ClanAndAllies, RaidStaff, PartyStaff };

    static GUIChatUsersList* usersListView(TabType tab);
    explicit GUIChatUsersList(TabType tab);
    ~GUIChatUsersList() override;

    TabType getTabType() const { return tabType; }
    /// Null when he isn't shown.
    GUIChatUser* userByNick(const std::string& nick) const { return rows.get(nick); }
    /// Those whom a party or raid invites to.
    void setStaffMembers(const AmfLongMap<BaseUser>& users);
    /// The menu opens beside the row; null closes it.
    void selectUser(GUIChatUser* row);
    /// The list owns it from now on.
    void addMenuExtension(IGUIChatUserExtension* extension);

    // What is shown.
    /// As the player has left it.
    void setFilterSettings();
    void filteredByLevelsAndInjured(long from, long to, bool onlyInjured);
    void filteredByOffline(bool show);

    void onFriendsList() override { refresh(); }
    void onFriendAdded(const BaseUser&) override { refresh(); }
    void onFriendRemoved(const std::string&) override { refresh(); }
    void onFriendOnOff(const std::string&, bool) override { refresh(); }
    void onRaidInfo() override;
    void onRaidDissolved() override;
    void onRaidMemberInfo(const BaseUser&) override { refresh(); }
    void onRaidMemberRemoved(const std::string&) override { refresh(); }
    void onRaidMemberOnOff(const std::string&, bool) override { refresh(); }
    void onRaidLeaderChanged(const std::string&) override { refresh(); }
    void onPartyInfo() override;
    void onPartyDissolved() override;
    void onPartyMemberInfo(const BaseUser&) override { refresh(); }
    void onPartyMemberRemoved(const std::string&) override { refresh(); }
    void onPartyMemberOnOff(const std::string&, bool) override { refresh(); }
    void onPartyLeaderChanged(const std::string&) override { refresh(); }
    void onClanInfo(long area) override;
    void onClanMemberInfo(const BaseUser&) override { refresh(); }
    void onClanMemberRemoved(const std::string&) override { refresh(); }
    void onClanMemberOnOff(const std::string&, bool) override { refresh(); }

    void setWidthAndHeight(int width, int height) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;

private:
    struct Entry {
        std::string id;  // the nick
        const BaseUser* user;
    };

    std::vector<Entry> players() const;
    bool isShown(const BaseUser& user) const;
    void countNear() const;
    GUIPopup* openMenu() const;
    void placeMenu(GUIPopup& menu, const GUIChatUser& row, bool fits) const;
    void fillMenu();
    void closeMenu();

    TabType tabType;
    GUIListPanel* listPanel;
    Gui::Rows<GUIChatUser, std::string> rows;
    std::vector<BaseUser> staff;
    long areaId = 0;
    long levelFrom = 0, levelTo;
    bool injuredOnly = false, showOffline = true;

    std::vector<std::unique_ptr<IGUIChatUserExtension>> menuExtensions;
    std::weak_ptr<GUIWidget> userMenu;  // as it was opened last
    std::string selectedNick;
    BaseUser selectedUserData;
    LatestReply question;
};
