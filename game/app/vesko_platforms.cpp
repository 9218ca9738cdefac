#include "game/app/vesko_platforms.h"

#include <cmath>

#include "engine/jvm.h"
#include "engine/screen.h"
#include "game/app/world.h"
#include "game/net/session_descriptor.h"
#include "game/net/vesko_server.h"
#include "game/screens/login/frame.h"
#include "game/screens/main/main_gui.h"

using engine::Jvm;

namespace {

constexpr char Activity[] = "com/moonharbour/emberwatchsagahd/VeskoActivity";
constexpr char BaseActivity[] = "engine/BaseActivity";
constexpr char ReturnsNumber[] = "()I", ReturnsText[] = "()Ljava/lang/String;",
               TakesText[] = "(Ljava/lang/String;)V";

bool introMusicDisabled = false;

int inPoints(const char* method, float pixelsInPoint) {
    return int(std::lround(Jvm::callInt(Activity, method, ReturnsNumber) / pixelsInPoint));
}

bool isFirst(const char* method) { return Jvm::callInt(BaseActivity, method, ReturnsNumber) == 1; }

void sendTrackerAction(const char* action) {
    Jvm::callVoid(Activity, "mobileAppTrackerEvent", TakesText, std::string(action));
}

}  // namespace

int VeskoPlatforms::getVisibleWidth() {
    return inPoints("getVisibleWidth", engine::Screen::shared().pixelsInPoint().width);
}

int VeskoPlatforms::getVisibleHeight() {
    return inPoints("getVisibleHeight", engine::Screen::shared().pixelsInPoint().height);
}

void VeskoPlatforms::Facebook::showLogin(const Request& request) {
    const auto* account = std::get_if<Data::CreateAccount>(&request);
    Jvm::callVoid(Activity, "showFbLogin", "(ILjava/lang/String;)V", int(request.index()),
                  account ? account->shard : std::string());
}

void VeskoPlatforms::Facebook::onLogin(int kind, const std::string& email, const std::string& shard) {
    enum { CreateAccount = 1, Login, GuestPostRegister, BindSocial };
    constexpr char AppCode[] = "fbMob";
    if (kind < CreateAccount || kind > BindSocial) return;
    VeskoServer* const server = VeskoServer::shared();
    const MainGUI* const gui = World::sharedInstance()->gui();
    const auto loginFrame = gui ? gui->getLoginFrameIntrusivePtr() : nullptr;
    const std::string token = fbAccessToken(), expireTime = fbTokenExpirationDate();
    switch (kind) {
        case CreateAccount:
            if (loginFrame) server->actionCreateAccountSocial(email, AppCode, token, expireTime, shard);
            break;
        case Login: server->actionLoginSocial(AppCode, token, expireTime); break;
        case GuestPostRegister:
            if (loginFrame) loginFrame->guestPostRegisterFacebookStep1(email, AppCode, token, expireTime);
            break;
        case BindSocial:
            if (SessionDescriptor* session = server->getSession()) session->mobileToken = token;
            server->actionBindSocial("fb", fbAppId(), token, expireTime);
            break;
    }
}

std::string VeskoPlatforms::fbAccessToken() {
    return Jvm::callString(Activity, "getFbAccessToken", ReturnsText);
}

std::string VeskoPlatforms::fbTokenExpirationDate() {
    return Jvm::callString(Activity, "getFbTokenExpirationDate", ReturnsText);
}

std::string VeskoPlatforms::fbAppId() { return Jvm::callString(Activity, "getFpAppId", ReturnsText); }

void VeskoPlatforms::fbOpenGraph(const std::string& token, const std::string& nameSpace,
                                 const std::string& action, const std::string& objectType,
                                 const std::string& objectAddress) {
    Jvm::callVoid(Activity, "fbOpenGraph",
                  "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;"
                  "Ljava/lang/String;)V",
                  token, nameSpace, action, objectType, objectAddress);
}

void VeskoPlatforms::enterOnline() {
    if (isFirst("isFirstEnterOnLine")) sendTrackerAction("31999494");
}

void VeskoPlatforms::payment() {
    if (isFirst("isFirstPayment")) sendTrackerAction("31102594");
}

void VeskoPlatforms::levelUp(unsigned level) {
    if (level == 3) sendTrackerAction("31088226");
}

void VeskoPlatforms::rateTheGame(const std::string& address) {
    Jvm::callVoid(Activity, "rateTheGame", TakesText, address);
}

std::string VeskoPlatforms::getBundleVersion() {
    return Jvm::callString(BaseActivity, "getVersion", ReturnsText);
}

bool VeskoPlatforms::getIntroMusicDisabled() { return introMusicDisabled; }
void VeskoPlatforms::setIntroMusicDisabled(bool disabled) { introMusicDisabled = disabled; }
