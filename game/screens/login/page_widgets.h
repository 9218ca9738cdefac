#pragma once

#include <string>

#include "game/gui/kit/parts.h"
#include "game/screens/login/frame_base.h"

class GUITextEdit;

namespace Vesko::Login {
struct User;
}

/// What the login pages are made of.
namespace Modules::Login::Page::Detail {

using Login::Detail::FrameBase;
using namespace Gui::Kit;

/// Of the field in a row with a caption.
constexpr int FieldWidth = 325;

/// 100 wide, for the right end of a row.
Gui::ThinButton* createSmallButton(const std::string& text, const Callback& onClick);
/// A picture with text in it; name: "login/fb_auth.png"
GUIFrame* createPictureButton(const std::string& name, const Callback& onClick);
/// The way back to the page before, and on.
GUIFrame* createWayRow(FrameBase* frame, int width, const Callback& goOn);

// Fields, each in a row of that width behind its caption.
GUIFrame* setupLoginInputFrame(GUITextEdit*& field, int width);
GUIFrame* setupNickInputFrame(GUITextEdit*& field, int width);
/// masked: only the newest letter can be read.
GUIFrame* setupPasswordInputFrame(GUITextEdit*& field, int width, bool masked);
/// Without the blanks at its ends: phone keyboards add one behind each word that they complete.
std::string getText(const GUITextEdit* field);
std::string getPassword(const GUITextEdit* field);

// The agreement, with the pages that tell what it says.
GUIFrame* setupAgreementFrame(Gui::CheckButton*& checkbox, int width, FrameBase* frame);
/// Otherwise an alert tells the player that he has to agree.
bool requireAgreement(const Gui::CheckButton* checkbox);

// Heroes and servers.
/// after: stands behind the name, in its colour.
GUILabel* createNickLabel(const Vesko::Login::User& user, const std::string& after = "");
/// "(5)"
GUILabel* createLevelLabel(const Vesko::Login::User& user, const std::string& font);
/// Empty for a server that isn't listed.
std::string getShardNick(const std::string& code);
const std::string& getPrimaryShardCode();

}  // namespace Modules::Login::Page::Detail
