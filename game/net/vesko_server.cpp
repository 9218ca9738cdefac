#include "game/net/vesko_server.h"

#include <algorithm>
#include <boost/asio/error.hpp>
#include <limits>
#include <utility>

#include "game/core/services.h"
#include "game/core/strap.h"
#include "game/events/event_factory.h"
#include "game/net/client.h"
#include "game/net/connection_keeper.h"
#include "game/net/login_data.h"
#include "game/net/login_events.h"
#include "game/net/message.h"
#include "game/net/net_services.h"
#include "game/net/refusal.h"
#include "game/net/replies.h"
#include "game/net/reply_frames.h"
#include "game/net/request.h"
#include "game/net/session_descriptor.h"

using Vesko::Network::Default::getClient;
namespace Network = Vesko::Network;

namespace {

constexpr double LongestDelay = 60;  // seconds

std::string encode(const core::Amf& value) {
    core::Strap bytes;
    value.encode(bytes);
    std::string result(bytes.size(), '\0');
    bytes.output(result.data());
    return result;
}

/// The answer to an account action is one value without a frame.
core::Amf decode(const Network::Response& response) {
    const std::vector<char>& bytes = response.getData();
    core::Amf value;
    return value.decode(bytes.data(), static_cast<int>(bytes.size())) < 0 ? core::Amf() : value;
}

/// Tells the player why the server refused.
void showRefusal(const core::Amf& answer) {
    const core::Amf *status = answer.find("status"), *error = answer.find("error");
    if (!status || !error || core::as<bool>(*status)) return;
    const std::string reason = error->dump();
    if (isForPlayer(reason))
        core::services().showAlert({core::services().translate("Информация"), reason, "", "", 0});
}

}  // namespace

// Life

VeskoServer::VeskoServer() : login(std::make_unique<Login>()) {
    openQueues();
    addListener(ConnectionKeeper::sharedInstance());
}

VeskoServer::~VeskoServer() = default;

std::shared_ptr<VeskoServer>& VeskoServer::sharedPtr() {
    // Never destroyed: listeners may live longer than anything else.
    static auto& instance = *new std::shared_ptr<VeskoServer>;
    return instance;
}

VeskoServer* VeskoServer::shared() {
    if (!sharedPtr()) sharedPtr().reset(new VeskoServer);
    return sharedPtr().get();
}

void VeskoServer::resetSharedInstance() {
    // A listener can have asked for this, and then update() still runs.
    if (sharedPtr()) sharedPtr()->listeners.clear();
    sharedPtr().reset();
    Replies::onSessionReset();
    Network::Default::Request::onSessionReset();
}

void VeskoServer::openQueues() {
    commandDequeId = getClient()->getAndAddNextRequestDequeId();
    longPollDequeId = getClient()->getAndAddNextRequestDequeId();
}

void VeskoServer::reset(ResetMode mode) {
    Network::Default::resetClient();
    openQueues();
    seq = 1;
    session.reset();
    pendingCommands.clear();
    Replies::onSessionReset();
    Network::Default::Request::onSessionReset();
    pendingEventBatches.clear();
    news = {};
    suspended = isPooling = false;
    if (mode == ResetAll) *login = {};
    if (mode != ResetKeepLogin) serverTime = 0;
    netServices().onSessionReset();
}

void VeskoServer::update(float dt) {
    const std::shared_ptr<VeskoServer> alive = sharedPtr();  // whatever the listeners do
    serverTime += dt;
    if (suspended) return;
    news.pass(dt);
    takeResponse();
    takeFrames();
    deliverEvents();
}

void VeskoServer::deliverEvents() {
    while (!suspended && !pendingEventBatches.empty()) {
        const auto batch = pendingEventBatches.front();
        pendingEventBatches.pop_front();
        for (const auto& event : *batch) notifyListeners(static_cast<BaseEvent*>(event.get()), batch.get());
    }
}

// Listeners

void VeskoServer::addListener(VeskoServerListener* listener) { listeners.push_back(listener); }

void VeskoServer::removeListener(VeskoServerListener* listener) { listeners.remove(listener); }

/// Listeners may come and go meanwhile.
template <class Call>
void VeskoServer::eachListener(Call call) {
    for (VeskoServerListener* listener : std::list(listeners)) {
        if (std::find(listeners.begin(), listeners.end(), listener) != listeners.end()) call(*listener);
    }
}

void VeskoServer::notifyListeners(BaseEvent* event, engine::Array* batch) {
    eachListener([&](VeskoServerListener& listener) { listener.onServerEvent(event, batch); });
}

void VeskoServer::notifyListenersAboutError(long code, const std::string& description) {
    eachListener([&](VeskoServerListener& listener) { listener.onServerError(code, description); });
}

// Commands

long VeskoServer::sendAmf(const core::Amf& command) {
    if (!session) return -1;
    core::Amf numbered = command;
    numbered["seq"] = seq;
    getClient()->orderedRequest({Network::Tag::Game::Request(), commandDequeId}, session->http,
                                encode(numbered));
    pendingCommands.try_emplace(seq, std::move(numbered));
    return seq++;
}

void VeskoServer::ping() {
    core::Amf command;
    command["cmd"] = "ping";
    sendAmf(command);
}

void VeskoServer::enter() {
    if (!session) return;
    login->uid = session->cid;  // a new hero's number comes with his session
    core::Amf command;
    command["cmd"] = "enter";
    command["env"] = session->env;
    command["cid"] = session->cid;
    command["key"] = session->key;
    command["lang"] = session->lang;
    command["ccid"] = session->ccid;
    command["version"] = netServices().getBundleVersion();
    command["mobile"] = "android";
    if (!login->urbanAirshipToken.empty()) command["urbanAirshipToken"] = login->urbanAirshipToken;
    if (const std::string udid = netServices().getUdid(); !udid.empty()) command["udid"] = udid;
    sendAmf(command);
    news.awaitState();
    if (!isPooling) pooling();  // it has failed while the game was loading
}

