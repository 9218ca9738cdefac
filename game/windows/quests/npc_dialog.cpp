#include "game/windows/quests/npc_dialog.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/data/npcs.h"
#include "game/gui/dialogs/question_window.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/screens/main/hud/pers_panel.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/quests/dialog_slots.h"

namespace {

enum Id { QuestRow = -60, AnswerRow = -61, Leave = -255, Tabs = 255 };

constexpr long QuestList = -1;
constexpr int Width = 640, AnswersWidth = 600;
constexpr int CaptionOverlap = 4;  // of the conversation

UserVO& player() { return *World::sharedInstance()->user(); }

/// The bars cast it on the screen upside down; the row turns it back.
GUISprite* createPlayerPicture() {
    GUIPersPanel* const panel = World::sharedInstance()->gui()->getPersPanel();
    engine::Texture* const picture = panel ? panel->getAvatarTexture() : nullptr;
    return picture ? GUISprite::spriteWithClientTexture(picture) : nullptr;
}

}  // namespace

GUINpcDialog* GUINpcDialog::createNpcDialog() { return engine::create<GUINpcDialog>(); }

GUINpcDialog::GUINpcDialog() : GUIWindow2(Titled) {
    setIsModal(true);
    setIsHideChat(true);
    setDelaydOpenAfterFight(true);
    buildConversation();
    buildAnswers();
    place();
    news.onNews = [this](Evt evt, const EventParams& params) {
        if (evt == EvtNpcDialog)
            onNpcDialog(eventParam<long>(params, "npcId"), eventParam<bool>(params, "items"));
        else if (player().areaId != areaId)  // he hasn't waited for the answer
            close();
    };
    for (const Evt evt : {EvtNpcDialog, EvtUserAreaChanged})
        Model::sharedInstance()->addEventListener(evt, news.weakFromThis());
}

void GUINpcDialog::buildConversation() {
    conversationList = GUIListPanel::listPanel(false);
    conversationList->setWidthAndHeight(Width, int(Gui::game().screenSize().height * 340 / 768));
    conversationList->setListMargin(8, 0, 8, CaptionOverlap);
    contentFrame = GUIFrame::frame(conversationList->getListClientWidth() - 16, 0);
    contentFrame->setIsAutoHeight(true)->setLayoutAnchor(Place::Top | Place::CentreX)->setLayout(Column, 4);
    conversationList->addListItem(contentFrame);

    tabs = GUITabPanel::tabPanelDefault(Width);
    tabs->setDelegate(this, Tabs);
    tabs->setButtonOffset(0, getRightButtonsWidth());
}

void GUINpcDialog::buildAnswers() {
    Tileset* const skin = Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel3");
    skin->setTile(Tileset::TopLeft, "", false);
    skin->setTile(Tileset::Top, "", false);
    skin->setTile(Tileset::TopRight, "");
    answersList = GUIListPanel::listPanel(false);
    answersList->setWidthAndHeight(AnswersWidth, 0);
    answersList->setPosition(20, 0, Place::Top | Place::Left);
    answersList->setIsPined(true);
    answersList->addTileset(skin);
    answersFrame = GUIFrame::frame(answersList->getClientWidth(), 0);
    answersFrame->setIsAutoHeight(true)->setClientMargin(8, 8, 8, 8)->setLayout(Column);
    answersList->addListItem(answersFrame);
    addWidget(answersList, -1);
}

void GUINpcDialog::place() {
    GUIFrame* const caption = GUITabPanel::tabPanelCaptionFrameDefault(Width);
    titleLabel = Gui::Kit::createLabel("", Gui::Kit::Brown, Gui::Default::Font::largeBold());
    titleLabel->setPosition(caption->getWidth() / 2, caption->getHeight() / 2, Place::Centre);
    caption->addWidget(titleLabel);

    const engine::Size screen = Gui::game().screenSize();
    setWidthAndHeight(Width + getClientLeft() + getClientRight(),
                      getClientTop() + getClientBottom() + conversationList->getHeight() +
                          caption->getHeight() + tabs->getHeight() - CaptionOverlap);
    setPosition(int(screen.width) / 2, int(screen.height - screen.height * 76 / 768),
                Place::Top | Place::CentreX);
    maxAnswersHeight = getY() - getHeight() - 10;

    int bottom = getClientBottom();
    const auto put = [&](GUIWidget* part, int overlap) {
        part->setPosition(getClientLeft(), bottom, Place::BottomLeft);
        bottom += part->getHeight() - overlap;
        addWidget(part);
    };
    put(conversationList, CaptionOverlap);
    put(caption, 0);
    put(tabs, 0);
}

// The NPC

const Npc* GUINpcDialog::getNpc() const { return World::sharedInstance()->npcs.get(npcDialog.npcId); }

void GUINpcDialog::onNpcDialog(long npcId, bool hasGoods) {
    if (hasGoods) return close();
    if (getIsOpen() && npcId != npcDialog.npcId) refreshDialog();
}

void GUINpcDialog::refreshDialog() {
    npcDialog = player().currentNpc;
    areaId = player().areaId;
    question.forget();
    const Npc* const npc = getNpc();
    setTitle(npc ? npc->title : "");
    selectTab(QuestList, true);
}

void GUINpcDialog::onOpen() {
    refreshDialog();
    GUIWindow2::onOpen();
}

void GUINpcDialog::onClose() {
    GUIWindow2::onClose();
    question.forget();
    answersFrame->removeAllWidgets();
    contentFrame->removeAllWidgets();
    tabs->removeAllTabs();
}

