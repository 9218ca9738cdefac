#include "game/screens/main/notifications/news_notices.h"

#include <charconv>
#include <list>
#include <optional>
#include <vector>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/chat/players/chat_user.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/areas.h"
#include "game/data/crafting.h"
#include "game/data/farms.h"
#include "game/data/interface.h"
#include "game/data/items.h"
#include "game/events/records/base_user.h"
#include "game/events/records/result_data.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/badges.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/fight_results_cl.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Net = Vesko::Network::Default::Request;

namespace {

constexpr engine::Rgb Alarming{168, 0, 0}, Won{0, 102, 0};

const std::string Icons = "static/data/gui/icons/notification/";

GUICustomRichTextView* createRichText(const std::string& markup, int width,
                                      const std::string& font = Font::normal()) {
    auto* const view = GUICustomRichTextView::customRichText({float(width), 0});
    view->pushDecoration({false, font, Brown});
    view->setText(markup);
    return view;
}

/// In bronze, with what the player has learnt about teleports.
long costOfWay(long areaId) {
    const UserVO& user = *World::sharedInstance()->user();
    std::list<long> links;
    const long cost =
        World::sharedInstance()->costAmountPath(user.getAreaId(), areaId, user.getKind(), links);
    const long percent = user.getSkill("teleportCostMult");
    return percent > 0 ? long(1LL * cost * percent / 100) : cost;
}

struct QuestItem {
    long itemTplId;
    int count;
};

std::optional<long> toNumber(std::string text) {
    long number = 0;
    const size_t begin = std::min(text.find_first_not_of(' '), text.size());
    const char* const end = text.data() + text.size();
    const auto [last, error] = std::from_chars(text.data() + begin, end, number);
    return error == std::errc() && last == end ? std::optional(number) : std::nullopt;
}

/// "1042" or "1042, 3"; nothing when it can't be read.
std::optional<QuestItem> parseQuestItem(const std::string& text) {
    const std::vector<std::string> parts = Utils::split(text, ',');
    const auto id = parts.empty() ? std::nullopt : toNumber(parts[0]);
    const auto count = parts.size() == 2 ? toNumber(parts[1]) : 1;
    if (!id || !count) return {};
    return QuestItem{*id, int(*count)};
}

/// "{QUESTITEM 1042, 3}Bring them to the smith": takes the items out of the text. What comes last remains.
std::vector<QuestItem> takeQuestItems(std::string& text) {
    std::vector<QuestItem> items;
    const std::vector<std::string> pieces = Utils::split(text, '{');
    if (pieces.size() < 2) return items;
    text.clear();
    for (const std::string& piece : pieces) {
        const std::vector<std::string> parts = Utils::split(piece, '}');
        if (parts.size() == 2 && parts[1].size() >= 2) text = parts[1];
        if (const auto item = parseQuestItem(Utils::parseString(piece, "QUESTITEM ", "}")))
            items.push_back(*item);
    }
    return items;
}

}  // namespace

