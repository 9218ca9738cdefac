#pragma once

#include <boost/function.hpp>
#include <initializer_list>
#include <string>

#include "game/gui/kit/button.h"
#include "game/gui/kit/look.h"
#include "game/screens/login/frame_base.h"

class GUILabel;
class GUISeparator;
class GUITextEdit;

namespace Vesko::Login {
struct User;
}

/// What the login pages are made of.
namespace Modules::Login::Page::Detail {

using Login::Detail::FrameBase;
using Callback = boost::function<void()>;
using Widgets = std::initializer_list<GUIWidget*>;

constexpr engine::Rgb Brown{73, 51, 26}, ButtonBrown{79, 50, 30}, Red{177, 0, 0};
/// Of the field in a row with a caption, and of the buttons at the bottom.
constexpr int FieldWidth = 325, ButtonWidth = 170;

// Places.
/// Fills a column from the top down. Null widgets are left out.
void stack(GUIFrame* column, Widgets topDown);
/// As wide as that: some widgets from the left on, the others at the right end.
GUIFrame* createRow(int width, Widgets left, Widgets right = {}, int space = 0, int anchor = Place::CentreY);
GUISeparator* createSeparator(int width);

// Texts.
GUILabel* createLabel(const std::string& text, const engine::Rgb& color = Brown,
                      const std::string& font = Gui::Default::Font::large());
/// Wrapped at that width.
GUILabel* createText(const std::string& text, int width, int alignment = GUIWidget::Left);

// Buttons.
Gui::ThinButton* createYellowButton44(const std::string& text, const Callback& onClick);
Gui::ThinButton* createGreenButton44(const std::string& text, const Callback& onClick);
/// 100 wide, for the right end of a row.
Gui::ThinButton* createSmallButton(const std::string& text, const Callback& onClick);
/// A picture with text in it; name: "login/fb_auth.png"
GUIFrame* createPictureButton(const std::string& name, const Callback& onClick);

// Fields, each in a row of that width behind its caption.
GUIFrame* setupLoginInputFrame(GUITextEdit*& field, int width);
GUIFrame* setupNickInputFrame(GUITextEdit*& field, int width);
/// masked: only the newest letter can be read.
GUIFrame* setupPasswordInputFrame(GUITextEdit*& field, int width, bool masked);
std::string getText(const GUITextEdit* field);

// The agreement, with the pages that tell what it says.
GUIFrame* setupAgreementFrame(Gui::CheckButton*& checkbox, int width, FrameBase* frame);
/// Otherwise an alert tells the player that he has to agree.
bool isAgreementAccepted(const Gui::CheckButton* checkbox);

// Heroes and servers.
/// after: stands behind the name, in its colour.
GUILabel* createNickLabel(const Vesko::Login::User& user, const std::string& after = "");
/// "(5)"
GUILabel* createLevelLabel(const Vesko::Login::User& user, const std::string& font);
/// Empty for a server that isn't listed.
std::string getShardNick(const std::string& code);
const std::string& getPrimaryShardCode();

}  // namespace Modules::Login::Page::Detail
