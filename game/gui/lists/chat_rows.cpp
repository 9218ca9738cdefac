/*
 * Makes the icon for private messages and carries a complaint from the question to the server's
 * answer. askAbout() shows the question, a yes leads to send(), and send() keeps the number by
 * which onEvent() recognises the reply. One number is kept at a time, so a newer complaint takes
 * the place of one still waiting.
 */
#include "game/gui/lists/chat_rows.h"

#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/events/chat.h"
#include "game/gui/dialogs/message_windows.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/sprite.h"

namespace {

constexpr int QuestionWidth = 400;
constexpr long WrittenByGame = 1;  // a message's filter

}  // namespace

PrivateMsgArrow* PrivateMsgArrow::createPrivateMsgArrow(const std::set<std::string>& nicks) {
    return engine::create<PrivateMsgArrow>(nicks);
}

PrivateMsgArrow::PrivateMsgArrow(const std::set<std::string>& nicks) : nicks(nicks) {
    setLayout(Row)->setIsAutoWidth(true)->setIsAutoHeight(true)->setClientMargin(3, 0, 3, 3);
    addWidget(GUISprite::spriteWithName("static/data/gui/chat/userPrivateIcon.png"));
}

ChatComplaint::ChatComplaint() {
    Model::sharedInstance()->addEventListener(EvtComplainReply, weakFromThis());
}

void ChatComplaint::askAbout(long row) {
    const ChatMessage* const message = Gui::game().chatMessage(int(row));
    if (!message || message->getFrom().empty() || message->getFilter() == WrittenByGame) return;

    auto* const text = GUICustomRichTextView::customRichText({QuestionWidth, 0});
    text->pushDecoration({false, Gui::Default::Font::normalBold(), {73, 51, 26}});
    text->setText(core::services().translate("Вы уверены, что хотите пожаловаться на сообщение?\n") +
                  GUIRichTextView::plainText(message->getFrom() + ": " + message->getMsg()));
    Gui::Message::MessageDef question;
    question.content = text;
    question.title = "Отправить жалобу";
    // The answer comes later, so the message is copied, and the weak handle is tested before this
    // is used.
    question.onYes = [this, alive = weakFromThis(), message = *message] {
        if (!alive.expired()) send(message);
    };
    Gui::game().ask(question, true);
}

void ChatComplaint::send(const ChatMessage& message) {
    sequence = Gui::game().complain(message);
    nick = message.getFrom();
}

void ChatComplaint::onEvent(Evt, EventDispatcher&, const EventParams& params) {
    // Zero or less means that nothing is awaited. After a complaint numbered 7, a reply to 5 is
    // ignored; the reply to 7 clears the number first, so that a repeated one prints nothing, and
    // a refusal ends in silence.
    if (sequence <= 0 || eventParam<long>(params, "seq") != sequence) return;
    sequence = 0;
    if (!eventParam<bool>(params, "status")) return;
    Gui::game().printInChat(
        Vesko::format(core::services().translate("Жалоба на сообщение %s отправлена."), nick));
}
