#include "game/windows/quests/task_goals.h"

#include <algorithm>
#include <boost/algorithm/string/trim.hpp>
#include <list>

#include "game/app/shortcuts.h"
#include "game/app/vesko_platforms.h"
#include "game/app/world.h"
#include "game/area/travel/teleport_dialog.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/areas.h"
#include "game/data/game_settings.h"
#include "game/data/interface.h"
#include "game/data/quests.h"
#include "game/events/records/base_user.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/values/money_thin_button.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

enum Id { Follow = -58, RateGame = -169, BindSocial = -106, Travel = -105 };

constexpr engine::Rgb Green{0, 102, 0}, Grey{51, 51, 51}, DarkRed{168, 0, 0};
constexpr int LowestRow = 50, Space = 4, OptionalOrder = 1000, ScrollBarWidth = 12;

UserVO& player() { return *world().user(); }

/// Where money, or else the nearest place on the map, brings the player towards an area; 0 when he can't get
/// there.
long areaToTravelTo(long areaId) {
    std::list<long> links;
    const UserVO& user = player();
    if (world().costAmountPath(user.getAreaId(), areaId, user.getKind(), links)) return areaId;
    if (!world().agilAmountPath(user.getAreaId(), areaId, user.getKind(), links)) return 0;
    for (auto id = links.rbegin(); id != links.rend(); ++id) {
        const AreaLink* const link = world().areaLinks.get(*id);
        const Area* const area = link ? world().areas.get(link->getToId()) : nullptr;
        if (area && area->mapPosX && area->mapPosY) return area->id;
    }
    return 0;
}

}  // namespace

// What a goal offers

GUITaskGoalAdditionalInfo* GUITaskGoalAdditionalInfo::taskGoalAdditionalInfo() {
    return engine::create<GUITaskGoalAdditionalInfo>();
}

GUITaskGoalAdditionalInfo::GUITaskGoalAdditionalInfo() {
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Row, Space);
}

void GUITaskGoalAdditionalInfo::clearData() {
    goalId = teleportArea = 0;
    rate = false;
    socnetCode.clear();
    removeAllWidgets();
}

void GUITaskGoalAdditionalInfo::setData(long id) {
    if (goalId == id && from == player().getAreaId()) return;
    clearData();
    goalId = id;
    from = player().getAreaId();
    const TaskGoal* const goal = world().taskGoals.get(goalId);
    if (!goal) return;
    const std::string& params = goal->getAdditionalParams();
    addAction(boost::trim_copy(Utils::parseString(params, "action:", "{},")), params);
    if (goal->getNoTeleport() || goal->getNotAvailableMobile()) return;
    teleportArea = areaToTravelTo(goal->getAreaId());
    if (teleportArea) addButton("static/data/gui/icons/teleportIcon.png", this, Travel);
}

void GUITaskGoalAdditionalInfo::addAction(const std::string& action, const std::string& params) {
    if (action == "ratethegame") {
        rate = true;
        addGreenButton(GUISprite::spriteWithName("static/data/gui/iteminfo/buttons/buton_best.png"),
                       TRANSLATE("Оценить игру"), 4, RateGame);
    } else if (action == "openbag") {
        addButton("static/data/gui/icons/openbagIcon.png", &screen(), MainGuiEventId::Bag);
    } else if (action == "openbank") {
        addButton("static/data/gui/icons/openbankIcon.png", &screen(), MainGuiEventId::Bank);
    } else if (action == "bindSocnet") {
        socnetCode = boost::trim_copy(Utils::parseString(params, "code:", "{},"));
        if (const Socnet* const net = world().getSocnetByCode(socnetCode))
            addGreenButton(GUILazySprite::lazySprite(net->smallPicture), TRANSLATE("Авторизоваться"), 5,
                           BindSocial);
    }
}

void GUITaskGoalAdditionalInfo::addButton(const std::string& picture, GUIWidget* owner, int id) {
    GUISpriteButton* const button = GUISpriteButton::buttonWithName(picture);
    button->setDelegate(owner, id);
    addWidget(button);
}

