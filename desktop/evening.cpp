#include "desktop/evening.h"

#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <utility>

#include "desktop/find_shown.h"
#include "engine/loop.h"
#include "engine/screen.h"
#include "game/app/world.h"
#include "game/area/map/bot_object.h"
#include "game/area/map/farm_objects.h"
#include "game/area/screen/main_area_frame.h"
#include "game/assets/resources/resource_manager.h"
#include "game/chat/players/chat_users_list.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/events/records/queue_data.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/controls/fight_pers_control.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/bag.h"
#include "game/model/task_vo.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"
#include "game/model/vurodu_vo.h"
#include "game/screens/main/hud/button_panel.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"
#include "game/windows/character/vurodu/vurodu_avatar.h"
#include "game/windows/economy/auction/lot_item.h"
#include "game/windows/economy/store_cells.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/professions/farm/farm_require_item_cell.h"
#include "game/windows/quests/task_list.h"

using engine::Node;

namespace desktop {

namespace {

enum Areas : long { Town = 1, Moor, Harbour };
enum Articles : long {
    Sword = 101,
    Greatsword = 105,
    Bread = 202,
    Egg = 233,
    Seeds = 251,
    Carrots = 252,
    Ore = 254,
    Drawing = 258
};
enum Ways : long { ToWolf = 15 };
constexpr long Letter = 2, Bed = 4, Ring = 1, DragonPage = 1, FirePage = 2, ShortSword = 2;

UserVO& user() { return *World::sharedInstance()->user(); }
MainGUI& gui() { return *World::sharedInstance()->gui(); }

template <class T>
T* look(const std::function<bool(const T&)>& fits = [](const T&) { return true; }) {
    return findShown<T>(engine::Loop::shared().scene(), fits, true);
}

/// One that has no text.
const Node* findButton(const std::string& picture) {
    return look<GUISpriteButton>([&](const GUISpriteButton& it) { return it.getPath().ends_with(picture); });
}

/// Or the arrow that leads to it: on a low screen the menu scrolls.
const Node* findMenuButton(int id) {
    const auto isIt = [&](const GUIWidget& it) { return it.getDelegateId() == id && it.getDelegate(); };
    if (const Node* const found = look<GUIWidget>(isIt)) return found;
    const GUIButtonPanel* const menu = look<GUIButtonPanel>();
    const GUIScrollItem* const item = menu ? menu->getScrollItemById(id) : nullptr;
    if (!item) return nullptr;
    const auto isBelow = [&](const GUIWidget& it) {
        return it.getWorldCenter().y < menu->getWorldCenter().y;
    };
    return look<GUISpriteButton>([&](const GUISpriteButton& it) {
        return it.getPath().ends_with("/main_scroll_btn.png") && isBelow(it) == isBelow(*item);
    });
}

const Node* findCell(long itemTplId, const std::string& place) {
    return look<GUIItemCell>(
        [&](const GUIItemCell& it) { return it.getItemTplId() == itemTplId && it.getPlace() == place; });
}

}  // namespace

Evening::Evening(const Options& options, const std::string& pictures, bool isWatched)
    : home(std::filesystem::temp_directory_path() / ("vesko-evening-" + std::to_string(getpid()))),
      pictures(pictures),
      isWatched(isWatched),
      person(options.withHome(home)) {
    std::filesystem::create_directories(pictures);
    if (!isWatched) Image::pushClipRect({});
    person.lookOut();
    person.start();
}

Evening::~Evening() {
    person.end();
    if (!isWatched) Image::popClipRect();
    std::filesystem::remove_all(home);
}

void Evening::play() {
    hero = std::string("Ember") + std::string(evenings / 26, 'z') + char('a' + evenings % 26);
    ++evenings;
    count = 0;
    try {
        if (evenings > 1) leaveAccount();
        playThrough();
    } catch (const std::exception&) {
        if (!isWatched) Image::popClipRect();
        isWatched = true;
        takePicture("lost");
        throw;
    }
}

void Evening::playThrough() {
    begin();
    takeQuest();
    lookAtMap();
    walkTo("Heather Moor", Moor);
    fightAlone();
    fightInGroup();
    lose();
    buyAndSell();
    dress();
    trade();
    bid();
    learnSpell();
    getDragon();
    sowAndReap();
    craft();
    chat();
    joinParty();
    joinQueue();
    walkTo("Slate Harbour", Harbour);
    handQuestIn();
    comeBack();
}

// The beginning

void Evening::begin() {
    person.tap("Новый аккаунт");
    person.see("Условия обслуживания");
    person.type("e-mail", hero + "@example.com");
    person.type("пароль", "ember");
    person.tap("Далее");
    person.see("Выберите фракцию и пол");
    person.tap("Корим");
    person.tap("Далее");
    person.type("имя", hero);
    person.tap("Далее");
    person.seeGame();
    person.see("Забрать бонус");
    takePicture("bonus");
    person.tapUntil("Забрать бонус", [] { return !gui().window(MainGUI::Window::DailyBonus)->getIsOpen(); });
    change(R"({"level": 5, "exp": 1000, "money": {"1": 10000000, "2": 5000}})");
    person.see("Продолжить");
    takePicture("grown");
    person.tapUntil("Продолжить", [] { return !gui().window(MainGUI::Window::Levelup)->getIsOpen(); });
    takePicture("town");
}

void Evening::takeQuest() {
    const std::string letter = person.said("A letter for the harbour");
    chooseFrom("Персонажи", person.said("Old Tomas"), [&] { return person.seesExactly(letter); });
    person.tapExactly(letter);
    person.seeExactly(person.said("I will."));
    takePicture("tomas");
    person.tapExactly(person.said("I will."));
    person.tapExactly(person.said("It is in good hands."));
    person.waitFor("the quest", [] { return user().getTaskVOById(Letter) != nullptr; });
    person.tap("Уйти");
    closeWindows();
}

void Evening::lookAtMap() {
    openWindow(MainGuiEventId::Map, MainGUI::Window::Map);
    person.waitFor("the map", [] { return ResourceManager::sharedInstance()->isIdle(); });
    person.play(0.5);
    takePicture("map");
}

void Evening::walkTo(const std::string& area, long id) {
    closeWindows();
    chooseFrom("Переходы", person.said(area), [&] {
        return gui().getMainAreaId() == id && !gui().window(MainGUI::Window::LoaderGear)->getIsOpen();
    });
    takePicture("area");
}

/// From one of the lists below the area; it closes when he misses.
void Evening::chooseFrom(const std::string& list, const std::string& entry,
                         const std::function<bool()>& isDone) {
    bool isShown = false;
    const auto find = [&] {
        const Node* const found = person.findExactly(entry);
        if (found && !std::exchange(isShown, true)) takePicture("list");
        return found ? found : person.find(list);
    };
    person.tapUntil(entry, find, isDone);
}

// Fights

/// Chooses what a place of the area's map offers.
void Evening::choose(const std::string& offer, const std::function<engine::Point()>& findPlace,
                     const std::function<bool()>& isDone) {
    bool isShown = false;
    double pause = 0;  // a second touch would close what the first one opened
    const auto find = [&] {
        const Node* const found = person.findExactly(offer);
        if (found && !std::exchange(isShown, true)) takePicture("offer");
        if (!found && person.timeSinceLastTouch() > pause) {
            person.touch(getMainArea()->getAreaMapIntrusivePtr()->toWorld(findPlace()));
            pause = 3;
        }
        return found;
    };
    person.tapUntil(offer, find, isDone);
}

void Evening::attackWolf() {
    closeWindows();
    const auto findWolf = [] {
        return getMainArea()->getAreaMapIntrusivePtr()->getBotByAreaLinkId(ToWolf, Moor);
    };
    person.waitFor("the wolf", [&] { return findWolf() && !findWolf()->isLoading(); });
    choose(
        World::sharedInstance()->translate("Напасть"),
        [&] {
            return findWolf()->getPosition() + engine::Point{0, 20};
        },
        [] { return gui().isFightMode(); });
}

/// He strikes until it is over. beforeBlow: what the server does for an early end.
void Evening::endFight(const std::string& result, const std::function<void()>& beforeBlow) {
    const auto isOver = [&] { return person.sees("Статистика"); };
    const auto findBlow = [] { return look<GUIPersAttackButton>(); };
    person.waitFor("his turn", [&] { return findBlow() || isOver(); });
    takePicture("fight");
    person.tapUntil(
        "the fight's end",
        [&] {
            const Node* const blow = findBlow();
            if (blow) beforeBlow();
            return blow;
        },
        isOver);
    takePicture(result);
}

void Evening::leaveFight() {
    const auto findWayOut = [&]() -> const Node* {
        if (gui().window(MainGUI::Window::Alert)->getIsOpen()) person.closeAlert();  // it has come late
        return person.find("Закрыть");
    };
    person.tapUntil("Закрыть", findWayOut, [] { return gui().getState() == MainGUI::Normal; });
}

void Evening::weakenEnemies() {
    FightModel& fight = *FightModel::shared();
    for (const auto& [id, fighter] : fight.getUsers().collection())
        if (fighter->getTeam() != fight.getSelfInfo()->getTeam())
            person.order("fighter?id=" + std::to_string(id), R"({"hp": 1})");
}

void Evening::fightAlone() {
    attackWolf();
    endFight("victory", [this] { weakenEnemies(); });
    person.tapUntil(
        "the skin", [] { return look<GUICell>(); }, [this] { return !person.sees("Тушки животных"); });
    takePicture("loot");
    leaveFight();
}

void Evening::fightInGroup() {
    const std::string begun = as("Birch", R"({"cmd": "attackUser", "nick": "Thistle"})");
    const std::string before = R"("fightState", "id": ")";
    const size_t found = begun.find(before), id = found + before.size();
    if (found == std::string::npos) throw std::runtime_error("nobody fights: " + begun);
    const std::string fight = begun.substr(id, begun.find('"', id) - id);
    const auto join = [&](const std::string& who, int team) {
        as(who, R"({"cmd": "attack", "assaultId": 0, "fightId": ")" + fight + R"(", "team": )" +
                    std::to_string(team) + "}");
    };
    join("Quill", 1);
    join("Violet", 2);
    join("Cedar", 2);
    closeWindows();
    person.tap("Бои в локации");
    person.tap("Бои между\nигроками");
    person.tap("Обновить");
    person.see("Помочь 1й команде");
    takePicture("fights");
    person.tapUntil("Помочь 1й команде", [] { return gui().isFightMode(); });
    endFight("victory-of-many", [this] { weakenEnemies(); });
    leaveFight();
}

