#include "game/screens/login/frame.h"

#include <utility>

#include "engine/screen.h"
#include "game/app/vesko_platforms.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/locale.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/core/settings.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/dialogs/web_window.h"
#include "game/gui/kit/layout.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/simple_gear.h"
#include "game/model/user_vo.h"
#include "game/net/login_events.h"
#include "game/net/vesko_server.h"
#include "game/screens/login/page_widgets.h"
#include "game/screens/login/pages/authentication.h"
#include "game/screens/login/pages/create_account.h"
#include "game/screens/login/pages/create_user.h"
#include "game/screens/login/pages/guest.h"
#include "game/screens/login/pages/guest_registration.h"
#include "game/screens/login/pages/kind_select.h"
#include "game/screens/login/pages/loading.h"
#include "game/screens/login/pages/shards.h"
#include "game/screens/login/pages/users.h"
#include "game/screens/main/main_gui.h"

namespace Font = Gui::Default::Font;
using Vesko::Login::Event::ActionEnter;
using Vesko::Login::Event::ActionLogin;
using Facebook = VeskoPlatforms::Facebook;

namespace Modules::Login {

namespace {

constexpr float MaxSmallHeight = 640;
constexpr engine::Rgb TitleColor{255, 191, 116};
constexpr long GuestFlag = 0x80;
constexpr int InFront = 999;

std::string toText(Kind kind) { return std::to_string(long(kind)); }
std::string toText(Gender gender) { return std::to_string(long(gender)); }

/// The game's site in the device's language.
const std::string& getSite() {
    const std::string language = Vesko::Locale::getLanguage();
    return language == "ru" ? settings().siteRu : language == "de" ? settings().siteDe : settings().siteEn;
}

bool hasGuest(const AmfLongMap<Vesko::Login::User>& users) {
    return std::any_of(users.begin(), users.end(),
                       [](const auto& it) { return it.second.flags & GuestFlag; });
}

}  // namespace

Frame::Frame(bool guestNeedsRegistration)
    : guestNeedsRegistration(guestNeedsRegistration),
      isSmallLayout(engine::Screen::shared().windowSize().height <= MaxSmallHeight) {
    registration.shardCode = Page::Detail::getPrimaryShardCode();
    setupWidgets();
    for (const Evt evt : {EvtLoginActionLogin, EvtLoginActionEnter, EvtServerError})
        Model::sharedInstance()->addEventListener(evt, weakFromThis());
    tryAutoLogin(true);
}

Frame::~Frame() = default;

// The screen

void Frame::setupWidgets() {
    const engine::Size window = engine::Screen::shared().windowSize();
    setLayout(Column)->setLayoutAnchor(Place::Right | Place::Top);
    const int marginY = int(window.height * 0.05f), marginX = int(window.width * 0.025f);
    isSmallLayout ? setClientMargin(0, 5, 10, 10) : setClientMargin(0, marginY, marginX, marginY);
    setWidthAndHeight(int(window.width), int(window.height));

    GUIFrame* const main = isSmallLayout ? row() : column(0, Place::CentreX | Place::Top);
    main->setIsAutoHeight(false)->setHeight(getClientHeight());
    GUIFrame* const info = createInfoFrame();
    GUIFrame* const board = column(0, Place::Left | Place::Top);
    Tileset* const skin = board->addTileset(
        Tileset::tilesetWithPattern(0, "static/data/login/back_window_", "static/data/atlas_login.png"));
    board->setIsAutoWidth(false)->setIsAutoHeight(false)->setWidth(skin->getTilesetWidth());
    pageContainer = column(0, Place::Left | Place::Top);
    pageContainer->setIsAutoWidth(false)->setIsAutoHeight(false);
    pageContainer->setClientMargin(50, isSmallLayout ? 40 : 50, 50, 25);
    Page::Detail::stack(board, {createHeader(board->getClientWidth()), pageContainer});
    main->addWidget(info)->addWidget(board);
    Gui::Layout::setWidgetHeightToMax(board);
    Gui::Layout::setWidgetWidthAndHeightToMax(pageContainer);

    gear = GUISimpleGear::simpleGear();
    gear->setIsPined(true);
    gear->setIsVisible(false);
    gear->setPosition(board->getWidth() / 2 + (isSmallLayout ? info->getWidth() : 0), main->getHeight() / 2,
                      Place::Centre);
    main->addWidget(gear);
    webWindow = engine::create<GUIWebWindow>(TRANSLATE("Портал"));
    webWindow->setIsPined(true);
    addWidget(main)->addWidget(webWindow, InFront);

    loading = createPage<Page::Loading::Frame>();
    authentication = createPage<Page::Authentication::Frame>();
    users = createPage<Page::Users::Frame>();
    kindSelect = createPage<Page::KindSelect::Frame>();
    createUser = createPage<Page::CreateUser::Frame>();
    createAccount = createPage<Page::CreateAccount::Frame>();
    guest = createPage<Page::Guest::Frame>();
    guestRegistration = createPage<Page::GuestRegistration::Frame>();
    shards = createPage<Page::Shards::Frame>();
}

GUIFrame* Frame::createHeader(int width) {
    GUIFrame* const logo = row(5, Place::Left | Place::Top);
    logo->setClientMargin(0, 0, 0, -5);
    logo->addWidget(GUILazySprite::lazySprite("static/data/login/logo.png"))
        ->addWidget(
            GUILazySprite::lazySprite(World::sharedInstance()->localizedResource("login/logo_text.png")));
    titleLabel = Page::Detail::createLabel(" ", TitleColor, Font::loginMedium());
    GUIFrame* const header = column(-4, Place::CentreX | Place::Top);
    header->setIsAutoWidth(false)->setWidth(width);
    Page::Detail::stack(header, {logo, titleLabel});
    return header;
}

GUIFrame* Frame::createInfoFrame() {
    const auto button = [this](const std::string& title, const std::string& page) {
        return Page::Detail::createSmallButton(title, [this, page] { showWebWindow(getSite() + page); });
    };
    GUIFrame* const info =
        isSmallLayout ? column(10, Place::Left | Place::Top) : row(10, Place::Left | Place::Top);
    info->setClientMargin(0, 0, 0, 15);
    info->addWidget(button(TRANSLATE("Новости"), "/home/news/"))
        ->addWidget(button(TRANSLATE("Форум"), "/forum/vesko/"))
        ->addWidget(button(TRANSLATE("Об игре"), "/about/description/"));
    return info;
}

engine::Size Frame::getMainPageFrameClientSize() const {
    return {float(pageContainer->getClientWidth()), float(pageContainer->getClientHeight())};
}

LoadViewInterface* Frame::getProgressDisplayer() const { return loading; }

void Frame::showWebWindow(const std::string& url) {
    webWindow->open();
    webWindow->openUrl(TRANSLATE("Портал"), url);
}

// Account actions

void Frame::showGear() {
    setIsEnabled(false);
    gear->setIsVisible(true);
}

void Frame::hideGear() {
    setIsEnabled(true);
    gear->setIsVisible(false);
}

void Frame::actionLogin(const std::string& email, const std::string& password) {
    showGear();
    VeskoServer::shared()->actionLogin(email, password);
}

void Frame::actionEnter(long userId, const std::string& shardCode) {
    showGear();
    VeskoServer::shared()->actionEnter(account.getCookieSet(), userId, shardCode);
}

void Frame::actionEnter(const std::string& shardCode) {
    const auto& heroes = account.getUserAmfLongMap();
    if (!heroes.empty()) World::sharedInstance()->user()->setKind(heroes.begin()->second.kind);
    showGear();
    VeskoServer::shared()->actionEnter(account.getCookieSet(), shardCode);
}

void Frame::actionCreateUser(const std::string& nick, Kind kind, Gender gender,
                             const std::string& shardCode) {
    showGear();
    VeskoServer::shared()->actionCreateUser(account.getCookieSet(), nick, toText(kind), toText(gender),
                                            shardCode);
}

void Frame::actionCreateAccount(const std::string& email, const std::string& password,
                                const std::string& shardCode) {
    showGear();
    VeskoServer::shared()->actionCreateAccount(email, password, shardCode);
}

void Frame::actionCreateGuest(Kind kind, Gender gender, const std::string& shardCode) {
    showGear();
    VeskoServer::shared()->actionCreateGuest(toText(kind), toText(gender), shardCode);
}

void Frame::actionGuestPostRegister(const std::string& nick, const std::string& email,
                                    const std::string& password, const std::string& shardCode) {
    showGear();
    VeskoServer::shared()->actionGuestPostRegister(account.getCookieSet(), nick, email, password, shardCode);
}

void Frame::loginFacebookStep0() { Facebook::showLogin(Facebook::Data::Login()); }

void Frame::createAccountFacebookStep0(const std::string& shardCode) {
    Facebook::showLogin(Facebook::Data::CreateAccount{shardCode});
}

void Frame::guestPostRegisterFacebookStep0() { Facebook::showLogin(Facebook::Data::GuestPostRegister()); }

void Frame::guestPostRegisterFacebookStep1(const std::string& email, const std::string& appCode,
                                           const std::string& token, const std::string& expireTime) {
    guestRegistration->updateWidgets({{email, appCode, token, expireTime}});
}

void Frame::guestPostRegisterFacebookStep2(const std::string& nick, const std::string& email,
                                           const std::string& appCode, const std::string& token,
                                           const std::string& expireTime, const std::string& shardCode) {
    showGear();
    VeskoServer::shared()->actionGuestPostRegisterSocial(account.getCookieSet(), nick, email, appCode, token,
                                                         expireTime, shardCode);
}

// Answers

void Frame::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    hideGear();
    authentication->setIsFirstLoginTry(false);
    const bool isOfSavedAccount = std::exchange(asksForSavedAccount, false);
    if (evt == EvtServerError) {
        if (isOfSavedAccount) authentication->setAutoLoginStatus(false);
        const auto& description = eventParam<std::string>(params, "description");
        const bool isOwnError = description.starts_with("Vesko::");  // a name, no text
        return onFailure(TRANSLATE("Ошибка соединения"),
                         isOwnError ? TRANSLATE("Ошибка сервера") : description);
    }
    const auto handle = [&](const auto& answer, const auto& onSuccess) {
        // Without a status it isn't the game that answers, but a hotel that wants a password for its network.
        if (isOfSavedAccount) authentication->setAutoLoginStatus(answer.getAmf().find("status"));
        if (answer.status) return onSuccess(answer);
        onFailure(TRANSLATE("Ошибка сервера"), answer.error.value_or(TRANSLATE("Ошибка сервера")));
    };
    if (evt == EvtLoginActionLogin) {
        handle(*eventParam<boost::intrusive_ptr<ActionLogin>>(params, "event"),
               [this](const ActionLogin& answer) { onActionLoginEvent(answer); });
    } else {
        handle(*eventParam<boost::intrusive_ptr<ActionEnter>>(params, "event"),
               [this](const ActionEnter& answer) { onActionEnterEvent(answer); });
    }
}