namespace Modules::Notifications {

Quests::ItemFrame::ItemFrame(const ::Notification* article, const std::string& text)
    : Frame(Icons + "i_quests.png", {}, article ? float(article->timeOut) : defaultMaxElapsedUpdateTime()) {
    std::string words = text;
    GUIFrame* const things = row(4, Place::Left | Place::CentreY);
    const bool isQuest = article && article->type == "quest" && text.find('{') != std::string::npos;
    if (isQuest) {
        for (const auto& [itemTplId, count] : takeQuestItems(words)) {
            GUIItemCell* const cell =
                GUIItemCell::itemCell("static/data/gui/bottom/bottom_cell.png", ItemPlace::RepUp);
            cell->setItem(itemTplId);
            cell->setQuantity(count);
            things->addWidget(cell);
        }
    } else if (article) {
        things->addWidget(createPicture(article->picture));
    }
    GUIFrame* const texts = createTextColumn({}, {things});
    const int width = texts->getWidth();
    stack(texts, {article ? createText(article->clientTitle, width, Left, Font::normalBold()) : nullptr,
                  createText(words, width, Left, Font::normal())});
}

GUIWidget* Quests::ItemFrame::createPicture(const std::string& picture) {
    GUIFrame* const box = GUIFrame::frame(60, 50);
    box->setLayout(Row);
    box->addWidget(GUILazySprite::lazySprite(picture.empty() ? Icons + "i_alert2.png" : picture));
    return box;
}

FightResults::ItemFrame::ItemFrame(const FightResultVO& result)
    : Frame(Icons + (result.getTeam() == result.getWinnerTeam() ? "i_youWin.png" : "i_Looser.png")) {
    const bool won = result.getTeam() == result.getWinnerTeam();
    const bool isPreyLeft = !result.getSkinnerProducts().empty() &&
                            !World::sharedInstance()->user()->fightResults.skinProductsExpired(result);
    const auto showResult = [result] { World::sharedInstance()->gui()->showFightResult(result, 0); };
    setOnContentClick(showResult);
    GUIFrame* const texts = createTextColumn({}, {createGreenButton(TRANSLATE("Подробнее"), [=, this] {
                                                 if (!getIsOpen()) return;
                                                 showResult();
                                                 close();
                                             })});
    const int width = texts->getWidth();
    const auto line = [=](const std::string& text, const std::string& font, const engine::Rgb& color) {
        GUILabel* const label = createText(text, width, Left, font);
        label->setColor(color);
        return label;
    };
    GUILabel* outcome = nullptr;  // he may have left before it was decided
    if (result.getFinish())
        outcome = won ? line(TRANSLATE("Вы выиграли бой!"), Font::normalBold(), Won)
                      : line(TRANSLATE("Вы проиграли бой"), Font::normalBold(), Alarming);
    stack(texts,
          {line(outcome ? TRANSLATE("Бой окончен") : TRANSLATE("Вы покинули бой"), Font::normalBold(),
                ButtonBrown),
           line(Vesko::format(TRANSLATE("Название: \"%s\""), result.getFightTitle()), Font::normal(),
                ButtonBrown),
           outcome,
           isPreyLeft ? line(TRANSLATE("У Вас остались неразделанные тушки животных! Советуем их разделать, "
                                       "иначе Вы их потеряете."),
                             Font::normalBold(), Red)
                      : nullptr});
}

FinishRecipe::ItemFrame* FinishRecipe::ItemFrame::create(long recipeId) {
    const World& world = *World::sharedInstance();
    const Recipe* const recipe = world.recipes.get(recipeId);
    const ItemTpl* const product = recipe ? world.itemTpls.get(recipe->itemTplId) : nullptr;
    return product ? engine::create<ItemFrame>(product->picture, product->id, recipe->itemCnt) : nullptr;
}

FinishRecipe::ItemFrame::ItemFrame(const std::string& icon, long itemTplId, long count) : Frame(icon) {
    GUIFrame* const texts = createTextColumn({}, {});
    texts->addWidget(createRichText(
        TRANSLATE("Получено") + ": {item " + std::to_string(itemTplId) + "} (" + std::to_string(count) + ")",
        texts->getWidth(), Font::largeBold()));
}

MoneyIncome::ItemFrame::ItemFrame(long amount, bool real)
    : Frame(Icons + (real ? "i_real.png" : "i_trade.png"), {}, 60) {
    using Money = Gui::Money::Frame;
    const std::string text = real ? TRANSLATE("Ваш счет реалов увеличен на сумму")
                                  : TRANSLATE("Ваш счет золота увеличен на сумму");
    GUIFrame* const content = getNotificationItemInnerFrame();
    content->setLayout(Row, 5)->setLayoutAnchor(Place::Left | Place::CentreY);
    content->addWidget(createLabel(text + ": ", Brown, Font::largeBold()));
    content->addWidget(
        engine::create<Money>(Money::moneyTypeFromType(real ? Money::Real : Money::Game), amount, true));
}

}  // namespace Modules::Notifications

MinerAttackItemFrame::MinerAttackItemFrame(long farmPointId, const BaseUser& attacker)
    : Frame(Icons + "i_attacked.png"), point(World::sharedInstance()->farmPoints.get(farmPointId)) {
    const Area* const area = point ? World::sharedInstance()->areas.get(point->areaId) : nullptr;
    GUIWidget* defend = nullptr;
    if (point) {
        defend = createGreenButton(Utils::to_upper_copy(TRANSLATE("Защитить")), [this] {
            if (!getIsOpen()) return;
            user().getAreaId() == point->areaId ? void(Net::defendFarmPoint(point->id, 0, {}))
                                                : screen().openTeleportDialog(point->areaId, point->id, {});
            close();
        });
    }
    GUIFrame* const texts = createTextColumn({}, {defend});
    const int width = texts->getWidth();
    const std::string place =
        area ? GUIRichTextView::plainText(area->title) : TRANSLATE("Неизвестная локация");
    way = createRichText("", width);
    stack(texts, {GUIChatUser::chatUser(attacker, false),
                  createLabel(TRANSLATE("атаковал ваших рабочих!"), Alarming, Font::largeBold()),
                  createRichText(TRANSLATE("Место") + ": <b>" + place + "</b> ", width), way});
    showWay();
}

void MinerAttackItemFrame::update(float dt) {
    const UserFarmPointVO* const own = point ? user().getUserFarmPointById(point->id) : nullptr;
    if (own && own->pretender.nick.empty()) close();  // it is over
    if (World::sharedInstance()->user()->getAreaId() != from) showWay();
    Frame::update(dt);
}

/// What it costs to go there, for who isn't there yet.
void MinerAttackItemFrame::showWay() {
    from = World::sharedInstance()->user()->getAreaId();
    way->setIsVisible(point && point->areaId != from);
    if (way->getIsVisible())
        way->setText(TRANSLATE("Перемещение") + ": {MONEY " + std::to_string(costOfWay(point->areaId)) + "}");
}
