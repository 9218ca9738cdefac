/*
 * Shows a window with a list of bots on the left and, for the one clicked, its table data,
 * animation buttons and moving figure on the right. A click runs through onWidgetAction to
 * showBot, which empties the page and starts a load; the buttons and the first animation wait
 * until the figure calls onLoad. One figure object serves bot after bot, so cleanContent has to
 * run before the next load and again on closing. The isLoading flag ties the screen's loader to
 * the load in progress.
 */
#include "game/fight/view/bot_viewer.h"

#include <set>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/assets/figures/figure_caches.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/bots.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/set_button.h"
#include "game/gui/widgets/tileset.h"
#include "game/screens/main/main_gui.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset::General;

namespace {

constexpr int TopLeft = Place::Top | Place::Left;
constexpr int ListWidth = 280, EntryWidth = 270, AvatarSize = 60, AboveFloor = 40;
constexpr engine::Rgb Black{0, 0, 0};
constexpr char Idle[] = "idle";

/// One figure in the list.
class GUIBotFrame : public GUIFrame {
public:
    explicit GUIBotFrame(const BotTpl& bot) : GUIFrame(EntryWidth, 0) {
        // The id is the way back from a clicked entry to its bot: onWidgetAction looks it up in
        // botTpls.
        setId(int(bot.id));
        setIsTransparent(false);
        // The frame is created with height 0 and grows with its three lines.
        setIsAutoHeight(true)->setLayout(Column)->setLayoutAnchor(TopLeft)->setClientMargin(5, 5, 5, 5);
        addTileset(Tileset::tilesetWithPattern(0, Skin::panelDarkYellow()));
        GUILabel* const title = createText(Vesko::format("%ld, %s [%ld]", bot.id, bot.title, bot.level),
                                           getClientWidth(), Left, Font::normal());
        title->setColor(Black);
        stack(this, {fileOf(bot.areaSwf), fileOf(bot.fightSwfMobile), title});
    }

    void setIsSelected(bool selected) override {
        GUIFrame::setIsSelected(selected);
        refreshState();
    }
    void setIsTouched(bool touched) override {
        GUIFrame::setIsTouched(touched);
        refreshState();
    }

private:
    static GUILabel* fileOf(const std::string& url) {
        return createLabel(GUIBotViewer::helperCutURL(url), Black, Font::normal());
    }
    // Touch halves the brightness and selection takes out green and blue: white at rest, 127, 127,
    // 127 when touched, 255, 0, 0 when selected, 127, 0, 0 when both.
    void refreshState() {
        const unsigned char red = getIsTouched() ? 127 : 255, others = getIsSelected() ? 0 : red;
        getTileset(0)->setColor({red, others, others});
    }
};

}  // namespace

/// What the tables say about a beast.
class GUIBotInfoFrame : public GUIFrame {
public:
    explicit GUIBotInfoFrame(int width) : GUIFrame(width, 0) {
        setClientMargin(5, 5, 5, 5)->setLayout(Column, 5)->setLayoutAnchor(TopLeft)->setIsAutoHeight(true);
        addTileset(Tileset::tilesetWithPattern(0, Skin::panelYellow()));
    }

    void refresh(const BotTpl& bot) {
        // The frame is reused from bot to bot, so the lines of the previous one must go first.
        removeAllWidgets();
        const auto line = [](const char* format, const auto&... values) {
            return createLabel(Vesko::format(format, values...), Black, Font::large());
        };
        GUIFrame* const avatar = frame(AvatarSize, AvatarSize);
        avatar->addTileset(Tileset::tilesetWithPattern(0, Skin::panelDarkYellow()));
        avatar->setLayout(Column)->setIsClipChildren(true, true);
        avatar->addWidget(GUILazySprite::lazySprite(bot.avatar));
        GUIFrame* const title = row();
        title->addWidget(avatar);
        title->addWidget(line("%i %s [%i]", bot.id, bot.title, bot.level));
        stack(this, {title, line("Anim in fight mobile : %s", bot.fightSwfMobile),
                     line("Anim on area           : %s", bot.areaSwf),
                     line("Anim on area mobile: %s", bot.areaSwfMobile.value_or("")),
                     line("Is ghost: %s", int(bot.ghost))});
    }
};

// The order matters: the widgets take their sizes from the window, and fillLists needs the list
// that setupWidgets creates.
GUIBotViewer::GUIBotViewer()
    : GUIWindow2(Plain), figure(engine::adopt(BattleSprite::battleSpriteThreadSafe(nullptr))) {
    setTitle(TRANSLATE("BotViewer"));
    setIsModal(true);
    setContentSizeUsingWinSize(this, 1, 1);
    setPositionToWinCenter(this, Place::Centre);
    setupWidgets();
    fillLists();
}

// The figure is reference-counted and could outlive the window, so it must not keep a delegate
// that is gone.
GUIBotViewer::~GUIBotViewer() { figure->setDelegate(nullptr); }

void GUIBotViewer::setupWidgets() {
    setLayout(Row)->setLayoutAnchor(TopLeft);
    bots = GUIListPanel::listPanel(false);
    bots->setWidthAndHeight(ListWidth, getClientHeight());
    bots->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel4"));
    addWidget(bots);

    // List, gap and page together fill the client width: with 1000 and a gap of 10 the page gets
    // 1000 - 10 - 280 = 710.
    GUIFrame* const page = frame(getClientWidth() - getLayoutSpace() - ListWidth, getClientHeight());
    page->setLayout(Column)->setLayoutAnchor(TopLeft);
    const int width = page->getClientWidth();
    botInfo = engine::create<GUIBotInfoFrame>(width);
    actions = frame(width, 0);
    actions->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel4"));
    actions->setLayout(Block)->setLayoutAnchor(Place::Top | Place::CentreX)->setIsAutoHeight(true);
    animInfo = frame(width, 0);
    animInfo->setLayout(Column)->setLayoutAnchor(Place::BottomLeft)->setIsAutoHeight(true);
    stack(page, {botInfo, actions, animInfo});
    addWidget(page);

    // The anchor is the middle of the figure's lower edge, so it stands centred on the page, 40
    // above the bottom, whatever its size. It goes in through addChild with its own position,
    // while the three panels are stacked as widgets.
    figure->setAnchorPoint({0.5f, 0});
    figure->setPosition({float(width) / 2, float(page->getClientBottom() + AboveFloor)});
    figure->setDelegate(this);
    page->addChild(figure.get(), 255);
}

