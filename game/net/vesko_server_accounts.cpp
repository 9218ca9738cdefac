#include "game/core/image.h"
#include "game/net/client.h"
#include "game/net/login_data.h"
#include "game/net/session_descriptor.h"
#include "game/net/shard_descriptions.h"

using Vesko::Network::Default::getClient;
namespace Authentication = Vesko::Network::Tag::Authentication;

namespace {

const std::string& getPrimaryShard() {
    return Vesko::Shard::Default::getDescriptions().getPrimaryShardCode();
}

/// A shard that isn't listed is taken for the first one.
std::string getGameDomain(const std::string& shard) {
    const auto& descriptions = Vesko::Shard::Default::getDescriptions().getDescriptions();
    if (descriptions.empty()) return {};
    const auto found = descriptions.find(shard);
    return (found == descriptions.end() ? descriptions.begin() : found)->second.game_domain;
}

VeskoServer::Form getSocialForm(const std::string& appCode, const std::string& token,
                                const std::string& expireTime) {
    return {{"appCode", appCode}, {"tokenData[token]", token}, {"tokenData[expireTime]", expireTime}};
}

}  // namespace

template <class Tag>
void VeskoServer::act(Tag tag, const std::string& action, const std::string& shard, Form form,
                      const CookieSet& cookies) {
    form["mobile"] = "android";
    if (Image::m_retina) form["retina"] = "1";
    const std::string url = "http://" + getGameDomain(shard) + "/auth.php?action=" + action + "&output=amf";
    const bool creates = action.starts_with("create") || action == "guestPostRegister";
    getClient()->orderedRequest({tag, commandDequeId, creates}, url, form, cookies.list());
}

void VeskoServer::actionLogin(const std::string& email, const std::string& password) {
    login->email = email;
    actionLogin({{"email", email}, {"password", password}});
}

void VeskoServer::actionLogin(const Form& form) {
    act(Authentication::Login(), "login", getPrimaryShard(), form, {});
}

void VeskoServer::actionLoginSocial(const std::string& appCode, const std::string& token,
                                    const std::string& expireTime) {
    actionLogin(getSocialForm(appCode, token, expireTime));
}

void VeskoServer::actionGetUsers(const CookieSet& cookies, const std::string& shard) {
    act(Authentication::Login(), "getUsers", shard, {}, cookies);
}

void VeskoServer::actionCreateAccount(const std::string& email, const std::string& password,
                                      const std::string& shard) {
    login->email = email;
    actionCreateAccount({{"email", email}, {"password", password}}, shard);
}

void VeskoServer::actionCreateAccount(const Form& form, const std::string& shard) {
    act(Authentication::Login(), "createAccount", shard, form, {});
}

void VeskoServer::actionCreateAccountSocial(const std::string& email, const std::string& appCode,
                                            const std::string& token, const std::string& expireTime,
                                            const std::string& shard) {
    Form form = getSocialForm(appCode, token, expireTime);
    form["email"] = email;
    actionCreateAccount(form, shard);
}

void VeskoServer::actionEnter(const CookieSet& cookies, std::optional<long> uid, const std::string& shard) {
    login->shard = shard;
    login->uid = uid;
    login->cookies = cookies;
    Form form;
    if (uid) form["uid"] = std::to_string(*uid);
    act(Authentication::Enter(), "enter", shard, form, cookies);
}

void VeskoServer::actionEnter(const CookieSet& cookies, const std::string& shard) {
    actionEnter(cookies, {}, shard);
}

void VeskoServer::reconnect() { actionEnter(login->cookies, login->uid, login->shard); }

void VeskoServer::actionCreateUser(const CookieSet& cookies, const std::string& nick, const std::string& kind,
                                   const std::string& gender, const std::string& shard) {
    login->shard = shard;
    act(Authentication::Enter(), "createUser", shard, {{"nick", nick}, {"kind", kind}, {"gender", gender}},
        cookies);
}

void VeskoServer::actionCreateGuest(const std::string& kind, const std::string& gender,
                                    const std::string& shard) {
    login->shard = shard;
    act(Authentication::Enter(), "createGuest", shard, {{"kind", kind}, {"gender", gender}}, {});
}

void VeskoServer::actionGuestPostRegister(const CookieSet& cookies, const std::string& nick,
                                          const std::string& email, const std::string& password,
                                          const std::string& shard) {
    actionGuestPostRegister(cookies, {{"nick", nick}, {"email", email}, {"password", password}}, shard);
}

void VeskoServer::actionGuestPostRegister(const CookieSet& cookies, const Form& form,
                                          const std::string& shard) {
    login->shard = shard;
    act(Authentication::Enter(), "guestPostRegister", shard, form, cookies);
}

void VeskoServer::actionGuestPostRegisterSocial(const CookieSet& cookies, const std::string& nick,
                                                const std::string& email, const std::string& appCode,
                                                const std::string& token, const std::string& expireTime,
                                                const std::string& shard) {
    Form form = getSocialForm(appCode, token, expireTime);
    form["nick"] = nick;
    form["email"] = email;
    actionGuestPostRegister(cookies, form, shard);
}

void VeskoServer::actionBindSocial(const std::string& socnetId, const std::string& appId,
                                   const std::string& token, const std::string& expireTime) {
    act(Authentication::BindSocial(), "bindSocial", login->shard,
        {{"socnetId", socnetId}, {"appId", appId}, {"token", token}, {"expireTime", expireTime}},
        login->cookies);
}

void VeskoServer::validatePurchase(const std::string&, const std::string&, const std::string& receipt,
                                   const std::string& signature) {
    if (!session) return;
    const std::string url =
        "http://" + getGameDomain(login->shard) + "/paymentandroid.php?uid=" + std::to_string(session->cid);
    getClient()->unorderedRequest(Vesko::Network::Tag::MobilePayment::ValidatePurchase(), url,
                                  Form{{"receipt", receipt}, {"signature", signature}});
}

void VeskoServer::sendGenericGetRequest(const std::string& url) {
    getClient()->unorderedRequest(Vesko::Network::Tag::Generic(), url);
}

std::string VeskoServer::getGameDomainForCurrentShard() const {
    const auto& descriptions = Vesko::Shard::Default::getDescriptions().getDescriptions();
    const auto found = descriptions.find(login->shard);
    return found == descriptions.end() ? "" : found->second.game_domain;
}

const std::string& VeskoServer::getCurrentShard() const { return login->shard; }
void VeskoServer::setCurrentShard(const std::string& code) { login->shard = code; }
std::optional<long> VeskoServer::getCurrentUidOptional() const { return login->uid; }
void VeskoServer::setCurrentUidOptional(std::optional<long> uid) { login->uid = uid; }
const VeskoServer::CookieSet& VeskoServer::getCookieSet() const { return login->cookies; }
void VeskoServer::setCookieSet(const CookieSet& cookies) { login->cookies = cookies; }
const std::string& VeskoServer::getUrbanAirshipToken() const { return login->urbanAirshipToken; }
void VeskoServer::setUrbanAirshipToken(const std::string& token) { login->urbanAirshipToken = token; }
