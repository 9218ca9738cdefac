#pragma once

#include <boost/function.hpp>

#include "game/gui/widgets/frame.h"

/// A plain button: any content over one skin, faded while it is disabled.
class GUIButton : public GUIFrame {
public:
    struct Def {
        GUIWidget* content;  // a label, as a rule
        boost::function<void()> action;
        Tileset* tileset;
    };

    static GUIButton* button(const Def& def);
    explicit GUIButton(const Def& def);

    void setEnabled(bool value);
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    Def def;
    bool enabled = true;
};
