#pragma once

#include <string>

#include "engine/types.h"
#include "game/screens/login/hero.h"

namespace Vesko::Login {
class Account;
}

namespace Modules::Login::Detail {

/// What the pages ask of the frame around them. It sends what they want to the server, and the answer decides
/// which page comes next.
class FrameBase {
public:
    virtual ~FrameBase() = default;

    /// On low screens pages leave out what they can.
    virtual bool getIsSmallLayout() const = 0;
    virtual engine::Size getMainPageFrameClientSize() const = 0;
    /// A whole address.
    virtual void showWebWindow(const std::string& url) = 0;

    // Account actions. Nothing can be touched until the server has answered.
    virtual void actionLogin(const std::string& email, const std::string& password) = 0;
    virtual void actionEnter(long userId, const std::string& shardCode) = 0;
    /// With the hero who played last.
    virtual void actionEnter(const std::string& shardCode) = 0;
    virtual void actionCreateUser(const std::string& nick, Kind kind, Gender gender,
                                  const std::string& shardCode) = 0;
    virtual void actionCreateAccount(const std::string& email, const std::string& password,
                                     const std::string& shardCode) = 0;
    virtual void actionCreateGuest(Kind kind, Gender gender, const std::string& shardCode) = 0;
    virtual void actionGuestPostRegister(const std::string& nick, const std::string& email,
                                         const std::string& password, const std::string& shardCode) = 0;

    // The same through the social network: step 0 asks the activity who the player is there.
    virtual void loginFacebookStep0() = 0;
    virtual void createAccountFacebookStep0(const std::string& shardCode) = 0;
    virtual void guestPostRegisterFacebookStep0() = 0;
    virtual void guestPostRegisterFacebookStep1(const std::string& email, const std::string& appCode,
                                                const std::string& token, const std::string& expireTime) = 0;
    virtual void guestPostRegisterFacebookStep2(const std::string& nick, const std::string& email,
                                                const std::string& appCode, const std::string& token,
                                                const std::string& expireTime,
                                                const std::string& shardCode) = 0;

    // Pages.
    virtual void setToAuthenticationPage(bool autoLogin) = 0;
    virtual void setToUsersPage() = 0;
    virtual void setToKindAndGenderPage() = 0;
    /// A guest needs no name: he is created at once.
    virtual void setToCreateUserPage() = 0;
    virtual void setToCreateAccountPage() = 0;
    virtual void setToGuestCreationPage() = 0;
    virtual void setToGuestPage() = 0;
    virtual void setToGuestRegistrationPage() = 0;
    virtual void setToShardsPage() = 0;
    virtual void setToPreviousPage() = 0;

    // The account.
    virtual const Vesko::Login::Account& getLoginAccount() const = 0;
    /// Logs in as whoever was last here; firstTry: nobody has asked for it, so the page waits unseen.
    virtual void tryAutoLogin(bool firstTry) = 0;
    /// Forgets the account, also on the disk.
    virtual void exitAccount() = 0;

    // The hero that is being made.
    virtual const std::string& getRegistrationShardCode() const = 0;
    virtual void setRegistrationShardCode(const std::string& code) = 0;
    virtual Kind getRegistrationKind() const = 0;
    virtual void setRegistrationKind(Kind kind) = 0;
    virtual Gender getRegistrationGender() const = 0;
    virtual void setRegistrationGender(Gender gender) = 0;
    virtual void setRegistrationIsGuest(bool isGuest) = 0;
};

}  // namespace Modules::Login::Detail
