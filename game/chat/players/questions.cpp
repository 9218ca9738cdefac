/*
 * Asks the player to confirm a step that can't be taken back lightly, and sends the request only
 * after his yes. The group functions remember the id of the group when the window opens and
 * compare it again before they act, since the group may change meanwhile. Leaving also waits for
 * the reply before the player's own data changes, while dissolving only sends its request.
 */
#include "game/chat/players/questions.h"

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/events/party.h"
#include "game/gui/dialogs/message_windows.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/model/hero_raid.h"
#include "game/model/user_vo.h"
#include "game/net/replies.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

namespace Net = Vesko::Network::Default::Request;

namespace {

// There must be a user already, as the pointer isn't tested.
UserVO& me() { return *World::sharedInstance()->user(); }

}  // namespace

namespace ChatQuestions {

void ask(const std::string& title, const std::string& question, const std::function<void()>& onYes) {
    auto* const text = GUICustomRichTextView::customRichText({0, 0});
    text->setIsAutoWidth(true)->setLayoutAnchor(Place::Left | Place::Top);
    text->pushDecoration({false, Gui::Default::Font::normalBold(), Gui::Kit::Brown});
    text->setText(question);
    Gui::Message::MessageDef def;
    def.content = text;
    def.title = title;
    def.onYes = onYes;
    World::sharedInstance()->gui()->showMsgWindow(def);
}

// Leaving is the removal of one's own name from the members. The leader reads a longer question,
// because his lead passes on.
void leaveRaid() {
    ask("Выход из рейда",
        me().isMeRaidLeader()
            ? TRANSLATE("Вы уверены, что хотите выйти из рейда?\nЛидерство рейда будет передано "
                        "случайному участнику.")
            : TRANSLATE("Вы уверены, что хотите выйти из рейда?"),
        [raid = me().raid.getId()] {
            // The window may have stood open while the player changed raids; then the old yes must
            // not take him out of the new one.
            if (me().raid.getId() != raid) return;
            // The id is checked once more when the reply comes. If he left raid 7 and is in raid 9
            // by then, raid 9 stays untouched. A refused request changes nothing here.
            awaitReply(Net::removeRaidMember(me().nick), [raid](const Reply& reply) {
                if (reply.isAccepted() && me().raid.getId() == raid) me().dissolveRaid();
            });
        });
}

void dissolveRaid() {
    ask("Расформирование рейда", TRANSLATE("Вы уверены, что хотите расформировать рейд?"),
        [raid = me().raid.getId()] {
            // A yes that was meant for another raid is dropped.
            if (me().raid.getId() == raid) Net::dissolveRaid();
        });
}

void leaveParty() {
    ask("Выход из группы",
        me().isMePartyLeader() ? TRANSLATE("Вы уверены, что хотите выйти из группы?\nЛидерство группы будет "
                                           "передано случайному участнику.")
                               : TRANSLATE("Вы уверены, что хотите выйти из группы?"),
        [party = me().party.getId()] {
            if (me().party.getId() != party) return;
            // As with the raid, the player's own party data is cleared only after an accepted
            // reply, and only if it is still that party.
            awaitReply(Net::removePartyMember(me().nick), [party](const Reply& reply) {
                if (reply.isAccepted() && me().party.getId() == party) me().dissolveParty();
            });
        });
}

void dissolveParty() {
    ask("Расформирование группы", TRANSLATE("Вы уверены, что хотите расформировать группу?"),
        [party = me().party.getId()] {
            if (me().party.getId() == party) Net::dissolveParty();
        });
}

}  // namespace ChatQuestions
