#pragma once

#include <vector>

#include "game/events/player.h"
#include "game/gui/widgets/window.h"
#include "game/net/replies.h"

class GUIInjuryRow;
class GUIListPanel;
class GUIMoney;

/// A healer chooses which injuries of another player he cures, and what he asks for it.
class GUIHealerDialog : public GUIWindow2 {
public:
    static GUIHealerDialog* healerDialog();
    GUIHealerDialog();

    /// Opens with the server's answer, and stays closed when there is nothing to heal.
    void openWithUser(const BaseUser* whom);

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    /// An injury that this healer can cure.
    struct Wound {
        Injury injury;
        GUIInjuryRow* row;

        bool isChosen() const;
    };

    void showContent();
    GUIListPanel* createInjuries();
    GUIFrame* createMoneyFrame();
    void showCosts();
    void showProfit();

    bool canCure(const Injury& injury) const;
    int getDropPrice(const Injury& injury, bool ownCost) const;
    int sumOf(bool ownCost) const;
    std::vector<long> chosenIds() const;
    void offer(int price);
    void askAndHealForFree();

    BaseUser patient;
    HealInfoReply info;
    std::vector<Wound> wounds;

    GUIFrame* content;
    GUIMoney *selfHealPrice = nullptr, *healerCost = nullptr, *requested = nullptr, *profit = nullptr;
    LatestReply question;
};
