#pragma once

#include <boost/function.hpp>
#include <memory>
#include <string>

#include "game/core/event_dispatcher.h"

struct AwaitedFile;

namespace engine {
class Data;
}

/// A file that somebody waits for. It is a member of who asks, and ends with him.
///
///     picture.ask(name, [this](engine::Data* data, bool retina) {
///         data ? show(data, retina) : showNothing();
///     });
///
/// A file that can't be had is told as null, once. It is tried again and again as long as he waits, and may
/// still come.
class FileRequest : private EventListener {
public:
    using Answer = boost::function<void(engine::Data* data, bool retina)>;

    /// Never answers within this call. A new question takes the place of the old one.
    void ask(const std::string& name, const Answer& answer);
    void forget();
    /// Empty when there is no question.
    const std::string& getName() const { return name; }
    /// He was told that there is none, and still waits.
    bool isFileMissing() const { return isMissing; }

private:
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

    std::string name;
    Answer answer;
    bool isMissing = false;
    std::shared_ptr<AwaitedFile> file;
};
