#pragma once

#include <string>

#include "game/gui/kit/showing.h"

class GUICollectionItems;
class GUILabel;
class GUISprite;
class GUISpriteButton;
struct Collection;

/// Two collections that the bank takes: one for more money with each purchase, one for a thing.
class GUIBankCollections : public GUIFrame {
public:
    static GUIBankCollections* bankCollections(int width);
    explicit GUIBankCollections(int width);
};

/// One of them.
class GUIBankCollection : public Gui::Showing<GUIFrame> {
public:
    /// What the player gets: discountValue percent, or the item.
    static GUIBankCollection* bankCollection(const Collection* collection, const std::string& description,
                                             long discountValue, long bonusItemTplId, int width);
    GUIBankCollection(const Collection* collection, const std::string& description, long discountValue,
                      long bonusItemTplId, int width);

    void update(float dt) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    GUIFrame* createButton(const std::string& description);
    void addBanner();
    /// In place of the collection, while its discount runs.
    void showBanner(bool show, long percent);
    void showTimeLeft(double seconds);

    const long collectionId, discountValue, bonusItemTplId;
    bool isComplete = false;
    double expireTime = 0;  // of the shown discount, or 0
    int secondsLeft = -1;

    GUIFrame* content;
    GUICollectionItems* items;
    GUILabel* status;
    GUISpriteButton* collect = nullptr;
    GUIFrame* banner = nullptr;
    GUISprite* percentage = nullptr;
    GUILabel* timeLeft = nullptr;
};