void Evening::lose() {
    attackWolf();
    endFight("defeat", [this] {
        person.order("fighter?id=-1", R"({"hp": 900, "maxHp": 900})");
        person.order("fighter?id=" + std::to_string(FightModel::shared()->getSelfInfo()->getId()),
                     R"({"hp": 1})");
    });
    leaveFight();
    change(R"({"hp": 120})");
}

// His things

void Evening::buyAndSell() {
    openWindow(MainGuiEventId::Store, MainGUI::Window::Store);
    const auto isOffered = [](const GUIStoreCell& it) { return !it.isFree(); };
    person.waitFor("the offers", [&] { return look<GUIStoreCell>(isOffered) != nullptr; });
    const std::string sword = person.said("Watchman's greatsword");
    person.tapUntil(
        sword, [] { return findButton("/scroll_button_small.png"); },
        [&] { return person.seesExactly(sword); });  // a page on, on a low screen
    takePicture("shop");
    person.tapExactly(sword);
    person.see("Купить");
    takePicture("offer");
    person.tapUntil("Купить", [] { return countItems(Greatsword, "bag") == 1; });

    openItem(Bread);
    takePicture("bread");
    const long bread = countItems(Bread, "bag");
    person.tapUntil("Продать", [&] { return countItems(Bread, "bag") < bread; });
}

