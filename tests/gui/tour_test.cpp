// Lists, tabs, text fields and dialogs as a player meets them: build/pictures/tour_*.png
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/events/records/player_data.h"
#include "game/gui/dialogs/action_dialog.h"
#include "game/gui/dialogs/action_menu.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/dialogs/message_windows.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/dialogs/web_window.h"
#include "game/gui/entry/check_box.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/default_buttons.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/lists/expand.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/lists/list_view.h"
#include "game/gui/lists/scroll_panel.h"
#include "game/gui/tabs/page_switcher.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/text/list_view_rich_text_view.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/values/progress_indicator.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "tests/stage/gui_stage.h"

namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset;

namespace {

// The brown colour is set here, so a caller that wants another one sets it afterwards, as the
// white nick chips in Fields do.
GUILabel* label(const std::string& text, const std::string& font = Font::normalBold(), int width = 0) {
    GUILabel* const made = GUILabel::labelWithString(text, font, width);
    made->setColor(engine::Rgb{73, 51, 26});
    return made;
}

// Each test runs once per screen height, which is the test parameter. Tests place widgets either
// from the bottom with fixed numbers or from the top as height minus something, so a new widget
// has to fit at 600 as well as at 768.
class Tour : public testing::TestWithParam<int> {
protected:
    Tour() { stage.root.addTileset(Tileset::tilesetWithPattern(0, Skin::General::panelDarkYellow())); }

    // The stage runs for 0.1 first, so the picture shows the state after the preceding calls have
    // been processed. The height ends the name, "sheet_first" becoming tour_sheet_first768, which
    // keeps the runs from overwriting each other's pictures.
    void save(const std::string& name) {
        stage.run(0.1f);
        stage.save("tour_" + name + std::to_string(GetParam()));
    }
    // Returns the widget with its own type, so a freshly made one can be added and kept in a
    // single expression.
    template <class T>
    T* add(T* widget, int x, int y, int place = Place::BottomLeft) {
        widget->setPosition(x, y, place);
        stage.root.addWidget(widget);
        return widget;
    }
    // Taps the label whose text equals the given one exactly. The label's own visibility is not
    // enough: the loop climbs through its parents and rejects it if one of them is hidden. Without
    // that, a text used by several dialogs, such as "Да" in Questions, could be found in one that
    // is already closed.
    void tapOn(const std::string& text) {
        // Time moves on before the tap, so consecutive taps never carry the same moment.
        stage.clock += 1;
        stage.tap(stage.find<GUILabel>([&](GUILabel& it) {
            for (const GUIWidget* widget = &it; widget; widget = widget->getParentFrame()) {
                if (!widget->getIsVisible()) return false;
            }
            return it.getString() == text;
        }));
        // The frame lets the tap take effect before the caller looks at the result or searches for
        // the next label.
        stage.frame();
    }

