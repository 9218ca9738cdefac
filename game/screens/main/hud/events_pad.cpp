#include "game/screens/main/hud/events_pad.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/game_events.h"
#include "game/gui/kit/look.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/model/active_events.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

namespace Font = Gui::Default::Font;
namespace Bottom = Gui::Default::Tileset::Bottom;

namespace {

constexpr engine::Rgb Green{142, 173, 0};

const ActiveEvents& events() { return World::sharedInstance()->user()->getEvents(); }

GUICustomRichTextView* createView(int width, const TextDecoration& look, int alignment) {
    auto* const view = GUICustomRichTextView::customRichText({float(width), 0});
    TextDecoration aligned = look;
    aligned.horizontal = alignment;
    view->pushDecoration(aligned);
    view->setIsTransparent(true);  // a touch means the panel, which stays when the counters are made anew
    return view;
}

// The ways to show how far an event has come: small in a closed panel, large in an open one.

class GUIBaseEventCounter : public GUIFrame {
public:
    explicit GUIBaseEventCounter(int width) {
        setWidth(width);
        setIsAutoHeight(true)->setLayout(Column, 2);
    }
    virtual void setExpand(bool expand) = 0;
};

/// Two bars, of which one is seen.
class GUIBarEventCounter : public GUIBaseEventCounter {
public:
    using GUIBaseEventCounter::GUIBaseEventCounter;

    void setExpand(bool expand) override {
        bigBar->setIsVisible(expand);
        thinBar->setIsVisible(!expand);
    }

protected:
    GUIProgressBar* bigBar = nullptr;
    GUIProgressBar* thinBar = nullptr;
};

class GUIProgressEventCounter : public GUIBarEventCounter {
public:
    GUIProgressEventCounter(const ActiveEventVO& event, const EventCounter& counter, int width)
        : GUIBarEventCounter(width) {
        const long value = event.getAttrByName(counter.attr);
        const long most = long(std::clamp(counter.maxValue, 1., 2e9));
        auto* const text = createView(width, {false, Font::small(), Green}, TextDecoration::Centre);
        text->setText(Vesko::format("%s: <b>{sys %i/%i, #bbdc1e}</b>",
                                    GUIRichTextView::plainText(counter.title), value, most));
        const std::string skin = "static/data/gui/tilesets/arealinks/stamina_";
        bigBar = GUIProgressBar::progressBar(float(width), skin + "back", skin + "fill");
        thinBar = GUIProgressBar::progressBar(float(width), Bottom::weightEmpty(), Bottom::weightFull());
        for (GUIProgressBar* const bar : {bigBar, thinBar}) {
            bar->setProgress(int(std::clamp(100LL * value / most, 0LL, 100LL)));
        }
        Gui::Kit::stack(this, {thinBar, bigBar, text});
    }
};

/// Two sides that share one bar.
class GUIBalanceEventCounter : public GUIBarEventCounter {
public:
    GUIBalanceEventCounter(const ActiveEventVO& event, const EventCounter& counter, int width)
        : GUIBarEventCounter(width) {
        const long left = event.getAttrByName(counter.attr), right = event.getAttrByName(counter.attr2);
        auto* const title = createView(width, {false, Font::normal(), Green}, TextDecoration::Centre);
        title->setText(GUIRichTextView::plainText(counter.title));
        bigBar = createBar(width, "whiteH19", counter);
        thinBar = createBar(width, "whiteH8", counter);
        for (GUIProgressBar* const bar : {bigBar, thinBar}) bar->setProgress(share(left, right));

        GUIFrame* const captions = GUIFrame::row();
        captions->addWidget(
            createCaption(width / 2, counter.label, left, counter.color, TextDecoration::Left));
        captions->addWidget(
            createCaption(width / 2, counter.label2, right, counter.color2, TextDecoration::Right));
        Gui::Kit::stack(this, {title, bigBar, thinBar, captions});
    }

private:
    static int share(long left, long right) {
        if (left == right) return 50;
        const double all = double(left) + double(right);
        return all > 0 ? int(std::clamp(100 * double(left) / all, 0., 100.)) : 0;
    }

    static GUIProgressBar* createBar(int width, const std::string& name, const EventCounter& counter) {
        const std::string skin = "static/data/gui/tilesets/progressbars/" + name;
        GUIProgressBar* const bar = GUIProgressBar::progressBar(float(width), skin, skin);
        bar->getTileset(0)->setColor(counter.color2);
        bar->setFillTilesetColor(counter.color);
        return bar;
    }

    static GUIWidget* createCaption(int width, const std::string& label, long value, engine::Rgb color,
                                    int alignment) {
        auto* const view = createView(width, {false, Font::small(), color}, alignment);
        view->setText(GUIRichTextView::plainText(label) + ": " + std::to_string(value));
        return view;
    }
};

class GUITimeEventCounter : public GUIBaseEventCounter {
public:
    GUITimeEventCounter(const ActiveEventVO& event, const EventCounter& counter, int width)
        : GUIBaseEventCounter(width),
          finishTime(event.getFinishTime()),
          title(Gui::Kit::createLabel(counter.title + ":", Green, Font::normal())) {}

    /// Below the title in a large font, or beside it.
    void setExpand(bool expand) override {
        removeAllWidgets();
        shownSeconds = -1;
        time = Gui::Kit::createLabel("", Green, expand ? Font::largeBold() : Font::normal());
        setLayout(expand ? Column : Row, 2);
        expand ? Gui::Kit::stack(this, {title.get(), time}) : void(addWidget(title.get())->addWidget(time));
        showTime();
    }

