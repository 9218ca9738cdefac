#pragma once

#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "game/chat/chat_message_data.h"
#include "game/chat/chat_user_box.h"
#include "game/gui/kit/showing.h"
#include "game/screens/main/chat_view.h"
#include "game/screens/main/game_window.h"

class GUIChannelTabPanel;
class GUIChatUsersList;
class GUILabel;
class GUISeparator;
class GUISetButton;
class GUISprite;
class GUISpriteButton;
class GUITabPanel;
class GUITextEdit;

/// The chat at the bottom of the screen: a strip to write in, and above it, while it is open, the messages of
/// a tab and the players around. The game's bars stand on it.
class GUIChatPanel : public GUIFrame, public ChatView, public GameWindow, public ChatMessageDataDelegate {
public:
    explicit GUIChatPanel(int width);
    /// What players' news and widgets ask of the chat.
    static void installServices();

    // The room that it takes.
    void openChat() override;
    void closeChat() override;
    /// Also while the player types.
    bool isChatOpen() const override;
    void setChatHeights(int least, int most) override;
    int getChatMinHeight() const { return chatMinHeight; }
    int getChatMaxHeight() const { return chatMaxHeight; }
    void setCanMinimize(bool can) override;

    // Tabs.
    GUIChannelTabPanel* getChannelTabs() const { return channelTabs; }
    void saveChannelTabs();
    void removeChannelTab(GUIChatChannelTab* tab);
    /// group: "party", "raid" or "clan". He can hear again that he is in it.
    void onGroupInOut(const std::string& group, bool in);
    /// 0 when the open tab has none.
    long getSelectedChannelOfCurrentTab() const;

    // Writing.
    void sendTypedMessage();
    void print(const std::string& text) override;
    void addMessageToUser(const std::string& nick);
    void addPrivateMessagesNicks(const std::set<std::string>& nicks);
    long getCurLangBit() const { return curLangBit; }
    void setCurLangBit(long bit);

    // Players.
    /// Null when there is no such list; type: GUIChatUsersList::TabType.
    GUIChatUsersList* getUsersList(int type) const;
    GUIChatUsersList* getSelectedChatUsersList() const { return getUsersList(currentUsersTab); }
    void addClanTab(bool select);
    void removeClanTab();
    void onNearCountChange(long count);

    void setFightMode(bool fight) override;
    void onUserInfo() override;
    void onChatMessagesUpdate() override;
    void onMessageToMe() override;
    void update(float dt) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void createInputPanel();
    void addUsersTab(const std::string& title, int type);
    void setVisibleTabView(int type);
    void openFilter();
    void refreshChat();
    void placeBars() const;
    void updateMinimizeButton();
    void onTextEditKeyboardOpen();
    void onTextEditKeyboardClose();
    void watchKeyboard();
    void closePopups() const;

    // Tabs.
    bool isTyping() const;
    GUIChatChannelTab* addTab(const std::string& channel);
    void openTab(const std::string& channel);
    void setChannelTabsSettings();
    void setDefaultChannelTabsSettings();
    void selectTab(GUIChatChannelTab* tab);
    void switchToTab(GUIChatChannelTab* tab);
    void onTabTouched(bool again);
    void onUserLevelUp();
    static bool isInTeamBattle();
    void createTeamTab();
    void removeTeamTab();
    void checkChannels();

    // Writing.
    using Recipient = std::pair<std::string, GUIChatUserBox::VisualState>;
    std::vector<Recipient> getRecipients() const;
    void addRecipient(const Recipient& recipient);
    /// What depends on the tab and its channel: the icons, the room that they leave for the text, the
    /// language.
    void refreshChannelCircles();
    bool canSendMsg(long channel) const;
    void takeBack(const std::wstring& text, const std::vector<Recipient>& recipients);
    void onButton(GUIWidget* sender, int id);
    void onUserMode();
    void onUserCustomData(const std::string& key);
    static bool getGlobalSetting(const char* name, bool missing);
    void openPicker(GUIFrame* content, GUIWidget* target);
    void placePicker() const;

    GUIFrame* tabsBackground;
    GUIChannelTabPanel* channelTabs;
    GUITabPanel* usersTabs;
    GUIListView* messageList;
    GUISeparator* leftSeparator;
    GUISeparator* rightSeparator;
    std::map<int, GUIChatUsersList*> usersLists;
    int currentUsersTab = 0;

    GUIFrame* inputPanel = nullptr;
    GUIFrame* channelIconsFrame = nullptr;
    GUITextEdit* textEdit = nullptr;
    GUILabel* clockLabel = nullptr;
    GUISpriteButton* settingsButton = nullptr;
    GUILabel* nearCountLabel = nullptr;
    GUISetButton* minimizeButton = nullptr;
    GUISprite* minimizeIcon = nullptr;
    GUILabel* minimizeLabel = nullptr;
    int inputWidth = 0;
    engine::intrusive_ptr<GUIFrame> picker;  // smileys or languages, the last that were opened
    GUIWidget* pickerTarget = nullptr;

    int chatMinHeight, chatMaxHeight;
    bool chatOpen = false;
    bool entered = false;            // the tabs are there
    bool messagesStale = false;      // some have come or gone
    bool channelsStale = false;      // a group was left
    std::set<std::string> channels;  // that are open to the player
    std::string greetedIn;           // the last fight of teams
    long curLangBit = 0;
    float clockTimer = 0;
    int visibleHeight = 0;
    int zBeforeTyping = 0, zWhileClosed = 0;
    Gui::News news;
};
