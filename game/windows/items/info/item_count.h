#pragma once

#include <functional>

#include "game/gui/widgets/frame.h"

class GUIInputNumber;
struct NpcItem;

/// Asks how many pieces it shall be, and tells what they cost.
class GUIItemCount : public GUIFrame {
public:
    static GUIItemCount* itemCount(int width);
    explicit GUIItemCount(int width);

    /// moneyType: as the tables number them; 0 for no price. maxCount: 0 for no limit; 1 asks nothing.
    void initItemCount(double unitPrice, long moneyType, int maxCount, int count);
    /// In what the seller takes.
    void initItemCount(const NpcItem& offer, int maxCount, int count);

    /// Between 1 and the maximum.
    int getCount() const { return count; }
    int getMaxCount() const { return maxCount; }
    void setCount(int value);
    /// Keeps what is chosen as far as it can.
    void setMaxCount(int newMaxCount);
    void refreshCount();
    /// Hears of every change.
    void setOnChange(const std::function<void()>& callback) { onChange = callback; }

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    using CreatePrice = std::function<GUIWidget*(int count)>;
    void init(const CreatePrice& newCreatePrice, int newMaxCount, int newCount);
    void addChooser();

    CreatePrice createPrice;
    std::function<void()> onChange = [] {};
    GUIFrame* priceRow = nullptr;
    GUIInputNumber* number = nullptr;
    int maxCount = 0, count = 1;
};
