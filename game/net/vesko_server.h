#pragma once

#include <deque>
#include <list>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/containers.h"
#include "game/core/amf.h"
#include "game/net/news_in_order.h"

class BaseEvent;
class VeskoServerListener;
struct SessionDescriptor;

namespace Vesko::Network {
class Response;
namespace Http {
class CookieSet;
}
}  // namespace Vesko::Network

/// The game's one session with its server. Commands go out through Vesko::Network::Default::Request; replies
/// and events come to the listeners, during update().
class VeskoServer {
public:
    using CookieSet = Vesko::Network::Http::CookieSet;
    using Form = std::map<std::string, std::string>;

    static VeskoServer* shared();
    /// Listeners that outlive the session hear nothing of it.
    static void resetSharedInstance();
    ~VeskoServer();

    /// The server's clock, in seconds.
    double serverTime = 0;

    /// Once in each frame.
    void update(float dt);
    void suspend() { suspended = true; }
    void resume() { suspended = false; }

    /// How much of the player's identity a reset leaves: who he is and where he plays, and the clock.
    enum ResetMode { ResetAll, ResetKeepLogin, ResetKeepLoginClearClock };
    /// Ends the session, with all that was under way.
    void reset(ResetMode mode);

    // Commands.
    /// Null before the server let the player in.
    SessionDescriptor* getSession() const { return session.get(); }
    /// Sends a command. Answers its number, which the reply repeats, or -1 without a session.
    long sendAmf(const core::Amf& command);
    /// The number that the next command gets.
    long getSeq() const { return seq; }
    /// Its reply can still come.
    bool isAwaited(long command) const { return pendingCommands.contains(command); }
    bool isAwaiting() const { return !pendingCommands.empty(); }
    void ping();
    /// The first command of a session: brings the player into the world.
    void enter();
    /// Asks for news; the server answers when there are some.
    void pooling();
    /// One frame of an answer: a reply, events, or both.
    void poolingHandler(const core::Amf& frame);

    // Account actions. Those that log in end in an ActionLogin, those that enter a game in an ActionEnter.
    void actionLogin(const std::string& email, const std::string& password);
    void actionLogin(const Form& form);
    void actionLoginSocial(const std::string& appCode, const std::string& token,
                           const std::string& expireTime);
    void actionGetUsers(const CookieSet& cookies, const std::string& shard);
    void actionCreateAccount(const std::string& email, const std::string& password, const std::string& shard);
    void actionCreateAccount(const Form& form, const std::string& shard);
    void actionCreateAccountSocial(const std::string& email, const std::string& appCode,
                                   const std::string& token, const std::string& expireTime,
                                   const std::string& shard);
    void actionEnter(const CookieSet& cookies, std::optional<long> uid, const std::string& shard);
    void actionEnter(const CookieSet& cookies, const std::string& shard);
    void actionCreateUser(const CookieSet& cookies, const std::string& nick, const std::string& kind,
                          const std::string& gender, const std::string& shard);
    void actionCreateGuest(const std::string& kind, const std::string& gender, const std::string& shard);
    void actionGuestPostRegister(const CookieSet& cookies, const std::string& nick, const std::string& email,
                                 const std::string& password, const std::string& shard);
    void actionGuestPostRegister(const CookieSet& cookies, const Form& form, const std::string& shard);
    void actionGuestPostRegisterSocial(const CookieSet& cookies, const std::string& nick,
                                       const std::string& email, const std::string& appCode,
                                       const std::string& token, const std::string& expireTime,
                                       const std::string& shard);
    void actionBindSocial(const std::string& socnetId, const std::string& appId, const std::string& token,
                          const std::string& expireTime);
    /// Enters again as before.
    void reconnect();

    /// Has a store purchase confirmed. Without a session nothing is sent: the store reports the purchase
    /// again later. The first two texts are without effect.
    void validatePurchase(const std::string&, const std::string&, const std::string& receipt,
                          const std::string& signature);
    void sendGenericGetRequest(const std::string& url);

    // Who plays, and where.
    const std::string& getCurrentShard() const;
    void setCurrentShard(const std::string& code);
    std::optional<long> getCurrentUidOptional() const;
    void setCurrentUidOptional(std::optional<long> uid);
    const CookieSet& getCookieSet() const;
    void setCookieSet(const CookieSet& cookies);
    /// For push messages to this device.
    const std::string& getUrbanAirshipToken() const;
    void setUrbanAirshipToken(const std::string& token);
    /// Empty when the shard isn't in the list.
    std::string getGameDomainForCurrentShard() const;

    /// Listeners hear in the order of their coming, the connection keeper first.
    void addListener(VeskoServerListener* listener);
    void removeListener(VeskoServerListener* listener);
    void notifyListeners(BaseEvent* event, engine::Array* batch);
    void notifyListenersAboutError(long code, const std::string& description);

    /// Queues of the network client: a waiting long poll holds up no command.
    unsigned getOrderedRequestDequeIdForRequestes() const { return commandDequeId; }
    unsigned getOrderedRequestDequeIdForSessionRequestes() const { return longPollDequeId; }

private:
    friend class VeskoServerListener;
    struct Login;
    struct TagVisitor;

    VeskoServer();
    static std::shared_ptr<VeskoServer>& sharedPtr();

    void openQueues();
    template <class Call>
    void eachListener(Call call);
    void takeResponse();
    void readFrames(NewsInOrder::Line line, const Vesko::Network::Response& response);
    void takeFrames();
    void deliverEvents();
    void hearAll();
    template <class Tag>
    void act(Tag tag, const std::string& action, const std::string& shard, Form form,
             const CookieSet& cookies);

    long seq = 1;
    /// One for each frame of an answer that brought something.
    std::deque<engine::intrusive_ptr<engine::Array>> pendingEventBatches;
    unsigned commandDequeId = 0, longPollDequeId = 0;
    std::unique_ptr<SessionDescriptor> session;
    std::unique_ptr<Login> login;
    /// Commands without a reply so far, by their numbers.
    std::map<long, core::Amf> pendingCommands;
    NewsInOrder news;
    bool suspended = false;
    bool isPooling = false;  // the server knows whom to tell
    std::list<VeskoServerListener*> listeners;
};