void Frame::onFailure(const std::string& title, const std::string& text) {
    // The saved account, if it was that, is read again for the next try.
    if (pageStack.back() == authentication) account = {"", {}, {}};
    World::sharedInstance()->gui()->showAlert(title, text);
}

void Frame::onActionLoginEvent(const ActionLogin& answer) {
    registration.isGuest = false;
    if (!answer.email.empty()) account.setEmail(answer.email);
    account.updateCookieSet(answer.cookies);
    account.setUserAmfLongMap(answer.users.value_or(AmfLongMap<Vesko::Login::User>()));
    saveAuthenticationFile();

    const auto& heroes = account.getUserAmfLongMap();
    if (hasGuest(heroes)) return setToGuestPage();
    setToUsersPage();
    if (heroes.empty()) setToKindAndGenderPage();
}

void Frame::onActionEnterEvent(const ActionEnter& answer) {
    account.setEmail(answer.email);
    account.updateCookieSet(answer.cookies);
    saveAuthenticationFile();
    pushWindow(loading);
    VeskoServer::shared()->setCookieSet(account.getCookieSet());
    World::sharedInstance()->gui()->setGuestNeedRegistration(false);
    World::sharedInstance()->onLoginButton();
}

// Pages

template <class T>
T* Frame::createPage() {
    T* const page = engine::create<T>(this);
    page->setIsVisible(false);
    pageContainer->addWidget(page);
    return page;
}

