#pragma once

#include "game/area/travel/paid_route.h"
#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/frame.h"

class GUICustomRichTextView;
class GUILabel;
class GUILazySprite;
struct BaseUser;

/// Offers to travel to an area for money, or to attack a player who is in the same one. The main screen has
/// one; others are made for a popup:
///
///     auto* const offer = GUITeleportDialog::teleportDialog();
///     if (offer->openWithAreaId(areaId, 0, BaseUser(), true, false)) screen.getPopup()->open(offer, target,
///     side);
class GUITeleportDialog : public GUIFrame, public EventListener {
public:
    static GUITeleportDialog* teleportDialog();
    GUITeleportDialog();

    /// farmPointId: one that the player wants to defend there, or 0. inPopup: it closes that, too. closeChat:
    /// when he leaves. False when there is nothing to offer.
    bool openWithAreaId(long areaId, long newFarmPointId, const BaseUser& target, bool isInPopup,
                        bool closesChat);
    void teleportToArea();
    /// Whether the player has what he needs for it in his bag.
    static bool hasTeleportItem();

    /// The way begins elsewhere now.
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    bool canAttack(const BaseUser& target) const;
    void attack();
    void closeOffer();

    GUIWidget* payButton;
    GUIWidget* attackButton;
    GUILabel* canAttackLabel;
    GUICustomRichTextView* payText;
    GUILazySprite* picture;
    GUILabel* title;

    PaidRoute route;
    long farmPointId = 0;
    std::string targetNick;
    bool inPopup = false, closeChat = false;
};
