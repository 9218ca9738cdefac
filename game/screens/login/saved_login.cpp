// The account that logged in last, for the next start.

#include <sys/stat.h>

#include <filesystem>

#include "engine/files.h"
#include "game/core/amf.h"
#include "game/net/vesko_server.h"
#include "game/screens/login/frame.h"
#include "game/screens/login/page_widgets.h"
#include "game/screens/login/pages/authentication.h"
#include "game/screens/login/pages/create_account.h"

namespace fs = std::filesystem;

namespace Modules::Login {

namespace {

constexpr long Version = 2;

fs::path getAuthenticationFilePath() {
    return fs::path(engine::Files::writablePath()) / "cache/authentication.amf";
}

void removeAuthenticationFile() {
    std::error_code ignored;
    fs::remove(getAuthenticationFilePath(), ignored);
}

/// New files are for this user alone.
class PrivateFiles {
public:
    PrivateFiles() : before(umask(077)) {}
    ~PrivateFiles() { umask(before); }
    PrivateFiles(const PrivateFiles&) = delete;
    PrivateFiles& operator=(const PrivateFiles&) = delete;

private:
    mode_t before;
};

}  // namespace

void Frame::saveAuthenticationFile() const {
    if (account.getEmail().empty()) return;
    core::Amf file;
    file["version"] = Version;
    file["data"]["email"] = account.getEmail();
    core::Amf& cookies = file["data"]["cookies"];
    for (const auto& cookie : account.getCookieSet()) cookies[cookie.name] = cookie.value;

    const PrivateFiles scope;  // whoever has the cookies is logged in
    const fs::path path = getAuthenticationFilePath();
    std::error_code ignored;
    fs::create_directories(path.parent_path(), ignored);
    file.save(path);
}

bool Frame::loadAuthenticationFile() {
    core::Amf file;
    if (!file.load(getAuthenticationFilePath())) return false;
    if (long(file["version"]) != Version) {
        removeAuthenticationFile();
        return false;
    }
    const core::Amf& data = file["data"];
    const std::string email = data["email"];
    if (email.empty()) return false;
    Vesko::Network::Http::CookieSet cookies;
    for (const auto& [name, value] : data["cookies"]) cookies.insert({name, value});
    account = {email, cookies, {}};
    return true;
}

void Frame::tryAutoLogin(bool firstTry) {
    if (!loadAuthenticationFile()) return setToAuthenticationPage(false);
    showGear();
    asksForSavedAccount = true;
    VeskoServer::shared()->actionGetUsers(account.getCookieSet(), Page::Detail::getPrimaryShardCode());
    authentication->setIsFirstLoginTry(firstTry);
    setToAuthenticationPage(true);
}

void Frame::exitAccount() {
    removeAuthenticationFile();
    account = {"", {}, {}};
    authentication->setIsAutoLogin(false);
    authentication->forgetPassword();
    createAccount->forgetPassword();
    setToPreviousPage();
}

}  // namespace Modules::Login
