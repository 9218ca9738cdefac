#include "game/screens/main/hud/top_indicators.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/interface.h"
#include "game/data/levels.h"
#include "game/gui/kit/look.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

namespace Font = Gui::Default::Font;

namespace {

// Where the bars begin, to the right of the portrait.
constexpr int ExperienceLeft = 68, HonourLeft = 80;

const std::string Skins = "static/data/gui/tilesets/";

GUIFrame* createLine(int left, std::initializer_list<GUIWidget*> bars) {
    GUIFrame* const frame = GUIFrame::row();
    frame->setClientMargin(left, 0, 0, 0);
    for (GUIWidget* bar : bars) frame->addWidget(bar);
    return frame;
}

int barWidth(const GUIFrame& indicator, int width) {
    return width - indicator.getClientLeft() - indicator.getClientRight();
}

}  // namespace

struct GUITopIndicator::Look {
    std::string badge, back, fill;
    int badgeX;
    std::string unknownRank;
    const char* page;
};

const GUITopIndicator::Look& GUITopIndicator::lookOf(Kind kind) {
    const std::string pictures = "static/data/gui/toppanel/";
    static const Look looks[] = {
        {pictures + "back_level.png", Skins + "progressbars/expBackProgressBar",
         Skins + "progressbars/expProgressBar", -6, "", "levels"},
        {pictures + "back_rank1.png", Skins + "progressbars/heroismBackProgressBar",
         Skins + "toppanel2/zuvedProgressBar", 0, pictures + "questionPurple.png", "ranks"},
        {pictures + "back_rank2.png", Skins + "progressbars/heroismBackProgressBar",
         Skins + "progressbars/heroismProgressBar", 0, pictures + "questionOrange.png", "ranks2"},
    };
    return looks[kind];
}

GUITopIndicator::GUITopIndicator(Kind kind) : kind(kind) {
    setLayout(Row)->setIsAutoWidth(true)->setIsAutoHeight(true);
    if (kind == Honour) setClientMargin(0, 0, 10, 0);

    Tileset* const back = Tileset::tilesetWithPattern(0, lookOf(kind).back);
    bar = GUIProgressBar::progressBarWithText({100, float(back->getTilesetHeight())}, "",
                                              Font::microOutlined());
    bar->addTileset(back);
    bar->setFillTileset(Tileset::tilesetWithPattern(0, lookOf(kind).fill));
    addWidget(bar);
    addBadge();
    setDelegate(this, 0);

    if (kind == Experience) follow({EvtUserExpChanged, EvtUserLevelChanged});
    if (kind == Honour) follow({EvtUserHonorChanged, EvtUserRankChanged});
    if (kind == Honour2) follow({EvtUserHonor2Changed, EvtUserRank2Changed});
    follow({EvtUserEntered});
}

void GUITopIndicator::addBadge() {
    const auto addPinned = [this](GUIWidget* widget) {
        widget->setIsPined(true);
        widget->setPosition(lookOf(kind).badgeX, getHeight() / 2 - 1, Place::Centre);
        addWidget(widget);
    };
    constexpr float RankScale = 0.7f;  // leaves the bar above in sight
    GUISprite* const badge = GUISprite::spriteWithName(lookOf(kind).badge);
    if (kind != Experience) badge->setSpriteScale(RankScale);
    badge->setDelegate(this, 0);
    addPinned(badge);
    if (kind == Experience) {
        addPinned(levelLabel = GUILabel::labelWithString("", Font::smallGradient()));
    } else {
        addPinned(rankIcon = engine::create<GUILazySprite>());
        rankIcon->setSpriteScale(RankScale);
    }
}

void GUITopIndicator::resizeWidth(int width) {
    bar->setWidthAndHeight(barWidth(*this, width), bar->getHeight());
}

void GUITopIndicator::fill() {
    const World& world = *World::sharedInstance();
    const UserVO& user = *World::sharedInstance()->user();
    switch (kind) {
        case Experience: return show(world.levels, user.getLevel(), user.exp, &Level::exp);
        case Honour: return show(world.ranks, user.getRank(), user.honor, &Rank::honor);
        case Honour2: return show(world.ranks2, user.getRank2(), user.honor2, &Rank2::honor);
    }
}

template <class Steps, class Threshold>
void GUITopIndicator::show(const Steps& steps, long step, long points, Threshold threshold) {
    const auto* const current = steps.get(step);
    if (!current) return;
    if constexpr (std::is_same_v<Threshold, long Level::*>) {
        levelLabel->setString(std::to_string(current->level));
    } else {
        showRankIcon(current->icon);
    }
    const auto* const next = steps.get(step + 1);
    if (!next) return;
    const long long done = 1LL * points - current->*threshold;
    const long long span = 1LL * next->*threshold - current->*threshold;
    if (span <= 0 || done < 0) return;
    bar->setProgress(int(std::min(done * 100 / span, 100LL)));
    bar->setProgressText(Vesko::format("%i/%i", done, span));
}

void GUITopIndicator::showRankIcon(const std::string& icon) {
    const std::string& picture = icon.empty() ? lookOf(kind).unknownRank : icon;
    if (rankIcon->getPath() != picture) rankIcon->loadImage(picture, Image::m_retina && !icon.empty());
}

void GUITopIndicator::onWidgetAction(GUIWidget*, int, int action, int) {
    if (action != Click) return;
    const Url* const page = World::sharedInstance()->urls.get(lookOf(kind).page);
    if (page && !page->url.empty()) {
        World::sharedInstance()->gui()->showWebWindow(TRANSLATE("Информация"), page->url);
    }
}

GUITopIndicators::GUITopIndicators()
    : honour(engine::create<GUITopIndicator>(GUITopIndicator::Honour)),
      honour2(engine::create<GUITopIndicator>(GUITopIndicator::Honour2)),
      experience(engine::create<GUITopIndicator>(GUITopIndicator::Experience)) {
    setLayout(Column, -1)->setIsAutoWidth(true)->setIsAutoHeight(true)->setClientMargin(0, 0, 0, 1);
    addWidget(createLine(HonourLeft, {honour, honour2}), 2);
    addWidget(createLine(ExperienceLeft, {experience}), 1);
}

void GUITopIndicators::resizeWidth(int width) {
    experience->resizeWidth(width - ExperienceLeft);
    honour->resizeWidth(width / 2 - HonourLeft / 2);
    honour2->resizeWidth(width / 2 - HonourLeft / 2);
}
