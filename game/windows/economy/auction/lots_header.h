#pragma once

#include <string>
#include <vector>

#include "game/gui/widgets/frame.h"

class GUIAuctionBasePage;

/// A column of the table of lots.
struct LotColumn {
    std::string key;  // what the server sorts by
    std::string title, shortTitle;
    int width;
};

class GUIColumnHeader : public GUIWidget {
public:
    static GUIColumnHeader* columnHeader(const LotColumn& column, int height);
    GUIColumnHeader(const LotColumn& column, int height);

    const std::string& getKey() const { return key; }
    void setIsSelected(bool selected) override;
    void setIsTouched(bool touched) override;

private:
    void refreshLook();

    std::string key;
};

/// The titles of the columns. A touch on one sorts the lots by it.
class GUILotsHeader : public GUIFrame {
public:
    static GUILotsHeader* lotsHeader(GUIAuctionBasePage* page, const std::vector<LotColumn>& columns,
                                     const std::string& selectedKey);
    GUILotsHeader(GUIAuctionBasePage* page, const std::vector<LotColumn>& columns,
                  const std::string& selectedKey);

    GUIColumnHeader* createTitleColumn(const LotColumn& column, int height);
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUIAuctionBasePage* page;  // holds this one
};