void Evening::dress() {
    openItem(Greatsword);
    person.tapUntil("Надеть", [] { return countItems(Greatsword, "slots") == 1; });
    takePicture("dressed");
}

void Evening::trade() {
    closeWindows();
    change(R"({"items": {"254": 4}})");
    person.order("player?nick=Quill", R"({"level": 6, "exp": 0, "money": {"1": 1000}})");  // he has fought
    person.tapUntil("Развернуть", [this] { return person.sees("Свернуть"); });
    choosePlayer("Quill");
    takePicture("quill");
    person.tap("Торговать");
    person.tap("Добавить предметы из рюкзака");
    takePicture("to-trade");
    openCell(Ore);
    person.tapUntil("Добавить", [] { return countItems(Ore, "trade") > 0; });
    as("Quill", R"({"cmd": "tradeSetMoney", "amount": 50})");
    as("Quill", R"({"cmd": "tradeConfirm"})");
    person.see("Игрок согласен на сделку");
    takePicture("trade");
    const long money = user().gameCoins;
    person.tapUntil("Согласен", [&] { return user().gameCoins > money; });
    closeWindows();
    person.tapUntil("Свернуть", [this] { return person.sees("Развернуть"); });
}

void Evening::bid() {
    openWindow(MainGuiEventId::Auction, MainGUI::Window::Auction);
    person.tapUntil("Искать", [] { return look<GUILotItem>() != nullptr; });
    const auto findCheapest = [] {  // many evenings of bids add up
        const GUILotItem* cheapest = nullptr;
        look<GUILotItem>([&](const GUILotItem& it) {
            if (!cheapest || it.getLot().getPrice() < cheapest->getLot().getPrice()) cheapest = &it;
            return false;
        });
        return cheapest;
    };
    person.tapUntil("a lot", findCheapest, [this] { return person.sees("Повысить ставку"); });
    takePicture("auction");
    const long money = user().gameCoins;
    person.tapUntil("Повысить ставку", [&] { return user().gameCoins < money; });
    takePicture("bid");
}

