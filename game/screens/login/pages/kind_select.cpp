/*
 * Lets the player choose the faction and gender of a new hero by clicking pictures. Clicks and the
 * random start both go through selectKind and selectGender, which keep the stored value and the
 * highlighted picture in step. The choice stays in this page until okButtonAction writes it to the
 * login frame; backButtonAction doesn't write it. The rows must be filled before a selection,
 * since the selectors search them by id.
 */
#include "game/screens/login/pages/kind_select.h"

#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/gui/kit/layout.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/separator.h"
#include "game/screens/login/page_widgets.h"

namespace Font = Gui::Default::Font;

namespace Modules::Login::Page::KindSelect {

using namespace Page::Detail;

namespace {

constexpr engine::Rgb CaptionColor{255, 191, 116};

/// A row of pictures below its title. They have margins of their own, which the blocks take back.
GUIFrame* createBlock(int width, int space, int below, GUIWidget* title, GUIFrame* pictures) {
    // The width is fixed so that title and pictures are centred on the page and not on each other.
    // A negative space pulls the pictures up: with -20 they begin 20 above the lower edge of the
    // title.
    GUIFrame* const block = GUIFrame::column(space, Place::CentreX | Place::Top);
    block->setIsAutoWidth(false)->setWidth(width);
    block->setClientMargin(0, below, 0, 0);
    stack(block, {title, pictures});
    return block;
}

}  // namespace

SelectableFrame::SelectableFrame(const std::string& name, const boost::function<void()>& onClick)
    : Widget(onClick) {
    const std::string picture = "static/data/login/logo_" + name;
    setLayout(Column)->setIsAutoWidth(true)->setIsAutoHeight(true);
    // Both pictures stay in the frame for good and take turns being visible, so a selection
    // neither creates nor removes widgets.
    addWidget(unselected = GUILazySprite::lazySprite(picture + "_unselected.png"));
    addWidget(selected = GUILazySprite::lazySprite(picture + "_selected.png"));
    // setIsSelected hasn't run yet, and without this call both pictures could show at once.
    updateSelection();
}

void SelectableFrame::addCaption(const std::string& text, const std::string& font, int offset, int bottom) {
    GUILabel* const caption = createLabel(text, CaptionColor, font);
    // Pinned, so the column layout leaves the caption where it is put, over the picture and not
    // below it.
    caption->setIsPined(true);
    // The width comes from the pictures, which the constructor has already added. With a width of
    // 200 and an offset of 4 the caption is centred at 104.
    caption->setPosition(getWidth() / 2 + offset, bottom, Place::CentreX | Place::Bottom);
    addWidget(caption);
}

void SelectableFrame::setIsSelected(bool value) {
    // The base class goes first, because updateSelection reads the state it stores.
    Widget::setIsSelected(value);
    updateSelection();
}

void SelectableFrame::updateSelection() {
    unselected->setIsVisible(!getIsSelected());
    selected->setIsVisible(getIsSelected());
}

Frame::Frame(FrameBase* frame) : PageBase(frame, TRANSLATE("Выберите фракцию и пол")) {
    setupWidgets();
    // A result of zero gives a man, or Korim below; anything else gives a woman, or Brenn.
    selectGender(Utils::getRandom(0, 1) ? Gender::Woman : Gender::Man);
    selectKind(Utils::getRandom(0, 1) ? Kind::Brenn : Kind::Korim);
}

void Frame::setupWidgets() {
    const bool isLow = getLoginFrameBase()->getIsSmallLayout();
    const int width = getClientWidth();
    // A small layout drops the titles and separators: null takes their place in the stacks.
    const auto title = [&](const std::string& text) {
        return isLow ? nullptr : createLabel(text + ":", ButtonBrown);
    };

    kinds = GUIFrame::row(0, Place::CentreX | Place::Top);
    if (isLow) kinds->setClientMargin(0, -20, 0, -25);
    for (const Kind each : {Kind::Korim, Kind::Brenn}) kinds->addWidget(createKindFrame(each));
    genders = GUIFrame::row(isLow ? 15 : 0, Place::CentreX | Place::Top);
    if (isLow) genders->setClientMargin(0, -15, 0, 0);
    for (const Gender each : {Gender::Man, Gender::Woman}) genders->addWidget(createGenderFrame(each));

    GUIFrame* const rest = GUIFrame::frame();
    const auto separator = [&] { return isLow ? nullptr : createSeparator(width); };
    GUIFrame* const buttons =
        createRow(width, {createYellowButton44(TRANSLATE("Назад"), [this] { backButtonAction(); })},
                  {createYellowButton44(TRANSLATE("Далее"), [this] { okButtonAction(); })});
    stack(this, {createBlock(width, -20, -10, title(TRANSLATE("Выберите фракцию")), kinds), separator(),
                 createBlock(width, 0, -20, title(TRANSLATE("Выберите пол персонажа")), genders), rest,
                 separator(), buttons});
    Gui::Layout::setWidgetHeightToMax(rest);
}

SelectableFrame* Frame::createKindFrame(Kind value) {
    // The click keeps its own copy of value, as the parameter is gone when the player clicks.
    auto* const frame = engine::create<SelectableFrame>(value == Kind::Korim ? "korim" : "brenn",
                                                        [this, value] { selectKind(value); });
    // selectKind finds the frame by this id. Factions and genders sit in separate rows, so their
    // ids may coincide.
    frame->setId(int(value));
    frame->addCaption(kindShortText(value), Font::loginMedium(), 4, 61);
    return frame;
}

SelectableFrame* Frame::createGenderFrame(Gender value) {
    auto* const frame = engine::create<SelectableFrame>(value == Gender::Man ? "man" : "woman",
                                                        [this, value] { selectGender(value); });
    frame->setId(int(value));
    frame->addCaption(genderText2(value), Font::loginSmall(), 1, 47);
    return frame;
}

void Frame::selectKind(Kind value) {
    kind = value;
    kinds->selectWidget(kinds->getWidgetById(int(value)));
}

void Frame::selectGender(Gender value) {
    gender = value;
    genders->selectWidget(genders->getWidgetById(int(value)));
}

void Frame::backButtonAction() {
    getLoginFrameBase()->setRegistrationIsGuest(false);
    getLoginFrameBase()->setToPreviousPage();
}

void Frame::okButtonAction() {
    // Both values have to be in the login frame before the page changes, because the next page
    // takes them from there.
    getLoginFrameBase()->setRegistrationKind(kind);
    getLoginFrameBase()->setRegistrationGender(gender);
    getLoginFrameBase()->setToCreateUserPage();
}

}  // namespace Modules::Login::Page::KindSelect
