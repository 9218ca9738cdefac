#pragma once

#include "game/events/records/quest_data.h"
#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"
#include "game/net/replies.h"

class GUILabel;
class GUIListPanel;
class GUITabPanel;
struct Npc;

/// A talk with an NPC: the quests that he offers, and the conversation about the chosen one. What was said so
/// far stays on show; the answers hang below the window.
class GUINpcDialog : public GUIWindow2 {
public:
    static GUINpcDialog* createNpcDialog();
    GUINpcDialog();

    /// Back to the quests of the NPC whom the player has addressed.
    void refreshDialog();
    /// The list of quests for -1, else the empty view of one quest.
    void selectTab(long key, bool rebuildTabs);
    /// The step that the last reply has brought.
    void refreshQuestProcess();
    void refreshAnswersListHeight();
    void scrollDownConversation();

    void onOpen() override;
    void onClose() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;
    void visit() override;

private:
    void buildConversation();
    void buildAnswers();
    void place();
    void onNpcDialog(long npcId, bool hasGoods);

    void showQuests(bool rebuildTabs);
    void addTab(GUIWidget* body, long key);
    void addNpcLine(const std::string& text);
    GUIWidget* addPlayerLine(const std::string& text);
    void addAnswer(const std::string& text, long subpointId, int order, int id);

    void chooseQuest(long key);
    void chooseAnswer(long subpointId, const std::string& text);
    /// command: of the step that was asked for.
    /// said: what the player has said with it, and takes back when it is refused.
    void await(long command, GUIWidget* said = nullptr);

    const Npc* getNpc() const;

    GUITabPanel* tabs = nullptr;
    GUILabel* titleLabel = nullptr;
    GUIFrame* contentFrame = nullptr;
    GUIListPanel* conversationList = nullptr;
    GUIFrame* answersFrame = nullptr;
    GUIListPanel* answersList = nullptr;
    long selectedQuest = -1;
    int maxAnswersHeight = 0;
    NpcDialogData npcDialog;
    long areaId = 0;  // where they talk
    LatestReply question;
    Gui::News news;
};
