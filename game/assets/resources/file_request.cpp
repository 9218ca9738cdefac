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
    for (const Evt evt : {EvtResourceLoaded, EvtGameEntered})
        Model::sharedInstance()->addEventListener(evt, weakFromThis());
    file = ResourceManager::sharedInstance()->awaitFile(name);
}

void FileRequest::forget() {
    name.clear();
    answer.clear();
    isMissing = false;
    file.reset();
    for (const Evt evt : {EvtResourceLoaded, EvtGameEntered})
        Model::sharedInstance()->removeEventListener(evt, weakFromThis());
}

void FileRequest::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    if (evt == EvtGameEntered) {  // the line is back
        if (file->nextTry) *file = {engine::Clock::now()};
        return;
    }
    if (eventParam<std::string>(params, "url") != name) return;
    const Answer callback = answer;  // it may ask for another file, or end this question
    if (!eventParam<bool>(params, "success")) {
        if (!std::exchange(isMissing, true)) callback(nullptr, false);
        return;
    }
    const auto data = eventParam<boost::intrusive_ptr<engine::Data>>(params, "data");
    const bool retina = eventParam<bool>(params, "retina");
    forget();
    callback(data.get(), retina);
}