void GUITaskGoalAdditionalInfo::addGreenButton(GUIWidget* icon, const std::string& text, int space, int id) {
    GUIFrame* const content = GUIFrame::row(space);
    content->addWidget(icon)->addWidget(
        createLabel(text, id == RateGame ? ButtonBrown : Brown, Font::normal()));
    GUISetButton* const button = makeThinButton(content, "Green");
    button->setDelegate(this, id);
    addWidget(button);
}

void GUITaskGoalAdditionalInfo::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    if (action != Click) return;
    switch (id) {
        case RateGame:
            VeskoPlatforms::rateTheGame(world().getSettings().androidRateGame);
            Vesko::Network::Default::Request::cmdBuyTaskGoal(goalId);
            break;
        case BindSocial:
            if (socnetCode == "fb" && world().getSocnetByCode(socnetCode))
                VeskoPlatforms::Facebook::showLogin(VeskoPlatforms::Facebook::Data::BindSocial());
            break;
        case Travel: offerTravel(sender); break;
    }
}

void GUITaskGoalAdditionalInfo::offerTravel(GUIWidget* button) {
    if (!world().taskGoals.get(goalId)) return;
    if (teleportArea == player().getAreaId()) {
        return screen().showAlert(TRANSLATE("Сообщение"), TRANSLATE("Вы уже находитесь в нужном месте"),
                                  {{TRANSLATE("Закрыть"), "Green"}});
    }
    GUITeleportDialog* const offer = GUITeleportDialog::teleportDialog();
    if (offer->openWithAreaId(teleportArea, 0, BaseUser(), true, false))
        screen().getPopup()->open(offer, button, Place::Bottom | Place::CentreX);
}

// A goal

GUITaskGoal* GUITaskGoal::taskGoal(int width) { return engine::create<GUITaskGoal>(width); }

GUITaskGoal::GUITaskGoal(int width)
    : GUIFrame(width, 40),
      titleLabel(GUILabel::labelWithString("", Font::normal())),
      descriptionLabel(createLabel("", Brown, Font::small())),
      followButton(GUISpriteButton::buttonWithName("static/data/gui/quests/eye1.png")),
      doneLabel(createLabel(TRANSLATE("Выполнена"), Green, Font::normal())),
      optionalLabel(createLabel(TRANSLATE("Дополнительная"), Grey, Font::normal())),
      checkIcon(GUISprite::spriteWithName("static/data/gui/icons/checkBigIcon.png")),
      additionalInfo(GUITaskGoalAdditionalInfo::taskGoalAdditionalInfo()),
      moneyButton(GUIMoneyThinButton::moneyThinButton()),
      skipButton(makeThinButton(TRANSLATE("Пропустить"), "Green")) {
    setClientMargin(60, 3, 8, 3)->setIsAutoHeight(true);
    setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Column);
    stack(this, {titleLabel, descriptionLabel});
    for (GUIWidget* const control : std::initializer_list<GUIWidget*>{
             followButton, doneLabel, optionalLabel, checkIcon, additionalInfo, moneyButton, skipButton}) {
        control->setIsPined(true);
        control->setIsVisible(false);
        addWidget(control, 1);
    }
    for (GUIWidget* const eye : std::initializer_list<GUIWidget*>{titleLabel, descriptionLabel, followButton})
        eye->setDelegate(this, Follow);
    moneyButton->setDelegate(this, 0);
    skipButton->setDelegate(this, 0);
}

void GUITaskGoal::setGoal(long id) {
    goalId = id;
    refreshGoal();
}

bool GUITaskGoal::isFinish() const { return doneLabel->getIsVisible(); }

