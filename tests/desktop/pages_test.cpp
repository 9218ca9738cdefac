#include "desktop/pages.h"

#include "tests/stage/rowan.h"

using testing::Contains;
using testing::HasSubstr;

class Pages : public RowanPlays {};

TEST_F(Pages, SayWhereTheyAreWithoutABrowser) {
    start(600);
    gui().showWebWindow("News", "/home/news/");
    person->play(0.2);
    desktop::showPages(false);
    person->play(0.2);
    EXPECT_FALSE(gui().window(MainGUI::Window::Web)->getIsOpen()) << "nothing would come";
    EXPECT_THAT(GameStage::texts(gui().window(MainGUI::Window::Alert)), Contains(HasSubstr("/home/news/")));
    picture("page");
}
