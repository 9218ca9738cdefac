#include "desktop/pages.h"

#include "desktop/java_vm.h"
#include "engine/jvm.h"
#include "tests/stage/rowan.h"

using namespace testing;

class Pages : public RowanPlays {
protected:
    /// A browser that shows all, or none.
    void show(bool hasBrowser) {
        person->play(0.2);
        desktop::showPages([&](const std::string& address) {
            asked.push_back(address);
            return hasBrowser;
        });
        person->play(0.2);
        EXPECT_FALSE(gui().window(MainGUI::Window::Web)->getIsOpen()) << "nothing would come";
    }
    static std::vector<std::string> alert() { return GameStage::texts(gui().window(MainGUI::Window::Alert)); }

    std::vector<std::string> asked;
};

TEST_F(Pages, OpenInTheBrowserOrSayWhereTheyAre) {
    start(600);
    desktop::Activity::takeCalls();  // of those who played before
    gui().showWebWindow("News", "/home/news/");
    show(true);
    EXPECT_THAT(asked, ElementsAre(AllOf(StartsWith("http://"), EndsWith("/home/news/"))));
    EXPECT_THAT(alert(), Not(Contains(HasSubstr("/home/news/"))));
    gui().showWebWindow("News", "/home/news/");
    show(false);
    EXPECT_THAT(alert(), Contains(HasSubstr("/home/news/")));
    picture("page");

    gui().showWebWindow("Nothing", "");
    EXPECT_FALSE(gui().window(MainGUI::Window::Web)->getIsOpen()) << "there is no page to wait for";

    asked.clear();
    engine::Jvm::callVoid("engine/BaseActivity", "webViewLoadRequest", "(Ljava/lang/String;)V",
                          std::string("file:///etc/passwd"));
    show(true);
    EXPECT_THAT(asked, IsEmpty()) << "that is no page of the web";
    EXPECT_THAT(alert(), Contains("file:///etc/passwd"));
}
