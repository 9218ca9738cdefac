#include "game/fight/fight_controller.h"

#include <algorithm>
#include <utility>

#include "engine/log.h"
#include "game/core/events.h"
#include "game/fight/read_key.h"
#include "game/net/message.h"
#include "game/net/net_services.h"
#include "game/net/vesko_server.h"

namespace {

constexpr float ReplyTime = 20;  // seconds

/// A command that throws has ended.
template <class Work>
void run(BaseServCmd& cmd, Work work) {
    bool hasThrown = true;
    engine::guarded(cmd.getName().c_str(), [&] {
        work();
        hasThrown = false;
    });
    if (!hasThrown) return;
    engine::guarded(cmd.getName().c_str(), [&] { cmd.abort(); });
    cmd.BaseServCmd::result();
}

}  // namespace

// Never destroyed at exit: objects that die later still ask for it.
std::unique_ptr<FightController>& FightController::sharedPtr() {
    static auto* const pointer = new std::unique_ptr<FightController>;
    return *pointer;
}

FightController* FightController::shared() {
    auto& instance = sharedPtr();
    if (!instance) instance = std::make_unique<FightController>();
    return instance.get();
}

void FightController::resetSharedInstance() {
    if (sharedPtr()) sharedPtr()->clear();
    sharedPtr().reset();
}

// The queue

void FightController::addSyncCmd(BaseServCmd* cmd, const core::Amf& options) {
    if (!cmd) return;
    if (options.find("urgent")) cmd->setUrgent(readKey<bool>(options, "urgent"));
    if (options.find("foremost")) cmd->setForemost(readKey<bool>(options, "foremost"));
    if (options.find("async")) cmd->setSynchro(false);
    addCmd(cmd);
}

void FightController::addAsyncCmd(BaseServCmd* cmd) {
    if (!cmd) return;
    cmd->setSynchro(false);
    addCmd(cmd);
}

void FightController::addCmd(BaseServCmd* cmd) {
    if (cmd->getUrgent()) return run(*cmd, [&] { cmd->start(); });
    (cmd->getForemost() && !isBehindOthers(*cmd) ? foremost : commands).push_back(cmd);
    executeCmd();
}

/// Earlier news of the same fighter wait: a wound must not overtake the opponent who has it.
bool FightController::isBehindOthers(const BaseServCmd& cmd) const {
    const auto& fighters = cmd.getFighters();
    return !fighters.empty() && std::ranges::any_of(commands, [&](const BaseServCmd* waiting) {
        return std::ranges::find_first_of(waiting->getFighters(), fighters) != waiting->getFighters().end();
    });
}

BaseServCmd* FightController::takeNext() {
    auto& from = foremost.empty() ? commands : foremost;
    if (from.empty()) return nullptr;
    BaseServCmd* const next = from.front();
    from.pop_front();
    return next;
}

/// Commands that come or end meanwhile leave the next one to this loop: thousands can wait.
void FightController::executeCmd() {
    if (isRunning) return;
    isRunning = true;
    while (!current) {
        BaseServCmd* const next = takeNext();
        if (!next) break;
        if (!next->getSynchro()) {
            current = next;
            next->addEventListener(EvtServCmdComplete, weakFromThis());
        }
        run(*next, [&] { next->start(); });
    }
    isRunning = false;
}

void FightController::nextCmd() {
    if (current) current->removeEventListener(EvtServCmdComplete, weakFromThis());
    current = nullptr;
    executeCmd();
}

void FightController::onEvent(Evt evt, EventDispatcher& sender, const EventParams&) {
    if (evt == EvtServCmdComplete && &sender == current) nextCmd();
}

void FightController::update(float dt) {
    updateGarbage();
    updatePending(dt);
    std::vector<BaseServCmd*> underWay;  // each end brings new ones
    for (const auto& cmd : garbage)
        if (cmd->isUnderWay()) underWay.push_back(cmd.get());
    for (BaseServCmd* const cmd : underWay) run(*cmd, [&] { cmd->update(dt); });
}

void FightController::updateGarbage() {
    dropped.clear();
    std::erase_if(garbage, [](const auto& cmd) { return cmd->isDone(); });
}

void FightController::clear() {
    foremost.clear();
    commands.clear();
    pending.clear();
    current = nullptr;
    for (const auto& cmd : garbage) cmd->drop();
    dropped.splice(dropped.end(), garbage);
}

// The server

void FightController::sendCommand(ServCmd* request) {
    const long number = VeskoServer::shared()->sendAmf(request->getSentData());
    if (number < 0) return request->fault();
    request->setSeq(static_cast<int>(number));
    pending[request->getSeq()] = {request, netServices().awaitEffect()};
}

/// Who gets no answer isn't kept waiting for ever.
void FightController::updatePending(float dt) {
    for (auto it = pending.begin(); it != pending.end();) {
        it->second.waited += dt;
        if (it->second.waited < ReplyTime) {
            ++it;
            continue;
        }
        ServCmd* const request = it->second.request;
        pending.erase(it);
        run(*request, [&] { request->fault(); });
        it = pending.begin();  // whatever that has changed
    }
}

void FightController::forgetRequests() {
    for (const auto& [number, waiting] : std::exchange(pending, {})) waiting.request->BaseServCmd::result();
}

void FightController::onMessage(Message* message) {
    const auto* const news = dynamic_cast<ServerMessage*>(message);
    if (!news || !news->getEvent()) return;
    BaseEvent* const event = news->getEvent();
    if (!event->getSeq()) {
        ServEvt* const cmd = ServEvt::createEvent(event->getEvtName(), event, news->getBatch());
        const auto isBeginning = [](const BaseServCmd* it) { return it->getName() == "fightState"; };
        if (cmd && std::ranges::any_of(commands, isBeginning)) {  // it is about the next fight
            cmd->setUrgent(false);
            cmd->setForemost(false);
        }
        return addSyncCmd(cmd);
    }
    const auto node = pending.extract(static_cast<int>(event->getSeq()));
    if (!node) return;
    node.mapped().expect();
    ServCmd* const request = node.mapped().request;
    run(*request, [&] { request->setReply(event); });
}
