#pragma once

#include <string>
#include <vector>

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/frame.h"
#include "game/net/account.h"
#include "game/screens/login/frame_base.h"

class GUILabel;
class GUIWebWindow;
class LoadViewInterface;

namespace Vesko::Login::Event {
class ActionEnter;
class ActionLogin;
}  // namespace Vesko::Login::Event

namespace Modules::Login {

namespace Page {
class PageBase;
namespace Authentication {
class Frame;
}
namespace CreateAccount {
class Frame;
}
namespace CreateUser {
class Frame;
}
namespace Guest {
class Frame;
}
namespace GuestRegistration {
class Frame;
}
namespace KindSelect {
class Frame;
}
namespace Loading {
class Frame;
}
namespace Shards {
class Frame;
}
namespace Users {
class Frame;
}
}  // namespace Page

/// The login: a board with one page at a time, from the password to the loading of the game. The player goes
/// back the way that he came.
class Frame : public GUIFrame, public EventListener, public Detail::FrameBase {
public:
    /// guestNeedsRegistration: a guest has played enough and comes to register.
    explicit Frame(bool guestNeedsRegistration);
    ~Frame() override;

    /// The page that shows how the game's data loads.
    LoadViewInterface* getProgressDisplayer() const;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

    // For the pages; see FrameBase.
    bool getIsSmallLayout() const override { return isSmallLayout; }
    engine::Size getMainPageFrameClientSize() const override;
    void showWebWindow(const std::string& url) override;

    void actionLogin(const std::string& email, const std::string& password) override;
    void actionEnter(long userId, const std::string& shardCode) override;
    void actionEnter(const std::string& shardCode) override;
    void actionCreateUser(const std::string& nick, Kind kind, Gender gender,
                          const std::string& shardCode) override;
    void actionCreateAccount(const std::string& email, const std::string& password,
                             const std::string& shardCode) override;
    void actionCreateGuest(Kind kind, Gender gender, const std::string& shardCode) override;
    void actionGuestPostRegister(const std::string& nick, const std::string& email,
                                 const std::string& password, const std::string& shardCode) override;

    void loginFacebookStep0() override;
    void createAccountFacebookStep0(const std::string& shardCode) override;
    void guestPostRegisterFacebookStep0() override;
    void guestPostRegisterFacebookStep1(const std::string& email, const std::string& appCode,
                                        const std::string& token, const std::string& expireTime) override;
    void guestPostRegisterFacebookStep2(const std::string& nick, const std::string& email,
                                        const std::string& appCode, const std::string& token,
                                        const std::string& expireTime, const std::string& shardCode) override;

    void setToAuthenticationPage(bool autoLogin) override;
    void setToUsersPage() override;
    void setToKindAndGenderPage() override;
    void setToCreateUserPage() override;
    void setToCreateAccountPage() override;
    void setToGuestCreationPage() override;
    void setToGuestPage() override;
    void setToGuestRegistrationPage() override;
    void setToShardsPage() override;
    void setToPreviousPage() override;

    const Vesko::Login::Account& getLoginAccount() const override { return account; }
    void tryAutoLogin(bool firstTry) override;
    void exitAccount() override;

    const std::string& getRegistrationShardCode() const override { return registration.shardCode; }
    void setRegistrationShardCode(const std::string& code) override { registration.shardCode = code; }
    Kind getRegistrationKind() const override { return registration.kind; }
    void setRegistrationKind(Kind kind) override { registration.kind = kind; }
    Gender getRegistrationGender() const override { return registration.gender; }
    void setRegistrationGender(Gender gender) override { registration.gender = gender; }
    void setRegistrationIsGuest(bool isGuest) override { registration.isGuest = isGuest; }

private:
    /// The hero that is being made.
    struct Registration {
        std::string shardCode;
        Kind kind = Kind::None;
        Gender gender = Gender::None;
        bool isGuest = false;
    };

    void setupWidgets();
    GUIFrame* createHeader(int width);
    GUIFrame* createInfoFrame();
    template <class T>
    T* createPage();
    void pushWindow(Page::PageBase* page);
    void updateTitle();
    void showGear();
    void hideGear();

    void onFailure(const std::string& title, const std::string& text);
    void onActionLoginEvent(const Vesko::Login::Event::ActionLogin& answer);
    void onActionEnterEvent(const Vesko::Login::Event::ActionEnter& answer);

    // The account on the disk.
    void saveAuthenticationFile() const;
    bool loadAuthenticationFile();
    bool asksForSavedAccount = false;  // and has no answer yet

    bool guestNeedsRegistration, isSmallLayout;
    Vesko::Login::Account account{"", {}, {}};
    Registration registration;

    GUILabel* titleLabel = nullptr;
    GUIFrame* pageContainer = nullptr;
    GUIWidget* gear = nullptr;  // turns while the server is asked
    GUIWebWindow* webWindow = nullptr;
    std::vector<Page::PageBase*> pageStack;  // the last one is seen

    Page::Loading::Frame* loading = nullptr;
    Page::Authentication::Frame* authentication = nullptr;
    Page::Users::Frame* users = nullptr;
    Page::KindSelect::Frame* kindSelect = nullptr;
    Page::CreateUser::Frame* createUser = nullptr;
    Page::CreateAccount::Frame* createAccount = nullptr;
    Page::Guest::Frame* guest = nullptr;
    Page::GuestRegistration::Frame* guestRegistration = nullptr;
    Page::Shards::Frame* shards = nullptr;
};

}  // namespace Modules::Login