void GUINpcDialog::visit() {
    if (!isShown()) return;
    drawVeil();
    GUIWindow2::visit();
}

// What is shown

void GUINpcDialog::selectTab(long key, bool rebuildTabs) {
    selectedQuest = key;
    contentFrame->removeAllWidgets();
    answersFrame->removeAllWidgets();
    if (key == QuestList) showQuests(rebuildTabs);
    scrollDownConversation();
}

void GUINpcDialog::showQuests(bool rebuildTabs) {
    if (rebuildTabs) {
        tabs->removeAllTabs();
        addTab(GUISprite::spriteWithName("static/data/gui/icons/baloon.png"), QuestList);
    }
    titleLabel->setString(TRANSLATE("Список квестов"));
    if (const Npc* const npc = getNpc()) addNpcLine(npc->helloText);
    for (const auto& [key, quest] : npcDialog.quests) {
        GUIDialogSlot* const row = GUIDialogSlot::dialogSlot(contentFrame->getClientWidth() - 40);
        row->setId(int(key));
        row->setData(quest);
        row->setDelegate(this, QuestRow);
        contentFrame->addWidget(row, 0, contentFrame->getWidgetCount());
        if (rebuildTabs) addTab(GUISprite::spriteWithName(questStatusPicture(quest.getStatus())), key);
    }
    addAnswer(TRANSLATE("Уйти"), 0, 0, Leave);
    refreshAnswersListHeight();
}

void GUINpcDialog::addTab(GUIWidget* body, long key) { tabs->addTab(body, int(key)); }

void GUINpcDialog::addNpcLine(const std::string& text) {
    const Npc* const npc = getNpc();
    GUIConversationSlot* const row = GUIConversationSlot::conversationSlot(contentFrame->getClientWidth());
    row->setData(text, false, npc->title, GUILazySprite::lazySprite(npc->icon, Image::m_retina));
    contentFrame->addWidget(row, 0, contentFrame->getWidgetCount());
}

GUIWidget* GUINpcDialog::addPlayerLine(const std::string& text) {
    GUIConversationSlot* const row = GUIConversationSlot::conversationSlot(contentFrame->getClientWidth());
    row->setData(text, true, player().nick, createPlayerPicture());
    contentFrame->addWidget(row, 0, contentFrame->getWidgetCount());
    return row;
}

void GUINpcDialog::addAnswer(const std::string& text, long subpointId, int order, int id) {
    GUIAnswerSlot* const row = GUIAnswerSlot::createAnswerSlot(answersFrame->getClientWidth());
    row->setData(text, subpointId);
    row->setDelegate(this, id);
    answersFrame->addWidget(row, 0, order);
}

void GUINpcDialog::refreshQuestProcess() {
    if (!getIsOpen()) return;
    const ProcessQuestData& step = player().questProcess;
    if (!step.pointId) return step.quests.empty() ? close() : refreshDialog();

    if (const QuestDescription* const quest = npcDialog.quests.get(selectedQuest)) {
        titleLabel->setString(quest->getTitle());
        if (getNpc()) {
            for (const auto& [key, line] : step.history)
                line.getNpcId() ? addNpcLine(line.getText()) : void(addPlayerLine(line.getText()));
            if (!step.text.empty()) addNpcLine(step.text);
        }
        answersFrame->removeAllWidgets();
        for (const auto& [key, answer] : step.subpoints)
            addAnswer(answer.getText(), answer.getSubpointId(), int(answer.getOrder()), AnswerRow);
        refreshAnswersListHeight();
    }
    scrollDownConversation();
}

void GUINpcDialog::refreshAnswersListHeight() {
    answersList->resizeByContent(false, true);
    if (answersList->getHeight() > maxAnswersHeight)
        answersList->setWidthAndHeight(answersList->getWidth(), maxAnswersHeight);
    answersList->setPosition(20, 0, Place::Top | Place::Left);
}

void GUINpcDialog::scrollDownConversation() {
    conversationList->setScrollPosition(std::max(conversationList->getScrollLength() - 1, 0));
}

// What the player says

void GUINpcDialog::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    if (id == Tabs && action == SelectionChanged) return chooseQuest(param);
    if (action != Click) return;
    if (id == Leave) return close();
    if (id == QuestRow && tabs->selectTabById(sender->getId())) return chooseQuest(sender->getId());
    const auto* const answer = dynamic_cast<GUIAnswerSlot*>(sender);
    if (id == AnswerRow && answer) chooseAnswer(answer->getAnswerId(), answer->getText());
}

void GUINpcDialog::chooseQuest(long key) {
    selectTab(key, false);
    await(player().processQuest(key));
}

/// The other answers rest until the reply, and the player stays with this quest.
void GUINpcDialog::chooseAnswer(long subpointId, const std::string& text) {
    if (question.isAwaited()) return;
    GUIWidget* const said = addPlayerLine(text);
    scrollDownConversation();
    tabs->setTabsEnabled(false);
    if (GUITab* const tab = tabs->getTabById(selectedQuest)) tab->setIsEnabled(true);
    tabs->selectTabById(selectedQuest);  // it has lost its mark with the others
    await(player().processQuestSubpoint(selectedQuest, subpointId), said);
}

void GUINpcDialog::await(long command, GUIWidget* said) {
    question.await(command, [this, said](const Reply& reply) {
        if (reply.isAccepted()) return refreshQuestProcess();
        tabs->setTabsEnabled(true);  // the player can try something else
        if (said) contentFrame->removeWidget(said, true, true);
    });
}