    // Initialised before the constructor body runs, which already puts a tileset on its root.
    GuiStage stage{1024, GetParam()};
    int height = GetParam();
};

// The content exists between onLoad and onUnload. Unloading removes what loading added, so a page
// that is shown again does not collect a second label.
struct Page : GUIPropertyPage {
    explicit Page(const std::string& title, const std::string& icon = "")
        : GUIPropertyPage(icon, false, title) {
        setLayout(Column, 10);
    }
    // The page's label wraps the title in other words, so tapOn with the bare title cannot mistake
    // it for the caption of the tab.
    void onLoad() override { addWidget(label("Страница «" + getTitle() + "»", Font::largeBold())); }
    void onUnload() override { removeAllWidgets(); }
};

// An item as large as its background picture, with the number added after it. The sprite is made
// in the initialiser list because the body reads its size at once.
struct Choice : GUIScrollItem {
    explicit Choice(int number) : back(GUISprite::spriteWithName("static/data/gui/auction/numpad_btn.png")) {
        setWidthAndHeight(back->getWidth(), back->getHeight());
        setLayout(Row);
        back->setIsPined(true);
        addWidget(back)->addWidget(label(std::to_string(number)));
    }
    // Fades the background alone; the number keeps its own opacity.
    void setItemOpacity(int opacity) override { back->setSpriteOpacity(opacity); }
    GUISprite* back;
};

// Satisfies the list's need for an observer without reacting, so what the picture shows after a
// tap is the list's own doing.
struct Groups : Gui::Expand::List::Observer {
    void onExpandGroupItemFrameSetIsExpanded(Gui::Expand::GroupItem::Frame*) override {}
    void onExpandItemFrameSetIsSelected(Gui::Expand::Item::Frame*) override {}
};

// Feeds the chat list with 30 rows of two columns, time and message. Texts are made on request
// from the row number, and only the row heights are stored.
struct Messages : IListViewData {
    long listView_Count() override { return long(heights.size()); }
    // Here and in the setter, at() throws for a row outside 0 to 29 instead of touching foreign
    // memory.
    long listView_RowHeight(long row) override { return heights.at(row); }
    void listView_SetRowHeight(long row, long height) override { heights.at(row) = height; }
    // The row number can serve as the hash because it differs between rows and a row's text never
    // changes.
    long listView_RowHash(long row) override { return row; }
    // The returned pointer leads into the one shared string, so it holds only until the next call.
    // A caller has to use or copy the text before asking for another cell.
    void* listView_CellData(long row, long column, std::set<std::string>& nicks) override {
        if (row == 28 && column == 1) nicks.insert("Rowan");
        // Minutes start at 10 and so always have two digits: row 0 gives "12:10" and row 29 gives
        // "12:39". Rows divisible by 3 get the long message, so rows of different length stand
        // next to each other; of the last three, 27 is long, 28 and 29 are short.
        cell = column == 0    ? "12:" + std::to_string(10 + row)
               : row % 3 == 0 ? "<b>Вася:</b> кто идёт на дракона сегодня вечером, когда все вернутся?"
                              : "<b>Rowan:</b> привет!";
        return cell.data();
    }
    // Rows start at -1, which is no real height, and keep it until the list stores another through
    // listView_SetRowHeight.
    std::vector<long> heights = std::vector<long>(30, -1);
    std::string cell;
};

// Wraps a label in a frame for places that take a frame, such as the groups and items of the
// expanding list, and the squares in Lists.
GUIFrame* caption(const std::string& text) {
    GUIFrame* const frame = GUIFrame::frame();
    frame->setLayout(GUIFrame::Row);
    frame->addWidget(label(text));
    return frame;
}

}  // namespace

TEST_P(Tour, PropertySheet) {
    auto* const window = GUIWindow2::window(GUIWindow2::Big);
    add(window, 0, 0);
    // The window needs its size before the sheet is made, because the sheet's size and position
    // are read from the window's client area.
    window->setDefaultSizeAndPlace();
    window->setSuperTitle("Аукцион");
    window->open();
    auto* const sheet =
        GUIPropertySheet::propertySheet({float(window->getClientWidth()), float(window->getClientHeight())},
                                        true, 0, window->getRightButtonsWidth());
    sheet->setPosition(window->getClientLeft(), window->getClientBottom(), Place::BottomLeft);
    window->addWidget(sheet);
    sheet->getCaptionFrame()->setLayout(GUIFrame::Row)->addWidget(label("Подпись"));
    for (const char* const title : {"Поиск", "Мои лоты", "Мои ставки", "Покупки", "Продажи"}) {
        sheet->addPage(engine::create<Page>(title, "static/data/gui/icons/icon_npc_active.png"));
    }
    save("sheet_first");
    tapOn("Мои ставки");
    save("sheet_third");

    // The window stays in the root but is closed, so that it does not cover the switcher in the
    // next picture.
    window->close();
    // These buttons are both a widget of the root and an argument of the switcher, so they have to
    // be made first.
    auto* const options = GUIOptionButtons::create(128, 40);
    add(options, 512, 20, Place::CentreX | Place::Bottom);
    auto* const switcher =
        add(GUIPageSwitcher::create(300, 60, options), 512, 70, Place::CentreX | Place::Bottom);
    for (const char* const title : {"Снаряжение", "Характеристики"}) {
        auto* const page = engine::create<Page>(title);
        page->open();
        switcher->addPage(page);
    }
    tapOn("Характеристики");
    save("switcher");
}

