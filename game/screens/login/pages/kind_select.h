#pragma once

#include <boost/function.hpp>
#include <string>

#include "game/gui/kit/button.h"
#include "game/screens/login/page_base.h"

namespace Modules::Login::Page::KindSelect {

/// A picture that looks chosen or not.
class SelectableFrame : public Gui::Button::ActionAdapter::Widget<GUIFrame> {
public:
    /// name: "korim" for "static/data/login/logo_korim_selected.png" and its counterpart.
    SelectableFrame(const std::string& name, const boost::function<void()>& onClick);

    /// On the picture; offset: from its middle to the right.
    void addCaption(const std::string& text, const std::string& font, int offset, int bottom);
    void setIsSelected(bool selected) override;

private:
    void updateSelection();

    GUIWidget *unselected, *selected;
};

/// The faction and gender of a new hero. One of each is always chosen, at first by chance.
class Frame : public PageBase {
public:
    explicit Frame(Login::Detail::FrameBase* frame);

private:
    void setupWidgets();
    SelectableFrame* createKindFrame(Kind value);
    SelectableFrame* createGenderFrame(Gender value);
    void selectKind(Kind value);
    void selectGender(Gender value);
    void backButtonAction();
    void okButtonAction();

    /// Their widgets have the values as ids.
    GUIFrame *kinds = nullptr, *genders = nullptr;
    Kind kind = Kind::None;
    Gender gender = Gender::None;
};

}  // namespace Modules::Login::Page::KindSelect
