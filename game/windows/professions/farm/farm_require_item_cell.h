#pragma once

#include <boost/function.hpp>

#include "game/gui/widgets/frame.h"

class GUIFarmItemCell;
namespace Gui::Item::VariantButton {
class Frame;
}

/// Uses what the player has.
class GUIFarmUseButton : public GUIFrame {
public:
    explicit GUIFarmUseButton(int width);
    void setIsEnabled(bool enabled) override;
    void setIsTouched(bool touched) override;

private:
    void tint();
    Tileset* skin;
};

/// A seed or an improvement for a farm point, with a button that uses it, or gets it when the player has
/// none.
class GUIFarmRequireItemCell : public GUIFrame {
public:
    GUIFarmRequireItemCell(long farmPointId, long itemTplId, long recordId, bool isImprove);

    /// What the player has, or is able to do, may have changed.
    void refresh(bool isLocked);
    void setMarked(bool marked);

private:
    void showButton(bool isOwned);
    void use();
    void sow();
    static void askToAttack(long farmPointId, long seedId);

    const long farmPointId, itemTplId, recordId;
    const bool isImprove;
    GUIFarmItemCell* cell;
    GUIWidget* button = nullptr;
    Gui::Item::VariantButton::Frame* offer = nullptr;  // the button, while he has none
};