    void update(float dt) override {
        GUIBaseEventCounter::update(dt);
        showTime();
    }

private:
    void showTime() {
        const int seconds = int(std::clamp(finishTime - core::services().serverTime(), 0., 1e9));
        if (!time || std::exchange(shownSeconds, seconds) == seconds) return;
        time->setString(Utils::secondsToStr(seconds, false, 2));
    }

    const double finishTime;
    engine::intrusive_ptr<GUILabel> title;
    GUILabel* time = nullptr;
    int shownSeconds = -1;
};

class GUITextEventCounter : public GUIBaseEventCounter {
public:
    GUITextEventCounter(const EventCounter& counter, int width)
        : GUIBaseEventCounter(width), title(GUIRichTextView::plainText(counter.title)) {}

    void setExpand(bool expand) override {
        removeAllWidgets();
        auto* const view = createView(getWidth(), {expand, Font::normal(), Green}, TextDecoration::Centre);
        view->setText(title);
        addWidget(view);
    }

private:
    const std::string title;
};

/// Null for a kind that this client doesn't know.
GUIBaseEventCounter* createCounter(const ActiveEventVO& event, const EventCounter& counter, int width) {
    if (counter.type == "progress") return engine::create<GUIProgressEventCounter>(event, counter, width);
    if (counter.type == "balance") return engine::create<GUIBalanceEventCounter>(event, counter, width);
    if (counter.type == "timer") return engine::create<GUITimeEventCounter>(event, counter, width);
    if (counter.type == "text") return engine::create<GUITextEventCounter>(counter, width);
    return nullptr;
}

}  // namespace

GUIEventPanel::GUIEventPanel(long eventId) : eventId(eventId) {
    Tileset* const back = Tileset::tilesetWithPattern(0, Gui::Default::Tileset::AreaLinks::locList());
    setIsAutoHeight(true)->setLayout(Column, 4)->setClientMargin(4, 4, 4, 4);
    setWidth(back->getTilesetWidth());
    addTileset(back);
    title = createText({200, 220, 66});
    counters = GUIFrame::column(4);
    counters->setDelegate(this, 0);
    details = createDetails();
    Gui::Kit::stack(this, {title, counters, details});
    setExpand(false);
}

/// A touch of it reports to the panel.
GUICustomRichTextView* GUIEventPanel::createText(const engine::Rgb& color) {
    auto* const view =
        createView(getClientWidth(), {true, Font::normalBold(), color}, TextDecoration::Centre);
    view->setDelegate(this, 0);
    return view;
}

GUIFrame* GUIEventPanel::createDetails() {
    GUISeparator* const line = Gui::Kit::createSeparator(getClientWidth());
    line->setDelegate(this, 0);
    description = createText({255, 205, 31});
    more = createText({255, 169, 46});
    more->setText(TRANSLATE("Читать подробнее") + "...");
    GUIFrame* const frame = GUIFrame::column(4);
    Gui::Kit::stack(frame, {description, line, more});
    return frame;
}

void GUIEventPanel::updateData() {
    const ActiveEventVO* const event = events().getEventById(eventId);
    const Event* const article = event ? event->getArticle() : nullptr;
    if (!article) return;
    title->setText(article->getTitle());
    description->setText(article->getDescription());
    more->setIsVisible(!article->getInfoUrl().empty());
    counters->removeAllWidgets();
    std::vector<GUIBaseEventCounter*> topDown;
    for (const EventCounter* const counter : World::sharedInstance()->getEventCountersByEventId(eventId)) {
        auto* const shown = createCounter(*event, *counter, getClientWidth());
        if (!shown) continue;
        shown->setExpand(expand);
        topDown.push_back(shown);
    }
    std::ranges::reverse(topDown);
    for (GUIWidget* counter : topDown) counters->addWidget(counter);
}

/// On a low screen only a strip with the title stays: what lies behind the panel can't be touched.
void GUIEventPanel::setExpand(bool value) {
    constexpr int Roomy = 760;
    expand = value;
    setMeaning(expand);
    const bool isStrip = !expand && World::sharedInstance()->gui()->getHeight() < Roomy;
    counters->setIsVisible(!isStrip);
    setClientMargin(4, isStrip ? 4 : 20, 4, 4);
    for (int i = 0; i < counters->getWidgetCount(); ++i) {
        counters->getWidget<GUIBaseEventCounter>(i)->setExpand(expand);
    }
    details->setIsVisible(expand);
}

void GUIEventPanel::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click) return;
    sender == more ? openPage() : setExpand(!expand);
}

void GUIEventPanel::openPage() const {
    const Event* const article = World::sharedInstance()->events.get(eventId);
    if (!article) return;
    World::sharedInstance()->gui()->showWebWindow(article->getTitle(), article->getInfoUrl());
}

GUIEventsPad::GUIEventsPad() : panels(this) {
    const MainGUI& screen = *World::sharedInstance()->gui();
    constexpr int Anchor = Place::CentreX | Place::Top;
    setLayout(Row, 4)->setLayoutAnchor(Anchor)->setIsAutoWidth(true)->setIsAutoHeight(true);
    setPosition(screen.getWidth() / 2, screen.getHeight() - screen.getTopPanelHeight(), Anchor);
    follow({EvtUserEntered, EvtActiveEventsChanged, EvtEventsInfo});
}

void GUIEventsPad::fill() {
    panels.show(events().getEvents(), [](const ActiveEventVO& event, GUIEventPanel* panel) {
        if (!panel) panel = engine::create<GUIEventPanel>(event.getId());
        panel->updateData();
        return panel;
    });
}
