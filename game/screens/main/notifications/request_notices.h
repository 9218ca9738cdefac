#pragma once

#include <functional>
#include <string>

#include "game/chat/players/chat_users_list.h"
#include "game/gui/widgets/button_color.h"
#include "game/screens/main/notifications/item_frame.h"

class GUILabel;
struct HealRequested;
struct PartyRequestEvent;
struct RaidRequestEvent;

// What other players ask of this one. Each goes into the strip with MainGUI::addNotificationItem().
namespace Modules::Notifications::Request {

/// Somebody asks, and one of its buttons accepts. To close it means to decline. Of each player only his
/// newest request of a kind stays open.
class ItemFrame : public Gui::Notification::Item::Frame {
public:
    void update(float dt) override;

protected:
    using Callback = boost::function<void()>;

    struct Kind {
        const char* name;
        const char* icon;
        /// In seconds from its arrival; without it the request waits until it is answered.
        std::optional<float> lifeTime{};
    };
    struct Members {
        std::string caption;
        GUIChatUsersList::TabType kind;
        AmfLongMap<BaseUser> users;
    };

    ItemFrame(const Kind& kind, const BaseUser& sender, const Callback& decline);
    void fill(const BaseUser& sender, const std::string& request, const std::string& acceptText,
              const Callback& accept);
    /// With a button that shows who belongs to them already.
    void fill(const BaseUser& sender, const std::string& request, const Callback& accept,
              const Members& members);
    GUIWidget* createAcceptButton(const std::string& text, const Callback& accept);
    /// write: what he asks, into a column as wide as there is room.
    void showSender(const BaseUser& sender, std::initializer_list<GUIWidget*> buttons,
                    const std::function<void(GUIFrame& texts)>& write);

private:
    void fill(const BaseUser& sender, const std::string& request, GUIWidget* firstButton,
              GUIWidget* acceptButton);
    void showMembers(const Members& members) const;
    void fitTexts();

    GUIWidget* membersButton = nullptr;
    GUIChatUser* senderRow = nullptr;
    GUIFrame* texts = nullptr;
    std::function<void(GUIFrame& texts)> writeTexts;
    int senderWidth = -1;
};

namespace Clan {
class ItemFrame : public Request::ItemFrame {
public:
    ItemFrame(long clanId, const BaseUser& inviter);
};
}  // namespace Clan

namespace Friend {
class ItemFrame : public Request::ItemFrame {
public:
    explicit ItemFrame(const BaseUser& user);
};
}  // namespace Friend

namespace Heal {
class ItemFrame : public Request::ItemFrame {
public:
    explicit ItemFrame(HealRequested* request);
};
}  // namespace Heal

namespace Party {
class ItemFrame : public Request::ItemFrame {
public:
    ItemFrame(const PartyRequestEvent& request, const BaseUser& inviter);
};
}  // namespace Party

namespace Raid {
class ItemFrame : public Request::ItemFrame {
public:
    ItemFrame(const RaidRequestEvent& request, const BaseUser& inviter);
};
}  // namespace Raid

namespace Trade {
class ItemFrame : public Request::ItemFrame {
public:
    /// A player has one trade at a time.
    static constexpr char Key[] = "trade";

    explicit ItemFrame(const BaseUser& user);
};
}  // namespace Trade

}  // namespace Modules::Notifications::Request

/// The player's turn in a queue has come.
class InstanceRequestItemFrame : public Gui::Notification::Item::Frame {
public:
    /// expireTime: of the server.
    InstanceRequestItemFrame(long id, double expireTime);

    void update(float dt) override;

private:
    void showTimeLeft();
    GUIWidget* createButton(const std::string& text, ButtonColor color, long (*answer)(long id));

    const long id;
    const double expireTime;
    int secondsLeft = -1;
    GUILabel* timeLabel;
};