TEST_P(Tour, Controls) {
    auto* const column = GUIFrame::column(12, Place::Left | Place::Top);
    // The third argument is the number of widgets already in the column, read before the new one
    // goes in. The widgets thus get 0, 1, 2 and so on, and stand in the order of the calls.
    const auto show = [&](GUIWidget* widget) { column->addWidget(widget, 0, column->getWidgetCount()); };
    auto* box = GUICheckBox::createGuiCheckBox(Skin::Button::greenGreenShadowH42(),
                                               "static/data/gui/icons/checkBigIcon.png");
    box->setText("Лечить всех", Font::normalBold());
    box->setTextColorNormal({73, 51, 26});
    box->setTextColorChecked({0, 102, 0});
    show(box);
    auto* big = GUIProgressBar::progressBarBigWithLeftRightDecor(260);
    big->setProgress(60);
    big->setProgressText("60/100");
    show(big);
    auto* huge = GUIProgressBar::progressBarHugeWithLeftRightDecor(260, {199, 228, 56});
    huge->setProgress(33);
    show(huge);
    auto* small = GUIProgressBar::progressSmallWithLeftRightDecor(260, {200, 60, 40});
    small->setProgress(80);
    show(small);
    auto* indicator = engine::create<GUIProgressIndicator>();
    indicator->initLogin();
    indicator->setProgress(0.3f);
    show(indicator);
    auto* pages = GUIArrowScroll::crearteArrowScroll(false, true);
    pages->setWidthAndHeight(280, pages->getHeight());
    pages->setScrollLength(4);
    show(pages);
    // The column has to be on the stage before the tap below, since tapOn searches there.
    add(column, 30, height - 20, Place::Left | Place::Top);
    // The tap lands on the text and not on the box's icon, so this also checks that the label
    // belongs to the area that toggles the box.
    tapOn("Лечить всех");
    EXPECT_TRUE(box->isChecked());

    // Static, because the list sits in the fixture's stage, which outlives the test body. A local
    // observer would be destroyed before the list that was given it.
    static Groups groups;
    // With its lower edge at 30 and a height of height - 60, the list leaves 30 free above as
    // well: at 768 it reaches from 30 to 738.
    auto* const list = engine::create<Gui::Expand::List::Frame>(&groups, 280, height - 60);
    add(list, 360, 30);
    list->addTitleItem("Репутации");
    for (const char* const title : {"Кланы", "Города", "Монстры"}) {
        auto* const group = list->addGroupItem(caption(title));
        for (const char* const item : {"Третий", "Второй", "Первый"}) group->addItem(caption(item));
    }
    // A frame passes so that the new groups are laid out before they are tapped.
    stage.frame();
    // The order matters: each of the three groups has an item "Второй", and tapOn passes over
    // labels in hidden frames, so the group is tapped first and its item second.
    tapOn("Города");
    tapOn("Второй");

    auto* const strip = GUIScrollPanel::scrollPanel();
    for (int i = 1; i <= 12; ++i) strip->addScrollItem(engine::create<Choice>(i));
    strip->setWidthAndHeight(70, strip->getGranulatedHeight(6));
    add(strip, 700, 60);

    for (const int direction : {ActionPointer::Right, ActionPointer::Down, ActionPointer::Left}) {
        auto* const pointer = ActionPointer::actionPointer(direction);
        pointer->setIcon("static/data/gui/follow/talkActionIcon.png");
        pointer->playAnim();
        // The x follows from the direction's own value, so pointers with different directions land
        // in different places.
        add(pointer, 800 + direction * 50, 200);
    }
    auto* const quest = TaskListActionPointer::taskListActionPointer();
    add(quest, 800, 100);
    quest->showPointer(1, "static/data/gui/follow/taskNewIcon.png", "Новое задание", 2);
    // Together with the 0.1 in save, the pointers are caught 0.4 into their animation.
    stage.run(0.3f);
    save("controls");
}

TEST_P(Tour, Lists) {
    const auto square = [](int number, const std::string& skin) {
        GUIFrame* const made = caption(std::to_string(number));
        made->addTileset(Tileset::tilesetWithPattern(0, skin));
        made->setWidthAndHeight(60, 60);
        return made;
    };
    for (const bool horizontal : {false, true}) {
        auto* const list = add(GUIListPanel::listPanel(horizontal), horizontal ? 200 : 40, 60);
        list->setWidthAndHeight(horizontal ? 300 : 120, horizontal ? 80 : 300);
        list->setListSpace(4);
        for (int i = 1; i <= 12; ++i) list->addListItem(square(i, Skin::General::panelYellow()));
        // Twelve squares of 60 with gaps of 4 need 764, far more than the 300 the list shows, so
        // there is something to scroll. The frame comes first so that the squares are laid out
        // when the position is set.
        stage.frame();
        list->setScrollPosition(100);
    }

    // Static for the same reason as the observer in Controls. Row heights stored during the run at
    // one screen height are therefore still there in the next run of the same process.
    static Messages messages;
    const TextDecoration style(false, Font::normal(), {73, 51, 26});
    auto* const chat = GUIListView::listView({360, 160}, {200, 200});
    chat->setClientMargin(2, 2, 2, 1);
    chat->addTileset(Tileset::tilesetWithPattern(0, Skin::General::panelYellow()));
    // The two columns take 38 + 290 = 328 of the list's width of 360, so widening one means
    // checking the sum.
    chat->addColumn(GUIListViewColumn::column("Time", 38, new ListViewRichTextViewFactory(style)));
    chat->addColumn(GUIListViewColumn::column("Message", 290, new ListViewRichTextViewFactory(style)));
    chat->setDataSource(&messages);
    // Shows the end of the conversation, where row 28 is the one that reports a nick.
    chat->stickToEnd(true);
    stage.root.addWidget(chat);

    auto* const pages = add(GUIScroll::createScroll(true, true), 620, 60);
    pages->setWidthAndHeight(pages->getWidth(), 200);
    pages->setScrollLength(5);
    pages->setScrollPosition(1);
    save("lists");
}