void GUITaskGoal::refreshGoal() {
    titleLabel->setString("");
    descriptionLabel->setString("");
    setIsAutoHeight(true);
    const GoalVO* const goal = player().getGoalVOById(goalId);
    const TaskVO* const task =
        goal && goal->getArticle() ? player().getTaskVOById(goal->getArticle()->getTaskId()) : nullptr;
    if (!task) return additionalInfo->clearData();

    const TaskGoal& article = *goal->getArticle();
    int textWidth = getClientWidth();
    removeTileset(0);
    goal->getReached() ? showReached(textWidth) : showOpen(*goal, task->getFollowGoal() == goalId, textWidth);

    const std::string title =
        article.getGoalCounterHint()
            ? Vesko::format("%s (%s: %ld/%ld)", article.getDescription(), article.getGoalHint(),
                            goal->getCount(), article.getGoalCounterHint())
            : article.getDescription();
    titleLabel->setStringWithAlign(title, textWidth, Left);
    if (!additionalInfo->asksToRate()) {
        const Area* const area = world().areas.get(article.getAreaId());
        const std::string place = area ? area->title : "";
        const bool isMissing = article.getNotAvailableMobile() && !goal->getReached();
        descriptionLabel->setStringWithAlign(
            isMissing
                ? TRANSLATE(
                      "Цель не доступна на мобильных устройствах. Вы можете выполнить цель в браузерной "
                      "версии игры, или нажать кнопку \"Пропустить\"")
                : place,
            textWidth, Left);
    }
    if (getHeight() < LowestRow) setIsAutoHeight(false)->setHeight(LowestRow);
    placeControls();
}

void GUITaskGoal::showReached(int& textWidth) {
    additionalInfo->clearData();
    titleLabel->setColor(Green);
    for (GUIWidget* const control : std::initializer_list<GUIWidget*>{followButton, moneyButton, skipButton,
                                                                      additionalInfo, optionalLabel})
        control->setIsVisible(false);
    doneLabel->setIsVisible(true);
    checkIcon->setIsVisible(true);
    textWidth -= doneLabel->getWidth() + Space;
    addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellow()));
}

void GUITaskGoal::showOpen(const GoalVO& goal, bool isFollowed, int& textWidth) {
    const TaskGoal& article = *goal.getArticle();
    titleLabel->setColor(article.getOptional() ? Grey : DarkRed);
    doneLabel->setIsVisible(false);
    checkIcon->setIsVisible(false);
    followButton->setIsVisible(!article.getHilights().empty() && !article.getNotAvailableMobile());
    followButton->setSprite(isFollowed ? "static/data/gui/quests/eye2.png"
                                       : "static/data/gui/quests/eye1.png");
    additionalInfo->setData(goalId);

    const auto show = [&](GUIWidget* control, bool visible) {
        control->setIsVisible(visible);
        if (visible) textWidth -= control->getWidth() + Space;
    };
    show(additionalInfo, additionalInfo->getWidgetCount() > 0);
    const bool asksToRate = additionalInfo->asksToRate();
    const bool canSkip = article.getNotAvailableMobile() && !asksToRate;
    const bool canBuy = !canSkip && !asksToRate && article.getPrice() && article.getMoneyType();
    if (canBuy) {
        moneyButton->initWithData("Green", TRANSLATE("Выполнить за"), true, article.getPrice(),
                                  article.getMoneyType() == world().getEnum("moneyType", "real"));
    }
    show(skipButton, canSkip);
    show(moneyButton, canBuy);
    show(optionalLabel, article.getOptional());
    addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel10"));
}

void GUITaskGoal::leaveRoom(int points) {
    setClientMargin(60, 3, 8 + points, 3);
    refreshGoal();
}

void GUITaskGoal::placeControls() {
    const int middle = getHeight() / 2;
    int right = getClientLeft() + getClientWidth() + 2;
    for (GUIWidget* const control :
         std::initializer_list<GUIWidget*>{skipButton, moneyButton, additionalInfo, optionalLabel}) {
        if (!control->getIsVisible()) continue;
        control->setPosition(right, middle, Place::Right | Place::CentreY);
        right -= control->getWidth() + Space;
    }
    for (GUIWidget* const text : std::initializer_list<GUIWidget*>{titleLabel, descriptionLabel})
        text->setIsTransparent(!followButton->getIsVisible());
    followButton->setPosition(6, middle, Place::Left | Place::CentreY);
    checkIcon->setPosition(getClientLeft() / 2, middle, Place::Centre);
    doneLabel->setPosition(getClientLeft() + getClientWidth(), middle, Place::Right | Place::CentreY);
}

