#pragma once

#include <string>

#include "game/core/amf_map.h"
#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/gui/tabs/property_sheet.h"

class GUILabel;

/// A tab beside the world map: a list under a caption.
class GUIMapPage : public Gui::Showing<GUIPropertyPage> {
public:
    GUIMapPage(const std::string& icon, const std::string& caption, GUIPropertySheet* sheet);
    void onLoad() override;

protected:
    static constexpr int RowWidth = 190;
    static constexpr engine::Rgb TextColor{34, 23, 12}, RedColor{168, 0, 0}, GreenColor{0, 102, 0};

    GUIListPanel* getList() const { return list; }
    /// Beside the caption; null for nothing.
    virtual GUIWidget* createCaptionButton() { return nullptr; }

    /// In the normal font, wrapped at that width.
    static GUILabel* createLine(const std::string& text, int width = 0, const engine::Rgb& color = TextColor);
    /// As every row is framed.
    static void setupRow(GUIFrame* row, bool isChosen);
    friend class GUIEventFrame;
    friend class GUIPursuitItem;
    friend class GUIClanWarsItem;

private:
    const std::string caption;
    GUIPropertySheet* const sheet;  // which holds this page
    GUIListPanel* list;
};