// Takes the dialogs through one after the other on a single stage, finishing with each before the
// next is opened, so that the pictures do not show them piled up.
TEST_P(Tour, Questions) {
    auto* const window = Gui::Message::Window::createGuiMessageWindow();
    add(window, 512, height / 2, Place::Centre);
    Gui::Message::MessageDef sure, reallySure;
    std::string answered;
    reallySure.title = "Последний вопрос";
    reallySure.content = label("Меч нельзя будет вернуть", Font::normal());
    reallySure.onYes = [&] { answered += "sold"; };
    sure.title = "Продажа";
    sure.content = label("Продать меч за 5 золотых?", Font::normal());
    sure.yesTitle = "Продать";
    // The handler opens the next question in the very window that is calling it. The window has to
    // be still open after the tap, so closing on an answer must not undo what the handler has just
    // opened.
    sure.onYes = [&] {
        answered += "sure,";
        window->openWithData(reallySure);
    };
    // This label is made now but enters the window only after the first answer. Until then no
    // frame owns it, and the extra reference keeps it alive.
    const engine::intrusive_ptr<GUIWidget> kept(reallySure.content);
    window->openWithData(sure);
    save("question");
    tapOn("Продать");
    EXPECT_TRUE(window->getIsOpen());
    save("question_next");
    // No yesTitle was set for the second question, so its button carries the default text.
    tapOn("Да");
    EXPECT_FALSE(window->getIsOpen());
    EXPECT_EQ(answered, "sure,sold");

    auto* const info = Gui::Message::InfoWindow::create();
    add(info, 512, height / 2, Place::Centre);
    info->openWithInfo(
        "Сообщение",
        "Меч продан. Деньги придут по почте, как только курьер доберётся до города и отдохнёт с дороги.");
    save("info");
    info->close();

    auto* const entry = Gui::Message::GUIEditTextWnd::createGuiEditTextWnd();
    stage.root.addWidget(entry);
    Gui::Message::GUIEditTextWndDef who;
    who.title = "Пригласить в группу";
    // Assigns instead of appending, so the earlier "sure,sold" is gone and the check below
    // compares the typed name alone.
    who.onText = [&](const std::string& name) { answered = name; };
    entry->openWithDef(who);
    stage.frame();
    // The field has to be tapped before typing, because stage.type names no target.
    stage.tap(stage.find<GUITextEdit>());
    stage.frame();
    stage.type("Вася");
    save("entry");
    tapOn("Да");
    EXPECT_EQ(answered, "Вася");
    EXPECT_FALSE(entry->getIsOpen());

    auto* const alert = GUIAlert::alertWindow();
    stage.root.addWidget(alert);
    alert->openAlertWindow("Внимание", "Вы <b>действительно</b> хотите продать этот меч?",
                           {{"Да", "Green", 5}, {"Нет, конечно", "Red"}}, true);
    save("alert");
    alert->answer({});

    auto* const action = GUIActionDialog::actionDialog();
    stage.root.addWidget(action);
    ActionDialogData data;
    data.title =
        "Игрок <b>Вася</b> приглашает вас в группу. Принять приглашение и отправиться к нему прямо сейчас?";
    action->openWithData({{"data", data}});
    save("action");
    action->close();

    auto* const web = engine::create<GUIWebWindow>("Портал");
    stage.root.addWidget(web);
    web->open();
    web->openUrl("Рейтинги", "http://example.com");
    save("web");
}