// What he learns and makes

void Evening::learnSpell() {
    change(R"({"items": {"236": 9, "222": 3}, "attrs": {"fireMastery": 60}, "book": [1]})");
    openWindow(MainGuiEventId::Book, MainGUI::Window::Book);
    takePicture("book");
    const auto findTab = [] { return look<GUITab>([](const GUITab& it) { return it.getId() == FirePage; }); };
    person.tapUntil("the fire's page", findTab, [this] { return person.sees("Изучить"); });
    const std::vector<long> spells = user().getSpellIds();
    person.tapUntil("Изучить", [&] { return user().getSpellIds() != spells; });
    takePicture("spell");
}

void Evening::getDragon() {
    change(R"({"items": {"233": 1}})");
    person.waitFor("the egg", [] { return countItems(Egg, "bag") > 0; });
    openWindow(MainGuiEventId::Bag, MainGUI::Window::Pers);
    const auto findTab = [] {
        const auto isIt = [](const GUITab& it) {  // the bag beside it has tabs, too
            return it.getId() == DragonPage && it.getWorldCenter().x < 400;
        };
        return look<GUITab>(isIt);
    };
    person.tapUntil("the dragon's page", findTab, [this] { return person.sees("Выбрать дракона"); });
    person.touch(look<GUIVuroduAvatar>());
    takePicture("dragons");
    person.tapUntil("Выбрать дракона", [] { return user().vurodu.getArticle() != nullptr; });
    takePicture("dragon");
}

void Evening::sowAndReap() {
    change(R"({"activeFarmProf": 1, "attrs": {"gardening": 60}, "items": {"251": 5}})");
    person.waitFor("the seeds", [] { return countItems(Seeds, "bag") > 0; });
    closeWindows();
    const auto isIn = [](const char* state) {
        const UserFarmPointVO* const bed = user().getUserFarmPointById(Bed);
        return bed && bed->state == World::sharedInstance()->getEnum("farmPointState", state);
    };
    const auto findBed = [] {
        engine::Point place;
        getMainArea()->getAreaMapIntrusivePtr()->forEach([&](MapObject& it) {
            const auto* const bed = dynamic_cast<FarmPointObject*>(&it);
            if (bed && bed->getFarmId() == Bed) place = bed->getPosition() + engine::Point{0, 25};
        });
        return place;
    };
    const auto findSeeds = [] { return look<GUIFarmUseButton>(); };
    choose(person.said("Sow"), findBed, findSeeds);
    person.tapUntil("the seeds", findSeeds, [&] { return isIn("grow"); });
    takePicture("sown");
    wait(21);
    choose(World::sharedInstance()->translate("Полить"), findBed,
           [] { return user().getUserFarmPointById(Bed)->watered; });
    wait(60);
    choose(person.said("Gather"), findBed, [this] { return person.sees("Вы получили"); });
    if (!countItems(Carrots, "bag")) throw std::runtime_error("he reaped no carrots");
    takePicture("harvest");
    person.tap("Закрыть");
}

void Evening::craft() {
    change(R"({"attrs": {"smithing": 50}, "items": {"101": 1, "255": 3, "257": 1, "258": 1}})");
    openItem(Drawing);
    person.tapUntil("Использовать", [] { return user().getRecipeById(ShortSword) != nullptr; });
    openItem(Sword);
    person.tap("Создать");
    person.see("Создать предмет за");
    takePicture("recipe");
    person.tapUntil("Создать предмет за", [this] { return person.sees("Завершить создание предмета за"); });
    wait(41);
    person.waitFor("the sword", [] { return countItems(Sword, "bag") == 2; });
    takePicture("sword");
}

// Others

void Evening::chat() {
    closeWindows();
    person.touch(look<GUITextEdit>());
    engine::Screen::shared().type("Good evening!");
    engine::Screen::shared().press(engine::Screen::Key::Return);
    person.seeExactly("Good evening!");
    takePicture("chat");
    person.game().hideKeyboard();
}