void Frame::pushWindow(Page::PageBase* page) {
    if (!pageStack.empty() && pageStack.back() == page) return;
    if (!pageStack.empty()) pageStack.back()->setIsVisible(false);
    page->setIsVisible(true);
    pageStack.push_back(page);
    updateTitle();
}

void Frame::setToPreviousPage() {
    if (pageStack.size() < 2) return;
    pageStack.back()->setIsVisible(false);
    pageStack.pop_back();
    pageStack.back()->setIsVisible(true);
    updateTitle();
}

void Frame::updateTitle() {
    titleLabel->setString(pageStack.back()->getTitleText());
    engine::Screen::shared().closeKeyboard();
}

void Frame::setToAuthenticationPage(bool autoLogin) {
    authentication->setIsAutoLogin(autoLogin);
    pushWindow(authentication);
}

void Frame::setToUsersPage() {
    users->updateUsers();
    pushWindow(users);
}

void Frame::setToKindAndGenderPage() { pushWindow(kindSelect); }

void Frame::setToCreateUserPage() {
    if (registration.isGuest)
        return actionCreateGuest(registration.kind, registration.gender, Page::Detail::getPrimaryShardCode());
    createUser->updateWidgets();
    pushWindow(createUser);
}

void Frame::setToCreateAccountPage() {
    registration.isGuest = false;
    pushWindow(createAccount);
}

void Frame::setToGuestCreationPage() {
    registration.isGuest = true;
    setToKindAndGenderPage();
}

void Frame::setToGuestPage() {
    guest->updateWidgets();
    pushWindow(guest);
    if (guestNeedsRegistration) setToGuestRegistrationPage();
}

void Frame::setToGuestRegistrationPage() {
    guestRegistration->updateWidgets({});
    pushWindow(guestRegistration);
}

void Frame::setToShardsPage() {
    shards->updateWidgets();
    pushWindow(shards);
}

}  // namespace Modules::Login
