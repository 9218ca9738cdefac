#pragma once

#include <string>

#include "game/screens/main/notifications/item_frame.h"

class GUICustomRichTextView;
struct BaseUser;
struct FarmPoint;
struct FightResultVO;
struct Notification;

// Notices of what has happened. Each goes into the strip with MainGUI::addNotificationItem().
namespace Modules::Notifications {

namespace Quests {
/// The server says something about a quest.
class ItemFrame : public Gui::Notification::Item::Frame {
public:
    /// article: null when the tables don't know it; then only the text is shown.
    ItemFrame(const ::Notification* article, const std::string& text);

private:
    static GUIWidget* createPicture(const std::string& picture);
};
}  // namespace Quests

namespace FightResults {
/// A fight has ended while the player did something else.
class ItemFrame : public Gui::Notification::Item::Frame {
public:
    explicit ItemFrame(const FightResultVO& result);
};
}  // namespace FightResults

namespace FinishRecipe {
class ItemFrame : public Gui::Notification::Item::Frame {
public:
    /// Null for a recipe that the tables don't know.
    static ItemFrame* create(long recipeId);
    ItemFrame(const std::string& icon, long itemTplId, long count);
};
}  // namespace FinishRecipe

namespace MoneyIncome {
class ItemFrame : public Gui::Notification::Item::Frame {
public:
    ItemFrame(long amount, bool real);
};
}  // namespace MoneyIncome

}  // namespace Modules::Notifications

/// Somebody attacks the player's workers.
class MinerAttackItemFrame : public Gui::Notification::Item::Frame {
public:
    MinerAttackItemFrame(long farmPointId, const BaseUser& attacker);

    void update(float dt) override;

private:
    void showWay();

    const FarmPoint* point;
    GUICustomRichTextView* way;
    long from = 0;  // where the player is
};
