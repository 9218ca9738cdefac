#pragma once

#include <map>
#include <string>

#include "game/core/record.h"
#include "game/windows/items/cells/cell.h"

class FightEffectVO;
struct BuffData;
struct Injury;

/// A buff of the hero, an injury or an effect on a fighter, as the screen shows it.
struct GUIBuffData {
    GUIBuffData() = default;
    GUIBuffData(const BuffData& buff);
    GUIBuffData(const Injury& injury);
    GUIBuffData(const FightEffectVO* effect);

    bool operator==(const GUIBuffData&) const = default;

    /// What the player pays to be rid of it, in the smallest coin; 0 for nothing.
    int getDropPrice() const;

    MADE_PROPERTY(long, Id)
    MADE_PROPERTY(long, OwnerId)  // the fighter
    MADE_PROPERTY(long, InjuryId)
    MADE_PROPERTY(long, ItemTplId)
    MADE_PROPERTY(long, DropRound)  // 0: no round ends it
    MADE_PROPERTY(double, CreateTime)
    MADE_PROPERTY(double, ExpireTime)  // of the server; 0: no time ends it
    MADE_PROPERTY(bool, DenyDrop)
    MADE_PROPERTY(std::string, Type)
    MADE_PROPERTY(bool, Positive)
    MADE_PROPERTY(std::string, InitNick)
    MADE_PROPERTY(std::string, TargetNick)
};

/// What a healer's work on an injury is worth: it grows with the quality of its item and with each hour that
/// it has left.
double injuryHealCost(long injuryId, long itemTplId, double expireTime);
/// How many percent of that the player pays when he cures himself.
long selfHealPercent(long itemTplId);

/// The icon of a buff, with the time or the rounds that it has left. Buffs of one item share an icon.
class GUIBuffCell : public GUICell {
public:
    /// picture: what lies under the time; without one no time is shown.
    static GUIBuffCell* cellWithBuffData(const GUIBuffData& data, const engine::Size& size,
                                         const std::string& picture);
    GUIBuffCell(const GUIBuffData& data, const engine::Size& size, const std::string& picture);

    void refreshTimer();
    void refreshRound();
    void addToStock(const GUIBuffData& other);
    const GUIBuffData& getData() const { return data; }

    void update(float dt) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUILabel* addLabel(int x, int y, int placeFlags, int depth);

    GUIBuffData data;
    GUILabel* timer = nullptr;
    GUILabel* round = nullptr;
    GUILabel* count;
    int shownSeconds = -1;
    int stock = 1;
};

/// The icons of somebody's buffs, in the order of their ids.
class GUIBuffFrame : public GUIFrame {
public:
    using Buffs = std::map<long, GUIBuffData>;

    static GUIBuffFrame* buffFrameRow(int spacing, int cellWidth, int cellHeight);
    /// Cells as large as the picture, with it under their times.
    static GUIBuffFrame* buffFrameRow(const std::string& picture, int spacing);
    static GUIBuffFrame* buffFrameBlock(int columns, int spacing, int cellWidth, int cellHeight);
    GUIBuffFrame(int cellWidth, int cellHeight, int columns);
    GUIBuffFrame(const std::string& picture, int columns);

    /// Keeps what the new record doesn't tell.
    void setBuff(const GUIBuffData& buff);
    void setBuffs(const Buffs& news, bool clearFirst);
    void setInjure(long id, const GUIBuffData& injury);
    void removeBuff(long id);
    void clearBuffs();
    int getBuffsCount() const { return int(buffs.size()); }
    /// Null when none shows that item.
    GUIBuffCell* getCellByTplId(long itemTplId) const;
    /// A new round has begun.
    void refreshRound();
    void refresh();
    void update(float dt) override;

private:
    void arrangeBlock();

    Buffs buffs;
    engine::Size cellSize;
    std::string picture;
    int columns;
    bool isDirty = false;
};