// Opens eight popups together, each beside a button that shows its side number, so one picture
// lets the placements be compared. A menu that gets its entries late follows on a cleared stage.
TEST_P(Tour, Popups) {
    for (const int side : {6, 10, 17, 33, 20, 24, 36, 40}) {
        static const std::map<int, engine::Point> places = {
            {6, {200, 0.5}},  {10, {460, 0.5}}, {17, {330, 0.45}}, {33, {330, 0.55}},
            {20, {700, 0.4}}, {24, {900, 0.4}}, {36, {700, 0.6}},  {40, {900, 0.6}}};
        const auto [x, y] = places.at(side);
        // In the table x is in pixels and y is a share of the screen height: side 6 stands at 200,
        // 384 on the 768 screen and at 200, 300 on the 600 one. A side without an entry makes
        // places.at throw.
        auto* const button =
            add(makeThinButton(std::to_string(side), "Green"), int(x), int(y * height), Place::Centre);
        auto* const content = GUIFrame::column();
        content->setClientMargin(15, 15, 15, 15)->addWidget(label("Сторона " + std::to_string(side)));
        content->addTileset(Tileset::tilesetWithPattern(0, Skin::General::panelYellowOrangeNoise()));
        auto* const popup = Gui::Popup::create();
        stage.root.addWidget(popup);
        popup->open(content, button, side);
    }
    save("popups");
    stage.root.removeAllWidgets();

    auto* const menu = GUIPopup::create();
    menu->close();
    add(menu, 300, height / 2, Place::Right | Place::CentreY);
    // The menu is opened empty and gets its buttons while open, so the two pictures show it
    // waiting and then filled.
    menu->open();
    save("menu_waits");
    for (const char* const text : {"Написать", "Напасть", "Вылечить"}) {
        menu->addButton(text, 1, "static/data/gui/follow/taskFollowIcon.png", {73, 51, 26});
    }
    save("menu");
}

TEST_P(Tour, Fields) {
    // Heights are measured from a field's lower edge. On the 600 screen the upper fields occupy
    // 540 to 568, 500 to 528, 340 to 480 and 300 to 328, well above the chat field, which ends at
    // 54.
    const auto field = [&](int y, int width, int fieldHeight, bool multiLine) {
        auto* const edit = GUITextEdit::textEdit({float(width), float(fieldHeight)}, false, multiLine,
                                                 {false, Font::normalBold(), {73, 51, 26}});
        edit->setNormalTileset(Tileset::tilesetWithPattern(0, Skin::General::panelYellow()));
        edit->setActiveTileset(Tileset::tilesetWithPattern(1, Skin::General::panelYellowOrangeNoise()));
        return add(edit, 40, y);
    };
    // Typed text goes to the stage, so the tap decides which field receives it, and the frame lets
    // that choice take effect.
    const auto type = [&](GUITextEdit* edit, const std::string& text) {
        stage.tap(edit);
        stage.frame();
        stage.type(text);
    };
    // Nothing is typed into this field, so that its placeholder stays in the picture.
    field(height - 60, 300, 28, false)->setPlaceHolder(L"Имя игрока");
    type(field(height - 100, 300, 28, false), "rowan@example.com");
    type(field(height - 260, 300, 140, true),
         "Длинное письмо, которое не помещается на одной строке, потому что Rowan любит писать подробно и о "
         "многом.");
    GUITextEdit* const chat = field(20, 560, 34, false);
    chat->addChatButtons(&stage.root);
    for (const char* const nick : {"Вася", "Rowan"}) {
        GUIFrame* const chip = GUIFrame::row();
        chip->addTileset(Tileset::tilesetWithRow(0, "static/data/gui/chat/chatUserBoxLeft.png",
                                                 "static/data/gui/chat/chatUserBoxBody.png",
                                                 "static/data/gui/chat/chatUserBoxRight.png"));
        GUILabel* const name = label(nick, Font::small());
        name->setColor(engine::Rgb{255, 255, 255});
        chip->setClientMargin(6, 3, 6, 3)->addWidget(name);
        chat->addToPrompt(chip);
    }
    type(chat, "Привет! Кто идёт на дракона?");
    GUITextEdit* const password = field(height - 300, 300, 28, false);
    // Set before typing, so the letters are entered in password mode from the first one on. This
    // is also the last field tapped before the picture is taken.
    password->setPasswordMode(true);
    type(password, "тайна");
    save("fields");
}

// The empty prefix and the printed parameter give test names such as Tour.Fields/768.
INSTANTIATE_TEST_SUITE_P(, Tour, testing::Values(768, 600), testing::PrintToStringParamName());
