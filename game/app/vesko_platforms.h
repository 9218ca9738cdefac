#pragma once

#include <string>
#include <variant>

/// What only the activity can do. Without it numbers are 0 and texts empty.
class VeskoPlatforms {
public:
    /// What the soft keyboard leaves free, in points.
    static int getVisibleWidth();
    static int getVisibleHeight();

    // The social network.
    struct Facebook {
        /// What the player logs in for. The activity knows each kind by its position in Request.
        struct Data {
            struct Unknown {};
            struct CreateAccount {
                std::string shard;
            };
            struct Login {};
            struct GuestPostRegister {};
            struct BindSocial {};
        };
        using Request = std::variant<Data::Unknown, Data::CreateAccount, Data::Login, Data::GuestPostRegister,
                                     Data::BindSocial>;
        static void showLogin(const Request& request);
        /// The activity's answer.
        static void onLogin(int kind, const std::string& email, const std::string& shard);
    };
    /// Of whoever is logged in there now.
    static std::string fbAccessToken();
    static std::string fbTokenExpirationDate();
    static std::string fbAppId();
    static void fbOpenGraph(const std::string& token, const std::string& nameSpace, const std::string& action,
                            const std::string& objectType, const std::string& objectAddress);

    // What the advertisers count: the first game, the first payment, the third level.
    static void enterOnline();
    static void payment();
    static void levelUp(unsigned level);

    // Only other devices have a use for these.
    static void levelSet(unsigned) {}
    static void showQuillbay() {}

    static void rateTheGame(const std::string& address);
    static std::string getBundleVersion();

    /// Music before the login, as the last player wanted it.
    static bool getIntroMusicDisabled();
    static void setIntroMusicDisabled(bool disabled);
};
