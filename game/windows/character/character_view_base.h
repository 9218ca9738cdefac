#pragma once

#include <list>
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "game/gui/kit/showing.h"
#include "game/windows/character/shown_player.h"
#include "game/windows/items/cells/item_cell.h"

class BattleSprite;
class GUISimpleGear;

/// An equipment slot. Empty, it tells what belongs there; until the player has touched it, it bears a
/// question mark.
class HeroSlotCell : public GUIItemCell {
public:
    enum CellType { Small, Big, Long };

    static HeroSlotCell* slotCell(const std::string& enumSection, const std::string& slot,
                                  const std::string& shadow, CellType type, bool otherPlayer);
    /// enumSection: the group of names that numbers the slot. shadow: what is seen while it is empty.
    HeroSlotCell(const std::string& enumSection, const std::string& slot, const std::string& shadow,
                 CellType type, bool otherPlayer);

    const std::string& getEnumSection() const { return enumSection; }
    void setEnumSection(const std::string& section) { enumSection = section; }
    const std::string& getSlot() const { return slot; }
    void setSlot(const std::string& name) { slot = name; }
    /// The number of the slot, which its item has, too.
    long getMask() const { return mask; }
    void setMask(long number) { mask = number; }
    void setShadow(const std::string& picture);
    void showHints(bool isEmpty);

    void clearCell(const std::string& place) override;
    void defaultAction(bool use) override;

private:
    GUISprite* addPicture(const std::string& path);
    void forgetQuestionMark();
    void describeEmptySlot();

    std::string enumSection, slot;
    long mask;
    CellType type;
    bool otherPlayer;
    GUISprite* shadow = nullptr;
    GUISprite* questionMark = nullptr;
};

/// A figure with its equipment around it. It moves between load() and unload().
class CharacterViewBase : public Gui::Showing<GUIFrame> {
public:
    /// slotsName: the place whose items are shown. The size is that on a high screen.
    CharacterViewBase(const std::string& slotsName, const std::string& background, int width, int height,
                      bool otherPlayer);
    ~CharacterViewBase() override;

    void setSlotsName(const std::string& name);
    void setIdleAction(const std::string& action) { idleAction = action; }
    const std::string& getIdleAction() const { return idleAction; }
    void load();
    virtual void unload();
    void update(float dt) override;

protected:
    void fill() override;
    /// Shows the right figure: with showHero() or showBeast().
    virtual void refreshFigure() = 0;
    /// mount: what he rides, or empty.
    void showHero(const std::string& mount);
    void showBeast(const std::string& bundle);
    /// Where its feet are, for a view of full size.
    virtual engine::Point figureOffset() const { return {0, 80}; }

    HeroSlotCell* addSlot(const std::string& enumSection, const std::string& slot, const std::string& shadow,
                          HeroSlotCell::CellType type);
    /// From the left, or from the bottom up.
    static GUIFrame* layoutFrame(int layout, int anchor, int space,
                                 const std::vector<GUIWidget*>& widgets = {});
    /// A row at the bottom.
    void addSlotRow(const std::string& enumSection,
                    const std::vector<std::pair<std::string, std::string>>& slotsAndShadows);

    const ShownPlayer player;
    const float scale;
    GUIFrame* slotsFrame;
    /// Both hands, or the cell for a weapon that takes them.
    HeroSlotCell* leftHandCell = nullptr;
    HeroSlotCell* rightHandCell = nullptr;
    HeroSlotCell* twoHandCell = nullptr;

private:
    using Figure = std::tuple<std::string, long, std::list<long>, std::map<long, long>>;

    void updateSlots();
    bool takeFigure(const Figure& wanted);

    std::vector<HeroSlotCell*> cells;
    std::string slotsName, idleAction = "userinfo";
    GUISimpleGear* gear;
    engine::intrusive_ptr<BattleSprite> figure;
    Figure shown;
};

/// Higher screens show everything larger.
bool isTallScreen();
