#pragma once

#include <functional>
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

class GUILabel;
class GUIPopup;
class GUIRestingFrame;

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

/// Players of one kind, each with a menu of what can be done with him. Below them stands what the player can
/// do with his friends, his raid, his party or his clan.
class GUIChatUsersList : public Gui::Showing<GUIFrame>, public PlayersView {
public:
    enum TabType { Near, Friends, Raid, Party, Clan, ClanAndAllies, RaidStaff, PartyStaff };
    /// Who is shown. Near knows the levels and the injured, the others who is offline.
    struct Filter {
        long levelFrom = 0, levelTo;
        bool injuredOnly = false, showOffline = true;
    };

    static GUIChatUsersList* usersListView(TabType tab);
    explicit GUIChatUsersList(TabType tab);
    ~GUIChatUsersList() override;

    TabType getTabType() const { return tabType; }
    const Gui::Rows<GUIChatUser, std::string>& getAllItems() const { return rows; }
    /// Null when he isn't shown.
    GUIChatUser* userByNick(const std::string& nick) const { return rows.get(nick); }
    /// False when he isn't shown.
    bool getColorByNick(const std::string& nick, engine::Rgb& color) const;
    /// Those whom a party or raid invites to. Lists for popups, as this one, are filled at once: their size
    /// decides where the popup stands.
    void setStaffMembers(const AmfLongMap<BaseUser>& users);

    // The menu.
    /// It opens beside the row; null closes it.
    void selectUser(GUIChatUser* row);
    /// The list owns it from now on.
    void addMenuExtension(IGUIChatUserExtension* extension);
    /// The caller owns it from now on.
    void removeMenuExtension(IGUIChatUserExtension* extension);
    const std::vector<std::unique_ptr<IGUIChatUserExtension>>& getMenuExtensions() const {
        return menuExtensions;
    }

    // What is shown.
    const Filter& getFilter() const { return filter; }
    Filter getDefaultFilter() const;
    /// As the player has left it.
    void setFilterSettings();
    void saveFilterSettings() const;
    void filteredByLevelsAndInjured(long from, long to, bool onlyInjured);
    void filteredByOffline(bool show);

    void onFriendsList() override { refresh(); }
    void onFriendAdded(const BaseUser&) override { refresh(); }
    void onFriendRemoved(const std::string&) override { refresh(); }
    void onFriendOnOff(const std::string&, bool) override { refresh(); }
    void onRaidInfo() override;
    void onRaidDissolved() override { onRaidInfo(); }
    void onRaidMemberInfo(const BaseUser&) override { refresh(); }
    void onRaidMemberRemoved(const std::string&) override { refresh(); }
    void onRaidMemberOnOff(const std::string&, bool) override { refresh(); }
    void onRaidLeaderChanged(const std::string&) override { refresh(); }
    void onPartyInfo() override;
    void onPartyDissolved() override { onPartyInfo(); }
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
    /// Below the players. A button answers the number of its command, or 0 when it only asks.
    struct Offer {
        std::string info{};  // in place of the players
        std::vector<std::pair<std::string, long (*)()>> buttons{};
        long paidDays = 0;  // by the clan
        bool mustPay = false;
        bool operator==(const Offer&) const = default;
    };

    void forEachPlayer(const std::function<void(const BaseUser&)>& function) const;
    bool isShown(const BaseUser& user) const;
    void countNear() const;
    void onGroup(const std::string& group, bool in);
    bool isInPopup() const { return tabType >= ClanAndAllies; }

    Offer getOffer() const;
    void updateButtonsFrame();
    GUIFrame* createTax() const;
    void fitParts();
    void fitRows();

    GUIPopup* openMenu() const;
    void placeMenu(GUIPopup& menu, const GUIChatUser& row) const;
    void popupMenu();
    void closePopup();

    TabType tabType;
    GUILabel* title;
    GUIFrame* info;
    GUIListPanel* listPanel;
    GUIRestingFrame* buttonsFrame;
    Offer offer;
    Gui::Rows<GUIChatUser, std::string> rows;
    std::vector<BaseUser> staff;
    long areaId = 0;
    Filter filter;

    std::vector<std::unique_ptr<IGUIChatUserExtension>> menuExtensions;
    std::weak_ptr<GUIWidget> userMenu;  // as it was opened last
    std::string selectedNick;
    BaseUser selectedUserData;
    LatestReply question;
};