void Evening::joinParty() {
    as("Quill", R"({"cmd": "sendPartyRequest", "nick": "Quill"})");
    as("Quill", R"({"cmd": "sendPartyRequest", "nick": ")" + hero + R"("})");
    person.see("Согласиться");
    takePicture("invitation");
    person.tapUntil("Согласиться", [] { return user().checkParty(); });
    takePicture("party");
    person.order("event?evt=newLogin");
    person.see("Востановить");
    as("Quill", R"({"cmd": "dissolveParty"})");  // he must find out without having heard it
    person.tap("Востановить");
    person.waitFor("the party's end", [] { return !user().checkParty(); });
}

void Evening::joinQueue() {
    closeWindows();
    person.tap("Сражения");
    const auto isIn = [] { return user().getQueueById(Ring) && user().getQueueById(Ring)->updated; };
    person.tapUntil("Встать в очередь", isIn);
    takePicture("queue");
    person.tapUntil("Выйти из очереди", [&] { return !isIn(); });
}

void Evening::handQuestIn() {
    person.see("Продолжить");  // the harbour greets him
    takePicture("harbour");
    person.tapUntil("Продолжить", [this] { return !person.sees("Продолжить"); });
    change(R"({"exp": 1490})");
    chooseFrom("Персонажи", person.said("Harbour mistress Ilse"),
               [] { return user().getTaskVOById(Letter)->getFinish(); });
    person.seeExactly(person.said("Mind the ropes."));
    takePicture("ilse");
    closeWindows();
    person.touch(look<GUITaskListItem>());
    person.see("Забрать награду");
    takePicture("reward");
    person.tapUntil("Забрать награду", [] { return user().getTaskVOById(Letter)->getFinished(); });
    person.see("Продолжить");
    takePicture("level");
    person.tap("Продолжить");
}

void Evening::comeBack() {
    closeWindows();
    logOut();
    takePicture("heroes");
    person.tap("Войти в игру");
    person.seeGame();
    person.waitFor("his things", [] { return user().level > 0; });
    takePicture("again");
    person.play(3);
}

void Evening::logOut() {
    person.tapUntil(
        "the way out", [] { return findButton("btn_logout.png"); }, [this] { return person.sees("Выход"); });
    person.tap("Выход");
    person.see("Создать персонажа");
}

void Evening::leaveAccount() {
    closeWindows();
    logOut();
    person.tap("Выход");
}

// Aids

/// Notices, too.
void Evening::closeWindows() {
    const auto findClose = [] { return findButton("/close_button.png"); };
    person.tapUntil("nothing in the way", findClose, [&] { return !findClose(); });
}

void Evening::openWindow(int menuButton, MainGUI::Window window) {
    closeWindows();
    person.tapUntil(
        "the menu", [=] { return findMenuButton(menuButton); },
        [=] { return gui().window(window)->getIsOpen(); });
}

void Evening::openItem(long itemTplId) {
    openWindow(MainGuiEventId::Bag, MainGUI::Window::Pers);
    openCell(itemTplId);
}

void Evening::openCell(long itemTplId) {
    person.tapUntil(
        "the thing", [=] { return findCell(itemTplId, "bag"); },
        [] { return gui().window(MainGUI::Window::ItemInfo)->getIsOpen(); });
}

/// From the players nearby: on a low screen he scrolls to them.
void Evening::choosePlayer(const std::string& nick) {
    const auto find = [&]() -> const Node* {
        if (const Node* const found = person.findExactly(nick)) return found;
        if (const GUIChatUsersList* const players = look<GUIChatUsersList>()) {
            const engine::Point middle = players->getWorldCenter();
            person.drag(middle, middle + engine::Point{0, 50});
        }
        return nullptr;
    };
    person.tapUntil(nick, find, [this] { return person.sees("Торговать"); });
}

std::string Evening::as(const std::string& nick, const std::string& command) {
    return person.order("as?nick=" + nick, command);
}

void Evening::change(const std::string& how) { person.order("player?nick=" + hero, how); }

void Evening::wait(int seconds) { person.order("clock?forward=" + std::to_string(seconds), ""); }

void Evening::takePicture(const std::string& name) {
    person.lookAtScreen();
    if (!isWatched) return;
    const std::string number = std::to_string(++count);
    const std::string file = pictures + (count < 10 ? "/0" : "/") + number + "-" + name + ".png";
    person.waitFor("pictures", [] { return ResourceManager::sharedInstance()->isIdle(); });
    person.play(0.3);
    if (!person.game().savePicture(file)) throw std::runtime_error("can't write " + file);
    std::printf("%s\n", file.c_str());
    std::fflush(stdout);
}

}  // namespace desktop
