#include "game/assets/resources/file_request.h"

#include <utility>

#include "engine/data.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/events.h"
#include "game/core/model.h"

void FileRequest::ask(const std::string& wanted, const Answer& callback) {
    name = wanted;
    answer = callback;
    isMissing = false;
    isAwaited = true;
    for (const Evt evt : {EvtResourceLoaded, EvtUserEntered})
        Model::sharedInstance()->addEventListener(evt, weakFromThis());
    ResourceManager::sharedInstance()->readFile(name);
}

void FileRequest::forget() {
    name.clear();
    answer.clear();
    for (const Evt evt : {EvtResourceLoaded, EvtUserEntered})
        Model::sharedInstance()->removeEventListener(evt, weakFromThis());
}

void FileRequest::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    if (evt == EvtUserEntered) {
        if (!std::exchange(isAwaited, true)) ResourceManager::sharedInstance()->readFile(name);
        return;
    }
    if (eventParam<std::string>(params, "url") != name) return;
    const Answer callback = answer;  // it may ask for another file, or end this question
    if (!eventParam<bool>(params, "success")) {
        isAwaited = false;
        if (!std::exchange(isMissing, true)) callback(nullptr, false);
        return;
    }
    const auto data = eventParam<boost::intrusive_ptr<engine::Data>>(params, "data");
    const bool retina = eventParam<bool>(params, "retina");
    forget();
    callback(data.get(), retina);
}
