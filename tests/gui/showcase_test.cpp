// Every control that shows something, on one page for each size of the screen: build/pictures/showcase*.png
#include <gtest/gtest.h>

#include "engine/data.h"
#include "engine/files.h"
#include "game/core/image.h"
#include "game/data/chat.h"
#include "game/data/levels.h"
#include "game/data/money.h"
#include "game/data/tables.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/badges.h"
#include "game/gui/values/input_number.h"
#include "game/gui/values/money.h"
#include "game/gui/values/money_thin_button.h"
#include "game/gui/values/numpad.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/push_button.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/simple_gear.h"
#include "game/gui/widgets/tileset.h"
#include "game/gui/widgets/time_period.h"
#include "game/gui/widgets/timer.h"
#include "paths.h"
#include "tests/stage/gui_stage.h"

namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset;

namespace {

struct Page {
    int height;
    bool retina;
};

class Showcase : public testing::TestWithParam<Page> {
protected:
    Showcase() {
        for (const std::string& name : Tables::files()) {
            std::vector<unsigned char> file;
            engine::Files::read("static/tables/" + name + ".amf?ux=0", file);
            EXPECT_EQ(tables.install(name, reinterpret_cast<const char*>(file.data()), file.size()), "");
        }
        Gui::game().tables = [this]() -> const Tables& { return tables; };
        Gui::game().titleOf = [](const std::string&, long) { return "Колодец"; };
        for (const auto& [code, smile] : tables.smiles) download(smile.picture, GetParam().retina);
        for (const auto& [code, picture] : tables.chatPictures) download(picture.url);
        for (const auto& [id, badge] : tables.badges) download(badge.picture);
        for (const auto& [id, reputation] : tables.reputations) download(reputation.infoPicture);
        for (const auto& [id, rank] : tables.ranks) download(rank.icon, GetParam().retina);
        stage.root.addTileset(Tileset::tilesetWithPattern(0, Skin::Window::general()));
        column = addColumn(20);
    }

    /// A picture of the server that has come already.
    void download(const std::string& name, bool retina = false) {
        const std::string file = PACKAGE_DIR "/downloads/" + name.substr(0, name.find('?'));
        const auto data = engine::adopt(engine::Data::fromFile(file));
        EXPECT_TRUE(Image::createTexture(name, data.get(), retina, true)) << file;
    }

    void save(const std::string& name) {
        stage.run(0.2f);
        stage.save("showcase_" + name + std::to_string(GetParam().height) + (GetParam().retina ? "@2x" : ""));
    }

    GUIFrame* addColumn(int x) {
        GUIFrame* const frame = GUIFrame::frame(320, GetParam().height - 40);
        frame->setPosition(x, 20, Place::BottomLeft);
        frame->setLayoutAnchor(Place::Left | Place::Top)->setLayout(GUIFrame::Column, 6);
        stage.root.addWidget(frame);
        return frame;
    }
    /// Below what is there.
    void add(GUIWidget* widget) { column->addWidget(widget, 0, column->getWidgetCount()); }
    void addRow(const std::vector<GUIWidget*>& widgets) {
        GUIFrame* const row = GUIFrame::frameAuto();
        row->setLayout(GUIFrame::Row, 8);
        for (GUIWidget* const widget : widgets) row->addWidget(widget);
        add(row);
    }

    Tables tables;
    GuiStage stage{1024, GetParam().height, GetParam().retina};
    GUIFrame* column;
};

GUILabel* label(const std::string& text, const std::string& font, const engine::Rgb& color = {73, 51, 26}) {
    GUILabel* const made = GUILabel::labelWithString(text, font);
    made->setColor(color);
    return made;
}

template <class T, class Value>
T* with(T* widget, void (T::*set)(Value), Value value) {
    (widget->*set)(value);
    return widget;
}

}  // namespace

