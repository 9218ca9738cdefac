#pragma once

#include <string>

#include "game/gui/widgets/frame.h"

class GUILabel;
class GUILazySprite;
class GUISprite;
struct ItemTpl;

/// The square picture of an item: how many there are, the rounds until it can be used again, the marks of its
/// enchant slots. It stands for a place (see ItemPlace) and an item template; an empty cell can't be touched.
class GUICell : public GUIFrame {
public:
    static const std::string& defaultOverlayImageFileName();
    /// background: an empty path leaves the size to the owner.
    static GUICell* cell(const std::string& background, const std::string& place,
                         const std::string& overlay = defaultOverlayImageFileName());
    GUICell(const std::string& background, const std::string& place,
            const std::string& overlay = defaultOverlayImageFileName());

    // What it shows.
    virtual void setCell(long itemTplId);
    /// Empty, and for that place from now on.
    virtual void clearCell(const std::string& place);
    virtual bool isEmptyCell() const { return getItemTplId() == 0; }
    virtual long getItemTplId() const { return itemTplId; }
    /// Null when the tables don't know it.
    const ItemTpl* getArticle() const;
    virtual const std::string& getPlace() const { return place; }
    /// Its number in a fight; 0 for other places.
    virtual long getPlaceId() const;
    bool getIsTwoHanded() const { return twoHanded; }
    /// A two-handed weapon shows its wide picture. Before setCell().
    void setIsWPicture(bool on) { wPicture = on; }

    virtual void setQuantity(int count);
    virtual int getQuantity() const { return quantity; }
    virtual void setIsVisibleQuantityLabel(bool visible);
    void setIsEnchantsVisible(bool visible);

    // Its look.
    void setBackground(const std::string& path, float scale);
    void setIcon(const std::string& path, bool retina);
    void setIconAntiAlias(bool on);
    void setIconColor(const engine::Rgb& color);
    void refreshContentSize();
    /// In that colour, over the picture.
    void showOverlay(const engine::Rgb& color);
    void hideOverlay();
    bool isOverlayShown() const { return overlay != nullptr; }
    const std::string& getOverlayImageFileName() const { return overlayPath; }
    void showSelection();
    void hideSelection();
    bool isSelectionShown() const { return selection != nullptr; }

    // Whether it can be used.
    virtual void setIsAvailable(bool available);
    bool getIsAvailable() const { return available; }
    virtual void showCooldown(long rounds);
    virtual void hideCooldown();
    /// The last round in which one of its spell groups can't be used; 0 when all can.
    long getCooldownRound() const;
    bool checkIsCooldown(int round) const { return getCooldownRound() > round; }
    /// What a tap does. use: in a fight.
    virtual void defaultAction(bool /*use*/) {}

    void setIsTouched(bool touched) override;
    void setWidthAndHeight(int width, int height) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    /// The marks of a slot set: 1, or 2 for the second one of two-handed weapons. Null when there are none.
    GUIFrame* getEnchantRow(int set) const;

private:
    void setupEnchantSlots();

    long itemTplId = 0;
    int quantity = 0;
    bool twoHanded = false, wPicture = false, available = true, enchantsVisible = true;
    std::string place, overlayPath;
    GUISprite* background;
    GUILazySprite* icon;
    GUILabel* quantityLabel;
    GUILabel* cooldownLabel;
    GUIFrame* enchants = nullptr;  // rows of marks
    GUISprite* overlay = nullptr;
    GUISprite* selection = nullptr;
};
