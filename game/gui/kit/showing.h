#pragma once

#include <boost/function.hpp>
#include <initializer_list>
#include <utility>

#include "game/core/model.h"
#include "game/gui/widgets/frame.h"

namespace Gui {

/// Hears for an object that isn't a listener itself, as long as it keeps this.
class News : public EventListener {
public:
    boost::function<void(Evt evt, const EventParams& params)> onNews;

private:
    void onEvent(Evt evt, EventDispatcher&, const EventParams& params) override { onNews(evt, params); }
};

/// A window, bar or panel that shows what the model holds. It names the news that concern it, and fill()
/// follows them: at most once a frame, only while it can be seen, and whenever it comes into sight.
///
///     class GUIChest : public Gui::Showing<GUIWindow2> { ... };
///     GUIChest::GUIChest() : Showing(Titled) { ...; follow({EvtBagChanged}); }
///     void GUIChest::fill() { things.show(bag().items, ...); }
template <class Base>
class Showing : public Base {
public:
    template <class... Arguments>
    explicit Showing(Arguments&&... arguments) : Base(std::forward<Arguments>(arguments)...) {
        news.onNews = [this](Evt evt, const EventParams& params) {
            stale = true;
            onNews(evt, params);
        };
    }

    void update(float dt) override {
        Base::update(dt);
        fillIfStale();
    }
    void onOpen() override {
        Base::onOpen();
        stale = true;
        fillIfStale();
    }

protected:
    /// Of the game's model.
    void follow(std::initializer_list<Evt> events) { follow(*Model::sharedInstance(), events); }
    /// Of another sender, a fight for instance.
    void follow(EventDispatcher& sender, std::initializer_list<Evt> events) {
        for (const Evt evt : events) sender.addEventListener(evt, news.weakFromThis());
    }
    /// What it shows has changed, and no event tells.
    void refresh() { stale = true; }

    /// Shows the model as it is now.
    virtual void fill() = 0;
    /// Each event that it follows, also while it is closed: for what only events tell and fill() needs.
    virtual void onNews(Evt /*evt*/, const EventParams& /*params*/) {}

private:
    /// It and all frames around it are open and visible.
    bool canBeSeen() const {
        for (const GUIWidget* it = this; it; it = it->getParentFrame()) {
            if (!it->getIsOpen() || !it->getIsVisible()) return false;
        }
        return true;
    }
    void fillIfStale() {
        const bool wasSeen = std::exchange(seen, canBeSeen());
        if (!seen || (wasSeen && !stale)) return;
        stale = false;
        fill();
    }

    News news;
    bool stale = true, seen = false;
};

}  // namespace Gui