/// Beasts that look alike need one entry.
void GUIBotViewer::fillLists() {
    std::set<std::string> seen;
    for (const auto& [id, bot] : World::sharedInstance()->botTpls) {
        // Bots without a mobile fight file are left out, as showBot would have nothing to load.
        // For a file that several bots share, insert succeeds once, so the first bot in table
        // order gives the entry its id and title.
        if (bot.fightSwfMobile.empty() || !seen.insert(bot.fightSwfMobile).second) continue;
        auto* const entry = engine::create<GUIBotFrame>(bot);
        entry->setDelegate(this, 0);
        bots->addListItem(entry);
    }
}

// Keeps what lies between the last slash and the last question mark: "a/b/wolf.swf?3" gives
// "wolf.swf". Without a question mark rfind returns npos, and substr then keeps the whole name.
std::string GUIBotViewer::helperCutURL(const std::string& url) {
    const std::string file = url.substr(url.rfind('/') + 1);  // all of it without a folder
    return file.substr(0, file.rfind('?'));
}

void GUIBotViewer::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click || !dynamic_cast<GUIBotFrame*>(sender)) return;
    // An id that the table does not know leaves the page as it is; the entry is still marked as
    // selected.
    if (const BotTpl* const bot = World::sharedInstance()->botTpls.get(sender->getId())) showBot(*bot);
    bots->selectListItem(sender);
}

// cleanContent comes before isLoading is set, because it resets the flag and hides the loader of a
// load that was still running.
void GUIBotViewer::showBot(const BotTpl& bot) {
    botInfo->refresh(bot);
    cleanContent();
    figure->initFromSkeletonName(bot.fightSwfMobile);
    isLoading = true;
    screen().showLoader("");
}

void GUIBotViewer::cleanContent() {
    // Reading and resetting the flag in one step hides the loader once for each time showBot has
    // shown it, whether the load ends, is replaced or the window closes.
    if (std::exchange(isLoading, false)) screen().hideLoader();
    // The figure lets go of its skeleton first; only then can the caches below count its
    // animations, decorations and textures as unused.
    figure->clear();
    actions->removeAllWidgets();
    animInfo->removeAllWidgets();
    SkeletonAnimationManager::sharedInstance()->removeUnusedAnimations();
    SkeletonDecorationManager::sharedInstance()->removeUnusedDecorators();
    Image::removeUnusedTextures();
}

void GUIBotViewer::onClose() {
    GUIWindow2::onClose();
    // Also covers closing in the middle of a load, when the loader would otherwise stay on the
    // screen.
    cleanContent();
}

void GUIBotViewer::update(float dt) {
    GUIWindow2::update(dt);
    // The window passes the time on to the figure itself; without this call the animation would
    // not be driven from here.
    figure->update(dt);
}

// The figure

void GUIBotViewer::onLoad(BattleSprite*, bool success) {
    if (std::exchange(isLoading, false)) screen().hideLoader();
    if (success) {
        // The action names can be asked for only now, since they come from the loaded figure.
        createAnimButtons();
        return playAnim(Idle);
    }
    actions->removeAllWidgets();
    actions->addWidget(createLabel("LOADING ERROR", Black, Font::hugeBold()));
}

// Only the idle animation is started again here. It goes straight to the figure and not through
// playAnim, which would rebuild the info labels on each loop.
void GUIBotViewer::onLoop(BattleSprite*) {
    if (figure->getAnimName() == Idle) figure->playAnim(Idle, 0, 0);
}

void GUIBotViewer::createAnimButtons() {
    actions->removeAllWidgets();
    // The name is captured by value because the button calls the lambda long after the loop
    // variable is gone.
    for (const std::string& name : figure->getActionNames())
        actions->addWidget(createColorButton(name, "Green", [this, name] { playAnim(name); }));
}

void GUIBotViewer::playAnim(const std::string& name) {
    refreshAnimInfo(name);
    figure->playAnim(name, 0, 0);
}

void GUIBotViewer::refreshAnimInfo(const std::string& name) {
    // The action may be null for a name that the figure does not have; the frame count is then
    // shown as 0.
    const readyAction* const action = figure->getActionByName(name);
    const auto keyFrame = [&](const char* format, int bit) {
        // A negative key frame is printed in red, so -1 stands out while 12 appears in the usual
        // brown.
        const int frame = figure->getKeyFrame(bit, name);
        return createLabel(Vesko::format(format, frame), frame < 0 ? Red : ButtonBrown, Font::normalBold());
    };
    animInfo->removeAllWidgets();
    stack(animInfo,
          {createLabel(
               Vesko::format("Anim: \"%s\", Total frames: %i", name, action ? action->getFramesCount() : 0),
               ButtonBrown, Font::normalBold()),
           keyFrame("Contact: %i", readyFrame::ContactBit), keyFrame("Effect: %i", readyFrame::EffectBit),
           keyFrame("Apogee: %i", readyFrame::GuardKeyBit)});
}
