#pragma once

#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"

class GUICustomRichTextView;

/// One happening of the world: its title and how far it has come. A touch opens it, and it tells more.
class GUIEventPanel : public GUIFrame {
public:
    explicit GUIEventPanel(long eventId);

    void updateData();
    void setExpand(bool value);
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUICustomRichTextView* createText(const engine::Rgb& color);
    GUIFrame* createDetails();
    void openPage() const;

    const long eventId;
    bool expand = false;
    GUICustomRichTextView* title;
    GUIFrame* counters;
    GUICustomRichTextView* description = nullptr;
    GUICustomRichTextView* more = nullptr;
    GUIFrame* details;
};

/// What goes on in the world, below the top bar.
class GUIEventsPad : public Gui::Showing<GUIFrame> {
public:
    GUIEventsPad();

protected:
    void fill() override;

private:
    Gui::Rows<GUIEventPanel> panels;
};
