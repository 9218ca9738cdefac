#pragma once

#include "game/events/records/result_data.h"
#include "game/gui/kit/showing.h"

class GUICustomRichTextView;
class GUIFightAwards;
class GUILabel;
class GUIListPanel;
class GUINegativeAwards;
class GUISprite;

/// How a fight has ended for the player, what he has won and what he has lost. The fight on the screen ends
/// with this window.
class GUIFightResults : public Gui::Showing<GUIFrame> {
public:
    static GUIFightResults* fightResults() { return engine::create<GUIFightResults>(); }
    GUIFightResults();

    /// delay: in seconds; 0 for at once. While those of another fight are open, they are only a notice.
    void openWithResults(const FightResultVO& news, float delay);
    /// It is open, or will open.
    bool isActiveStatus() const { return activeStatus; }
    /// He has had time to see them: until then a tap beside them was meant for the fight.
    bool isSeen() const { return secondsOpen > 1.5f; }
    /// The player wants to go on. What he would lose by that is told first.
    void askToClose();

    void update(float dt) override;
    void updateClosed(float dt) override;
    void visit() override;
    /// Its veil covers the screen, as one that takes touches: a blow that comes too late doesn't close it
    /// unread.
    void listTouchable(const engine::Point& parent, const engine::Rect& room,
                       std::vector<Gui::Touchable>& list) override;
    void onClose() override;

protected:
    void fill() override;

private:
    void setData();
    void fit();
    void fillHeader();
    void buildHeader(const std::string& ribbon, const std::string& text, const std::string& header);
    void clearHeader();
    void showStatistics();

    FightResultVO result;
    GUIFrame* content;
    GUIFrame* mainPanel;
    GUILabel* headerLabel;
    engine::intrusive_ptr<GUISprite> headerRibbon;
    GUICustomRichTextView* stats;
    GUIFightAwards* awards;
    GUIListPanel* awardsList;
    GUINegativeAwards* negativeAwards;
    GUIWidget* statsButton;
    float openDelay = 0, secondsOpen = 0;
    bool activeStatus = false;
};