void VeskoServer::pooling() {
    if (!session) return;
    isPooling = true;
    getClient()->orderedRequest({Network::Tag::Game::Session(), longPollDequeId}, session->http,
                                std::string(1, '\0'));
}

void VeskoServer::poolingHandler(const core::Amf& frame) {
    const core::Amf* const told = frame.find("time");
    const double time = told ? core::as<double>(*told) : serverTime;
    // An answer that was long on its way doesn't set the clock back.
    if (time > serverTime || time < serverTime - LongestDelay) serverTime = time;

    const auto batch = engine::adopt(new engine::Array);
    BaseEvent* reply = nullptr;
    if (const core::Amf* number = frame.find("seq")) {
        const auto command = pendingCommands.find(core::as<long>(*number));
        if (command != pendingCommands.end()) {
            reply = EventFactory::constructReply(command->second["cmd"], frame);
            reply->setEvtTime(time);
            batch->add(reply);
        }
    }

    if (const core::Amf* records = frame.find("events")) {
        engine::Array* const events = EventFactory::constructArray(*records, time);
        if (reply && events->count()) {
            for (const auto& event : *events)
                static_cast<BaseEvent*>(event.get())->setOwnerPackage(reply->getEvtName());
            reply->setEvents(events);
        }
        batch->addAll(*events);
    }

    if (reply) Replies::onReply(*reply, *batch->last());
    if (batch->count()) pendingEventBatches.push_back(batch);
}

// Answers

/// What an answer means depends on the request's tag.
struct VeskoServer::TagVisitor {
    VeskoServer& server;
    const Network::Response& response;

    void operator()(Network::Tag::Undefined) const {}
    void operator()(Network::Tag::Game::Request) const { server.readFrames(NewsInOrder::Commands, response); }
    void operator()(Network::Tag::Game::Session) const {
        server.pooling();
        server.readFrames(NewsInOrder::LongPoll, response);
    }

    void operator()(Network::Tag::Authentication::Login) const {
        const core::Amf answer = decode(response);
        showRefusal(answer);
        const auto event = engine::adopt(new Vesko::Login::Event::ActionLogin(answer));
        if (!answer.find("email")) event->email = server.login->email;
        event->cookies.update(response.getCookies());
        server.notifyListeners(event.get(), nullptr);
    }

    void operator()(Network::Tag::Authentication::Enter) const {
        const core::Amf answer = decode(response);
        // Who is on the way back into the game reads it in the dialog that offers the next try.
        if (!ConnectionKeeper::sharedInstance()->isRestoring()) showRefusal(answer);
        const auto event = engine::adopt(new Vesko::Login::Event::ActionEnter(answer));
        event->cookies.update(response.getCookies());
        if (event->status) {
            server.session = std::make_unique<SessionDescriptor>(answer);
            server.pooling();
        }
        server.notifyListeners(event.get(), nullptr);
    }

    void operator()(Network::Tag::Authentication::BindSocial) const { showRefusal(decode(response)); }
};

void VeskoServer::takeResponse() {
    const auto response = getClient()->peekNextResponse();
    if (!response) return;
    const boost::any& tag = response->getAnyData();
    const auto* ordered = boost::any_cast<Network::OrderedRequestData>(&tag);
    const bool isGeneric = boost::any_cast<Network::Tag::Generic>(&tag);
    const bool isPurchase = boost::any_cast<Network::Tag::MobilePayment::ValidatePurchase>(&tag);
    if (!ordered && !isGeneric && !isPurchase) return;  // a download
    getClient()->nextResponse();
    if (ordered && std::holds_alternative<Network::Tag::Game::Session>(ordered->tag)) isPooling = false;

    if (isGeneric) {
        return eachListener([&](VeskoServerListener& listener) {
            const auto message = engine::adopt(new ServerGenericGetRequestResponseMessage(response));
            listener.onServerGenericGetRequestResponseMessage(message.get());
        });
    }
    if (response->getError()) {
        const std::string description = response->getErrorDescription();
        // The game goes on; the store has it checked again when he enters or opens the bank.
        if (isPurchase) return core::services().showLine("VeskoServer error: " + description);
        hearAll();
        if (ordered && std::holds_alternative<Network::Tag::Game::Request>(ordered->tag))
            pendingCommands.clear();
        return notifyListenersAboutError(response->getError(), description);
    }
    if (isPurchase) return netServices().onValidateResult(decode(*response));
    std::visit(TagVisitor{*this, *response}, ordered->tag);
}

void VeskoServer::readFrames(NewsInOrder::Line line, const Network::Response& response) {
    ReplyFrames reply = readReplyFrames(response.getData());
    for (core::Amf& frame : reply.frames) news.add(line, std::move(frame));
    if (!reply.isCutShort) return;
    hearAll();
    notifyListenersAboutError(boost::asio::error::eof, "The end of an answer is missing");
}

void VeskoServer::takeFrames() {
    while (const auto frame = news.next()) {
        showRefusal(*frame);
        poolingHandler(*frame);
        if (const core::Amf* number = frame->find("seq")) pendingCommands.erase(core::as<long>(*number));
    }
}

/// What has come so far. Whoever hears of an error then ends the session.
void VeskoServer::hearAll() {
    news.pass(std::numeric_limits<float>::infinity());
    takeFrames();
    deliverEvents();
}