TEST_P(Showcase, Values) {
    for (const std::string& font : {Font::small(), Font::normal(), Font::normalBold(), Font::large(),
                                    Font::largeOutlined(), Font::smallGradient()}) {
        add(label("Съешь ещё этих булок, 12345", font));
    }
    add(GUISeparator::createWithImage("static/data/gui/separators/horizontal_yellow.png", 0, false));
    for (const ButtonColor color : std::initializer_list<ButtonColor>{"Green", "Blue", "Red"}) {
        addRow({makeThinButton("Купить", color), makeThinButton("Ок", color)});
    }
    auto* const price = GUIMoneyThinButton::moneyThinButton();
    price->initWithData("Green", "Купить", true, 12345, false);
    auto* const realPrice = GUIMoneyThinButton::moneyThinButton();
    realPrice->initWithData("Yellow", "Купить", false, 1250, true);
    addRow({price, realPrice});
    addRow({GUISplitButton::splitButton(label("Все", Font::small()), 3),
            GUISplitButton::splitButton(label("Оружие", Font::small()), 0),
            GUISplitButton::splitButton(label("Броня", Font::small()), 1)});
    addRow({GUISimpleGear::simpleGear(), GUISprite::spriteWithName("static/data/gui/moneyAwardIcon.png")});

    column = addColumn(370);
    for (const bool big : {false, true}) {
        for (const bool editable : {false, true}) {
            GUIMoney* const money = GUIMoney::createMoneyWithSize(big, editable);
            money->setMoney(1234567, true);
            GUIMoney* const real = GUIMoney::createMoneyWithSize(big, editable);
            real->setReal(1205);
            addRow({money, real});
        }
        GUIMoney* const compact = GUIMoney::createMoneyWithSize(big);
        compact->setMoney(1234567, true);
        compact->minimizeWidth();
        addRow({compact, with(engine::create<GUIExp>(big), &GUIExp::setExp, 1500),
                with(GUIHonor::createHonor(big, false), &GUIHonor::setHonor, 20),
                with(GUIHonor::createHonor(big, true), &GUIHonor::setHonor, 7)});
    }
    addRow({GUIBadge::createBadge(1, 12), GUITimePeriod::timePeriod(93784)});
    GUITimer* const timer = GUITimer::timerWithText("До боя: ", Font::normalBold());
    timer->setTextColor({73, 51, 26});
    timer->setTimeFormat(GUITimer::HoursMinutesSeconds);
    timer->setTime(3725);
    add(timer);
    add(GUIInputNumber::inputNumber("125", Font::normal(), {}, true));

    GUINumpad* const numpad = GUINumpad::createNumpad();
    numpad->initWith("Укажите сумму", "static/data/gui/icons/money/moneyGoldBig.png", 25, 0, nullptr);
    numpad->setPosition(850, GetParam().height / 2, Place::Centre);
    stage.root.addWidget(numpad);
    numpad->open();

    save("values");
}

TEST_P(Showcase, RichText) {
    const auto addText = [&](const std::string& markup, int alignment = TextDecoration::Left) {
        auto* const view = GUICustomRichTextView::customRichText({320, 0});
        TextDecoration style(false, Font::normal(), {73, 51, 26});
        style.horizontal = alignment;
        view->pushDecoration(style);
        view->setText(markup);
        add(view);
        return view;
    };
    addText(
        "Вы нашли {item 101} и {useritem 111, 5}, а ещё {money 12345} и {real 250}. <b>Жирный</b> текст и "
        "<font color=#a80000>красный</font> текст (smile) (нет такого)");
    addText(
        "{exp 1500} {honor 20} {honor2 7} {period 93784} {bank} {level 3} {rep 1} {rep 1,12} {reprank 12}");
    addText("{rank 2} {rankicon 2} {repicon 1} {botinfo 1, Волк} {obj well, 5} {fight 7, бой} {event 7, 1}");
    addText("По центру,\nи вторая строка, которая длиннее первой и поэтому продолжается на следующей",
            TextDecoration::Centre);
    addText("Справа {link ссылка, http://example.com}", TextDecoration::Right);
    addText("{img rowan, 0, http://example.com}");
    addText("{user Вася, 0, #2F5FA8}: " +
            GUIRichTextView::plainText(
                "<font color=#ff0000>{item 5}</font> </b></font> {sys} (grin) {botinfo 9"));
    addText(
        "{user Петя, 0, #2F5FA8}: <b> {item} {item 99999} {sys} {botinfo 99999} {event 1} {rank 99} </font> "
        "<");
    addText(
        "{user Аноним, 0, #2F5FA8}: Ааааааааааааааааааааааааааааааааааааааааааааааааааааааааааааааааааа!");

    column = addColumn(370);
    auto* const price = GUICustomRichTextView::customRichText({0, 0});
    price->setIsAutoWidth(true);
    price->pushDecoration({false, Font::normal(), {73, 51, 26}});
    price->setText("{MONEY 250} Переместиться");
    add(makeThinButton(price, "Green"));
    auto* const tall = GUICustomRichTextView::customRichText({320, 0});
    tall->setIsAutoHeight(false);
    tall->setHeight(80);
    tall->addTileset(Tileset::tilesetWithPattern(0, Skin::General::panelDarkYellow()));
    TextDecoration centred(true, Font::large(), {73, 51, 26});
    centred.horizontal = TextDecoration::Centre;
    tall->pushDecoration(centred);
    tall->setText("Посередине,\nв две строки");
    add(tall);
    save("text");
}

INSTANTIATE_TEST_SUITE_P(
    , Showcase, testing::Values(Page{768, false}, Page{600, false}, Page{768, true}, Page{600, true}),
    [](const auto& info) { return std::to_string(info.param.height) + (info.param.retina ? "Retina" : ""); });