void GUITaskGoal::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    if (action != Click) return;
    if (id == Follow) toggleFollow();
    if (sender == moneyButton) buy();
    if (sender == skipButton) Vesko::Network::Default::Request::cmdBuyTaskGoal(goalId);
}

void GUITaskGoal::toggleFollow() {
    const GoalVO* const goal = player().getGoalVOById(goalId);
    const TaskVO* const task =
        goal && goal->getArticle() ? player().getTaskVOById(goal->getArticle()->getTaskId()) : nullptr;
    if (task) player().setFollowGoal(task->getFollowGoal() == goalId ? 0 : goalId);
}

void GUITaskGoal::buy() {
    const TaskGoal* const article = world().taskGoals.get(goalId);
    if (!article || !player().getGoalVOById(goalId)) return;
    if (player().getMoneyWithType(article->getMoneyType()) >= article->getPrice())
        return void(Vesko::Network::Default::Request::cmdBuyTaskGoal(goalId));
    screen().showAlert(
        TRANSLATE("Сообщение"),
        TRANSLATE("Недостаточно денег для покупки цели задания. Воспользуйтесь банком для пополнения "
                  "своего счета."),
        {{TRANSLATE("Банк"), "Green", MainGuiEventId::Bank}});
}

// All goals

GUITaskGoalsContainer* GUITaskGoalsContainer::goalsContainer(int width) {
    return engine::create<GUITaskGoalsContainer>(width);
}

GUITaskGoalsContainer::GUITaskGoalsContainer(int width)
    : GUIListPanel(false), maxHeight(int(0.35f * Gui::game().screenSize().height)) {
    setWidth(width);
}

void GUITaskGoalsContainer::clearContent() { clearList(); }

void GUITaskGoalsContainer::setGoals(long taskId) {
    clearContent();
    const TaskVO* const task = player().getTaskVOById(taskId);
    if (!task) return;
    for (const auto& [id, goal] : task->getGoals()) {
        const TaskGoal* const article = goal.getArticle();
        if (!article) continue;
        GUITaskGoal* const row = GUITaskGoal::taskGoal(getClientWidth());
        row->setGoal(goal.getTaskGoalId());
        const long order = article->getOrder() ? article->getOrder() : article->getId();
        insertListItem(row, int(order + (article->getOptional() ? OptionalOrder : 0)));
    }
    resizeByContent(true, true);
    if (maxHeight && getHeight() > maxHeight) scrollWithin(maxHeight);
}

void GUITaskGoalsContainer::shrinkBy(int points) {
    if (points > 0) scrollWithin(std::max(getHeight() - points, LowestRow));
}

void GUITaskGoalsContainer::scrollWithin(int height) {
    setHeight(height);
    for (int i = 0; i < getListSize(); ++i)
        dynamic_cast<GUITaskGoal&>(*getListItem(i)).leaveRoom(ScrollBarWidth);
}

void GUITaskGoalsContainer::refreshGoals() {
    for (int i = 0; i < getListSize(); ++i) dynamic_cast<GUITaskGoal&>(*getListItem(i)).refreshGoal();
}

void GUITaskGoalsContainer::refreshGoal(long goalId) {
    for (int i = 0; i < getListSize(); ++i) {
        auto& row = dynamic_cast<GUITaskGoal&>(*getListItem(i));
        if (row.getGoalId() == goalId) return row.refreshGoal();
    }
}

bool GUITaskGoalsContainer::isAllGoalsFinished() const {
    for (int i = 0; i < getListSize(); ++i) {
        if (!dynamic_cast<GUITaskGoal&>(*getListItem(i)).isFinish()) return false;
    }
    return true;
}
